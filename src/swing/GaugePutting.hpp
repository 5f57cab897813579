#pragma once

#include "foundation/SingletonSimulator.hpp"
#include "swing/ImpactType.hpp"

class GaugePutting : public SingletonSimulator<GaugePutting> {
 public:
  float mOverPowerMinDistance = 3;  // how far beyond the cup a guide may reach, in metres
  FIELDS_OF(SingletonSimulator<GaugePutting>, mOverPowerMinDistance)

  golf::IMPACT_TYPE impactType{};  // of the last putt
  bool mHasArrow = false;          // whether its timing arrow was made

  bool IsWaitEndDrag() const { return _waitsEndDrag; }
  void Close() { _waitsEndDrag = false; }

 private:
  bool _waitsEndDrag = false;
};
