#pragma once

#include "engine/SceneObject.hpp"
#include "protocol/BattleEnums.hpp"

class AimArrowSoundPlayer;
class AimControler;

// The arrow that floats over the aimed point. A finger can take it; it grows under the finger, and spins faster when
// the point is out of reach. It looks equally large from everywhere.
class AimArrowController : public Component {
 public:
  Ref<SceneObject> arrow;
  Ref<AimArrowSoundPlayer> aimArrowSoundPlayer;
  float normalSize = 0.03f;  // of its distance from the camera
  float pressSize = 0.04f;
  float normalRotSpeed = 60;  // degrees a second
  float overPowerRotSpeed = 300;
  FIELDS(arrow, aimArrowSoundPlayer, normalSize, pressSize, normalRotSpeed, overPowerRotSpeed)

  void Follow(AimControler& aim);

  // DRAG_TARGET when a finger comes down on the arrow, COUNT when it is gone.
  Property<PinewickRTNetClass::DRAG_STATE> WhenTabTarget{PinewickRTNetClass::DRAG_STATE::COUNT};

  void OnWake() override;
  void OnLateFrame() override;
  void OnDisable() override { WhenTabTarget = PinewickRTNetClass::DRAG_STATE::COUNT; }

 private:
  void hearTouches();

  Ref<AimControler> _aim;
  bool _isDragged = false;
};
