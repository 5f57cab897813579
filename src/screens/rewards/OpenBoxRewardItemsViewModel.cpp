/*
 * Gathers what is known of the next chest and hands the view a finished ChestShow. The look, name,
 * league and star tour arrive ahead of the contents and wait in fields; the contents then go
 * through ChestRewards::Of and end in show, which uses up name, league and tour, makes the model
 * visible and raises the chest. The look stays in force until another grade is set. For a chest
 * that ends a tournament, addMedal can put in a medal and change the look in between.
 */
#include "screens/rewards/OpenBoxRewardItemsViewModel.hpp"

#include <algorithm>

#include "foundation/EnumerableExtention.hpp"
#include "gameclient/AnswerSteps.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/TournamentEx.hpp"
#include "match/ComboMissionManager.hpp"
#include "protocol/game/Chests.hpp"
#include "protocol/game/Result.hpp"
#include "screens/home/HomeDirectionController.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/Tournaments.hpp"
#include "ui/SceneParts.hpp"
#include "ui/ViewModelContainer.hpp"

HOME_MODEL(OpenBoxRewardItemsViewModel)

using PinewickCommon::ClubItem;
using PinewickCommon::UserItem;

std::vector<Reward> ChestRewards::Of(const PinewickCommon::ChestItem& chest, bool withBonusCards) {
  std::vector<Reward> rewards;
  for (const auto& gold : Present(chest.Gold)) rewards.emplace_back(REWARD_TYPE::GOLD, 0, gold.Amount);
  for (const auto& gem : Present(chest.Gem)) rewards.emplace_back(REWARD_TYPE::GEM, 0, gem.Amount);
  const std::vector<ClubItem> bonus = Present(chest.DisplayBonusClub);
  for (const ClubItem& club : Present(chest.Club)) {
    const auto extra = std::find_if(bonus.begin(), bonus.end(), [&](auto& one) { return one.ClubIdx == club.ClubIdx; });
    // For a club with 5 cards of which 2 are extra, 3 remain here when withBonusCards is false,
    // and the 2 follow at the end; when it is true, the 5 stay whole. If all its cards are extra,
    // the amount falls to 0 in the first case and the club is left out here.
    const std::int32_t amount = club.Amount - (withBonusCards || extra == bonus.end() ? 0 : extra->Amount);
    if (amount > 0) rewards.emplace_back(REWARD_TYPE::CLUB, club.ClubIdx, amount);
  }
  for (const auto& ball : Present(chest.Ball)) rewards.emplace_back(REWARD_TYPE::BALL, ball.GolfBallIdx, ball.Amount);
  // These must stay last, with one entry for each, as show takes their number for BonusCount.
  for (const ClubItem& club : bonus) rewards.emplace_back(REWARD_TYPE::CLUB, club.ClubIdx, club.Amount);
  return rewards;
}

std::vector<UserItem> ChestRewards::AddedTo(std::vector<UserItem> inventory, const std::vector<Reward>& rewards) {
  std::int64_t uid = 0;
  for (const UserItem& item : inventory) uid = std::max(uid, item.ItemUID);
  for (const Reward& reward : rewards) {
    // Counted up for each reward, even for gold, so the numbers may have gaps but don't clash:
    // with 40 as the highest, gold uses up 41 and a new club gets 42. Extra cards of that club
    // then find it in the list and add to its quantity.
    ++uid;
    if (reward.Type != REWARD_TYPE::CLUB && reward.Type != REWARD_TYPE::BALL) continue;
    const auto owned = std::find_if(inventory.begin(), inventory.end(),
                                    [&](const UserItem& item) { return item.ItemIdx == reward.Index; });
    if (owned != inventory.end()) {
      owned->Quantity += reward.Amount;
    } else {
      inventory.push_back({uid, reward.Index, 1, reward.Amount, 0});
    }
  }
  return inventory;
}

OpenBoxRewardItemsViewModel::OpenBoxRewardItemsViewModel() {
  const ClientNetworkManager& network = TheNetwork();
  _subscriptions +=
      network.WhenRecvUsedChestGrade.Subscribe([this](std::int16_t grade) { OnRecvUsedChestGrade(grade); });
  _subscriptions +=
      network.WhenGetItemFromChest.Subscribe([this](const auto& contents) { OnGetItemTourChest(contents); });
  // Heard before the contents of the same answer.
  _subscriptions += network.WhenReceiveRes.Subscribe([this](const auto& answer) {
    // Noting the tour of a failed answer would mark whatever chest comes next as a star chest.
    const auto chest = answer.template As<PinewickGame::GetItemTourStarChestRes>();
    if (chest && chest->Result == PinewickGame::Result::OK) _starTour = chest->TourId;
  });
}
OpenBoxRewardItemsViewModel::~OpenBoxRewardItemsViewModel() = default;

