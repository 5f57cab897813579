/*
 * Gathers statistics of the active player and shows profiles of players and neighbours. EndShot
 * and EndMatch write into the active player's results, longest shots and matches, and describeOwn
 * later puts these into the answer, for him or another player whom Players finds. A neighbour's
 * record is instead worked out by describe, mostly from his trophies and Id, so it needs no
 * storage and his totals stay the same while his trophies do. Both ask the tournaments for their
 * part of the profile.
 */
#include "peers/game/Profiles.hpp"

#include <algorithm>
#include <iterator>
#include <map>
#include <string>
#include <utility>

#include "foundation/ZRGameModeExtension.hpp"
#include "peers/Neighbours.hpp"
#include "peers/game/Calendar.hpp"
#include "peers/game/Events.hpp"
#include "peers/game/GameTables.hpp"
#include "peers/game/Leagues.hpp"
#include "peers/game/Players.hpp"
#include "peers/game/Tournaments.hpp"
#include "protocol/battle/GameResult.hpp"
#include "protocol/battle/SwingInfo.hpp"
#include "protocol/game/Profile.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;
using PinewickRTNetClass::TERRAIN_TYPE;

void Profiles::Answer(GameRules& rules) {
  rules.On<SocialDetailReq, SocialDetailRes>(
      [this](const auto& asked, auto& answer) { answer.UserDetail = _players.CardOf(asked.Suid); });
  rules.On<SocialDetailMultipleReq, SocialDetailMultipleRes>([this](const auto& asked, auto& answer) {
    answer.SocialDetails.Emplace();
    for (const std::int64_t id : asked.Suids.OrEmpty()) answer.SocialDetails->Add(id, _players.CardOf(id));
  });
  rules.On<ChangePhotoReq, ChangePhotoRes>([this](const auto& asked, auto& answer) {
    _player.PhotoUrl = asked.PhotoPickId == 0 ? "" : "golf,11," + std::to_string(asked.PhotoPickId);
    answer.PhotoUrl = _player.PhotoUrl;
  });
  rules.On<PlayerProfileReq, PlayerProfileRes>([this](const auto& asked, auto& answer) {
    PlayerProfile& profile = answer.Profile.Emplace();
    profile.UserDetail = _players.CardOf(asked.Suid);
    answer.ClanInfo = profile.UserDetail->ClanInfo;
    const Neighbour* neighbour = Neighbour::Find(asked.Suid);
    neighbour ? describe(*neighbour, profile) : describeOwn(asked.Suid, profile);
  });
}

void Profiles::describeOwn(std::int64_t player, PlayerProfile& profile) {
  const KeptPlayer* const known = _players.Find(player);
  if (!known) return;
  profile.TotalResult = known->Results;
  profile.TrophyMax = known->TrophyMax;
  profile.LeagueGrade = known->Competitions.League.Grade;
  profile.LeagueMaxGrade = known->Competitions.League.MaxGrade;
  profile.TourTrophies = listOf(known->Trophies);
  profile.SelectedBall = known->Ball;
  profile.ShotResult = known->LongestShots;
  _tournaments.Describe(player, profile);
  profile.BattleHistories.Emplace();
  // Taken as a copy, since the lines below fit it to this answer: HistoryId is the time at which
  // EndMatch ran, and the stored list has the other players only.
  for (ProfileBattleHistory match : known->Matches) {
    match.PastSec = std::int32_t(now() - match.HistoryId);
    match.RoomPlayers->push_back(player);
    profile.BattleHistories->push_back(match);
  }
  auto& bag = profile.SelectedBagItems.Emplace();
  for (const GolfBagItem& place : known->Bags) {
    const auto club = std::ranges::find(known->Inventory, place.ItemUID, &UserItem::ItemUID);
    // Places of other bags, and clubs no longer in the inventory, are left out.
    if (place.BagIndex != known->SelectedBag || club == known->Inventory.end()) continue;
    bag.push_back(UserItemSummary{club->ItemIdx, std::uint8_t(club->ItemLevel)});
  }
  auto& fittings = profile.ClubFittingOptions.Emplace();
  for (const ClubFittingOption& option : known->Fittings) add(fittings[option.ClubIdx], option);
}

// Gives a neighbour a ball and clubs. The further he has come, the better they are.
static void equip(const Neighbour& neighbour, const auto& tables, PlayerProfile& profile) {
  // Whole steps of 1,500: 0 to 1,499 trophies give 1, and 3,000 give 3.
  const std::int32_t best = 1 + profile.TrophyMax / 1'500;
  std::map<std::int32_t, std::int32_t> seen;  // clubs of each type
  std::map<std::int32_t, UserItemSummary> clubs;
  for (const auto& [index, club] : tables.Clubs) {
    // Counts from 0, so with best at 3 the first four clubs of a type pass, and each overwrites
    // the one before: the fourth stays, or the last one if there are fewer.
    if (seen[club->ClubTypeIdX]++ > best) continue;
    clubs[club->ClubTypeIdX] = {index, std::uint8_t(std::min(neighbour.League, club->MaxLevel))};
  }
  auto& bag = profile.SelectedBagItems.Emplace();
  for (const auto& [type, club] : clubs) bag.push_back(club);
  // The remainder of the Id picks the ball, so a neighbour keeps his ball as long as the table
  // does not change.
  profile.SelectedBall = std::next(tables.Balls.begin(), neighbour.Id % std::int64_t(tables.Balls.size()))->Key;
}

