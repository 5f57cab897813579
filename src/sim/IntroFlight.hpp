#pragma once

#include "engine/Component.hpp"
#include "engine/Fields.hpp"
#include "engine/maths/Vector.hpp"

// Shows a hole before it is played: from the flag back over the way to the tee, where it stays.
class IntroFlight : public Component {
 public:
  float Seconds = 5;
  FIELDS(Seconds)

  void Begin(Vector3 tee, Vector3 flag);

  void OnFrame() override;

 private:
  void place();

  Vector3 _tee, _flag;
  float _passed = 0;
};
