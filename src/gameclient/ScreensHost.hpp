#pragma once

#include <cstdint>
#include <vector>

class SceneObject;
struct Reward;
namespace PinewickCommon {
struct ClubFittingOption;
}
namespace PinewickGame {
struct BattleConnectRes;
}

// All that the floors below ask of the screens, in one place. By itself it knows none; src/screens puts its answers
// there.
class ScreensHost {
 public:
  virtual ~ScreensHost() = default;

  // --- At home
  virtual void ShowHomeTab() {}
  virtual void ShowGold() {}  // opens the place where gold is sold
  virtual void ShowGem() {}
  virtual void ShowClub(const Reward&, std::int32_t /*level*/, const std::vector<PinewickCommon::ClubFittingOption>&) {}
  // False on a screen where news that pass by would lie over what can be pressed.
  virtual bool HasRoomForNews() { return true; }
  // Whether the player has been told that he plays in another league now.
  virtual bool HasLeagueChange() { return false; }

  // --- Around a match
  // The room of friends that the player has opened, or was invited to.
  virtual void EnterFriendsRoom(const PinewickGame::BattleConnectRes&, std::int32_t /*tour*/) {}
  virtual void KeepTour() {}        // keeps the tour of this match for the next choice
  virtual void ReturnToChoice() {}  // after the match the player lands where he has chosen it
  // Fills a board of the scene's mask with those who go on to the stage near the pin. False when there are none.
  virtual bool ShowWhoGoesOn(SceneObject& /*board*/) { return false; }
};
