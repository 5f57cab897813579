#include "sim/WindEffect.hpp"

#include "engine/ComponentKind.hpp"

COMPONENT(WindEffect)

void WindEffect::SetWind(int direction, float power) {
  if (direction == _direction && power == _power) return;
  _direction = direction;
  _power = power;
  Object().SetRotation(Quaternion::Euler(0, mAdjust + static_cast<float>(direction), 0));
}
