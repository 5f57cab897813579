/*
 * Shows the prizes of the wheel and the rewards for a number of spins. A prize cell keeps its item
 * and redraws from it, at once or in the middle of a turn. A step reward takes its range from
 * SetData() first, and CheckStep() then measures the spins against it.
 */
#include "screens/rewards/UiRouletteCell.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "screens/rewards/RewardLook.hpp"
#include "tables/lookups/tblStringEx.hpp"

COMPONENT(UiRouletteCell, "Rewards/RouletteCell")
COMPONENT(UiStepGaugedReward, "Rewards/RouletteStep")

void UiRouletteCell::SetData(const Item& item, std::int32_t mileageRate, bool isChange) {
  _item = item;
  mileageText->SetText(FormatText(GameText("PERCENT"), mileageRate));
  // A turn still under way would go on scaling the cell and redraw it later, perhaps at a width
  // near 0, so it is stopped and the scale restored.
  _turn.Kill();
  Object().SetLocalScale(Vector3::One());
  if (!isChange) return refresh();
  constexpr float halfTurn = 0.15f;
  // The picture is swapped when the width is 0 and nobody can see it. Both halves take 0.3 seconds
  // together.
  _turn = ScaleTo(Object(), {0, 1, 1}, halfTurn).OnComplete([this] {
    refresh();
    _turn = ScaleTo(Object(), Vector3::One(), halfTurn);
  });
}

void UiRouletteCell::Light(bool on) {
  constexpr float lit = 1.15f;
  _turn.Kill();
  Object().SetLocalScale(Vector3::One() * (on ? lit : 1));
  on ? hitEffect->Play() : hitEffect->Stop();
}

void UiRouletteCell::refresh() {
  specialFrame->SetActive(_item.IsJackpotReward);
  mileageText->SetActive(_item.IsJackpotReward);
  rewardIcon->SetActive(!_item.IsJackpotReward);
  rewardIcon->Sprite = RewardLook::Picture(Reward());
  rewardCountText->SetActive(!_item.IsJackpotReward);
  rewardCountText->SetText(RewardLook::AmountText(Reward()));
}

void UiStepGaugedReward::SetData(std::int32_t index, const ::Reward& reward, int stepBefore, int step) {
  _index = index;
  _reward = reward;
  _stepBefore = stepBefore;
  _step = step;
  goodsIcon->Sprite = RewardLook::Picture(reward);
  itemCount->SetText(RewardLook::AmountText(reward));
  stepCount->SetText(std::to_string(step));
}

void UiStepGaugedReward::CheckStep(int spins, bool isReceived) {
  _spins = spins;
  _isReceived = isReceived;
  // For a step from 10 to 30, 15 spins give 5 / 20, a quarter of the gauge. At 50 spins min()
  // holds it at 20 / 20. A step of no length would divide by zero, so it is either full or empty.
  const int done = std::min(spins, _step) - _stepBefore, length = _step - _stepBefore;
  gaugeCount->SetFill(length > 0 ? float(done) / float(length) : float(spins >= _step));
  lockIcon->SetActive(spins < _step);
  checkIcon->SetActive(isReceived);
}
