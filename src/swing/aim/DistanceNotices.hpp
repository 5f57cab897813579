#pragma once

#include "engine/SceneObject.hpp"

class GroundCircle;
class SwingInfoEx;
namespace golf {
class Simulator;
}

// Marks how far the club reaches while the player aims beyond that. If the lie allows a longer club, a second mark
// shows where that one begins. The farther the aim, the stronger they are.
class DistanceNoticeViewController : public Component {
 public:
  Ref<GroundCircle> maxNotice;
  Ref<GroundCircle> betweenNotice;
  float initOpacity = 0.5f;
  float maxOpacityValue = 0.7f;
  FIELDS(maxNotice, betweenNotice, initOpacity, maxOpacityValue)

  // Distances along the ground: of the aim, and as far as the club reaches.
  void SetInfo(const golf::Simulator& view, float aimed, float reach, const SwingInfoEx& info);
  void Hide();
  float Opacity(float aimed, float reach) const;
  // Of a mark so far from the ball: who aims sees all of the way.
  static float MarkRadius(float away) { return away * 0.02f; }

  void OnWake() override { Hide(); }
};