// Describes a neighbour who has played as much as his trophies say.
void Profiles::describe(const Neighbour& neighbour, PlayerProfile& profile) {
  const std::int32_t trophies = neighbour.Trophies();
  TotalResult& results = profile.TotalResult.Emplace();
  results.TwoSkinsMode = trophies / 2 + 3;
  // Multiplied first, as 5 / 9 alone would be 0: 900 trophies make 453 duels and 251 victories.
  results.Win = results.TwoSkinsMode * 5 / 9;
  results.BrisaneMode = trophies / 3;
  results.FirstRank = results.BrisaneMode / 4;
  results.Birdie = trophies;
  results.Eagle = trophies / 12;
  results.HoleInOne = trophies / 300;
  // The factor of 64 bits keeps the product from overflowing at high trophies.
  results.TotalReward = trophies * std::int64_t(950);
  results.TotalShotCnt = trophies * 30;
  results.PerfectShotCnt = trophies * 7;
  profile.ShotResult = ShotResult{240 + float(trophies) / 170, 61.5f, 14.25f};
  profile.TrophyMax = trophies;
  profile.LeagueGrade = _leagues.GradeOf(neighbour.Id);
  profile.LeagueMaxGrade = std::max(profile.LeagueGrade, neighbour.League);
  profile.TourTrophies.Emplace().push_back(TourTrophy{1, trophies});
  _tournaments.Describe(neighbour.Id, profile);
  auto& matches = profile.BattleHistories.Emplace();
  for (std::int32_t i = 0; i < 4; ++i) {
    const Neighbour& rival = Neighbour::All()[std::size_t(neighbour.Id + i * 3) % Neighbour::All().size()];
    ProfileBattleHistory match;
    match.GameMode = Number(i % 2 == 0 ? ZRGameMode::ONE_VS_ONE : ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME);
    match.TourId = 1 + i % 3;
    match.HoleNo = 1001 + i;
    // Gives the ranks 1, 2, 2 and 1 for the four matches.
    match.Rank = i % 2 == 0 ? i / 2 + 1 : i % 3 + 1;  // there are only two in a duel
    // The latest is 25 minutes old, and each further one about 11 hours older.
    match.PastSec = 1'500 + i * 40'000;
    match.RoomPlayers = {neighbour.Id, rival.Id};
    matches.push_back(match);
  }
  equip(neighbour, _tables, profile);
}

void Profiles::EndMatch(const PinewickRTNetClass::ZRGameResult& result, bool isDuel, bool isTie, std::int32_t hole,
                        std::vector<std::int64_t> others) {
  TotalResult& all = _player.Results;
  ++all.TotalGame;
  all.TotalReward += Events::GoldOf(result);
  const bool isFirst = result.rank == 1;
  if (isDuel) {
    ++all.TwoSkinsMode;
    // A tie is asked for first, so the rank does not matter in a tied duel.
    ++(isTie ? all.Draw : isFirst ? all.Win : all.Lose);
    if (!isTie) {  // which neither continues a run of victories nor ends it
      all.WinStreak = isFirst ? all.WinStreak + 1 : 0;
      all.LoseStreak = isFirst ? 0 : all.LoseStreak + 1;
      all.MaxWinStreak = std::max(all.MaxWinStreak, all.WinStreak);
    }
    // Needs others whole, so it stands before the move into RoomPlayers below.
    if (others.size() == 1 && _players.IsKnown(others.front())) _player.CountDuel(others.front(), isFirst, isTie);
  } else if (!IsSingleMode(_player.Mode) && !IsNearPinChallenge(_player.Mode)) {  // who plays alone is always first
    // Matches played alone or near the pin don't get here; of the totals, they raise just
    // TotalGame and TotalReward.
    ++all.BrisaneMode;
    all.FirstRank += isFirst;
  }
  ProfileBattleHistory match;
  match.GameMode = Number(_player.Mode);
  match.TourId = _player.Tour;
  match.HoleNo = hole;
  match.Rank = result.retire ? 0 : result.rank;
  match.HistoryId = now();
  match.RoomPlayers = std::move(others);
  constexpr std::size_t kept = 10;
  _player.Matches.insert(_player.Matches.begin(), match);
  // The newest stand first, so the oldest fall out after ten; min keeps a shorter history from
  // being filled up with empty matches.
  _player.Matches.resize(std::min(_player.Matches.size(), kept));
}

// Notes a shot for the player's profile.
void Profiles::EndShot(const BattleWorld::Shot& shot) {
  const PinewickRTNetClass::SwingInfo& swing = shot.Swing;
  TotalResult& all = _player.Results;
  ++all.TotalShotCnt;
  all.PerfectShotCnt += ComboMissionShots::IsPerfect(swing);
  const auto lengthen = [&shot](float& longest) { longest = std::max(longest, shot.Length()); };
  // Any shot from a tee counts as a drive, holed or not, while the putts and chips below count
  // only when holed.
  if (swing.startTerrain == TERRAIN_TYPE::TEE) lengthen(_player.LongestShots.MaxDriverShot);
  if (!swing.holeIn) return;
  ++all.HoleInCount;
  // Returns at once, so an ace on a par 3 is not also counted as an eagle, nor as the longest
  // chip.
  if (shot.Number == 1) return void(++all.HoleInOne);
  lengthen(swing.startTerrain == TERRAIN_TYPE::GREEN ? _player.LongestShots.MaxPuttingShot
                                                     : _player.LongestShots.MaxChipShot);
  std::int32_t* const scores[] = {&all.Par, &all.Birdie, &all.Eagle, &all.Albatross};
  const std::int32_t underPar = shot.Par - shot.Number;
  // Par 5 in three shots gives 2, an eagle. Over par, or more than three under, raises none of the
  // four.
  if (underPar >= 0 && underPar < std::int32_t(std::size(scores))) ++*scores[underPar];
}
