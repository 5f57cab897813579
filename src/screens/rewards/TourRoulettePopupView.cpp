/*
 * Draws the prize wheel and plays its spins, while the model talks to the server. A spin runs from
 * a button through spin() to the model's request; the answer starts turn(), which at its end has
 * the model apply the prize, and that comes back to whenSpinApplied(). While the wheel turns,
 * _canAct is false: the buttons wired through whileIdle ignore taps, and new info waits in
 * _heldBack. A further spin also needs _isShowOver, which is set when the jackpot animation
 * finishes.
 */
#include "screens/rewards/TourRoulettePopupView.hpp"

#include <algorithm>
#include <cmath>

#include "engine/ComponentKind.hpp"
#include "engine/Stream.hpp"
#include "engine/Time.hpp"
#include "engine/maths/Math.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/ButtonRole.hpp"
#include "foundation/ThreadSafeRandom.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "protocol/game/Roulette.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/rewards/OpenBoxRewardItemsViewModel.hpp"
#include "screens/rewards/RewardDetails.hpp"
#include "screens/rewards/UiGoodsParticleMaker.hpp"
#include "screens/shop/ShopSpecialDealGroupViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "tables/lookups/MatchRewards.hpp"
#include "ui/SoundManager.hpp"
#include "ui/UiUtils.hpp"

COMPONENT(TourRoulettePopupView, "Popup/TourRoulettePopup")
COMPONENT(TourRoulettePopupViewLink)
HOME_POPUP(TourRoulettePopupViewLink)

using namespace PinewickGame;

namespace {

constexpr float JackpotSeconds = 0.5f;  // to count the pot

// Lets goods burst out of the place where they were won.
void burst(const Reward& reward, const Component& from) {
  const auto& maker = UiGoodsParticleMaker::Instance();
  if (maker) maker->SpawnBustParticle(from.Object().Position(), reward.Type, reward.Amount, reward.Index);
}

}  // namespace

void TourRoulettePopupView::OnAwake() {
  Listen(Model->VisibleProperty(), [this](bool visible) {
    SetActive(visible);
    if (visible) whenShown();
  });
  Listen(Model->WhenTourRouletteInfoRes, [this](const auto& info) {
    // Info that comes during a spin would swap the prizes under the turning wheel, so it is kept
    // until the wheel has stopped. Only the latest one is kept.
    if (_canAct) return showInfo(*info);
    _heldBack = info;
  });
  Listen(Model->InfoRemainSec,
         [this](int seconds) { resetTimeLeftText->SetText(UiUtils::ToHigherDeg(TimeSpan::FromSeconds(seconds))); });
  // The countdown frees the video button by itself as it reaches 0, without a new answer from the
  // server.
  Listen(Model->InfoAdRemainSec, [this](int seconds) { setAds(seconds < 1, seconds); });
  Listen(Model->CumulativeAmount, &TourRoulettePopupView::showJackpot);
  Listen(Model->WhenTourRoulettePlayRes, [this](const auto& answer) { whenSpinAnswered(*answer); });
  Listen(Model->WhenApplyTourRoulettePlayRes, [this](const auto& answer) { whenSpinApplied(*answer); });
  Listen(Model->WhenTourRouletteRewardResetRes, [this](const auto& answer) { showRewards(answer->RewardItems, true); });
  Listen(Model->WhenTourRouletteGetAdRewardRes, [this](const auto& answer) {
    setPinCount(answer->PinCount);
    setAds(answer->HasWatchableAd, answer->ShowAdResetRemainSec);
  });
  Listen(Model->WhenTourRouletteGetTryRewardRes, [this](const auto& answer) {
    const PinewickCommon::RewardItem won = answer->RewardInfo.OrEmpty();
    const bool isChest = REWARD_TYPE(won.ItemType) == REWARD_TYPE::BOX;
    // burstClaimed() picks the steps that don't yet count as received, so it has to run before
    // setTryCount() passes the new list on. A chest has no burst, as it is opened below instead.
    if (!isChest) burstClaimed(answer->ReceivedTryCountRewards.OrEmpty());
    setTryCount(answer->CurrentTryCount, answer->ReceivedTryCountRewards);
    if (isChest) openChest(won.ItemSubtype, answer->Item);
  });
  Listen(Stream(TheUser().Gem).Pairs(), [this](std::int32_t before, std::int32_t now) {
    userGemView->Count(before, now);
    if (IsActive()) CountingText::Throb(userGemView->Object(), userGemView->startTime, _gemThrob);
    // The colour of a price depends on the balance, so each change of gems redraws both prices.
    setPrices();
  });
  Listen(jackPotAnimator->Finished, [this](const std::string&) { _isShowOver = true; });
  listenToButtons();
}

