/*
 * Takes a player through a match, from the request to enter until the prizes are paid. The request
 * checks his gold and notes mode and tour in the player; Begin() reads them there, takes the stake
 * and opens a record in _playing. Shots and holes are added to that record, which also lets him
 * come back to the match. End() takes the record out, fills the result step by step and passes it
 * on to the other features. Leave() and ReturnStake() are the other ways out: the first gives up
 * the stake, the second mails it back.
 */
#include "peers/game/Matches.hpp"

#include <algorithm>
#include <utility>

#include "foundation/ZRGameModeExtension.hpp"
#include "peers/game/Calendar.hpp"
#include "peers/game/ClanBook.hpp"
#include "peers/game/GameFeatures.hpp"
#include "peers/game/GameTables.hpp"
#include "protocol/battle/GameResult.hpp"
#include "protocol/battle/PlayerInfo.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/game/BattleConnect.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/UserData.hpp"
#include "serialization/Codec.hpp"
#include "tables/lookups/MatchRewards.hpp"
#include "tables/lookups/Missions.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;

void Matches::Answer(GameRules& rules) {
  rules.On<BattleConnectReq, BattleConnectRes>([this](const auto& asked, auto& answer) {
    answer.Reconnect = answer.OnlyReconnect = asked.OnlyReconnect;
    // A player who comes back gets the mode noted when he entered, not the one he sends.
    answer.GameMode = asked.OnlyReconnect ? _player.Mode : asked.GameMode;
    answer.Host = "127.0.0.1";
    answer.Port = _battlePort;
    // A port of 0 means that there is no battle server. Coming back also needs a match that is
    // still in _playing.
    if (_battlePort == 0 || (asked.OnlyReconnect && !_playing.contains(_player.Id))) {
      return void(answer.Result = Result::NotAllocateBattleServer);
    }
    if (asked.OnlyReconnect) return;
    // Competitions have conditions of their own, which are checked before the fee. Their price
    // isn't taken yet: payForCompetition() does that in Begin().
    answer.Result = enterCompetition(asked);
    if (answer.Result != Result::OK) return;
    // A player who enters a friend's room plays for that room's stake, whatever tour he names.
    const std::int32_t invited = _features.Friends.TakeInvitation();
    const std::int32_t tour = IsFriends(asked.GameMode) && invited != 0 ? invited : asked.TourIdx;
    const std::int32_t fee = _tables.Fees.TryGetValue(tour, asked.GameMode).ValueOr(0);
    // Apart from practice, the gold is only checked here and taken in Begin(), so a player who
    // gives up waiting has paid nothing.
    if (_player.Gold < fee) return void(answer.Result = Result::LackGold);
    // No battle server sees a practice match, so it is paid for here.
    if (IsPractice(asked.GameMode)) _player.Pay(fee, PriceType::Gold);
    answer.LastGold = _player.Gold;
    const bool isSearch = !IsSingleMode(asked.GameMode) && !IsFriends(asked.GameMode);
    const BattleWorld world;
    // The times come from a BattleWorld with its default settings, made just to read them.
    if (isSearch) answer.MatchingExpectTimeSecond = std::int32_t((world.Courtesy + world.Patience).TotalSeconds());
    // Noted last, so a refused request leaves the earlier mode and tour as they were. Begin()
    // works out the stake from these two.
    _player.Mode = asked.GameMode;
    _player.Tour = tour;
  });
  rules.On<BattleResultLoadReq, BattleResultLoadRes>([this](const auto&, auto& answer) {
    answer.Gold = _player.Gold;
    answer.Gem = _player.Gem;
    answer.TrophyMax = _player.TrophyMax;
    answer.TourTrophies = mapOf(_player.Trophies, &TourTrophy::TourIdx);
    answer.PinChest = _features.Chests.Pins();
  });
}

