#include "swing/AimControler.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/shows/Animator.hpp"
#include "match/MatchManager.hpp"
#include "shot/Simulator.hpp"
#include "sim/BallFactors.hpp"
#include "sim/Terrain.hpp"
#include "sim/Util.hpp"
#include "swing/ShotPower.hpp"

COMPONENT(AimControler)

using ShotPower::Balance;

static Vector3 onCourse(Vector3 point) { return Terrain::Instance().GetSnappedPos(point, true); }

void AimControler::OnStart() {
  Show(false);
  if (nearpinObject) nearpinObject->SetActive(MatchManager::Instance().isNearPinMode());
}

// --- Circle and arrow

void AimControler::SnapCircleToTerrain(Vector3 source, Vector3 carry, CLUB_TYPE club, float maxLength) {
  last = {source, carry, club, maxLength};
  const int accuracy = Math::ToInt(mSimulator->GetPlayerTotalClubState(club, CLUB_ABIL_TYPE::ACCURACY));
  WhenScaleChanged = BallFactors::Instance().GetAimScale(club, Distance(source, carry), accuracy);
  if (Terrain::Instance().IsTerrainExist(carry)) mCircleMesh->SetPosition(onCourse(carry));
}

void AimControler::SnapCircleToTerrain(const SwingInfoEx& info, Vector3 carry, Vector3 wanted) {
  SnapCircleToTerrain(info.srcPos, carry, info.club, checkReach(info, wanted));
}

// Answers how far the club carries with its last reserve.
float AimControler::checkReach(const SwingInfoEx& info, Vector3 wanted) {
  const float most = mSimulator->GetPlayerTotalClubMaxDistance(info.club);
  const Vector3 way = Util::GetXZVector(info.direction()).Normalized();
  const float reach = Util::GetXZDistance(info.srcPos, onCourse(info.srcPos + way * most));
  IsOverPowerChanged = info.distancexz() > reach;
  const float critical = most * Balance().POW_DRAG_CRITICAL * Balance().POWER_DRAG_MAX;
  isOverCiriticalLength = Util::GetXZDistance(info.srcPos, wanted) > critical;
  return critical;
}

void AimControler::SnapArrowToTerrain(Vector3 position) { mArrowParent->SetPosition(onCourse(position)); }
void AimControler::RefreshContorlMoveCamTarget() { mControlCamTaget->SetPosition(CarryPosiotion()); }
Vector3 AimControler::CarryPosiotion() const { return mCircleMesh->Position(); }
Vector3 AimControler::ArrowPosiotion() const { return mArrowParent->Position(); }
float AimControler::CircleRadius() const { return WhenScaleChanged * Balance().AIM_PROJECTOR_RATE; }
void AimControler::ProjectShake(bool) {}

void AimControler::Show(bool show) {
  if (show && !mArrowMesh->IsActive()) SnapArrowToTerrain(CarryPosiotion());
  mArrowMesh->SetActive(show);
  mCircleMesh->SetActive(show);
  WhenShow.Raise(show);
}

bool AimControler::IsShow() const { return mArrowMesh->IsActive(); }

// --- The last reserve

void AimControler::OnWake() {
  Listen(isOverCiriticalLength, [this](bool over) {
    Clear();
    if (over) critical.Start(*this, growCritical());
  });
}

Routine AimControler::growCritical() {
  constexpr float readyDelayTime = 1.5f, criticalDelayTime = 1.5f;
  co_await Seconds(readyDelayTime);
  WhenCricitalModeChanged = CRITICAL_MODE::READY;
  co_await Seconds(criticalDelayTime);
  WhenCricitalModeChanged = CRITICAL_MODE::CRITICAL;
  SnapCircleToTerrain(last.Source, last.Carry, last.Club, last.MaxLength);
}

void AimControler::Clear() {
  critical.Stop();
  WhenCricitalModeChanged = CRITICAL_MODE::NONE;
}
