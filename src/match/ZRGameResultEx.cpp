/*
 * Works out how many strokes a round counts for, and whether a tie is to be decided nearest to the
 * pin. The mode, the par and the round come from the current match, so the answers hold only while
 * that match is set.
 */
#include "match/ZRGameResultEx.hpp"

#include <algorithm>

#include "foundation/EnumerableExtention.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "match/MatchManager.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/BalanceEx.hpp"
#include "tables/rows/Balance.hpp"
#include "tables/rows/Tours.hpp"

using PinewickRTNetClass::ZRGameResult;

std::int32_t ZRGameResultEx::GetShotCount(const ZRGameResult& round) {
  const MatchManager& match = TheMatch();
  const auto mode = match.GetGameMode();
  const auto balance = TheTables().TbBalance();
  const bool isFinished = round.ParResult != PinewickRTNetClass::ParResult::NOT_COMPLETE || match.isNearPinMode();
  // Unless the mode is one of IsMaxTime, strokes are cut at one over par: 7 strokes on a par 4
  // count as 5.
  if (isFinished) return IsMaxTime(mode) ? round.ShotCount : std::min(round.ShotCount, round.MainHolePar + 1);
  const auto penalty = balance ? BalanceEx::OverShotPenalty(*balance, mode) : std::nullopt;
  // An unfinished hole costs par plus the mode's penalty, or par plus 1 if the table gives none.
  return round.MainHolePar + penalty.ValueOr(1);
}

std::int32_t ZRGameResultEx::GetShotCount(std::int32_t shotsToTheCup) {
  // A made-up finished round lets the other overload apply the same cut.
  ZRGameResult holed;
  holed.ShotCount = shotsToTheCup;
  holed.ParResult = PinewickRTNetClass::ParResult::PAR;  // any: the ball is in
  holed.MainHolePar = TheMatch().RoundPar();
  return GetShotCount(holed);
}

bool ZRGameResultEx::IsNearPinNext(const Results& results, bool checkOnlyMyData) {
  const MatchManager& match = TheMatch();
  if (match.isNearPinMode() || !IsMaxTime(match.GetGameMode())) return false;
  const auto mode = TheTables().ModeDatas.Find(Number(match.GetGameMode()));
  // Only the mode's last round can lead there.
  if (!mode || mode->RoundCount != match.roomInfo->Round) return false;
  int first = 0;
  bool isMine = false;
  for (const ZRGameResult& result : Present(results)) {
    if (result.rank != 1) continue;
    ++first;
    isMine |= LocalPlayer::Instance().Is(result.UID);
  }
  // Ranks 1, 1, 3 make a tie; 1, 2, 3 don't.
  return first > 1 && (!checkOnlyMyData || isMine);
}
