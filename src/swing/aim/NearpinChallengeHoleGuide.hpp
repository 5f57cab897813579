#pragma once

#include <array>

#include "engine/SceneObject.hpp"

class GroundCircle;

// Rings around the pin of a near-pin challenge: within each the player wins something. What he has won today already is
// left out.
class NearpinChallengeHoleGuide : public Component {
 public:
  std::array<Ref<GroundCircle>, 5> decalProjectors;  // from the closest
  float distanceFactor = 1;                          // metres of the course for one that is told
  FIELDS(decalProjectors, distanceFactor)

  void OnEnable() override;
  void OnFrame() override;
};
