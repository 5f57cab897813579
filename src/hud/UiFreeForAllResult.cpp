#include "hud/UiFreeForAllResult.hpp"

#include "gameclient/PersonalUserData.hpp"
#include "match/MatchManager.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Tours.hpp"

bool UiFreeForAllResult::IsNeedDisplayGoToNearPinFreeForAll(const Results& results, bool checkOnlyMyData) {
  const MatchManager& match = MatchManager::Instance();
  if (match.isNearPinMode() || !IsMaxTime(match.GetGameMode())) return false;
  const auto modes = TableManager::Instance().ModeDatas();
  const auto mode = modes ? FindRow(*modes, Number(match.GetGameMode())) : nullptr;
  if (!mode || mode->RoundCount != match.roomInfo->Round) return false;
  int first = 0;
  bool isMine = false;
  for (const auto& result : results.OrEmpty()) {
    if (!result || result->rank != 1) continue;
    ++first;
    isMine |= PersonalUserData::Instance().IsMyID(result->UID);
  }
  return first > 1 && (!checkOnlyMyData || isMine);
}