void TourRoulettePopupView::listenToButtons() {
  // Wires a button so that _canAct is looked up at the tap, not when the listener is made.
  const auto whileIdle = [this](const Ref<Button>& button, std::function<void()> action) {
    Listen(button->Clicked, [this, action] {
      if (_canAct) action();
    });
  };
  whileIdle(closeButton, [this] { Model->SetVisible(false); });
  whileIdle(spinByGem, [this] { spin(false); });
  whileIdle(spinByFlag, [this] { spin(true); });
  whileIdle(watchVideo, [this] { Model->PlayAd(); });
  whileIdle(shuffleButton, [this] {
    // The guard is asked before the balance, so a tap that it turns down neither sends a request
    // nor opens the shop.
    if (!_renewals.Accept()) return;
    if (TheUser().Gem >= Model->GetResetFeeGem()) return Model->SendTourRouletteRewardResetReq();
    ShopSpecialDealGroupViewModel::PopupNotEnoughGem([this] { Model->SetVisible(false); });
  });
  // The balloon and the tips are wired directly, so they also work while the wheel turns.
  Listen(mileageInfoButton->Clicked, [this] { mileageInfoBalloon->SetActive(!mileageInfoBalloon->IsActiveSelf()); });
  Listen(tipButton->Clicked, [this] {
    constexpr std::int32_t rouletteTips = 8;
    gameTipPopup->Initalize(rouletteTips);
    gameTipPopup->OpenPopup();
  });
  for (const Ref<UiRouletteCell>& cell : rouletteCells) {
    whileIdle(Ref(cell->InfoButton()), [cell] { RewardDetails::Show(cell->Reward()); });
  }
  for (const Ref<UiStepGaugedReward>& step : trycountRewards) {
    whileIdle(step->speechBubble, [this, step] {
      // The same bubble claims the reward once it can be received, and before or after that only
      // shows what it is.
      step->CanReceive() ? Model->SendTourRouletteGetTryRewardReq(step->Index()) : RewardDetails::Show(step->Reward());
    });
  }
}

// Only the two gem buttons are switched off outright; the others wired through whileIdle stay as
// they look and just ignore the tap.
void TourRoulettePopupView::setIdle(bool idle) {
  _canAct = idle;
  spinByGem->SetInteractable(idle);
  shuffleButton->SetInteractable(idle);
}

void TourRoulettePopupView::whenShown() {
  // A popup that was hidden during a spin may not have reached the end of turn(), so both locks
  // are opened here, or the wheel could stay blocked.
  setIdle(true);
  _isShowOver = true;
  _heldBack = nullptr;  // of a turn that was left
  mileageInfoBalloon->SetActive(false);
  sufficientPinNotiText->SetActive(false);
  gameTipPopup->SetActive(false);
  jackpotEarningText->SetActive(false);
  userGemView->Show(TheUser().Gem);
  setPrices();
}

// --- What the server told

void TourRoulettePopupView::showInfo(const TourRouletteInfoRes& info) {
  // The rewards go into their places first, because setTryCount() compares the step of each place
  // with the list of received ones.
  setTryRewards(info.Tour);
  showJackpot(info.CumulativeAmount);
  setTryCount(info.CurrentTryCount, info.ReceivedTryCountRewards);
  setAds(info.HasWatchableAd, info.ShowAdResetRemainSec);
  showRewards(info.RewardItems, info.NeedRewardsInfo);
  setPinCount(info.Pin);
}

