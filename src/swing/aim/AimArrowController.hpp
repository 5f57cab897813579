#pragma once

#include "engine/SceneObject.hpp"
#include "engine/shows/Tween.hpp"
#include "protocol/BattleEnums.hpp"

class AimArrowSoundPlayer;
class AimControler;
class MeshRenderer;
class ScaleRelativeToCamera;

// The arrow that floats over the aimed point. A finger can take it; it grows under the finger, and spins faster when
// the point is out of reach. It looks equally large from everywhere.
class AimArrowController : public Component {
 public:
  Ref<SceneObject> arrow;
  Ref<AimArrowSoundPlayer> aimArrowSoundPlayer;
  float normalSize = 0.025f;  // of its distance from the camera
  float pressSize = 0.035f;
  float normalRotSpeed = 60;  // degrees a second
  float overPowerRotSpeed = 300;
  FIELDS(arrow, aimArrowSoundPlayer, normalSize, pressSize, normalRotSpeed, overPowerRotSpeed)

  void Follow(AimControler& aim);
  // Lets it fall onto its point.
  void ShowDropAni();

  // DRAG_TARGET when a finger comes down on the arrow, COUNT when it is gone.
  Property<PinewickRTNetClass::DRAG_STATE> WhenTabTarget{PinewickRTNetClass::DRAG_STATE::COUNT};

  void OnWake() override;
  void OnLateFrame() override;
  void OnEnable() override { ShowDropAni(); }
  void OnDisable() override { WhenTabTarget = PinewickRTNetClass::DRAG_STATE::COUNT; }

 private:
  void hearTouches();

  Ref<AimControler> _aim;
  Ref<MeshRenderer> _look;
  Ref<ScaleRelativeToCamera> _size;
  Tween _drop;
  bool _isDragged = false;
};
