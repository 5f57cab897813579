#pragma once

#include <cstdint>

#include "engine/Ref.hpp"
#include "protocol/BattleEnums.hpp"

class Director;
class Player;
class SwingInfoEx;
struct Sprite;
namespace golf {
struct TbBall;
}

// All that the floors below ask of what stands over the course, and tell it. By itself there is nothing; src/hud puts
// its answers there, and so can a test. What changes with the cameras and the gauges is in StateDisplay and
// GaugeDisplay.
class HudHost {
 public:
  using CLUB_TYPE = PinewickRTNetClass::CLUB_TYPE;

  virtual ~HudHost() = default;

  // --- The players
  virtual void ChangeTargetShotCount(std::int64_t /*player*/) {}
  virtual void UpdateDistanceToHole(std::int64_t /*player*/, float /*distance*/, bool /*isFinal*/) {}
  virtual void SetTargetUserToPlaying(std::int64_t /*player*/) {}
  virtual void ShowHoleOut(const Player&) {}
  virtual void ShowName(std::int64_t /*player*/, bool /*show*/) {}  // over the player's ball
  virtual void ShowEmoticon(std::int64_t /*sender*/, std::int16_t /*emoticon*/) {}
  virtual void ShowObservingUi(bool /*show*/) {}

  // --- What the next shot depends on
  virtual void SetInventoryTarget(std::int64_t /*player*/) {}
  virtual void SetClubInfoUi(CLUB_TYPE) {}
  virtual void ShowCarry(const SwingInfoEx&) {}  // how far the shot goes
  virtual void ShowWindInfo(bool /*show*/) {}
  virtual void UpdateWindText(float /*power*/, float /*resistance*/) {}
  virtual void ShowBall(const golf::TbBall&, const Sprite& /*power*/) {}
  virtual void ShowViewButton(bool /*show*/) {}

  // --- The time
  virtual void UpdateTimeMask(float /*share*/, float /*remaining*/) {}
  virtual void ShowTimeover() {}  // for this player,
  virtual void TimeOver() {}      // and for the one who is watched

  // --- The ball
  virtual void ShowSurface(PinewickRTNetClass::TERRAIN_TYPE) {}  // the ground on which the ball has come to rest
  // Whether to tell that the watched ball is on the green.
  virtual bool IsGreenNews() { return false; }
  virtual void ShowDistanceToCup(float) {}
  virtual void HideWord() {}
  virtual Ref<Director> Celebrate(PinewickRTNetClass::ParResult) { return {}; }  // none when nothing is shown
  virtual bool IsTurnOverShown() { return false; }

  // --- The whole display
  virtual void ShowMainUi(bool /*show*/) {}
  virtual void ShowHidingUi(bool /*show*/) {}  // controls that only the player who shoots can use
};