void TourRoulettePopupView::showRewards(const Maybe<std::vector<Maybe<Item>>>& items, bool isChange) {
  const auto& prizes = items.OrEmpty();
  // Surplus prizes are dropped, and cells without a prize in the list keep what they had. An empty
  // entry within the list is set as a default item.
  for (std::size_t i = 0; i < std::min(prizes.size(), rouletteCells.size()); ++i) {
    rouletteCells[i]->SetData(prizes[i].OrEmpty(), Model->GetMileageRate(), isChange);
  }
}

void TourRoulettePopupView::setTryRewards(std::int32_t tour) {
  const auto table = TheTables().TourRouletteTryRewardDataEx();
  const auto* rewards = table ? table->GetDatas(tour) : nullptr;
  if (!rewards) return;
  std::size_t place = 0;
  int before = 0;
  for (const auto& [spins, row] : *rewards) {
    if (place == trycountRewards.size()) return;
    const Reward reward(REWARD_TYPE(row->RewardType), row->RewardSubType, row->RewardValue);
    // Each gauge starts where the one before it ends: rows at 10, 30 and 60 spins give the ranges
    // 0 to 10, 10 to 30 and 30 to 60. The rows must therefore come in rising order.
    trycountRewards[place++]->SetData(row->Index, reward, before, spins);
    before = spins;
  }
}

static bool isIn(const std::vector<std::int32_t>& steps, const UiStepGaugedReward& step) {
  return std::ranges::count(steps, step.Step()) > 0;
}

// An empty list begins the row anew, as the last reward is claimed.
void TourRoulettePopupView::burstClaimed(const std::vector<std::int32_t>& received) const {
  for (const Ref<UiStepGaugedReward>& step : trycountRewards) {
    // With 10 already received and a list of 10 and 30, only the step of 30 bursts.
    if (!step->IsReceived() && (received.empty() || isIn(received, *step))) burst(step->Reward(), *step->goodsIcon);
  }
}

// Without a list what was claimed stays so.
void TourRoulettePopupView::setTryCount(int spins, const Maybe<std::vector<std::int32_t>>& received) {
  for (const Ref<UiStepGaugedReward>& step : trycountRewards) {
    // An empty list is not the same as none: it clears every step, while none leaves each step as
    // it is.
    step->CheckStep(spins, received ? isIn(*received, *step) : step->IsReceived());
  }
}

void TourRoulettePopupView::setPinCount(int pins) {
  const int needed = Model->GetRequirePinCnt();
  _pins = pins;
  flagSpinGaugeText->SetText(FormatText("{0} / {1}", pins, needed));
  // Without a table row the needed count is -1; the bar is then full, and nothing is divided by 0
  // or less. With 3 of 10 pins it stands at 0.3.
  flagSpinGaugeBar->SetFill(needed > 0 ? float(pins) / float(needed) : 1);
  spinByFlag->Object().GetOrAdd<ButtonRole>().IsOff = pins < needed;
}

void TourRoulettePopupView::setAds(bool isThere, int remainSec) {
  watchVideo->SetInteractable(isThere);
  videoRechargeText->SetText(isThere ? "" : UiUtils::ToHigherDeg(TimeSpan::FromSeconds(remainSec)));
}

void TourRoulettePopupView::setPrices() {
  const auto show = [this](Label& label, std::int32_t price) {
    label.SetText(std::to_string(price));
    label.Gradient = TheUser().Gem < price ? disableColorGradient : enableColorGradient;
  };
  show(*gemSpinCostText, Model->GetRouletteFeeGem());
  show(*shuffleCostText, Model->GetResetFeeGem());
}

// --- A spin

void TourRoulettePopupView::spin(bool usePin) {
  // The wheel and the jackpot animation end separately, so the buttons may be free again before
  // the show is over.
  if (!_isShowOver) return;
  if (!usePin && TheUser().Gem < Model->GetRouletteFeeGem()) {
    return ShopSpecialDealGroupViewModel::PopupNotEnoughGem([this] { Model->SetVisible(false); });
  }
  // With 7 of 10 pins the notice names 3 as missing and no request is sent. A spin for gems
  // doesn't look at the pins.
  const int missing = Model->GetRequirePinCnt() - _pins;
  if (!usePin || missing <= 0) return Model->SendTourRoulettePlayReq(usePin);
  sufficientPinNotiText->SetParameter("0", missing);
  sufficientPinNotiText->SetActive(true);
  _pinNotice = After(2, [this] { sufficientPinNotiText->SetActive(false); });
}

