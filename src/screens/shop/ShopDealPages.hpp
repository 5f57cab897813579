#pragma once

#include "engine/Template.hpp"
#include "engine/ui/PageScroller.hpp"
#include "screens/shop/ShopTourDealGroupElement.hpp"
#include "screens/shop/ShopTourDealGroupViewModel.hpp"

// Shows packages side by side, one in sight. If they are told to, the pages turn by themselves until a finger comes.
class ShopDealPages : public Component {
 public:
  Ref<PageScroller> pages;
  Template<ShopTourDealGroupElement> element;
  Ref<SceneObject> pager;  // turns the pages, where there are several
  Ref<Label> pageText;
  Ref<Button> previousButton, nextButton;
  float autoScrollDelaySec = 8;  // 0: the pages wait for the player
  bool leadToPopups = true;      // whether a tap opens the popup of the packages; not for pages in such a popup
  FIELDS(pages, element, pager, pageText, previousButton, nextButton, autoScrollDelaySec, leadToPopups)

  void Show(const ShopTourDealGroupViewModel::Deals& deals);
  // Turns to the package of a shop item, or stays where it is when that isn't there.
  void ChangePage(std::int32_t shopIndex);

  void OnWake() override;
  void OnFrame() override;

 private:
  void showPage();

  std::vector<Ref<ShopTourDealGroupElement>> _elements;  // the pages in use
  float _rested = 0;
};
