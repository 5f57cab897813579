/*
 * Handles the server's answers about leagues, tournaments and challenges, with a static handler
 * for each type of answer. The usual path is to stop at a refusal, store what the answer brings in
 * the player's data, and then raise a signal on the network manager for models and screens.
 * Storing comes before the closing signal, so that listeners read the new state. Two handlers
 * differ: the league result turns a failure into a signal of its own, and the challenge info is
 * passed on unchecked.
 */
#include "foundation/ResultEnumExtention.hpp"
#include "gameclient/AnswerSteps.hpp"
#include "gameclient/LeagueModel.hpp"
#include "gameclient/NetworkPopups.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "protocol/game/Challenge.hpp"
#include "protocol/game/League.hpp"
#include "protocol/game/Tournaments.hpp"

using namespace PinewickGame;

// --- Leagues

static const PlainAnswer<GetGlobalRankRes> globalRank(&ClientNetworkManager::WhenGetGlobalRank);

static const AnswerHandler<GetLeagueRankDivisionRes> rankDivision([](const auto& answer, const auto&) {
  // A player without a division gets a popup of his own, so this result must be caught before the
  // general check for refusals.
  if (answer->Result == Result::NotAllocateLeagueDivision) {
    return NetworkPopups::Tell("HOME_LEAGUE_NOT_ASSIGNED_TO_LEAGUE_POPUP_TITLE",
                               "HOME_LEAGUE_NOT_ASSIGNED_TO_LEAGUE_POPUP_DESCRIPTION");
  }
  if (AnswerSteps::IsRefused(*answer)) return;
  LeagueModel& league = TheUser().leagueModel;
  league.LViewRank = answer->LViewRank.OrEmpty();
  league.LDivisionRank = answer->LDivisionRank.OrEmpty();
  league.rankData = answer->PlayerRank;
  // The signal carries no data: listeners have to read the league model, which is why it's filled
  // first. Missing ranks have become empty there, so old ones don't linger.
  TheNetwork().WhenLeagueRankDivisionReceived.Raise();
});

static const AnswerHandler<GetLeagueRankResultRes> rankResult([](const auto& answer, const auto&) {
  // Any result that isn't OK ends in the second signal, without the answer.
  IsOk(answer->Result) ? TheNetwork().WhenLeagueRankResultReceived.Raise(answer)
                       : TheNetwork().WhenLeaguewhenLeagueRankClosedReceived.Raise();
});

static const AnswerHandler<LeagueUpdateGradeRes> updateGrade([](const auto& answer, const auto&) {
  if (AnswerSteps::IsRefused(*answer)) return;
  if (const LeagueSeasonChange& season = answer->UpdateResult.OrEmpty(); season.Reward) {
    AnswerSteps::TakeGoods(season);
  }
  // Grade and season change together, and only when the answer has a grade. The signal below is
  // raised in either case.
  if (answer->LastestGrade) {
    LeagueModel& league = TheUser().leagueModel;
    league.LGrade = *answer->LastestGrade;
    league.SetSeason(answer->CurrentSeason);
  }
  TheNetwork().WhenReceiveLeagueUpdateGradeRes.Raise(answer);
});

// --- Tournaments

static bool isInMaintenance(const ProtocolRes& answer) {
  // True means that the maintenance callback has run and the caller must stop. Callers test this
  // before IsRefused, so the same answer isn't handled twice.
  if (answer.Result != Result::MaintenanceTournament) return false;
  TheNetwork().TournamentMaintenanceCallBack();
  return true;
}

static const AnswerHandler<TournamentPlayInfoRes> playInfo([](const auto& answer, const auto&) {
  if (isInMaintenance(*answer) || AnswerSteps::IsRefused(*answer)) return;
  TheNetwork().WhenReceiveTournamentPlayInfo.Raise(answer);
});

static const AnswerHandler<TournamentJoinRes> join([](const auto& answer, const auto&) {
  const auto fail = [] { TheNetwork().WhenReceiveTournamentJoiFail.Raise(); };
  // On maintenance the `||` stops early, so `fail` isn't passed on and the signal for a failed
  // join isn't raised from here.
  if (isInMaintenance(*answer) || AnswerSteps::IsRefused(*answer, "COMMON_NOTICE_POPUP_TITLE", fail)) return;
  TheNetwork().WhenReceiveTournamentJoin.Raise(answer);
});

static const AnswerHandler<TournamentOtherPlayerInfoRes> otherPlayer([](const auto& answer, const auto& request) {
  const auto asked = request.template As<TournamentOtherPlayerInfoReq>();
  // The signal needs the Suid from the request, so an answer without a matching request is
  // dropped. The refusal is tested first and is handled even then.
  if (AnswerSteps::IsRefused(*answer) || !asked) return;
  TheNetwork().WhenReceiveTournamentOtherPlayerInfo.Raise(answer, asked->Suid);
});

// Takes gold and gems from the answer. The inventory comes with the next load of the player.
static const AnswerHandler<TournamentRewardRes> starReward([](const auto& answer, const auto&) {
  if (AnswerSteps::IsRefused(*answer)) return;
  PersonalUserData& player = TheUser();
  // Gems and gold are overwritten, not added to.
  player.Gem = answer->Gem;
  player.Gold = answer->Gold;
  TheNetwork().WhenInvenChanged.Raise(answer->Inventory);
  player.UpdateChestKey(answer->TourStarChestKey);
  if (const auto& tickets = answer->ChestItem.OrEmpty().Ticket.OrEmpty(); !tickets.empty()) {
    player.AddTicketItem(tickets.front());
  }
  TheNetwork().WhenReceiveTournamentRewardRes.Raise(answer);
});

static const AnswerHandler<TournamentRankRewardRes> rankReward([](const auto& answer, const auto&) {
  if (AnswerSteps::IsRefused(*answer)) return;
  // Goods are taken only if both the reward and the inventory are there, but listeners get the
  // answer either way and must expect one without them.
  if (answer->TournamentRankReward && answer->Inventory) AnswerSteps::TakeGoods(*answer);
  TheNetwork().WhenReceiveTournamentRankRewardRes.Raise(answer);
});

// --- Challenges

// Hands on the answer, also a refusal: those who listen look at its result.
static const AnswerHandler<ChallengePlayerInfoRes> challengeInfo([](const auto& answer, const auto&) {
  // The two challenge models test Info before they use it, and a new listener must do so too.
  TheNetwork().WhenReceiveChallengePlayerInfo.Raise(answer);
});

static const AnswerHandler<ChallengeRewardRes> challengeReward([](const auto& answer, const auto&) {
  if (AnswerSteps::IsRefused(*answer)) return;
  // The goods are booked before the signal, which makes ChallengeViewModel show the reward and
  // ChallengeScrollViewModel refresh the stage's cell.
  AnswerSteps::TakeGoods(*answer);
  TheNetwork().WhenReceiveChallengeReward.Raise(answer);
});
