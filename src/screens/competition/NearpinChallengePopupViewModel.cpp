/*
 * Keeps the shared near-pin record in step with the server's answers and raises signals for the
 * screens when something has changed. Answers that alter the record or the player's goods go
 * through a take method; the others are passed on as they are. The start of a season runs as a
 * chain: an info answer that demands the reward sends the reward request, and its answer sends for
 * the best players and for the info again. Remaining seconds stay in the record as they were
 * received, so timers must set them to 0 before the tests for a new day or a closed season turn
 * true.
 */
#include "screens/competition/NearpinChallengePopupViewModel.hpp"

#include <algorithm>

#include "engine/Tasks.hpp"
#include "engine/host/Host.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "gameclient/NetworkPopups.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/ShopPurchase.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "screens/rewards/RewardDetails.hpp"
#include "screens/shop/IAPController.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/NearpinChallenge.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/SceneParts.hpp"

HOME_MODEL(NearpinChallengePopupViewModel)

using namespace PinewickGame;
using PinewickCommon::NearpinChallengeDayInfo;
using PinewickCommon::TicketKind;
using PinewickCommon::ZRGameMode;

static void ask(const Protocol& request) { TheNetwork().RequestProtocolToGameServer(request); }

// Subscribes once for the life of the model; Dispose ends it. The info and reward replies are
// handed on even when the server refused, because their take methods act on the Result. The
// ranking replies reach the screens only when they are OK.
NearpinChallengePopupViewModel::NearpinChallengePopupViewModel() {
  const ClientNetworkManager& network = TheNetwork();
  _answers += network.WhenUpdateUserData.Subscribe([this](const auto& answer) { take(*answer); });
  _answers += network.WhenReceiveShopProductBuy.Subscribe([this](const auto& answer) { take(*answer); });
  _answers += Replies<NearpinChallengeInfoRes>().Subscribe([this](const auto& reply) {
    if (reply.Message) take(reply.Message);
  });
  _answers += Replies<NearpinChallengeRankRewardRes>().Subscribe([this](const auto& reply) {
    if (reply.Message) take(*reply.Message);
  });
  _answers += Replies<NearpinChallengePlayRewardRes>().Subscribe([this](const auto& reply) {
    if (reply.Message) take(*reply.Message);
  });
  _answers += Replies<NearpinChallengeBestPlayersRes>().Subscribe([this](const auto& reply) {
    if (!reply.Message) return;
    // Marks the season even when the server refused, so a failed answer is not asked for again
    // until the season changes. Only a reply without a message leaves the way open for another
    // try.
    _receivedBestPlayers = Record().CurrentSeason;
    if (reply.IsOk()) WhenUpdateNearpinChallengeBestPlayers.Raise(*reply.Message);
  });
  _answers += Replies<NearpinChallengeRanksRes>().Subscribe([this](const auto& reply) {
    if (reply.IsOk()) WhenUpdateNearpinChallengeRanks.Raise(*reply.Message);
  });
  _answers += Replies<NearpinChallengePlayerRecordRes>().Subscribe([this](const auto& reply) {
    if (reply.IsOk()) WhenUpdateNearpinChallengePlayerRecord.Raise(*reply.Message);
  });
}

// The subscriptions and two of the timers call back into this model, so they must end before it
// goes.
void NearpinChallengePopupViewModel::Dispose() {
  _answers.Clear();
  for (Subscription* timer : {&_dayClose, &_seasonClose, &_nextSeasonOpen}) timer->End();
}

// --- What there is

NearpinChallengeInfoRes& NearpinChallengePopupViewModel::Record() { return *TheUser().NearpinChallengeInfoRes; }

bool NearpinChallengePopupViewModel::IsModeLock() {
  // A mode that is missing from the table counts as switched off.
  const auto mode = TheTables().ModeDatas.Find(Number(ZRGameMode::NEARPIN_CHALLENGE));
  return mode && mode->ModeLock > 0;
}

bool NearpinChallengePopupViewModel::IsAvailable() const {
  return !IsSeasonClose() && (Record().FreeTicketCount >= 1 || Record().BuyTicketCount >= 1);
}

NearpinChallengePopupViewModel::Course NearpinChallengePopupViewModel::CourseOf(std::int32_t season,
                                                                                std::int32_t level) {
  const auto courses = TheTables().NearpinChallengeCourseExDatas();
  const auto* rows = courses ? courses->GetDatas(season, level) : nullptr;
  // A course counts only when season and level lead to exactly one row. None or several give null,
  // which callers must expect.
  return rows && rows->size() == 1 ? rows->begin()->Value : nullptr;
}

