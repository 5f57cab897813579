#pragma once

#include "foundation/SingletonSimulator.hpp"
#include "swing/ImpactType.hpp"

// The gauge of the full swing.
class GaugeImpact : public SingletonSimulator<GaugeImpact> {
 public:
  struct ImpactInfo {
    golf::IMPACT_TYPE impactType{};
    float angle = 0;
  };
  Signal<float> WhenPowerChanged;  // while the player drags; 1 is full power
  Signal<ImpactInfo> WhenShotComplete;
  bool DoughnutGaugeActive() const { return false; }

  golf::IMPACT_TYPE impactType{};  // of the last shot
  bool mHasArrow = false;          // whether its timing arrow was made
  float mOverPowerRate = 1;        // how far the drag must go for full over-power

  // A perfect hit at full over-power. `cast` is a drag that the player has let go over the edge.
  bool IsCritical(bool cast, float angle, float dragRate) const;
  bool IsWaitEndDrag() const { return _waitsEndDrag; }
  void Close() { _waitsEndDrag = false; }

 private:
  bool _waitsEndDrag = false;
};
