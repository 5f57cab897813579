#pragma once

#include "engine/Template.hpp"
#include "engine/ui/PageScroller.hpp"
#include "screens/shop/ShopTourDealGroupElement.hpp"
#include "screens/shop/ShopTourDealGroupViewModel.hpp"

// Packages side by side, one of them in sight. They turn by themselves, if they are told to, until a finger stops them.
class ShopDealPages : public Component {
 public:
  Ref<PageScroller> pages;
  Template<ShopTourDealGroupElement> element;
  Ref<SceneObject> pager;  // turns the pages, where there are several
  Ref<Label> pageText;
  Ref<Button> previousButton, nextButton;
  float autoScrollDelaySec = 8;  // 0: they wait for the player
  bool leadToPopups = true;      // not those that are in one
  FIELDS(pages, element, pager, pageText, previousButton, nextButton, autoScrollDelaySec, leadToPopups)

  void Show(const ShopTourDealGroupViewModel::Deals& deals);
  // To the package of a shop item; stays where it is without one.
  void ChangePage(std::int32_t shopIndex);

  void OnWake() override;
  void OnFrame() override;

 private:
  void showPage();

  std::vector<Ref<ShopTourDealGroupElement>> _elements;  // those in use
  float _rested = 0;
};
