#pragma once

#include "engine/SceneObject.hpp"

class GroundBar;
class GroundCircle;
class SwingInfoEx;
namespace golf {
class Simulator;
}

// Tells why the aim stops short while the player aims beyond the club's reach. With the longest club that the lie
// allows it marks how far that one goes, with another one the gap up to where the next club begins. The farther the
// aim, the stronger the mark.
class DistanceNoticeViewController : public Component {
 public:
  Ref<GroundCircle> maxNotice;
  Ref<GroundBar> betweenNotice;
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
