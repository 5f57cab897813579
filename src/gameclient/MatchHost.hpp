#pragma once

#include <cstdint>
#include <string>

#include "protocol/CommonEnums.hpp"

namespace PinewickGame {
struct BattleConnectReq;
struct BattleConnectRes;
}  // namespace PinewickGame

// All that the floors below ask of the match, in one place. By itself it knows none; src/match puts its answers there,
// and so can a test.
class MatchHost {
 public:
  using ZRGameMode = PinewickCommon::ZRGameMode;

  virtual ~MatchHost() = default;

  // --- What is played
  virtual ZRGameMode Mode() { return ZRGameMode::NONE; }  // NONE outside a match
  virtual std::int32_t Tour() { return 0; }
  virtual std::int32_t Round() { return 0; }       // from 1 on; 0 outside a match
  virtual bool IsNearPin() { return false; }       // the ball nearest to the pin wins
  virtual bool IsRejoining() { return false; }     // the match is being restored
  virtual bool IsShotPlayed() { return false; }    // from the aim until the ball lies; nothing may cover that
  virtual bool IsOtherWatched() { return false; }  // the shot of another player
  virtual bool IsWaiting() { return false; }       // the own hole is over and told, and others still play theirs

  // --- The way in. Start is true when a connection is on its way.
  virtual void Initialize() {}  // the game has its scenes
  virtual void ForgetRoom() {}
  virtual void AwaitRoom(std::int32_t /*seconds*/) {}
  virtual bool Start(const PinewickGame::BattleConnectRes&, const PinewickGame::BattleConnectReq&,
                     std::int32_t /*hole*/, std::int32_t /*playMode*/, std::int32_t /*gameMode*/,
                     std::int32_t /*develGameMode*/) {
    return false;
  }
  virtual void Rejoin(const std::string& /*host*/, std::int32_t /*port*/) {}
  virtual void Rejoin() {}     // where the last match was
  virtual void PatchTour() {}  // downloads what a tour lacks, on the way back into a match
  virtual void StartGame() {}  // the match's scene has been asked for
};
