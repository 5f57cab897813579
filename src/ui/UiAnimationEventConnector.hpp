/*
 * Offers four parameterless operations, each of which starts the entry of anims one below its
 * number, so Anim1 uses anims[0].
 */
#pragma once

#include <array>
#include <string>

#include "engine/Component.hpp"
#include "engine/Operations.hpp"

// Lets an animation call operations of another component, some time later.
class UiAnimationEventConnector : public Component {
 public:
  struct Call {
    std::string Name;
    float Delay = 0;
    FIELDS(Name, Delay)
  };
  // Without a target, or with an empty Name, a call does nothing.
  OptionalRef<Component> target;
  std::array<Call, 4> anims;
  FIELDS(target, anims)

  void Anim1() { call(anims[0]); }
  void Anim2() { call(anims[1]); }
  void Anim3() { call(anims[2]); }
  void Anim4() { call(anims[3]); }
  OPERATIONS(Anim1, Anim2, Anim3, Anim4)

 private:
  void call(const Call& one);
};
