/*
 * Places a ground circle and an arrow where another player aims; the arrow goes to the destination
 * exactly as given, with no terrain lookup here.
 */
#pragma once

#include "engine/SceneObject.hpp"
#include "protocol/BattleEnums.hpp"

class GroundCircle;

// The aim of another player.
class AimControlerNPC : public Component {
 public:
  Ref<GroundCircle> circle;
  Ref<SceneObject> arrow;
  FIELDS(circle, arrow)

  void Show(bool show) { SetActive(show); }
  void SnapCircleToTerrain(Vector3 source, Vector3 destination, PinewickRTNetClass::CLUB_TYPE club, int accuracy);
  void SnapArrowToTerrain(Vector3 destination) { arrow->SetPosition(destination); }

  void OnWake() override;
};