// Needs the mode and tour that BattleConnectReq has noted. The stake is kept in the player, so
// that ReturnStake() knows what to give back.
void Matches::Begin(std::int64_t player, const std::vector<std::int64_t>& everybody) {
  _player.Stake = _tables.Fees.TryGetValue(_player.Tour, _player.Mode).ValueOr(0);
  _player.Pay(_player.Stake, PriceType::Gold);
  payForCompetition();
  _playing[player] = {_player.Mode, _player.Tour, everybody};
  // Everybody includes the player himself, while Others must hold his rivals only.
  std::erase(_playing[player].Others, player);
}

// Clearing the stake without paying it back means that whoever leaves loses it: a later
// ReturnStake() finds 0 and sends nothing.
void Matches::Leave(std::int64_t player) {
  _playing.erase(player);
  _player.Stake = 0;
}

// The list is a copy, and empty for a player who has no match.
std::vector<std::int64_t> Matches::RivalsOf(std::int64_t player) const {
  const auto match = _playing.find(player);
  return match == _playing.end() ? std::vector<std::int64_t>() : match->second.Others;
}

// Gives a stake back by mail when the match has ended with the server on which it ran.
void Matches::ReturnStake() {
  // The stake is cleared as it is read, so a second call can't mail it again.
  const std::int32_t stake = std::exchange(_player.Stake, 0);
  if (stake == 0) return;
  _player.Post({0, MailBoxTab::Normal, "BROKEN_OFF", stake, 0, 0, now() + 30 * Day});
  if (IsTournament(_player.Mode)) _features.Tournaments.ForgetUnfinishedHoles();
}

void Matches::Describe(PinewickRTNetClass::ZRPlayerInfo& player) {
  // Detail that is already there is kept, and only the fields below are overwritten.
  auto& card = player.UserDetail ? *player.UserDetail : player.UserDetail.Emplace();
  card.Nickname = _player.Nickname;
  card.PhotoUrl = _player.PhotoUrl;
  card.Nation = _player.Country;
  card.PhotoFrameId = _player.Frame;
  player.TotalTrophy = _player.TotalTrophy();
  // The field holds one byte: without the limit a streak of 256 would be told as 0.
  player.winningStreak = std::uint8_t(std::min(_player.Results.WinStreak, 255));
  player.SelectedBallIdx = _player.Ball;
  player.GolfBagSlot = _features.Bags.Slot();
  auto& items = player.Inventory.Emplace();
  for (const UserItem& item : _player.Inventory) {
    // Whatever has no row among the clubs is told as a ball.
    const ZRItemType type = FindRow(_tables.Clubs, item.ItemIdx) ? ZRItemType::CLUB : ZRItemType::BALL;
    items.push_back(PinewickRTNetClass::ZRUserItem{item.ItemUID, item.ItemIdx, type, item.ItemLevel, item.Quantity});
  }
  auto& bags = player.BagItem.Emplace();
  for (const GolfBagItem& club : _player.Bags) {
    bags.push_back(PinewickRTNetClass::ZRBagItemInfo{club.BagIndex, club.ItemUID, club.ClubType});
  }
  auto& fittings = player.ClubFittingOptions.Emplace();
  // Options are grouped by club, so several options of one club end up in the same list.
  for (const ClubFittingOption& option : _player.Fittings) add(fittings[option.ClubIdx], option);
  if (IsNearPinChallenge(_player.Mode)) _features.NearPin.Describe(player);
  if (IsTournament(_player.Mode)) _features.Tournaments.Describe(player);
}

