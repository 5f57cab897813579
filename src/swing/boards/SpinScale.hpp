#pragma once

#include "engine/Component.hpp"
#include "engine/Fields.hpp"
#include "engine/Ref.hpp"

class Image;

// A scale at the edge of the spin pad: from its middle on it tells how much spin is allowed to either side, and on that
// how much is chosen. It runs along its longer side.
class SpinScale : public Component {
 public:
  Ref<Image> whole, limits, chosen;
  FIELDS(whole, limits, chosen)

  // From -1 to 1, to the right or upwards.
  void SetLimits(float low, float high) { show(*limits, low, high); }
  void SetChosen(float spin) { show(*chosen, spin < 0 ? spin : 0, spin < 0 ? 0 : spin); }

  void OnWake() override;

 private:
  void show(Image& part, float from, float to) const;
};
