#include "screens/home/HomeDirections.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "gameclient/AnswerSteps.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "gameclient/TournamentEx.hpp"
#include "protocol/game/League.hpp"
#include "protocol/game/Tournaments.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "screens/competition/UiTournamentCurrentState.hpp"
#include "screens/home/HomeNews.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/rewards/OpenBoxRewardItemsViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "tables/lookups/Leagues.hpp"
#include "ui/SoundManager.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(HomeDirections)
HOME_POPUP(HomeDirections)

static HomeDirectionController& controller() { return HomeDirectionController::Instance(); }

std::map<HomeDirections::DirectionType, HomeDirections::Board>& HomeDirections::Boards() {
  static std::map<DirectionType, Board> all;
  return all;
}

void HomeDirections::OnStart() {
  ClientNetworkManager& network = TheNetwork();
  PersonalUserData& user = TheUser();
  Listen(user.WhenUpdateUserData, &HomeDirections::awaitTournament);
  Listen(user.WhenUpdateUserData, &HomeDirections::tell);
  Listen(network.WhenReceiveTournamentRankRewardRes, [this, &user](const auto& answer) {
    if (!answer) return;
    user.HasTournamentReward = false;
    const auto& reward = answer->TournamentRankReward.OrEmpty();
    controller().AddDirection(reward.PreSeason ? reward.PreSeason : reward.RegularSeason, 0);
    user.HasLeagueChange ? ClientNetworkManager::RequestLeagueChangeReq() : play();
  });
  Listen(network.WhenReceiveLeagueUpdateGradeRes, [this, &user](const auto& answer) {
    if (!answer || !answer->LastestGrade) return;
    controller().LeagueUpdateGradeRes = answer;
    user.HasLeagueChange = false;
    controller().AddDirection(answer->UpdateResult, answer->LastestGrade->SeasonNo);
    play();
  });
  // Nothing else waits for a season of which the server doesn't tell.
  Listen(Replies<PinewickGame::TournamentRankRewardRes>(), [this, &user](const auto& reply) {
    if (reply.IsOk()) return;
    user.HasTournamentReward = false;
    tell();
  });
  Listen(Replies<PinewickGame::LeagueUpdateGradeRes>(), [this, &user](const auto& reply) {
    if (reply.IsOk()) return;
    user.HasLeagueChange = false;
    play();  // the reward of a tournament may have waited for it
  });
}

// No show goes on without home: a chest that is opened after a match would lead to the next one.
void HomeDirections::OnDestroyed() { controller().SetDefault(); }

// Loads the player's data anew when the tournament has changed: home says whether it runs, and whether he can play.
void HomeDirections::awaitTournament() {
  const auto& tournament = TheUser().tournamentData;
  const std::int64_t left = tournament ? UiTournamentCurrentState::ViewOf(*tournament).Remaining : -1;
  if (left < 0) return _tournament.Stop();
  _tournament.Start(std::int32_t(std::min<std::int64_t>(left, INT32_MAX / 2)),
                    [] { TheNetwork().RequestOnce(PinewickGame::UserDataLoadReq()); });
}

// Asks what the seasons have brought, or waits until whatever is open has been read.
void HomeDirections::tell() {
  const PersonalUserData& user = TheUser();
  _waiting.End();
  const bool isNews = controller().HasNews() || user.HasTournamentReward || user.HasLeagueChange;
  if (isNews) _waiting = HomeNews::Instance().Follow(HomeNews::Kind::Season, [this] { ask(); });
}

void HomeDirections::ask() {
  const PersonalUserData& user = TheUser();
  if (controller().HasNews()) return play();  // the player has left the last show for a match
  if (user.HasTournamentReward) {
    ClientNetworkManager::RequestTournamentRankRewardReq();
  } else if (user.HasLeagueChange) {
    ClientNetworkManager::RequestLeagueChangeReq();
  }
}

// Starts the shows. If one is running already, the new ones wait for its end.
void HomeDirections::play() {
  const bool isPlaying = controller().IsPlaying();
  controller().RegisterDirection(DirectionType::Tournament,
                                 [this] { show(DirectionType::Tournament, [this] { openTournamentChest(); }); });
  controller().RegisterDirection(DirectionType::LeagueUpDown,
                                 [this] { show(DirectionType::LeagueUpDown, [this] { openLeagueChest(); }); });
  if (!isPlaying) controller().DirectionStart();
}

void HomeDirections::show(DirectionType type, const Callback<>& then) {
  const auto board = Boards().find(type);
  if (board == Boards().end()) return then();
  controller().IsOnBoard = true;
  board->second(*Object().Parent(), [then] {
    controller().IsOnBoard = false;
    then();
  });
}

// Opens the chests of a tournament. The show of a chest leads on to the next one.
void HomeDirections::openTournamentChest() {
  const Maybe<PinewickCommon::ChestItem> chest = controller().tournamentReward.OrEmpty().Reward;
  if (!chest) return controller().PlayNextDirection();
  TheNetwork().WhenGetItemFromChest.Raise(chest);
}

void HomeDirections::openLeagueChest() {
  SoundManager::Play(SoundKeys::GET_TOURNAMENT_BOX_01);
  const PinewickGame::LeagueSeasonChange change = controller().leagueSeasonChange.OrEmpty();
  if (change.Reward) {
    TableManager& tables = TheTables();
    const auto prizes = tables.TbLeagueChestRewardEx();
    const auto row = prizes ? tables.ChestDatas.Find(prizes->GetChestGrade(change.PrevGrade, change.Rank)) : nullptr;
    const auto display = TheModels().SafeResolve<OpenBoxRewardItemsViewModel>();
    if (row) display->OnRecvUsedChestGrade(std::int16_t(row->ChestGrade));
    display->ReserveLeagueGrade(change.PrevGrade);
    return TheNetwork().WhenGetItemFromChest.Raise(change.Reward);
  }
  controller().PlayNextDirection();
}
