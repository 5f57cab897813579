/*
 * Answers what the flow of a match asks: whether a turn or round is over, whom to watch next, and
 * how a number of shots stands against par. Nearly everything is worked out anew from the players
 * on record, through their ShotCount, HoleIn and CanTarget. The finished-turn flags are stored
 * instead: TurnFinishClear starts them afresh and IsTurnFinish reads them. The turn order comes
 * from the countdown info, which has to pass IsInvalidTurnInfo before it is read.
 */
#include <algorithm>

#include "engine/host/Host.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "match/ViewsHost.hpp"
#include "protocol/battle/HolePackets.hpp"
#include "protocol/battle/RoomPackets.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/BalanceEx.hpp"
#include "tables/rows/Balance.hpp"
#include "tables/rows/Tours.hpp"

// Whose turn it is, whom to watch, and what a number of shots is worth.

using namespace PinewickRTNetClass;

static bool isMe(std::int64_t uid) { return TheUser().IsMyID(uid); }

// --- Turns

bool MatchManager::IsTurnFinish(std::int64_t current) const {
  // The player named by current counts as finished whatever the flag says; with no flags at all
  // the answer is true.
  return std::ranges::all_of(_turnFinish, [current](const auto& turn) { return turn.Key == current || turn.Value; });
}

void MatchManager::TurnFinishClear() {
  _turnFinish.clear();
  // Whoever has holed already starts as finished, so that nobody waits for a shot that won't come.
  for (const auto& [uid, player] : _playersByUID) _turnFinish[uid] = player->HoleIn();
}

bool MatchManager::CanProcessTurnEnd(const NtStrokeMoneyInfo& packet) {
  return !packet.StrokePlusUsers.OrEmpty().empty() && !packet.StrokeMinusUsers.OrEmpty().empty();
}

bool MatchManager::IsInvalidTurnInfo() const {
  const auto& countdown = WhenCountdownInfoChanged.Get();
  return !countdown || !countdown->TurnInfo || countdown->TurnInfo->TurnSequence.OrEmpty().empty();
}

bool MatchManager::isMyPlayerFirstTurn() const {
  // The check must come first: front() needs a sequence that exists and isn't empty.
  return !IsInvalidTurnInfo() && isMe(WhenCountdownInfoChanged.Get()->TurnInfo->TurnSequence->front());
}

bool MatchManager::IsTurnMode() const {
  const ZRPlayMode mode = GetPlayMode();
  return mode >= ZRPlayMode::TURN_TOP_OTHERS && mode <= ZRPlayMode::TURN_ONE_GROUP;
}

bool MatchManager::CheckTurnEnd(std::int64_t uid) const {
  const Ptr<Player> played = GetPlayerByUID(uid);
  if (!played) return false;
  // ShotCount includes the shot in hand until the ball is in the cup, so a holed player gets one
  // more to compare evenly. Holed with the third shot makes 4: another player with three shots
  // taken also reads 4 and the turn can end, one with two reads 3 and it goes on.
  const std::int32_t shots = played->ShotCount() + (played->HoleIn() ? 1 : 0);
  return std::ranges::none_of(_playersByUID, [&](const auto& entry) {
    const Player& other = *entry.Value;
    return entry.Key != uid && !other.HoleIn() && other.ShotCount() < shots;
  });
}

bool MatchManager::FourBattleEndRound() const {
  const auto hole = HoleInfo();
  // Par 4 gives 5, which a player still on the hole reads after four shots, as the shot in hand
  // counts.
  const std::int32_t most = (hole ? hole->Par : Par) + 1;
  return std::ranges::any_of(_playersByUID, [most](const auto& one) { return one.Value->ShotCount() >= most; }) ||
         std::ranges::all_of(_playersByUID, [](const auto& one) { return one.Value->HoleIn(); });
}

bool MatchManager::IsMaxShotCount(std::int32_t shots) const {
  const auto balance = TheTables().TbBalance();
  const auto most = balance ? BalanceEx::ShotLimit(*balance, GetGameMode()) : std::nullopt;
  return most && shots >= Par + *most;
}

