#pragma once

#include "engine/SceneObject.hpp"
#include "protocol/BattleEnums.hpp"

class GaugeImpact;

// A club that is drawn back in place of the ball. It turns with the curl.
class ClubController : public Component {
 public:
  Vector3 rotateByAngle1{0, 1, 0};  // degrees for each degree of curl
  FIELDS(rotateByAngle1)

  void Follow(const GaugeImpact& gauge);
  void OnAngleChanged(float angle);

  // A club of our own, with its head in the middle.
  static SceneObject& MakeModel(SceneObject* parent, PinewickRTNetClass::CLUB_TYPE type);

 private:
  Vector3 _initRotate;
};

// The club at the ball while its player gets ready. It goes when the drag begins.
class ReadyClubMeshView : public Component {
 public:
  void Follow(const Ref<GaugeImpact>& gauge);
  void SetForward(Vector3 forward);
  void Visible(bool value);

 private:
  void loadClub(PinewickRTNetClass::CLUB_TYPE type);

  Ref<SceneObject> _clubObject;
};
