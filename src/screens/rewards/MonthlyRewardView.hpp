/*
 * Declares the board of the login calendar and the cell for a single day. The board makes cells
 * from a template as needed and fills them through SetData. After a claim it reads Day and Reward
 * back from the cells to find the goods to send off.
 */
#pragma once

#include <vector>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/Reward.hpp"
#include "screens/rewards/MonthlyRewardViewModel.hpp"
#include "ui/View.hpp"

// One day of the calendar. A tap tells more of its reward.
class MonthlyRewardElement : public Component {
 public:
  Ref<Label> dayParam;
  Ref<SceneObject> todayHeaderObject, canAcceptObject, specialBodyObject;
  Ref<Image> itemImage;
  Ref<Label> amountText;
  Ref<SceneObject> checkObject;
  Ref<Button> button;
  FIELDS(dayParam, todayHeaderObject, canAcceptObject, specialBodyObject, itemImage, amountText, checkObject, button)

  void SetData(std::int32_t day, const ::Reward& reward,
               const MonthlyRewardViewModel::MonthlyLoginRewardInfo& rewardInfo);
  std::int32_t Day() const { return _day; }
  // The method hides the type of the same name within this class, so the type has to be written
  // with a leading ::.
  const ::Reward& Reward() const { return _reward; }

  void OnWake() override;

 private:
  std::int32_t _day = 0;
  ::Reward _reward;
};

class MonthlyRewardView : public MonoView<MonthlyRewardViewModel> {
 public:
  Ref<Label> monthParam, periodText;
  Ref<Image> ball, chest;  // the best ones of the month
  Template<MonthlyRewardElement> baseElement;
  Ref<SceneObject> grid;
  Ref<Button> getButton;
  FIELDS(monthParam, periodText, ball, chest, baseElement, grid, getButton)

  void OnAwake() override;

 private:
  void show();
  void sendGoods(std::int32_t day);

  // Kept from one redraw to the next; a shorter calendar leaves the surplus cells inactive.
  std::vector<Ref<MonthlyRewardElement>> _cells;
};

class MonthlyRewardViewLink : public ViewLinker<MonthlyRewardViewModel, MonthlyRewardView> {};
