#pragma once

#include <vector>

#include "engine/RoutineSlot.hpp"
#include "engine/shows/Animator.hpp"
#include "screens/rewards/TourRoulettePopupViewModel.hpp"
#include "screens/rewards/UiRouletteCell.hpp"
#include "ui/BuyButton.hpp"
#include "ui/CountingText.hpp"
#include "ui/LoadingTips.hpp"
#include "ui/TapGuard.hpp"
#include "ui/View.hpp"

// The prize wheel. While it turns, nothing else can be done here.
class TourRoulettePopupView : public MonoView<TourRoulettePopupViewModel> {
 public:
  using Item = PinewickCommon::TourRouletteRewardItem;

  Ref<CountingText> userGemView;
  Ref<Label> cumulateAmountText, jackpotEarningText;
  Ref<Button> mileageInfoButton;
  Ref<SceneObject> mileageInfoBalloon;
  Ref<SceneObject> roulettePanel;                     // the wheel
  std::vector<Ref<UiRouletteCell>> rouletteCells{9};  // around the wheel, clockwise from its top
  Ref<SceneObject> pin;                               // points to the prize
  Ref<Label> resetTimeLeftText;
  Ref<Image> flagSpinGaugeBar;
  Ref<Label> flagSpinGaugeText;
  Ref<Label> sufficientPinNotiText;
  Ref<BuyButton> spinByGem, shuffleButton;
  Ref<Button> spinByFlag, watchVideo;
  Ref<Label> gemSpinCostText, shuffleCostText, videoRechargeText;  // of the three
  std::vector<Ref<UiStepGaugedReward>> trycountRewards{3};
  Ref<Button> tipButton, closeButton;
  Ref<UiTip> gameTipPopup;
  Ref<Animator> jackPotAnimator;
  FIELDS(userGemView, cumulateAmountText, jackpotEarningText, mileageInfoButton, mileageInfoBalloon, roulettePanel,
         rouletteCells, pin, resetTimeLeftText, flagSpinGaugeBar, flagSpinGaugeText, sufficientPinNotiText, spinByFlag,
         spinByGem, shuffleButton, watchVideo, gemSpinCostText, shuffleCostText, videoRechargeText, trycountRewards,
         tipButton, closeButton, gameTipPopup, jackPotAnimator, runtime, turns, distanceOverTime, disableColorGradient,
         enableColorGradient, pinPosMax)

  float runtime = 5;     // of a spin, in seconds
  int turns = 5;         // before the wheel stops
  float pinPosMax = 19;  // how far from the middle of a cell the wheel can stop, in degrees
  Ease distanceOverTime = Ease::OutCubic;
  ColorGradient disableColorGradient, enableColorGradient;  // of prices

  void OnAwake() override;

 private:
  void listenToButtons();
  void setIdle(bool idle);
  void whenShown();
  void showInfo(const PinewickGame::TourRouletteInfoRes& info);
  void showRewards(const Maybe<std::vector<Maybe<Item>>>& items, bool isChange);
  void setTryRewards(std::int32_t tour);
  void setTryCount(int spins, const Maybe<std::vector<std::int32_t>>& received);
  void burstClaimed(const std::vector<std::int32_t>& received) const;
  void setPinCount(int pins);
  void setAds(bool isThere, int remainSec);
  void setPrices();
  void spin(bool usePin);
  void whenSpinAnswered(const PinewickGame::TourRoulettePlayRes& answer);
  Routine turn(std::size_t target);
  void flick(float degrees);
  void whenSpinApplied(const PinewickGame::TourRoulettePlayRes& answer);
  void openChest(std::int32_t chestIndex, const Maybe<PinewickCommon::ChestItem>& contents);
  void showJackpot(std::int64_t amount);
  void countJackpot(std::int64_t to);
  void countEarnings(std::int32_t amount);  // of a jackpot
  Maybe<std::size_t> placeOf(std::int32_t prize) const;

  bool _canAct = true;
  bool _isShowOver = true;  // of the last spin
  TapGuard _renewals{1};    // the new prizes are only just turning up
  int _pins = 0;
  std::int64_t _jackpot = 0;  // as shown
  Ptr<PinewickGame::TourRouletteInfoRes> _heldBack;
  float _angle = 0;  // of the wheel, in degrees
  RoutineSlot _turning;
  Tween _jackpotCount, _earnings, _flick, _gemThrob;
  Subscription _pinNotice;
};

class TourRoulettePopupViewLink : public ViewLinker<TourRoulettePopupViewModel, TourRoulettePopupView> {};