bool MatchManager::IsFreeForAllNearPin() const {
  const auto mode = GetGameMode();
  return isNearPinMode() && (IsFourBalls(mode) || IsAllAtOnce(mode));
}

// --- Watching others

bool MatchManager::CanObserving() const {
  const Ptr<Player> me = MyPlayerData();
  return IsTurnMode() || (me && me->HoleOut());
}

std::int32_t MatchManager::ObservableUserNum() const {
  return std::int32_t(
      std::ranges::count_if(_playersByUID, [](const auto& one) { return !isMe(one.Key) && one.Value->CanTarget(); }));
}

std::int64_t MatchManager::GetObservableUserUID(std::int64_t current) const {
  const std::vector<Ptr<Player>> players = Players();
  const auto found = std::ranges::find(players, current, [](const Ptr<Player>& one) { return one->UserUID; });
  const std::size_t start = found == players.end() ? 0 : std::size_t(found - players.begin());
  // Goes round the list once, starting behind current: from index 2 of three players it tries 0,
  // 1, 2. An empty list never gets to the modulo.
  for (std::size_t step = 1; step <= players.size(); ++step) {
    const Player& next = *players[(start + step) % players.size()];
    if (next.CanTarget() && next.UserUID != current) return next.UserUID;
  }
  return current;
}

Ptr<Player> MatchManager::SelectFocsingWatchTarget() const {
  for (const auto& [uid, player] : _playersByUID) {
    if (!isMe(uid) && player->CanTarget()) return player;
  }
  return nullptr;
}

bool MatchManager::IsLastUserInThisTurn() const {
  // Also true when there is nobody else to watch.
  return std::ranges::none_of(_playersByUID, [&](const auto& one) {
    return !isMe(one.Key) && one.Value->CanTarget() && !Host<ViewsHost>().IsFocusingPlayer(one.Key);
  });
}

bool MatchManager::hasHoleInUser() const {
  return std::ranges::any_of(_playersByUID, [](const auto& one) { return one.Value->HoleIn(); });
}

Ptr<Player> MatchManager::GetLeastCountHollInPlayer() const {
  Ptr<Player> best;
  for (const auto& [uid, player] : _playersByUID) {
    if (player->HoleIn() && (!best || player->ShotCount() < best->ShotCount())) best = player;
  }
  return best;
}

// --- Scores

bool MatchManager::IsTutorialSingleMode() { return TheUser().modeInfo.IsTutorialSingleMode; }

ParResult MatchManager::GetParResult(std::int32_t shots) const {
  return IsTutorialSingleMode() ? ParResult::TUTORIAL_HOLEIN : GetParResult(shots, Par);
}

ParResult MatchManager::GetParResult(std::int32_t shots, std::int32_t par) {
  if (shots == 1) return ParResult::HOLE_IN_ONE;
  // The cast below needs enum values equal to the strokes over par: 5 shots on par 4 give 1.
  // Results under ALBATROSS are raised to it first.
  const std::int32_t over = std::max(shots - par, Number(ParResult::ALBATROSS));
  return over <= Number(ParResult::TRIPLE_BOGEY) ? ::ParResult(over) : ParResult::NOT_COMPLETE;
}

ParResult MatchManager::GetParResultByShotCount(std::int32_t shots) const {
  const auto hole = HoleInfo();
  return GetParResult(shots, hole ? hole->Par : Par);
}

std::int32_t MatchManager::GetShotResultByShotCount(std::int32_t shots) const {
  const auto hole = HoleInfo();
  const std::int32_t par = hole ? hole->Par : Par;
  if (shots == 1) return 1 - par;
  return shots - par > -3 ? shots - par : 2 - par;
}

std::int32_t MatchManager::GetShotResultByShotCountForTournament(std::int32_t shots, std::int32_t par) {
  // Anything better than two under counts as two shots, except a single shot, which keeps its own
  // value: 1 on par 4 gives -3.
  return (shots != 1 && shots - par < -2 ? 2 : shots) - par;
}
