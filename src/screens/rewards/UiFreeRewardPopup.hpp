#pragma once

#include <vector>

#include "engine/Template.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "screens/rewards/Swelling.hpp"
#include "tables/rows/Chests.hpp"
#include "ui/Countdown.hpp"
#include "ui/RedDots.hpp"

namespace PinewickGame {
struct FreeRewardCountRes;
struct GetFreeAdRewardRes;
}  // namespace PinewickGame

// The gold that can be claimed now and then.
class UiFreeBaseRewardButton : public Component {
 public:
  Ref<Image> goldIcon;
  Ref<Label> goldAmount;
  Ref<Button> button;
  Ref<Label> timerText;
  Ref<SceneObject> activeText;  // while the reward can be claimed
  FIELDS(goldIcon, goldAmount, button, timerText, activeText)

  void UpdateFreeGoldText(std::int32_t tour);

  void OnWake() override;

 private:
  void waitFor(std::int32_t seconds);
  Countdown _timer;
};

// A reward for a video, one of a row of them.
class UiFreeAdRewardButton : public Component {
 public:
  Ref<Button> goodsButton;
  Ref<Image> goodsIcon;
  Ref<Label> description;
  Ref<Button> receiveButton;
  Ref<SceneObject> collectedObject;
  FIELDS(goodsButton, goodsIcon, description, receiveButton, collectedObject)

  void Initialize(Ptr<golf::TbFreeReward> row);
  std::int32_t Id() const { return _row->FreeRewardId; }
  const golf::TbFreeReward& Row() const { return *_row; }
  void UpdateGoodsCount(std::int32_t tour);
  void UpdateGoodsCount() { UpdateGoodsCount(_tour); }  // the bonus of the pass has changed
  void SetLayout(std::int32_t currentStep);

  void OnWake() override;

 private:
  void showChest();

  Ptr<golf::TbFreeReward> _row;
  std::int32_t _tour = 0;
};

class UiFreeAdRewardManager : public Component {
 public:
  Template<UiFreeAdRewardButton> uiFreeAdRewardButtonTemplate;
  Ref<SceneObject> freeAdRewardButtonParent;
  Ref<Label> adRewardResetTimer;  // until the row begins anew
  FIELDS(uiFreeAdRewardButtonTemplate, freeAdRewardButtonParent, adRewardResetTimer)

  void OnWake() override;

 private:
  void whenStateKnown(const PinewickGame::FreeRewardCountRes& state);
  void whenGranted(const PinewickGame::GetFreeAdRewardRes& answer);
  void take(const UiFreeAdRewardButton& cell, const PinewickGame::GetFreeAdRewardRes& answer);
  void setStep(std::int32_t freeRewardId);
  void startTimer(std::int32_t seconds);

  std::vector<Ref<UiFreeAdRewardButton>> _cells;
  Countdown _reset;
};

class UiFreeRewardPopup : public Component {
 public:
  Ref<Label> tourText;
  Ref<SceneObject> rootObject;  // once the server has told what there is
  Ref<UiFreeBaseRewardButton> uiFreeBaseRewardButton;
  Ref<Image> premiumpassPassiveBg;  // the pass gives more gold
  Ref<Image> premiumpassPassiveIcon;
  Ref<Label> premiumpassPassiveValue;
  Ref<UiFreeAdRewardManager> uiFreeAdRewardManager;
  Ref<Button> closeButton;
  Sprite goldIcon, platinumIcon, goldPassiveBg, platinumPassiveBg;  // of the two passes
  FIELDS(tourText, rootObject, uiFreeBaseRewardButton, premiumpassPassiveBg, premiumpassPassiveIcon,
         premiumpassPassiveValue, uiFreeAdRewardManager, closeButton, goldIcon, platinumIcon, goldPassiveBg,
         platinumPassiveBg)

  void OnWake() override;
  void OnEnable() override;

 private:
  void updatePremiumpassPassive();
  std::int32_t _maxTourIdx = 0;
};

// Opens the popup from the home screen, and says whether something is to be had there.
class UiFreeRewardButton : public Component {
 public:
  Ref<Button> button;
  Ref<Image> btnImage;
  Ref<SceneObject> icon;
  Ref<Label> timerText;
  Ref<UiBasicRedDot> uiBasicRedDot;
  Template<UiFreeRewardPopup> freeRewardPopup;
  OptionalRef<SceneObject> homeTr;  // where the popup stands; without one here
  FIELDS(button, btnImage, icon, timerText, uiBasicRedDot, freeRewardPopup, homeTr)

  void OnWake() override;

 private:
  bool isAnythingThere() const;
  void setFreeReward(bool isThere);
  void waitFor(std::int32_t seconds);
  void show();

  bool _hasFreeReward = false;
  std::int32_t _nextVideo = 0, _lastVideo = -1;
  TimeSpan _end;  // of the wait, on the player's watch
  Countdown _timer;
  Swelling _swelling;
  Ref<UiFreeRewardPopup> _popup;
};
