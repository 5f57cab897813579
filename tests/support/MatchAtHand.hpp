#pragma once

#include "engine/host/Host.hpp"
#include "gameclient/MatchHost.hpp"

// A match for parts of the game that stand below it: they see what the test says.
struct MatchAtHand : MatchHost {
  ZRGameMode Mode() override { return GameMode; }
  std::int32_t Round() override { return RoundNow; }
  bool IsOtherWatched() override { return WatchesOther; }
  bool IsWaiting() override { return Waits; }

  ZRGameMode GameMode = ZRGameMode::NONE;
  std::int32_t RoundNow = 0;
  bool WatchesOther = false, Waits = false;

 private:
  UseHost<MatchHost> _use{*this};
};