// Only writes what the place is worth into the result; takeGold() and takeTrophies() give it to
// the player. It can therefore be called for anybody in the match, with the mode and tour handed
// in.
void Matches::AddPrizes(PinewickRTNetClass::ZRGameResult& result, std::int32_t players, std::int32_t sharing,
                        ZRGameMode mode, std::int32_t tour) const {
  // Ranks start at 1 and the lists at 0. A rank of 0 is treated like the first place, and a place
  // beyond the end of a list brings 0.
  const std::size_t rank = std::size_t(std::max<int>(result.rank, 1) - 1);
  const auto at = [rank](const std::vector<std::int32_t>& list) { return rank < list.size() ? list[rank] : 0; };
  if (const auto prizes = FindRow(_tables.Prizes, players); prizes && !result.retire) {
    const TbRewardEx prize(prizes);
    const std::int64_t stake = _tables.Fees.TryGetValue(tour, TaughtMode(mode)).ValueOr(0);
    // Players who share a place share its prize and those of the next places, which nobody has got because of it.
    std::int64_t percents = 0;
    for (std::size_t i = rank; i < std::min(rank + std::size_t(sharing), prize.RewardGolds.size()); ++i) {
      percents += prize.RewardGolds[i];
    }
    // Two players with a stake of 100 make a pot of 200. If both share the first place and the
    // percents are 90 and 10, they get 200 * 100 / 100 / 2 = 100 each. The sum is done in 64 bits,
    // as stake, players and percents are multiplied before anything is divided.
    result.RewardGold = std::int32_t(stake * players * percents / 100 / std::max(sharing, 1));
    result.TourStarPoint = at(prize.RewardStars);
  }
  // This stands outside the check of retire, so the table's entry for the place also counts for a
  // player who has given up.
  if (const auto row = _tables.Trophies.TryGetValue(mode, tour, players)) result.RewardTrophy = at(row->Throphys);
}

// Whether a match has done a mission.
bool Matches::isDone(const golf::TbMission& mission, const Match& match) const {
  // Score missions look at the last hole played: with a value of -1, one stroke under par is
  // enough and par isn't. Before the first hole is finished OverPar is empty and the mission isn't
  // done. All other missions count perfect shots.
  const bool isForScore = mission.MissionType == Number(PinewickRTNetClass::MissionGroup::GROUP_HOLE_OUT);
  return isForScore ? match.OverPar && float(*match.OverPar) <= mission.MissionValue
                    : match.PerfectShots >= mission.MissionCount;
}

// Sets the marks of the missions again from the record in _playing, for a room that is described
// anew. Without a record the room stays as it is.
void Matches::RecallMissions(std::int64_t player, PinewickRTNetClass::RsGameRoomInfo& room) const {
  const auto match = _playing.find(player);
  if (match == _playing.end() || !room.arrInGameMission) return;
  for (auto& known : *room.arrInGameMission) {
    const auto mission = known ? FindRow(_tables.MatchMissions, known->MissionId) : nullptr;
    if (mission) known->bSuccess = isDone(*mission, match->second);
  }
}

std::int32_t Matches::endMissions(const Match& match, PinewickRTNetClass::ZRGameResult& result) const {
  std::int32_t gold = 0;
  for (const std::int32_t index : MissionsOf(match.Mode)) {
    const auto mission = FindRow(_tables.MatchMissions, index);
    if (!mission) continue;
    // A player who has given up gets nothing even for a mission he has done. It is still listed in
    // the result, with a reward of 0, and so as not done.
    const std::int32_t reward = isDone(*mission, match) && !result.retire ? std::int32_t(mission->MissionReward) : 0;
    add(result.arrInGameMissionResult, PinewickRTNetClass::UserInGameMissionResult{index, reward > 0, reward});
    gold += reward;
  }
  return gold;
}

void Matches::EndShot(std::int64_t player, const BattleWorld::Shot& shot) {
  _features.Bags.UseBall(shot.Ball);
  _features.Profiles.EndShot(shot);
  _features.Missions.EndShot(shot);
  if (const auto match = _playing.find(player); match != _playing.end()) {
    // The condition adds 1 or 0. The comparison relies on the order of CLUB_TYPE: clubs after
    // TYPE_SW don't count.
    match->second.PerfectShots +=
        ComboMissionShots::IsPerfect(shot.Swing) && shot.Swing.club <= PinewickRTNetClass::CLUB_TYPE::TYPE_SW;
  }
  _features.PremiumPass.EndShot(shot);
}

