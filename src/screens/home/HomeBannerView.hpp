#pragma once

#include <string>
#include <vector>

#include "engine/ui/Button.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/PageScroller.hpp"
#include "screens/home/HomeBannerViewModel.hpp"
#include "screens/shop/ShopTourDealGroupViewModel.hpp"
#include "ui/Countdown.hpp"
#include "ui/View.hpp"

class PiggyBankPopupRightSideIconElement;

// Shows one offer: its goods, and how long it is there.
class HomeBannerElement : public Component {
 public:
  Ref<Button> button;
  Ref<Image> picture;
  Ref<Label> title, valueText, timerText;
  std::vector<Ref<Image>> itemImages{3};
  FIELDS(button, picture, title, valueText, timerText, itemImages)

  void Init(const HomeBanner& banner, const Ptr<HomeBannerViewModel>& model);
  // Shows an event outside the game, with the address of its page.
  void InitEvent(const std::string& url);

 private:
  void showGoods(std::int32_t shopIndex);
  Countdown _timer;
};

// The offers of the home screen, page by page. They turn by themselves while nobody touches them.
class HomeBannerView : public MonoView<HomeBannerViewModel> {
 public:
  Ref<PageScroller> snap;
  Template<HomeBannerElement> page;
  Ref<SceneObject> dots;
  Template<Image> dot;
  float scrollIntervalSec = 10;
  std::string eventUrl;
  FIELDS(snap, page, dots, dot, scrollIntervalSec, eventUrl)

  static bool IsKR();
  // The server can switch on an event for players in Korea.
  static bool IsShowEvent();

  void OnAwake() override;
  void OnEnable() override;
  void OnDisable() override { _turning.End(); }

 private:
  void rebuild();
  HomeBannerElement& addPage();
  void showPage(int page);
  std::vector<Ref<Image>> _dots;  // one for each page
  Subscription _turning;
};

// The icons at the side of the home screen, each for an offer that is there now.
class RightSideIconRootView : public MonoView<ShopTourDealGroupViewModel> {
 public:
  using ShopCategory = PinewickCommon::ShopCategory;

  Ref<Button> tournament, beginner, specialGold, event;
  Ref<PiggyBankPopupRightSideIconElement> piggyBank;
  std::string eventUrl;
  FIELDS(tournament, beginner, specialGold, event, piggyBank, eventUrl)

  static bool IsShowEvent();  // the icon's event has a switch of its own

  void OnAwake() override;

 private:
  bool isOffered(ShopCategory category, std::int32_t subCategory = 0) const;
  void update();
  void followSpecialGold();
};
