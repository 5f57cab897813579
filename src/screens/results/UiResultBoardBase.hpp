#pragma once

#include <cstdint>
#include <ranges>
#include <vector>

#include "engine/Callback.hpp"
#include "engine/SceneObject.hpp"
#include "protocol/battle/GameResult.hpp"
#include "screens/results/UIResultBoard.hpp"

class Animator;
class Player;
class ResultUserView;

// Shows how the players of a match did. The result screen makes the board of the mode, and drives it through these
// operations, in this order: SetCoinPos, SetAnimation, SetKeyBuyEvent, MakeResultBoard; and once the match is decided
// SetRewardBoard and SetTournamentBoard.
class UiResultBoardBase : public Component {
 public:
  using ResultBoardType = UIResultBoard::ResultBoardType;
  using ZRGameResult = PinewickRTNetClass::ZRGameResult;
  using NtEndGame = PinewickRTNetClass::NtEndGame;
  using Results = Maybe<std::vector<Maybe<ZRGameResult>>>;

  // A player's place on a board.
  struct Rank {
    std::int32_t RankIndex = 0;      // 1 is the first
    std::int32_t TimeRank = 0;       // among those with as many strokes; 0 when nobody else has
    double DeltaTime = 0;            // behind the fastest of them, in ms
    double AllRoundHoleOutTime = 0;  // ms
    friend bool operator==(const Rank&, const Rank&) = default;
  };

  Ref<ResultUserView> myResultView;  // the row of this device's player, on boards where it has a place of its own
  Ref<Animator> directionAnimator;
  FIELDS(myResultView, directionAnimator)

  void SetCoinPos(Ref<SceneObject> start) { result_Coin_StartPos = std::move(start); }
  void MakeResultBoard(const NtEndGame& endGame, ResultBoardType type, bool isNearPin);
  // What the match was about, in gold.
  std::int64_t CalculatedPrize() const { return calculatedPrize; }

  virtual void SetAnimation(ResultBoardType, const Results&) {}
  virtual void MakeNearPinGameResult(const NtEndGame&, ResultBoardType) {}
  virtual void MakeNormalGameResult(const NtEndGame& endGame, ResultBoardType type) = 0;
  virtual void SetRewardBoard(const Results&) {}
  virtual void SetTournamentBoard(const Results&) {}
  virtual void StartBettingDirection([[maybe_unused]] std::int64_t uid) {}
  virtual void ReceiveBettingPacket(const Ptr<PinewickRTNetClass::RsUserBetting>&) {}
  virtual void SetNearPinCountdonwTimer([[maybe_unused]] std::int32_t remainTimeToStart) {}
  virtual void OffParticles() {}
  // Where a player's emoticon comes up; none for somebody without a row.
  virtual Ref<SceneObject> GetEmoticonTr([[maybe_unused]] std::int64_t uid) const { return nullptr; }
  virtual void CalculateMainPrize(const ZRGameResult&) {}
  virtual void SetKeyBuyEvent(const Callback<>&) {}

  // The results without the holes that the list may have.
  static auto Present(const Results& results) {
    return results.OrEmpty() | std::views::filter([](const auto& result) { return result.HasValue(); }) |
           std::views::transform([](const auto& result) -> const ZRGameResult& { return *result; });
  }
  // The result of this device's player; null for none.
  static const ZRGameResult* FindMyResult(const Results& results);
  // Whether several players are first.
  static bool IsTie(const Results& results);
  // Players who still belong to the match and have no result: they have given up.
  static std::vector<Ptr<Player>> GetRemainUserList(const Results& results);
  // Every number of strokes that somebody took, the least first.
  static std::vector<std::int32_t> ShotCounts(const Results& results);

 protected:
  std::int64_t calculatedPrize = 0;
  Ref<SceneObject> result_Coin_StartPos;
};
