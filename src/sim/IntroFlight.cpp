/*
 * Moves its object along a rising and falling path from the flag to the tee, placed anew from the
 * time passed since Begin.
 */
#include "sim/IntroFlight.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/Time.hpp"
#include "engine/maths/Math.hpp"
#include "sim/Util.hpp"

COMPONENT(IntroFlight)

void IntroFlight::Begin(Vector3 tee, Vector3 flag) {
  _tee = tee;
  _flag = flag;
  _passed = 0;
  Object().SetActive(true);
  place();
}

void IntroFlight::OnFrame() {
  _passed += Time::Delta();
  place();
}

void IntroFlight::place() {
  const Vector3 way = Util::GetXZVector(_flag - _tee), ahead = way.Normalized(), up = Vector3::Up();
  const float length = way.Magnitude(), time = Math::Clamp01(_passed / Seconds);
  // Starts and ends at zero speed: a time of 0.25 gives a share of 0.156.
  const float share = time * time * (3 - 2 * time);
  const Vector3 atFlag = _flag - ahead * std::min(35.0f, length / 2) + up * 7, atTee = _tee - ahead * 12 + up * 8;
  // Highest halfway, at a tenth of the length: 35 m extra on a 350 m hole.
  const float overTrees = length * 0.4f * share * (1 - share);
  const Vector3 place = Lerp(atFlag, atTee, share) + up * overTrees;
  Object().SetPosition(place);
  Object().SetRotation(Quaternion::LookRotation(_flag - place));
}
