/*
 * Passes the end of a match on to the derived board, and works out from the result list, skipping
 * its holes, what several boards need.
 */
#include "screens/results/UiResultBoardBase.hpp"

#include <algorithm>

#include "foundation/LocalPlayer.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "protocol/battle/ResultPackets.hpp"

void UiResultBoardBase::MakeResultBoard(const NtEndGame& endGame, ResultBoardType type, bool isNearPin) {
  isNearPin ? MakeNearPinGameResult(endGame, type) : MakeNormalGameResult(endGame, type);
}

// The pointer leads into results and is valid only as long as they are.
const UiResultBoardBase::ZRGameResult* UiResultBoardBase::FindMyResult(const Results& results) {
  for (const ZRGameResult& result : Present(results)) {
    if (LocalPlayer::Instance().Is(result.UID)) return &result;
  }
  return nullptr;
}

bool UiResultBoardBase::IsTie(const Results& results) {
  return std::ranges::count(Present(results), 1, &ZRGameResult::rank) > 1;
}

std::vector<Ptr<Player>> UiResultBoardBase::GetRemainUserList(const Results& results) {
  // Works on a copy, so the match keeps its own list of players.
  std::vector<Ptr<Player>> players = TheMatch().Players();
  std::erase_if(players, [&](const Ptr<Player>& player) {
    return std::ranges::any_of(Present(results), [&](const auto& result) { return result.UID == player->UserUID; });
  });
  return players;
}

std::vector<std::int32_t> UiResultBoardBase::ShotCounts(const Results& results) {
  std::vector<std::int32_t> counts;
  for (const ZRGameResult& result : Present(results)) counts.push_back(result.AllRoundShotCount);
  std::ranges::sort(counts);
  // Only equal neighbours are dropped, hence the sort before: 5, 3, 5 becomes 3, 5.
  counts.erase(std::ranges::unique(counts).begin(), counts.end());
  return counts;
}
