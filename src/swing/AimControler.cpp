/*
 * Lays the aim display on the course: a circle at the carry point, an arrow, and a mark where the
 * last reserve ends. The SnapCircleToTerrain that takes a SwingInfoEx first lets checkReach
 * compare the wanted point with the club, then places the circle and the mark. When the point lies
 * beyond the reserve, a listener from OnWake starts growCritical, which raises the mode in two
 * timed steps. Clear takes the mode back to NONE, and OnFrame draws the circle, trembling or
 * still.
 */
#include "swing/AimControler.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/shows/Animator.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "match/MatchManager.hpp"
#include "protocol/ClubAbility.hpp"
#include "shot/Simulator.hpp"
#include "sim/BallFactors.hpp"
#include "sim/SwingInfoEx.hpp"
#include "sim/Terrain.hpp"
#include "sim/Util.hpp"
#include "swing/ShotPower.hpp"
#include "swing/aim/AimArrowController.hpp"
#include "swing/aim/AimCriticalController.hpp"
#include "swing/aim/DistanceNotices.hpp"
#include "swing/aim/GroundCircle.hpp"
#include "swing/aim/NearpinChallengeHoleGuide.hpp"
#include "swing/aim/UiCameraController.hpp"
#include "view3d/CameraManager.hpp"

COMPONENT(AimControler)

using ShotPower::Balance;

static Vector3 onCourse(Vector3 point) { return TheTerrain().GetSnappedPos(point, true); }

void AimControler::OnStart() {
  mArrowParent->Follow(*this);
  aimCriticalController->Follow(*this);
  Show(false);
  circle->Object().Add<UiCircleScalerByDistance>().uiCircle = circle;
  nearpinObject->SetActive(IsNearPinChallenge(TheMatch().GetGameMode()));
}

// --- Circle and arrow

void AimControler::SnapCircleToTerrain(Vector3 source, Vector3 carry, CLUB_TYPE club, float maxLength) {
  // Kept so that growCritical can place the display again without a new aim.
  _last = {source, carry, club, maxLength};
  const Vector3 way = carry - source;
  const float longest = way.Magnitude() * Balance().POWER_DRAG_MAX * Balance().POW_DRAG_CRITICAL;
  // A maxLength of zero means no limit. With longest at 240 and maxLength at 200 the mark lies 200
  // from the source; with 0 it lies at 240.
  const float reserve = maxLength > 0 ? std::min(longest, maxLength) : longest;
  criticalNotice->Object().SetPosition(onCourse(source + way.Normalized() * reserve));
  criticalNotice->radius = DistanceNoticeViewController::MarkRadius(reserve);
  const int accuracy = Math::ToInt(mSimulator->GetPlayerTotalClubState(club, CLUB_ABIL_TYPE::ACCURACY));
  // Has to be set before the radius, since CircleRadius multiplies this scale.
  WhenScaleChanged = TheBall().GetAimScale(club, way.Magnitude(), accuracy);
  circle->radius = CircleRadius();
  if (TheTerrain().IsTerrainExist(carry)) mCircleMesh->SetPosition(onCourse(carry));
}

void AimControler::SnapCircleToTerrain(const SwingInfoEx& info, Vector3 carry, Vector3 wanted) {
  SnapCircleToTerrain(info.srcPos, carry, info.club, checkReach(info, wanted));
}

// Answers how far the club carries with its last reserve.
float AimControler::checkReach(const SwingInfoEx& info, Vector3 wanted) {
  const float most = mSimulator->GetPlayerTotalClubMaxDistance(info.club), aimed = info.distancexz();
  const Vector3 way = Util::GetXZVector(info.direction()).Normalized();
  const float reach = Util::GetXZDistance(info.srcPos, onCourse(info.srcPos + way * most));
  // Measured against the reach without the reserve factors, so a shot can be over power here and
  // still lie within the reserve tested below.
  IsOverPowerChanged = aimed > reach;
  distanceNotice->SetInfo(*mSimulator, aimed, reach, info);
  const float reserve = most * Balance().POW_DRAG_CRITICAL * Balance().POWER_DRAG_MAX;
  _isOverCiriticalLength = Util::GetXZDistance(info.srcPos, wanted) > reserve;
  return reserve;
}

void AimControler::SnapArrowToTerrain(Vector3 position) { mArrowParent->Object().SetPosition(onCourse(position)); }
void AimControler::RefreshContorlMoveCamTarget() { mControlCamTaget->SetPosition(CarryPosiotion()); }
Vector3 AimControler::CarryPosiotion() const { return mCircleMesh->Position(); }
Vector3 AimControler::ArrowPosiotion() const { return mArrowParent->Object().Position(); }
float AimControler::CircleRadius() const { return WhenScaleChanged * Balance().AIM_PROJECTOR_RATE; }

void AimControler::Show(bool show) {
  // IsShow reads the arrow's own activity, so this test must come before the loop switches the
  // arrow on. A display that is already showing keeps its arrow in place.
  if (show && !IsShow()) SnapArrowToTerrain(CarryPosiotion());
  if (!show) _shakes = false;
  for (SceneObject* part : {&circle->Object(), &mArrowParent->Object(), &criticalNotice->Object()})
    part->SetActive(show);
  WhenShow.Raise(show);
}

bool AimControler::IsShow() const { return mArrowParent->Object().IsActive(); }

void AimControler::OnFrame() {
  // Between two ticks the circle keeps its last offset. Once the trembling ends, the offset is
  // zero and the circle returns to the carry point.
  if (_shakes && !_shakeClock.Tick(Time::Delta(), mShakeSpeed)) return;
  const Vector2 to = _shakes ? _shakeClock.Point() * mShakeLength : Vector2{};
  circle->Object().SetPosition(CarryPosiotion() + Vector3{to.x, 0, to.y});
}

// --- The last reserve

void AimControler::OnWake() {
  nearpinObject->SetActive(false);
  Listen(_isOverCiriticalLength, [this](bool over) {
    Clear();
    if (over) _critical.Start(*this, growCritical());
  });
  Listen(mSimulator->mCameraManager->WhenCameraStateChanged, [this](PinewickRTNetClass::CAMERA_STATE state) {
    using enum PinewickRTNetClass::CAMERA_STATE;
    Clear();
    if (state != AIM && state != AIM_SECOND) distanceNotice->Hide();
  });
  Listen(WhenCricitalModeChanged, [this](CRITICAL_MODE mode) {
    criticalNotice->color = mode == CRITICAL_MODE::CRITICAL ? criticalColor : normalColor;
  });
}

// With delays of 1 and 2 seconds the mode is READY after 1 second and CRITICAL after 3. The
// placing at the end goes past checkReach, so the over-length state that started this routine
// stays untouched.
Routine AimControler::growCritical() {
  co_await Seconds(aimCriticalController->readyDelayTime);
  WhenCricitalModeChanged = CRITICAL_MODE::READY;
  co_await Seconds(aimCriticalController->criticalDelayTime);
  WhenCricitalModeChanged = CRITICAL_MODE::CRITICAL;
  SnapCircleToTerrain(_last.Source, _last.Carry, _last.Club, _last.MaxLength);
}

void AimControler::Clear() {
  // A routine still waiting would otherwise set the mode to READY later.
  _critical.Stop();
  WhenCricitalModeChanged = CRITICAL_MODE::NONE;
}