std::int32_t NearpinChallengePopupViewModel::HoleOf(const golf::TbNearpinChallengeCourse& course, std::int32_t day) {
  // The order is that of the server's days, with Sunday as 0: day 3 gives HoleWed, and day 7 is
  // out of range and gives -1.
  const std::int32_t holes[] = {course.HoleSun, course.HoleMon, course.HoleTue, course.HoleWed,
                                course.HoleThu, course.HoleFri, course.HoleSat};
  return day >= 0 && day < std::int32_t(std::size(holes)) ? holes[day] : -1;
}

bool NearpinChallengePopupViewModel::IsUnlock(std::int32_t level) {
  const Course course = GetNearpinChallengeCourse(level);
  // A level without a course counts as unlocked. A match still can't start there, since
  // SendNearpinChallengeRealServer looks up the same course and stops.
  return !course || TheUser().GetMaxUnLockTour() >= course->NearpinUnlockTour;
}

Rows<golf::TbNearpinChallengeReward> NearpinChallengePopupViewModel::RewardsOf(NearpinChallengeRewardType type,
                                                                               std::int32_t level) {
  Rows<golf::TbNearpinChallengeReward> rewards;
  const auto table = TheTables().NearpinChallengeRewardExDatas();
  // The group comes from the record, so the same type and level can give other rewards after an
  // answer has changed RewardGroup.
  const auto* rows = table ? table->GetDatas(Record().RewardGroup, Number(type), level) : nullptr;
  if (!rows) return rewards;
  for (const auto& [id, row] : *rows) rewards.push_back(row);
  return rewards;
}

// The level, its days and the day itself may each be absent. Every one of these cases ends in
// nullopt, which IsTaken reads as nothing taken.
Maybe<NearpinChallengeDayInfo> NearpinChallengePopupViewModel::DayInfo(std::int32_t level, std::int32_t day) {
  const auto* info = Record().LevelInfos.OrEmpty().Find(level);
  const auto* one = info ? info->OrEmpty().DayInfos.OrEmpty().Find(day) : nullptr;
  return one ? *one : std::nullopt;
}

bool NearpinChallengePopupViewModel::IsTaken(const Maybe<NearpinChallengeDayInfo>& day, std::int32_t reward) {
  return std::ranges::count(day.OrEmpty().DistanceRewardReceived.OrEmpty(), reward) > 0;
}

std::int32_t NearpinChallengePopupViewModel::GetPlayCountRewardCount() {
  const auto rewards = RewardsOf(NearpinChallengeRewardType::PlayCount);
  const auto& taken = Record().PlayRewardReceived;
  // Without a list of taken rewards nothing is offered, however many plays there are. When as many
  // are taken as exist, the search below is spared.
  if (!taken || taken->size() >= rewards.size()) return 0;
  // Rewards that start at 5, 10 and 20 plays, with 12 plays made and the first one taken, give 1:
  // only the second is both reached and still open.
  return std::int32_t(std::ranges::count_if(rewards, [&](const auto& row) {
    return std::ranges::count(*taken, row->Id) == 0 && row->NearpinRewardStart <= Record().TotalPlayCount;
  }));
}

// --- What the player asks for

void NearpinChallengePopupViewModel::SendNearpinChallengeInfo() { ask(NearpinChallengeInfoReq()); }

void NearpinChallengePopupViewModel::SendNearpinChallengeRanks(std::int32_t level) {
  NearpinChallengeRanksReq request;
  request.Season = Record().CurrentSeason;
  request.ChallengeLevel = std::int16_t(level);
  ask(request);
}

bool NearpinChallengePopupViewModel::SendNearpinChallengeBestPlayers() {
  // The mark holds the current season while the request names the one before. In season 4 it asks
  // for season 3, and asks again once season 5 has come. The mark is set by the reply, so a second
  // call before that sends a second request.
  if (_receivedBestPlayers == Record().CurrentSeason) return false;
  NearpinChallengeBestPlayersReq request;
  request.Season = std::int16_t(Record().CurrentSeason - 1);
  ask(request);
  return true;
}

void NearpinChallengePopupViewModel::SendNearpinChallengePlayerRecord(std::int32_t level, std::int32_t season,
                                                                      std::int64_t player) {
  NearpinChallengePlayerRecordReq request;
  request.Season = std::int16_t(season);
  request.ChallengeLevel = std::int16_t(level);
  request.PlayerId = player;
  ask(request);
}

