#pragma once

#include <cstdint>
#include <map>

#include "engine/Template.hpp"
#include "hud/UIResultBoard.hpp"
#include "protocol/battle/ResultPackets.hpp"

class ResultUserView;

// How the players of a match did, a row for each. The result screen makes the board of the mode, and drives it through
// these operations.
class UiResultBoardBase : public Component {
 public:
  using ResultBoardType = UIResultBoard::ResultBoardType;
  using ZRGameResult = PinewickRTNetClass::ZRGameResult;
  using NtEndGame = PinewickRTNetClass::NtEndGame;
  using Results = Maybe<std::vector<Maybe<ZRGameResult>>>;

  Template<ResultUserView> userViewTemplate;
  Ref<SceneObject> userViewParent;
  FIELDS(userViewTemplate, userViewParent)

  void MakeResultBoard(const NtEndGame& endGame, ResultBoardType type, bool isNearPin);
  virtual void MakeNormalGameResult(const NtEndGame& endGame, ResultBoardType type);
  virtual void MakeNearPinGameResult(const NtEndGame& endGame, ResultBoardType type);
  void ResetUiObject();

  // What the match was about, in gold.
  std::int64_t CalculatedPrize() const { return calculatedPrize; }
  static std::int64_t CalculateUserReward(const ZRGameResult& result);

 protected:
  virtual std::int32_t shotsOf(const ZRGameResult& result) const { return result.ShotCount; }
  // What is reported and worked out once all rows stand.
  virtual void conclude(const NtEndGame&, ResultBoardType, [[maybe_unused]] bool isNearPin) {}
  std::int64_t calculatedPrize = 0;

 private:
  ResultUserView& makeRow(const ZRGameResult& result);
  void makeLeavers(const NtEndGame& endGame);
  std::map<std::int64_t, Ref<ResultUserView>> otherUserLists;
};
