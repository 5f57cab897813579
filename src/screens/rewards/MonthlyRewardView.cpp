/*
 * Draws the login calendar and its day cells from the state in MonthlyRewardViewModel. The whole
 * board is redrawn each time the model raises WhenLoginRewardInfo. The claim button only sends a
 * request through the model; when the server agrees, the cell of the claimed day lets its goods
 * fly. Days, rewards and dates come from the table of the current reward group.
 */
#include "screens/rewards/MonthlyRewardView.hpp"

#include "engine/ComponentKind.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Events.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/rewards/LoginPeriod.hpp"
#include "screens/rewards/RewardDetails.hpp"
#include "screens/rewards/RewardLook.hpp"
#include "screens/rewards/UiGoodsParticleMaker.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/Rewards.hpp"
#include "tables/lookups/tblStringEx.hpp"

COMPONENT(MonthlyRewardElement, "Rewards/MonthlyDay")
COMPONENT(MonthlyRewardView, "Popup/MonthlyRewardPopup")
COMPONENT(MonthlyRewardViewLink)
HOME_POPUP(MonthlyRewardViewLink)

using PinewickGame::MonthlyLoginRewardItemReceiveRes;

// --- A day

void MonthlyRewardElement::OnWake() {
  Listen(button->Clicked, [this] {
    if (RewardDetails::AcceptTap()) RewardDetails::Show(_reward);
  });
}

void MonthlyRewardElement::SetData(std::int32_t day, const ::Reward& reward,
                                   const MonthlyRewardViewModel::MonthlyLoginRewardInfo& rewardInfo) {
  constexpr std::int32_t week = 7;
  // Days count from 1 and the server tells the last one received: after 4, day 5 is next. Its
  // header shows even when it can't be claimed yet, unlike canAcceptObject.
  const bool isNext = day - 1 == rewardInfo.LastReceivedDayCount;
  _day = day;
  _reward = reward;
  dayParam->SetParameter("0", day);
  todayHeaderObject->SetActive(isNext);
  canAcceptObject->SetActive(isNext && rewardInfo.CanReceiveDayReward);
  // Every seventh day stands out: 7, 14, 21, 28.
  specialBodyObject->SetActive(day % week == 0);
  checkObject->SetActive(day <= rewardInfo.LastReceivedDayCount);
  itemImage->Sprite = RewardLook::Picture(reward);
  amountText->SetText(tblStringEx::GetItemAmountText(reward.Type, reward.Amount));
}

// --- The month

void MonthlyRewardView::OnAwake() {
  ShowWithModel(Object());
  Listen(Model->WhenLoginRewardInfo, &MonthlyRewardView::show);
  Listen(getButton->Clicked, [this] { Model->SendMonthlyLoginRewardItemReceiveReq(); });
  Listen(Replies<MonthlyLoginRewardItemReceiveRes>(), [this](const auto& reply) {
    if (reply.IsOk()) sendGoods(reply.Message->LastReceivedDayCount);
  });
  // Draws what the model knows already, rather than waiting for its next signal.
  show();
}

void MonthlyRewardView::show() {
  const MonthlyRewardViewModel::MonthlyLoginRewardInfo& info = Model->LoginRewardInfo();
  const auto calendars = TheTables().MonthlyLoginRewardEx();
  const auto* days = calendars ? calendars->TryGetValue(info.RewardGroupId) : nullptr;
  // A group that the table doesn't know leaves the board as it was.
  if (!days) return;

  while (_cells.size() < days->size()) _cells.push_back(baseElement.Make(grid.Get()));
  // Cells are reused and their number only grows. All are switched off first, then one for each
  // day comes back: with 31 cells and 28 days the last three stay hidden.
  for (const Ref<MonthlyRewardElement>& cell : _cells) cell->SetActive(false);
  Sprite bestBall, bestChest;
  std::size_t place = 0;
  for (const auto& [number, day] : *days) {
    MonthlyRewardElement& cell = *_cells[place++];
    cell.SetActive(true);
    cell.SetData(number, day.Reward, info);
    // A later day overwrites an earlier one, so the picture at the top is that of the last ball in
    // the loop; the same goes for chests.
    if (day.Reward.Type == REWARD_TYPE::BALL) bestBall = cell.itemImage->Sprite;
    if (RewardLook::IsChest(day.Reward.Type)) bestChest = cell.itemImage->Sprite;
  }
  for (const auto& [image, best] : {std::pair{ball, bestBall}, std::pair{chest, bestChest}}) {
    // A month without a ball or a chest has no sprite here, and that image is hidden.
    image->SetActive(bool(best));
    image->Sprite = best;
  }

  const auto* today = days->Find(info.LastReceivedDayCount);
  // Before the first claim the count is 0. When no day has that number, the dates are taken from
  // the first day's row.
  const golf::TbMonthlyLoginReward& row = today ? *today->Row : *days->begin()->Value.Row;
  if (!row.DateStart || !row.DateEnd) return;
  const DateTime start = LoginPeriod::Parse(*row.DateStart);
  const DateTime afterEnd = LoginPeriod::Parse(*row.DateEnd);
  monthParam->SetParameter("0", GameText(LoginPeriod::MonthTerm(start.Month())));
  // The end date is the first day that no longer belongs to the period, so one day is taken off:
  // 20260401 is shown as March 31.
  periodText->SetText(LoginPeriod::Text(start, afterEnd - TimeSpan{TimeSpan::TicksPerDay}));
}

// Lets a day's goods fly to their counters. Chests have a show of their own.
void MonthlyRewardView::sendGoods(std::int32_t day) {
  for (const Ref<MonthlyRewardElement>& cell : _cells) {
    if (cell->Day() == day && !RewardLook::IsChest(cell->Reward().Type)) {
      UiGoodsParticleMaker::Fly(cell->Reward(), cell->Object());
    }
  }
}
