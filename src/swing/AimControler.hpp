#pragma once

#include <cstdint>

#include "engine/Enum.hpp"
#include "engine/RoutineSlot.hpp"
#include "engine/Signal.hpp"
#include "engine/maths/Vector.hpp"
#include "foundation/SingletonSimulator.hpp"
#include "protocol/BattleEnums.hpp"
#include "swing/gauge/JitterClock.hpp"

class AimArrowController;
class AimCriticalController;
class DistanceNoticeViewController;
class GroundCircle;
class NearpinChallengeHoleGuide;
class SwingInfoEx;

// Shows where a full swing will carry: a circle on the course, as wide as the shot may scatter, and an arrow over the
// aimed point. Who holds the aim beyond what the club can do gets its last reserve after a while.
class AimControler : public SingletonSimulator<AimControler> {
 public:
  ENUM_MEMBER(CRITICAL_MODE, std::int32_t, NONE, READY, CRITICAL)
  using CLUB_TYPE = PinewickRTNetClass::CLUB_TYPE;

  Ref<SceneObject> mCircleMesh;  // stands at the carry point
  Ref<GroundCircle> circle;
  Ref<SceneObject> mControlCamTaget;  // what the aim camera follows
  Ref<AimArrowController> mArrowParent;
  Ref<DistanceNoticeViewController> distanceNotice;
  Ref<GroundCircle> criticalNotice;  // where the last reserve ends
  Ref<AimCriticalController> aimCriticalController;
  Ref<NearpinChallengeHoleGuide> nearpinObject;  // only in the near-pin challenge
  Color normalColor{1, 0.92f, 0.02f, 0.7f};      // of the mark where the last reserve ends
  Color criticalColor{1, 0, 1, 0.7f};
  float mShakeSpeed = 0.02f;  // seconds between two moves of a trembling circle
  float mShakeLength = 0.3f;  // metres
  FIELDS_OF(SingletonSimulator<AimControler>, mCircleMesh, circle, mControlCamTaget, mArrowParent, distanceNotice,
            criticalNotice, aimCriticalController, nearpinObject, normalColor, criticalColor, mShakeSpeed, mShakeLength)

  // Places the circle for a shot that carries to a point. With a length, the last reserve ends there.
  void SnapCircleToTerrain(Vector3 source, Vector3 carry, CLUB_TYPE club, float maxLength = 0);
  // The same, and tells when the point that the player asked for is out of the club's reach.
  void SnapCircleToTerrain(const SwingInfoEx& info, Vector3 carry, Vector3 wanted);
  void SnapArrowToTerrain(Vector3 position);
  void RefreshContorlMoveCamTarget();
  // The circle trembles while something stands in the way.
  void ProjectShake(bool shake) { _shakes = shake; }

  void Show(bool show);
  bool IsShow() const;
  void EndDrag() { _isOverCiriticalLength = false; }
  void Clear();  // the last reserve is gone again

  Vector3 DragPosition;                             // the aimed point
  Vector3 LastScr() const { return _last.Source; }  // from where the aim was last taken
  Vector3 CarryPosiotion() const;
  Vector3 ArrowPosiotion() const;
  float CircleRadius() const;
  bool IsCritical() const { return WhenCricitalModeChanged == CRITICAL_MODE::CRITICAL; }

  Property<CRITICAL_MODE> WhenCricitalModeChanged;
  Property<bool> IsOverPowerChanged;  // the aimed point is out of the club's reach
  Property<float> WhenScaleChanged;   // of the circle
  Signal<bool> WhenShow;

  void OnWake() override;
  void OnStart() override;
  void OnFrame() override;
  void OnDisable() override {
    if (criticalNotice) Clear();  // otherwise the whole display is being removed
  }

 private:
  struct Placement {
    Vector3 Source;
    Vector3 Carry;
    CLUB_TYPE Club{};
    float MaxLength = 0;
  };

  float checkReach(const SwingInfoEx& info, Vector3 wanted);
  Routine growCritical();

  Placement _last;
  bool _shakes = false;
  JitterClock _shakeClock;
  Property<bool> _isOverCiriticalLength;
  RoutineSlot _critical;
};
