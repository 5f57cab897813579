#pragma once

#include "hud/UiResultBoardBase.hpp"

// The order of the players after a match of all against all.
class UiFreeForAllResult : public UiResultBoardBase {
 public:
  // Whether several share the first place after the last round, so that the nearest to the pin decides. With
  // `checkOnlyMyData`, whether this device's player is one of them.
  static bool IsNeedDisplayGoToNearPinFreeForAll(const Results& results, bool checkOnlyMyData);

 protected:
  std::int32_t shotsOf(const ZRGameResult& result) const override { return result.AllRoundShotCount; }
  void conclude(const NtEndGame& endGame, ResultBoardType type, bool isNearPin) override;
};
