#pragma once

#include "engine/Template.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "screens/progress/UiPremiumPassMissionTab.hpp"
#include "screens/progress/UiPremiumPassPointShop.hpp"
#include "screens/progress/UiPremiumPassPopups.hpp"
#include "screens/progress/UiPremiumPassTierList.hpp"
#include "ui/UiOffWhenAnyInput.hpp"

// The tab of the premium pass.
class UiPremiumPassBoard : public Component {
 public:
  Ref<Label> timerText;                // until the season ends, or the next one begins
  Ref<SceneObject> commingSoonObject;  // shown while there is no season
  Ref<UiPremiumPassTierInfo> uiPremiumPassTierInfo;
  Ref<UiPremiumPassTierList> uiPremiumPassTierList;
  Ref<Label> tourText;  // the tour whose rewards the pass gives
  Ref<Button> goldPassBuyButton, platinumPassBuyButton;
  Ref<Label> goldPassValueText, platinumPassValueText;  // what each pass is worth
  Ref<SceneObject> hasGoldPassIcon, hasPlatinumPassIcon;
  Ref<Button> infoButton;
  Ref<UiOffWhenAnyInput> infoBubble;  // tells what the pass is
  Ref<Button> missionButton, pointShopButton, helpButton;
  Ref<UiPremiumPassMissionTab> missionTab;
  Ref<UiPremiumPassPointShop> pointShop;
  Template<UiPremiumpassConfirmPopup> uiPremiumpassConfirmPopup;
  Template<UiPremiumpassUnlockPopup> PremiumPassUnlockPopupTemplate;
  FIELDS(timerText, commingSoonObject, uiPremiumPassTierInfo, uiPremiumPassTierList, tourText, goldPassBuyButton,
         platinumPassBuyButton, goldPassValueText, platinumPassValueText, hasGoldPassIcon, hasPlatinumPassIcon,
         infoButton, infoBubble, missionButton, pointShopButton, helpButton, missionTab, pointShop,
         uiPremiumpassConfirmPopup, PremiumPassUnlockPopupTemplate)

  void OnWake() override;
  void OnEnable() override;

 private:
  void show();
  void showPasses(PremiumPassState state);
  void showSeason();
  void countDown(std::int32_t seconds, const char* term);
  void onClickBuyButton(PremiumPassModel::Pass pass);
  void take(const PinewickGame::PremiumPassTierRewardItemRes& answer, PremiumPassModel::Track track);

  Ref<UiPremiumpassConfirmPopup> _buyConfirmPopupObject;
  Ref<UiPremiumpassUnlockPopup> _premiumPassUnlockPopup;
  Countdown _season;
  Ptr<PinewickGame::PremiumPassSeasonRes> _told;  // the season whose countdown runs
};