bool Matches::EndHole(std::int64_t player, std::int32_t overPar) {
  // Each hole overwrites the one before, so only the last is left for isDone().
  if (const auto match = _playing.find(player); match != _playing.end()) match->second.OverPar = overPar;
  return IsTournament(_player.Mode) && _features.Tournaments.EndHole(overPar);
}

Result Matches::enterCompetition(const BattleConnectReq& asked) {
  if (IsTournament(asked.GameMode)) return _features.Tournaments.Enter();
  if (asked.GameMode == ZRGameMode::CHALLENGE) return _features.Challenges.Enter(asked.ChallengeStage);
  // A near-pin request without parameters passes with no further check, as do the modes that
  // aren't competitions.
  if (!IsNearPinChallenge(asked.GameMode) || !asked.Parameters) return Result::OK;
  return _features.NearPin.Enter(Decode<NearpinChallengeParameter>(*asked.Parameters));
}

// Takes the price of a competition once the match begins: until then the player may still leave.
void Matches::payForCompetition() {
  if (_player.Mode == ZRGameMode::CHALLENGE) _features.Challenges.PayForMatch();
  if (IsNearPinChallenge(_player.Mode)) _features.NearPin.PayForMatch();
}

void Matches::endCompetition(PinewickRTNetClass::ZRGameResult& result) {
  if (_player.Mode == ZRGameMode::CHALLENGE) _features.Challenges.EndMatch(result);
  if (IsNearPinChallenge(_player.Mode)) _features.NearPin.EndMatch(result);
  // Called from End() once takeGold() has raised the amounts in the result. It runs for every
  // mode, because gold from any match counts for the league.
  _features.Leagues.EndMatch(Events::GoldOf(result));
}

// Gold and stars for the place, with what a pass, missions and other players' strokes add.
void Matches::takeGold(PinewickRTNetClass::ZRGameResult& result, std::int32_t fromMissions) {
  // The bonus is written into the result, so the player sees it and the missions below count it.
  result.RewardGold += percentOf(result.RewardGold, _features.PremiumPass.MoreGold());
  // Gold for strokes, from the other players.
  const std::int32_t strokes = result.ScratchPlusGold - result.ScratchMinusGold;
  const std::int32_t earned = result.RewardGold + result.BettingGold + strokes + fromMissions;
  // Strokes and bets can cost more than the match brings. A player with 50 who loses 80 ends at 0,
  // not at -30.
  _player.Gold = std::max<std::int64_t>(_player.Gold + earned, 0);
  // Gold from bets and match missions isn't counted, and a loss on strokes doesn't reduce the
  // count.
  _features.Missions.Count(ComboMissionType::EARN_GOLD, result.RewardGold + std::max(strokes, 0));
  if (IsTournament(_player.Mode)) {
    _features.Tournaments.TakeStars(result);
  } else {
    _player.StarOf(TourOfRewards(_player.Tour)).Amount += result.TourStarPoint;
  }
  _features.Events.EndMatch(result);
  _features.Missions.Count(ComboMissionType::EARN_STAR_POINT_COUNT, result.TourStarPoint);
}

// Trophies for the place, and what they are worth to his clan.
void Matches::takeTrophies(PinewickRTNetClass::ZRGameResult& result) {
  // Only a gain is raised by the clan's bonus; a loss stays as it is.
  if (result.RewardTrophy > 0)
    result.RewardTrophy += percentOf(result.RewardTrophy, _book.BonusOf(_player.Id).AddThrophies);
  TourTrophy& trophy = _player.TrophyOf(_player.Tour);
  const auto tour = FindRow(_tables.Tours, _player.Tour);
  result.MaxTrophy = tour ? tour->TrophyMax : 0;
  // The result tells the trophies before the match, so this has to be read before the next line
  // changes them.
  result.UserTourTrophy = std::min(trophy.Trophy, result.MaxTrophy);
  // Trophies stay between 0 and the tour's maximum: with a maximum of 200, 195 and 10 make 200,
  // and 5 less 8 makes 0.
  trophy.Trophy = std::clamp(result.UserTourTrophy + result.RewardTrophy, 0, result.MaxTrophy);
  _features.Missions.Count(ComboMissionType::EARN_TROPHY_COUNT, std::max(result.RewardTrophy, 0));
  result.AddClanPoint = _features.ClanLeague.EndMatch(result);
  // Once a tour was complete it stays so, even if trophies are lost again.
  trophy.MaxComplete |= tour && trophy.Trophy >= tour->TrophyMax;
  // Summed up after the change above, so that the record includes this match.
  const std::int32_t total = _player.TotalTrophy();
  _player.TrophyMax = std::max(_player.TrophyMax, total);
  result.UserTotalTrophy = total;
}

