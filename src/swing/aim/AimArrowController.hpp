#pragma once

#include <array>

#include "engine/SceneObject.hpp"
#include "engine/shows/Tween.hpp"
#include "protocol/BattleEnums.hpp"

class AimArrowSoundPlayer;
class AimControler;
class MeshRenderer;
class ScaleRelativeToCamera;

// The arrow that floats over the aimed point. A finger can take it; it grows under the finger. Its four pieces open and
// close while it spins, both faster when the point is out of reach. It looks equally large from everywhere.
class AimArrowController : public Component {
 public:
  Ref<SceneObject> arrow;
  Ref<AimArrowSoundPlayer> aimArrowSoundPlayer;
  float normalSize = 0.025f;  // of the arrow's distance from the camera
  float pressSize = 0.035f;
  float normalRotSpeed = 60;  // degrees a second
  float overPowerRotSpeed = 300;
  float normalTimeScale = 1.5f;  // how often the pieces open or close in a second
  float overPowerTimeScale = 2;
  float deltaArrowAngle = 5;  // by how many degrees
  FIELDS(arrow, aimArrowSoundPlayer, normalSize, pressSize, normalRotSpeed, overPowerRotSpeed, normalTimeScale,
         overPowerTimeScale, deltaArrowAngle)

  void Follow(AimControler& aim);
  // Lets the arrow fall onto its point.
  void ShowDropAni();

  // DRAG_TARGET when a finger comes down on the arrow, COUNT when it is gone.
  Property<PinewickRTNetClass::DRAG_STATE> WhenTabTarget{PinewickRTNetClass::DRAG_STATE::COUNT};

  void OnWake() override;
  void OnLateFrame() override;
  void OnEnable() override { ShowDropAni(); }
  void OnDisable() override { WhenTabTarget = PinewickRTNetClass::DRAG_STATE::COUNT; }

 private:
  void hearTouches();
  void colour(bool isCritical);
  void move(bool isOverPower);

  Ref<AimControler> _aim;
  std::array<Ref<MeshRenderer>, 4> _pieces;
  float _swing = 0;  // 1: the pieces are open, 2: closed again
  Ref<ScaleRelativeToCamera> _size;
  Tween _drop;
  bool _isDragged = false;
};
