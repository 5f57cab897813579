/*
 * Sells packages that pay out day by day and hands out the daily parts. Buying charges through the
 * Shop and keeps a subscription; weekly parts are fetched by request, monthly ones go out through
 * MailDue. Both ways note a day in the bits of Taken, so that no part is given twice. MailDue also
 * removes what has run out, and therefore runs before a list or a purchase looks at the
 * subscriptions.
 */
#include "peers/game/DailyPackages.hpp"

#include <algorithm>
#include <vector>

#include "peers/game/Calendar.hpp"
#include "peers/game/GameTables.hpp"
#include "peers/game/Shop.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/Shop.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;

BuyShopWeeklyPackageInfo DailyPackages::describe(const KeptSubscription& kept) const {
  BuyShopWeeklyPackageInfo info;
  info.ShopProductId = kept.Item;
  info.StateFlag = kept.Taken;
  // Seconds left, not a date; SubscriptionTime is in hours. The value turns negative once the time
  // is over, which MailDue makes use of.
  info.ExpiredTime = kept.Bought + std::int64_t(_tables.Shop.At(kept.Item)->SubscriptionTime) * 3600 - now();
  info.MidnightRemainTime = secondsOfToday();
  // Counts changes of day, not full 24 hours: 0 on the day of purchase, 1 after the next midnight.
  // The cap makes it fit the byte.
  info.ElapsDay = std::uint8_t(std::min<std::int64_t>(today() - kept.Bought / Day, 255));
  return info;
}

// Whether the daily part of a purchase comes by mail. That is so for purchases of a month; those of a week are fetched.
bool DailyPackages::comesByMail(const KeptSubscription& kept) const {
  return ShopCategory(_tables.Shop.At(kept.Item)->CategoryIdX) == ShopCategory::MonthlyPackage;
}

// Sends what is due by mail, and after a week what the player hasn't fetched of it: he has paid for all.
void DailyPackages::MailDue() {
  const auto isOver = [this](const KeptSubscription& kept) {
    // A weekly package ends with its time, a monthly one is kept a day longer.
    return describe(kept).ExpiredTime <= (comesByMail(kept) ? -Day : 0);
  };
  for (KeptSubscription& kept : _player.Subscriptions) {
    const auto* days = _tables.Subscriptions.GetPackageSubscriptionDataList(kept.Item);
    if (!days) continue;
    std::vector<Reward> left;
    for (const auto& row : *days) {
      // The shift comes before the &, so day 3 tests the bit with the value 8.
      if ((kept.Taken & 1 << row->DayCount) != 0) continue;
      if (!comesByMail(kept)) {
        left.push_back({REWARD_TYPE(row->Item1Type), row->Item1Subtype, row->Item1Value});
      } else if (row->DayCount > 0 && row->DayCount <= describe(kept).ElapsDay + 1) {
        // Marked so that the next call doesn't send the same day again. Day 1 is due on the day of
        // purchase, when ElapsDay + 1 is 1.
        kept.Taken |= 1 << row->DayCount;
        _player.Post({0, MailBoxTab::Normal, "MONTHLY", 0, row->Item1Value, 0, now() + 30 * Day});
      }
    }
    if (isOver(kept)) _player.Mail("WEEKLY", left);
  }
  std::erase_if(_player.Subscriptions, isOver);
}

void DailyPackages::Answer(GameRules& rules) {
  rules.On<GetShopWeeklyPackageReq, GetShopWeeklyPackageRes>([this](const auto&, auto& answer) {
    MailDue();
    for (const KeptSubscription& kept : _player.Subscriptions) {
      if (!comesByMail(kept)) add(answer.BuyList, describe(kept));
    }
  });
  rules.On<BuyShopWeeklyPackageReq, BuyShopWeeklyPackageRes>([this](const auto& asked, auto& answer) {
    // Clears a package that has run out, which would otherwise count as owned and block buying it
    // again.
    MailDue();
    const bool hasIt = std::ranges::count(_player.Subscriptions, asked.ShopProductId, &KeptSubscription::Item) > 0;
    answer.Result = hasIt ? Result::ShopProductSoldOut : _shop.Charge(asked.ShopProductId);
    answer.ShopProductId = asked.ShopProductId;
    answer.LastGem = _player.Gem;
    if (answer.Result != Result::OK) return;
    _player.Subscriptions.push_back({asked.ShopProductId, now()});
    const BuyShopWeeklyPackageInfo info = describe(_player.Subscriptions.back());
    answer.ExpiredTime = info.ExpiredTime;
    answer.MidnightRemainTime = info.MidnightRemainTime;
  });
  rules.On<GetRewardShopWeeklyPackageReq, GetRewardShopWeeklyPackageRes>([this](const auto& asked, auto& answer) {
    const auto kept = std::ranges::find(_player.Subscriptions, asked.ShopProductId, &KeptSubscription::Item);
    const auto* days = _tables.Subscriptions.GetPackageSubscriptionDataList(asked.ShopProductId);
    answer.ShopProductId = asked.ShopProductId;
    answer.DailyStep = asked.DailyStep;
    answer.Result = Result::ShopProductNotExist;
    if (kept == _player.Subscriptions.end() || !days || (kept->Taken & asked.DailyStep) != 0) return;
    for (const auto& row : *days) {
      // DailyStep is the bit of the day, not its number: 4 means day 2, which can be fetched from
      // the day after the purchase on.
      if (1 << row->DayCount != asked.DailyStep || row->DayCount > describe(*kept).ElapsDay + 1) continue;
      kept->Taken |= asked.DailyStep;
      _player.Grant({REWARD_TYPE(row->Item1Type), row->Item1Subtype, row->Item1Value}, answer.chestItem.Emplace());
      answer.Result = Result::OK;
    }
    _player.TellGoods(answer);
  });
}
