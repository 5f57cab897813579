#pragma once

#include "hud/UiResultBoardBase.hpp"

// The end of a match of two.
class UiOneOnOneResult : public UiResultBoardBase {
 protected:
  void conclude(const NtEndGame& endGame, ResultBoardType type, bool isNearPin) override;
};

// The end of a match of four, who play for one another's gold.
class UiOneToFourResult : public UiResultBoardBase {
 protected:
  void conclude(const NtEndGame& endGame, ResultBoardType type, bool isNearPin) override;
};