void TourRoulettePopupView::whenSpinAnswered(const TourRoulettePlayRes& answer) {
  const Item prize = answer.RewardItem.OrEmpty();
  setIdle(false);
  _isShowOver = false;
  jackPotAnimator->Play(prize.IsJackpotReward ? "Specialspin" : "Normalspin");
  // The pot that may be won stirs.
  jackPotAnimator->Object().SetLocalScale(Vector3::One() * 1.6f);
  ScaleTo(jackPotAnimator->Object(), Vector3::One(), 0.8f).SetEase(Ease::OutBack);
  SoundManager::Play(SoundKeys::SPECIAL_ROULETTE_SPIN);
  constexpr std::int64_t small = 1000;  // too little to be counted
  // The pot is shown as it was before the spin; the amount after it waits for whenSpinApplied(),
  // so the result isn't given away. From 50,000 shown, 50,800 is set at once, while 52,000 is
  // counted up to.
  const std::int64_t jackpot = answer.BeforeCumulativeAmount;
  std::abs(jackpot - _jackpot) > small ? countJackpot(jackpot) : showJackpot(jackpot);
  setPinCount(answer.PinCount);
  mileageInfoBalloon->SetActive(false);
  jackpotEarningText->SetActive(false);
  for (const Ref<UiRouletteCell>& cell : rouletteCells) cell->Light(false);
  // A prize that is on none of the cells lets the wheel stop at the first one.
  _turning.Start(*this, turn(placeOf(prize.Id).ValueOr(0)));
}

Maybe<std::size_t> TourRoulettePopupView::placeOf(std::int32_t prize) const {
  const auto cell = std::ranges::find_if(rouletteCells, [&](const auto& one) { return one->GetId() == prize; });
  if (cell == rouletteCells.end()) return std::nullopt;
  return std::size_t(cell - rouletteCells.begin());
}

// Turns the wheel some whole times, and on to the prize that the server has chosen, though not always to its middle.
Routine TourRoulettePopupView::turn(std::size_t target) {
  constexpr float circle = 360;
  _angle = std::fmod(_angle, circle);  // the last turn may have been left
  const float cell = circle / float(rouletteCells.size()), start = _angle;
  const float offset = ThreadSafeRandom::NextFloat(-pinPosMax, pinPosMax, 1, true);
  // Nine cells are 40 degrees each, so target 2 with five turns ends at 1800 + 40 * 2.5 = 1900,
  // give or take pinPosMax. That has to stay below half a cell: 19 of 20 degrees keeps the stop
  // within the prize's cell.
  const float end = circle * float(turns) + cell * (float(target) + 0.5f) + offset;
  for (float passed = 0; passed < runtime;) {
    co_await NextFrame();
    // The cap makes the last frame land exactly on the end, however long that frame was.
    passed = std::min(passed + Time::UnscaledDelta(), runtime);
    const float before = std::exchange(_angle, Math::Lerp(start, end, Eased(distanceOverTime, passed / runtime)));
    roulettePanel->SetLocalRotation(Quaternion::Euler(0, 0, _angle));
    // An edge has passed when the whole number of cells changes: from 79 to 81 degrees it goes
    // from 1 to 2. Several edges in one frame give a single flick.
    if (int(before / cell) != int(_angle / cell)) flick(_angle - before);
  }
  // Whole turns don't change the picture, so 1900 becomes 100, from where the next spin starts.
  _angle -= circle * float(turns);
  // The prize is applied before held back info is shown, since whenSpinApplied() looks for it
  // among the cells as they are now. The pause leaves time to see it, and the buttons are freed
  // last, after the new prizes are in place.
  Model->ApplyTourRoulettePlayRes();
  if (_heldBack) {
    co_await Seconds(3);
    showInfo(*std::exchange(_heldBack, nullptr));
  }
  setIdle(true);
}