// Puts the medal on top of the chest that ends a tournament.
void OpenBoxRewardItemsViewModel::addMedal(std::vector<Reward>& rewards) {
  const auto& shows = HomeDirectionController::Instance();
  const auto& season = shows.tournamentReward;
  if (!season || !shows.IsPlaying()) return;  // it may wait for the player to come home
  const std::int32_t rank = season->Rank.OrEmpty().Rank;
  const PinewickCommon::TournamentStepType step{season->Step};
  // The other steps get no medal, but may still get the look chosen below.
  if (step == PinewickCommon::TournamentStepType::SemiFinal || step == PinewickCommon::TournamentStepType::Final) {
    const TournamentMedalData medal{rank, season->Grade, season->Step, season->SeasonNo};
    rewards.insert(rewards.begin(), Reward(REWARD_TYPE::TOURNAMENT_MEDAL, 0, 0, medal));
  }
  const auto& tournament = TheUser().tournamentData;
  const auto prizes = TheTables().TbTournamentChestEx();
  const auto* chests = !prizes ? nullptr
                               : prizes->GetRewardDataByGrade(PinewickCommon::TournamentGradeType(season->Grade),
                                                              tournament && tournament->IsPreSeason());
  // Ranks begin at 1, so rank 1 takes the chest at index 0. A rank of 0 or one beyond the list
  // leaves the grade as it was.
  if (chests && rank >= 1 && std::size_t(rank) <= chests->size()) {
    _grade = std::int16_t((*chests)[std::size_t(rank - 1)]->ChestGrade);
  }
}

void OpenBoxRewardItemsViewModel::show(std::vector<Reward> rewards, const ChestItem& contents, std::int32_t grade,
                                       bool isNearpin) {
  const auto chest = Ptr<ChestShow>::Make();
  chest->Rewards = std::move(rewards);
  chest->BonusCount = std::int32_t(Present(contents.OrEmpty().DisplayBonusClub).size());
  // Only the remainder chooses the look: 203 becomes 3.
  chest->Grade = grade % 100;
  chest->Name = std::exchange(_name, "");
  chest->IsNearpin = isNearpin;
  chest->LeagueGrade = std::exchange(_leagueGrade, -1);
  const Maybe<std::int32_t> starTour = std::exchange(_starTour, std::nullopt);
  chest->IsTourChest = bool(starTour);
  chest->Tour = starTour.ValueOr(0);
  if (starTour) ComboMissionManager::Instance().CheckTourChestMission(*starTour);
  SetVisible(true);  // makes the screen, which listens
  WhenGetChest.Raise(chest);
}

void OpenBoxRewardItemsViewModel::OnGetItemTourChest(const ChestItem& contents) {
  std::vector<Reward> rewards = ChestRewards::Of(contents.OrEmpty(), false);
  // Has to come before show, since it may still change _grade.
  if (!HomeDirectionController::Instance().IsOnBoard) addMedal(rewards);
  show(std::move(rewards), contents, _grade);
}
void OpenBoxRewardItemsViewModel::OnGetItemClanLeagueChangeChest(const ChestItem& contents) {
  show(ChestRewards::Of(contents.OrEmpty(), true), contents, TheUser().ClanLeagueChangeRewardBoxGrade);
}

void OpenBoxRewardItemsViewModel::OnGetNearpinChallengeChest(const ChestItem& contents) {
  const std::vector<Reward> rewards = ChestRewards::Of(contents.OrEmpty(), true);
  const std::vector<UserItem> inventory = ChestRewards::AddedTo(Present(TheUser().Inventory), rewards);
  // The bag must take the goods before the show begins, because the view judges by the bag's
  // counts whether a club is new.
  AnswerSteps::TakeInventory(std::vector<Maybe<UserItem>>(inventory.begin(), inventory.end()));
  show(rewards, contents, TheUser().NearpinChallengeRewardBoxGrade, true);
}
