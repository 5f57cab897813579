#pragma once

#include "engine/shows/ParticleSystem.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/Reward.hpp"
#include "protocol/common/Tours.hpp"

// One prize of the wheel. A tap tells more of it.
class UiRouletteCell : public Component {
 public:
  using Item = PinewickCommon::TourRouletteRewardItem;

  Ref<Image> specialFrame;  // of the jackpot
  Ref<Label> mileageText;
  Ref<Image> rewardIcon;
  Ref<Label> rewardCountText;
  Ref<ParticleSystem> hitEffect;
  FIELDS(specialFrame, mileageText, rewardIcon, rewardCountText, hitEffect)

  Button& InfoButton() const { return Object().GetOrAdd<Button>(); }

  // With `isChange` the cell turns over.
  void SetData(const Item& item, std::int32_t mileageRate, bool isChange);
  // Lets the cell that has won spark and stand out, until the next turn.
  void Light(bool on);
  std::int32_t GetId() const { return _item.Id; }
  ::Reward Reward() const { return {REWARD_TYPE(_item.ItemType), _item.ItemSubtype, _item.ItemValue}; }

 private:
  void refresh();

  Item _item;
  Tween _turn;
};

// A reward for a number of spins, with its part of the gauge that leads from one to the next.
class UiStepGaugedReward : public Component {
 public:
  Ref<Button> speechBubble;
  Ref<Image> goodsIcon;
  Ref<Label> itemCount, stepCount;
  Ref<Image> gaugeCount;
  Ref<SceneObject> checkIcon;  // on a reward that was claimed
  Ref<SceneObject> lockIcon;   // more spins are needed
  FIELDS(speechBubble, goodsIcon, itemCount, stepCount, gaugeCount, checkIcon, lockIcon)

  // `index` is the reward's row in the table.
  void SetData(std::int32_t index, const ::Reward& reward, int stepBefore, int step);
  std::int32_t Index() const { return _index; }
  void CheckStep(int spins, bool isReceived);
  bool IsReceived() const { return _isReceived; }
  bool CanReceive() const { return !_isReceived && _spins >= _step; }
  int Step() const { return _step; }
  const ::Reward& Reward() const { return _reward; }

 private:
  std::int32_t _index = 0;
  ::Reward _reward;
  int _stepBefore = 0;
  int _step = 0;
  int _spins = 0;
  bool _isReceived = false;
};
