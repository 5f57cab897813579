#pragma once

#include "engine/Template.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "screens/progress/UiPremiumPassMissionTab.hpp"
#include "screens/progress/UiPremiumPassPointShop.hpp"
#include "screens/progress/UiPremiumPassPopups.hpp"
#include "screens/progress/UiPremiumPassTierList.hpp"

// The tab of the premium pass.
class UiPremiumPassBoard : public Component {
 public:
  Ref<Label> timerText;                // until the season ends, or the next one begins
  Ref<SceneObject> commingSoonObject;  // there is no season
  Ref<UiPremiumPassTierInfo> uiPremiumPassTierInfo;
  Ref<UiPremiumPassTierList> uiPremiumPassTierList;
  Ref<Button> goldPassBuyButton, platinumPassBuyButton;
  Ref<Button> missionButton, pointShopButton, helpButton;
  Ref<UiPremiumPassMissionTab> missionTab;
  Ref<UiPremiumPassPointShop> pointShop;
  Ref<UiPremiumPassAlarmDescription> notice;
  Template<UiPremiumpassConfirmPopup> uiPremiumpassConfirmPopup;
  Template<UiPremiumpassUnlockPopup> PremiumPassUnlockPopupTemplate;
  FIELDS(timerText, commingSoonObject, uiPremiumPassTierInfo, uiPremiumPassTierList, goldPassBuyButton,
         platinumPassBuyButton, missionButton, pointShopButton, helpButton, missionTab, pointShop, notice,
         uiPremiumpassConfirmPopup, PremiumPassUnlockPopupTemplate)

  void OnWake() override;
  void OnEnable() override { PremiumPassModel::Refresh(); }

 private:
  void show();
  void showSeason();
  void countDown(std::int32_t seconds, const char* term);
  void OnClickBuyButton(PremiumPassModel::Pass pass);
  void take(const PinewickGame::PremiumPassTierRewardItemRes& answer, PremiumPassModel::Track track);

  Ref<UiPremiumpassConfirmPopup> buyConfirmPopupObject;
  Ref<UiPremiumpassUnlockPopup> premiumPassUnlockPopup;
  Countdown _season;
};
