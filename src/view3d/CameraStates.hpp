#pragma once

#include "engine/Component.hpp"
#include "engine/Fields.hpp"
#include "engine/Ptr.hpp"
#include "engine/maths/Vector.hpp"
#include "protocol/BattleEnums.hpp"

class SwingInfoEx;
namespace golf {
class Simulator;
}

// The camera behind the ball while a swing is drawn on the gauge.
class CameraStateImpact : public Component {};
class CameraStatePutting : public Component {};

namespace golf {

// The camera over the aimed point, which the player drags.
class CameraStateAimSecond : public Component {
 public:
  Ref<golf::Simulator> mSimulator;
  FIELDS(mSimulator)

  // A swing from the ball to a point on the ground, for the watched player's club and spins.
  Ptr<SwingInfoEx> MakeSwingInfo(Vector3 source, Vector3 destination) const;

  void Drag(PinewickRTNetClass::DRAG_STATE, [[maybe_unused]] Vector3 source, [[maybe_unused]] Vector3 destination) {}
  void DragAim([[maybe_unused]] Vector3 source, [[maybe_unused]] Vector3 destination, [[maybe_unused]] bool overpower,
               [[maybe_unused]] bool ignoreHolecup, [[maybe_unused]] bool send, [[maybe_unused]] bool endDrag) {}
};

}  // namespace golf
