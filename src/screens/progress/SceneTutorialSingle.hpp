#pragma once

// The first hole that a player plays, with a hand to guide him.
class SceneTutorialSingle {
 public:
  // Whether the guide accepts a swing that hit the timing arrow at this angle.
  static bool IsAngleRangeInImpactShot([[maybe_unused]] float angle) { return false; }
};