// The edge of a cell pushes the pin aside, the further and quicker the faster the wheel is; then it snaps back.
void TourRoulettePopupView::flick(float degrees) {
  constexpr float most = 20, fastest = 25;
  // At 5 degrees a frame the pin turns by 10 in 0.1 seconds; at 30 the limits give 20 degrees in
  // 0.02 seconds. Below 0.5 the time stays at 1 second, which also avoids dividing by almost
  // nothing.
  const float seconds = degrees < 0.5f ? 1 : 0.5f / std::min(degrees, fastest);
  // Both halves of the movement live in _flick, so a new edge cuts off either one, and two tweens
  // don't pull at the pin at once.
  _flick.Kill();
  _flick = TurnTo(*pin, {0, 0, -std::min(2 * degrees, most)}, seconds).OnComplete([this] {
    _flick = TurnTo(*pin, {}, 0.05f).SetEase(Ease::OutQuint);
  });
}

void TourRoulettePopupView::whenSpinApplied(const TourRoulettePlayRes& answer) {
  const Item prize = answer.RewardItem.OrEmpty();
  const Reward reward(REWARD_TYPE(prize.ItemType), prize.ItemSubtype, prize.ItemValue);
  // After a jackpot the pot jumps to its new amount, while the winnings are counted in their own
  // label. Otherwise a changed pot is counted to its new amount and swells for a moment.
  if (prize.IsJackpotReward) {
    showJackpot(answer.AfterCumulativeAmount);
  } else if (answer.AfterCumulativeAmount != _jackpot) {
    countJackpot(answer.AfterCumulativeAmount);
    cumulateAmountText->Object().SetLocalScale(Vector3::One() * 1.25f);
    ScaleTo(cumulateAmountText->Object(), Vector3::One(), JackpotSeconds).SetEase(Ease::OutBack);
  }
  setTryCount(answer.CurrentTryCount, {});
  jackpotEarningText->SetActive(prize.IsJackpotReward);
  if (prize.IsJackpotReward) countEarnings(prize.ItemValue);
  SoundManager::Play(prize.IsJackpotReward ? SoundKeys::SPECIAL_ROULETTE_JACKPOT : SoundKeys::SPECIAL_ROULETTE_RESULT);
  const auto place = placeOf(prize.Id);
  if (place) rouletteCells[*place]->Light(true);
  // A chest is opened instead of bursting. The cell was lit before this return, so that happens
  // for chests too.
  if (reward.Type == REWARD_TYPE::BOX) return openChest(reward.Index, answer.ChestItem);
  if (place) burst(reward, *rouletteCells[*place]);
}

void TourRoulettePopupView::openChest(std::int32_t chestIndex, const Maybe<PinewickCommon::ChestItem>& contents) {
  const auto chest = TheTables().ChestDatas.Find(chestIndex);
  if (!chest) return;
  // The grade is stored before the contents are handed over, so it is already there when they are
  // taken in.
  TheUser().ClanLeagueChangeRewardBoxGrade = chest->ChestGrade;
  TheModels().SafeResolve<OpenBoxRewardItemsViewModel>()->OnGetItemClanLeagueChangeChest(contents);
}

void TourRoulettePopupView::countEarnings(std::int32_t amount) {
  constexpr float seconds = 1;
  _earnings.Kill();
  _earnings = Tween::Value(*this, 0, 1, seconds, [this, amount](float share) {
    // The product is made in double, as float can't hold every whole number above 16,777,216.
    jackpotEarningText->SetText(FormatText("{0:n0}", std::int64_t(double(amount) * double(share))));
  });
}

void TourRoulettePopupView::showJackpot(std::int64_t amount) {
  // A count still running would write over this text in its next frame.
  _jackpotCount.Kill();
  _jackpot = amount;
  cumulateAmountText->SetText(FormatText("{0:n0}", amount));
}

void TourRoulettePopupView::countJackpot(std::int64_t to) {
  // _jackpot takes the final amount at once, so later comparisons use the goal and not the number
  // passing by. The way may also lead down: from 5,000 to 3,000, half way shows 4,000.
  const std::int64_t from = std::exchange(_jackpot, to);
  _jackpotCount.Kill();
  _jackpotCount = Tween::Value(*this, 0, 1, JackpotSeconds, [this, from, to](float share) {
    const auto way = std::int64_t(double(to - from) * double(share));
    cumulateAmountText->SetText(FormatText("{0:n0}", from + way));
  });
}