void NearpinChallengePopupViewModel::SendNearpinChallengePlayReward(std::int32_t reward) {
  NearpinChallengePlayRewardReq request;
  request.RewardId = reward;
  ask(request);
}

void NearpinChallengePopupViewModel::SendNearpinChallengeRealServer(std::int32_t level, bool useBuyCount) {
  const Course course = GetNearpinChallengeCourse(level);
  if (!course) return;
  TheNetwork().RequestBattleServerConnectForNearpinChallenge(course->TourNo, Record().CurrentSeason,
                                                             Record().CurrentDay, level, useBuyCount);
}

void NearpinChallengePopupViewModel::OnClickBuy(std::int32_t shopIndex) {
  if (_taps.Accept()) IAPController::Instance().PurchaseProduct(shopIndex);
}

// --- What the server says

// Takes the short news that come with the player's data. They don't tell the day, so the mode asks for everything when
// it is opened.
void NearpinChallengePopupViewModel::take(const UserDataLoadRes& answer) {
  if (answer.Result != Result::OK) return;
  // The short news allow a request for the full info whenever the mode is on.
  // SendNearpinChallengeInfo doesn't test this flag itself; that is up to the caller, through
  // IsAvailableSendInfo.
  _isAvailableSendInfo = IsModeLock();
  if (!_isAvailableSendInfo || !answer.NearpinChallenge) return;
  const PinewickCommon::NearpinChallengeShortInfo& news = *answer.NearpinChallenge;
  NearpinChallengeInfoRes& record = Record();
  record.SeasonCloseRemainSeconds = news.SeasonCloseRemainSeconds;
  record.NextSeasonOpenRemainSeconds = news.NextSeasonOpenRemainSeconds;
  record.TotalPlayCount = news.PlayCount;
  record.PlayRewardReceived = news.PlayRewardsReceived;
  record.RewardGroup = news.RewardGroup;
  // Zero makes IsUpdateTime true, which marks the day in the record as out of date until a full
  // info answer brings its remaining time.
  record.UpdateRemainSeconds = 0;
  startTimers();
  updateTickets(news.FreeCount, news.BuyCount);
  WhenUpdateNearpinChallengeInfo.Raise();
}

void NearpinChallengePopupViewModel::take(const Ptr<NearpinChallengeInfoRes>& answer) {
  NearpinChallengeInfoRes& record = Record();
  // The times go into the old record first, whatever the result, because startTimers reads them
  // from there before the answer can take its place.
  record.UpdateRemainSeconds = answer->UpdateRemainSeconds;
  record.SeasonCloseRemainSeconds = answer->SeasonCloseRemainSeconds;
  record.NextSeasonOpenRemainSeconds = answer->NextSeasonOpenRemainSeconds;
  // Must run before the answer replaces the record. Afterwards the counts would be compared with
  // themselves and WhenUpdateTicketCount would stay silent.
  updateTickets(answer->FreeTicketCount, answer->BuyTicketCount);
  _isAvailableSendInfo = answer->UpdateRemainSeconds > 0;
  startTimers();
  switch (answer->Result) {
    case Result::OK:
      // The answer becomes the record as a whole. The reference taken above still means the old
      // one, so nothing may use it from here on.
      TheUser().NearpinChallengeInfoRes = answer;
      return WhenUpdateNearpinChallengeInfo.Raise();
    case Result::NeedToReceiveNearpinChallengeRankReward:
      // The season is needed before the reward arrives: SendNearpinChallengeBestPlayers counts
      // back from it to find the season that has ended.
      record.CurrentSeason = answer->CurrentSeason;
      record.CurrentDay = answer->CurrentDay;
      return ask(NearpinChallengeRankRewardReq());
    case Result::ClosedNearpinChallenge:
      return WhenErrorBack.Raise();
    default:
      return;
  }
}