// The order matters: AddPrizes() fills in the rewards, takeGold() and takeTrophies() raise and
// book them, and only then do the profile and the competitions read the result. They go by
// _player.Mode and _player.Tour, which hold those of the finished match meanwhile.
void Matches::End(PinewickRTNetClass::ZRGameResult& result, std::int32_t players, std::int32_t hole,
                  std::int32_t sharing) {
  // The player may be looking for his next match already.
  const Match wanted{_player.Mode, _player.Tour, {}};
  std::vector<std::int64_t> others;
  std::int32_t fromMissions = 0;
  // The match has come to its end, so there is no stake left for ReturnStake() to give back.
  _player.Stake = 0;
  // Extracting removes the record, so the player can't come back to this match, but keeps it
  // readable here. Without a record nothing comes from missions, and the mode and tour stay as
  // they are.
  if (auto match = _playing.extract(_player.Id)) {
    fromMissions = endMissions(match.mapped(), result);
    // Moved out only after endMissions() has read the record.
    others = std::move(match.mapped().Others);
    _player.Mode = match.mapped().Mode;
    _player.Tour = match.mapped().Tour;
  }
  _features.News.Brag(result.UID, Number(result.ParResult), hole);
  AddPrizes(result, players, sharing, _player.Mode, _player.Tour);
  takeGold(result, fromMissions);
  takeTrophies(result);
  const bool isTie = result.rank == 1 && sharing > 1;
  const bool isDuel = players == 2 && IsOneVsOne(_player.Mode);  // two friends can also play another mode
  if (result.rank <= 1 && isDuel && !isTie)
    _features.Missions.Achieve(AchievementType::ACHIEVEMENT_2P_BATTLE_VICTORIES, 1);
  // Pins, the wheel and the piggy bank reward playing to the end, whatever the place.
  if (!result.retire) {
    if (_player.Mode == ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME)
      _features.Missions.Count(ComboMissionType::CLASSICMODE_PLAY_COUNT, 1);
    _features.Chests.AddPin();
    _features.Wheels.AddPin(_player.Tour);
    _features.PiggyBanks.Feed();
  }
  _features.Profiles.EndMatch(result, isDuel, isTie, hole, std::move(others));
  endCompetition(result);
  // Puts back what the player has asked for in the meantime, or his next Begin() would charge and
  // record the old match.
  _player.Mode = wanted.Mode;
  _player.Tour = wanted.Tour;
}

Matches::Terms Matches::Describe(PinewickRTNetClass::RsGameRoomInfo& room) {
  Terms terms;
  constexpr float matchesToLearn = 6;
  // Mercy shrinks with the matches played: 1 for a newcomer, 0.5 after three, and 0 from the sixth
  // on.
  terms.Mercy = std::max(0.0f, 1 - float(_player.Results.TotalGame) / matchesToLearn);
  if (room.byGameMode == ZRGameMode::CHALLENGE) terms.Limits = _features.Challenges.Describe(room);
  if (IsNearPinChallenge(room.byGameMode)) _features.NearPin.Describe(room);
  return terms;
}

void Matches::Terms::Change(BattleWorld::Rules& rules) const {
  rules.Mercy = Mercy;
  // Without limits the shots and the wind keep the values that the rules came with.
  if (!Limits) return;
  rules.MostShots = Limits->MostShots;
  rules.LeastWind = Limits->LeastWind;
  rules.MostWind = Limits->MostWind;
}