void NearpinChallengePopupViewModel::take(const NearpinChallengeRankRewardRes& answer) {
  switch (answer.Result) {
    case Result::OK:
      PlayerGoods::Take({answer.Inventory, answer.Gold, answer.Gem});
      // The screens get the reward before the two requests go out. The info is asked for again
      // because the open reward had kept the server from giving it.
      WhenUpdateNearpinChallengeRankReward.Raise(answer);
      SendNearpinChallengeBestPlayers();
      return SendNearpinChallengeInfo();
    case Result::NearpinChallengeRewardNotFound:
      return WhenErrorBack.Raise();
    case Result::NearpinChallengeRewardAlreadyReceived:
      // Nothing is left to collect, so the chain goes on with the info and shows no reward.
      return SendNearpinChallengeInfo();
    case Result::ClosedNearpinChallenge:
      return NetworkPopups::Tell("COMMON_NOTICE_POPUP_TITLE", "CLAN_LEAGUE_END_SETTLE_01", [] {
        // The model is looked up when the notice calls back, so the callback doesn't hold on to
        // this object.
        TheModels().SafeResolve<NearpinChallengePopupViewModel>()->WhenErrorBack.Raise();
      });
    default:
      return;
  }
}

void NearpinChallengePopupViewModel::take(const NearpinChallengePlayRewardRes& answer) {
  // Enters the reward as taken, once even if the answer comes twice. It also serves when the
  // server says that the reward was received before, which brings a record that had missed it back
  // in line.
  const auto mark = [&] {
    auto& taken = Record().PlayRewardReceived;
    if (!taken) taken.Emplace();
    if (std::ranges::count(*taken, answer.RewardId) == 0) taken->push_back(answer.RewardId);
  };
  switch (answer.Result) {
    case Result::OK:
      // Comes before the signal, so that listeners who count the open rewards no longer find this
      // one.
      mark();
      PlayerGoods::Take({answer.Inventory, answer.Gold, answer.Gem});
      return WhenUpdateNearpinChallengePlayReward.Raise(answer);
    case Result::NearpinChallengeRewardAlreadyReceived:
      mark();
      WhenUpdateNearpinChallengePlayReward.Raise(answer);
      return NetworkPopups::Tell("COMMON_NOTICE_POPUP_TITLE", "LOGIN_BONUS_REWARD_ERROR_DUPLICATE_ITEM");
    case Result::NearpinChallengeRewardConditionWrong:
      return NetworkPopups::Tell("COMMON_NOTICE_POPUP_TITLE", "FRIEND_TOKEN_INVALID");
    case Result::ClosedNearpinChallenge:
      return NetworkPopups::Tell("COMMON_NOTICE_POPUP_TITLE", "CLAN_LEAGUE_END_SETTLE_01");
    default:
      return;
  }
}

void NearpinChallengePopupViewModel::take(const ShopProductBuyRes& answer) {
  for (const auto& goods : Present(answer.ChestItems)) {
    for (const auto& ticket : Present(goods.Ticket)) {
      // The answer carries the new totals, not the number bought, so they replace the old counts
      // instead of being added.
      if (ticket.TicketId == TicketKind::NearpinChallengeTicket) updateTickets(ticket.Count, ticket.BuyCount);
    }
  }
}

void NearpinChallengePopupViewModel::updateTickets(std::int32_t free, std::int32_t bought) {
  NearpinChallengeInfoRes& record = Record();
  // Both sides are compared at the 16 bits that are stored. Otherwise a count beyond that range
  // would differ from its stored value each time and raise the signal without a change. With 3 and
  // 0 stored, an answer of 3 and 0 stays silent.
  const bool isNew = record.FreeTicketCount != std::int16_t(free) || record.BuyTicketCount != std::int16_t(bought);
  record.FreeTicketCount = std::int16_t(free);
  record.BuyTicketCount = std::int16_t(bought);
  if (isNew) WhenUpdateTicketCount.Raise();
}

// --- Days and seasons end

void NearpinChallengePopupViewModel::startTimers() {
  const auto whenOver = [](std::int32_t seconds, std::function<void()> action) {
    return After(float(std::max(seconds, 0)), std::move(action), Span::Real);
  };
  // A record with 90 seconds keeps saying 90 until this fires and sets 0. The record is looked up
  // at that moment because another one may have come since. The end of a day raises no signal; it
  // shows only through IsUpdateTime.
  _dayClose = whenOver(Record().UpdateRemainSeconds, [] { Record().UpdateRemainSeconds = 0; });
  _seasonClose = whenOver(Record().SeasonCloseRemainSeconds, [this] {
    // The field goes to 0 before the signal, so listeners who ask IsSeasonClose or IsAvailable get
    // the new state.
    Record().SeasonCloseRemainSeconds = 0;
    WhenUpdateSeasonClose.Raise();
  });
  _nextSeasonOpen = whenOver(Record().NextSeasonOpenRemainSeconds, [this] {
    Record().NextSeasonOpenRemainSeconds = 0;
    WhenUpdateNextSeasonOpen.Raise();
  });
}
