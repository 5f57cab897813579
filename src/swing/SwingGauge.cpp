#include "swing/SwingGauge.hpp"

#include "engine/Time.hpp"
#include "engine/ui/Camera.hpp"
#include "shot/Simulator.hpp"
#include "sim/BallFactors.hpp"
#include "sim/Util.hpp"
#include "swing/gauge/ArrowRotate.hpp"
#include "tables/rows/FactorModel.hpp"

SwingGauge::SwingGauge() = default;
SwingGauge::~SwingGauge() = default;

void SwingGauge::OnFrame() {
  if (mArrowRotate) mArrowRotate->Advance(Time::Delta());
}

void SwingGauge::makeArrow(const golf::Simulator& view, Ref<SceneObject> target, float start, float end) {
  if (!mArrowRotate) mArrowRotate = std::make_unique<ArrowRotate>(std::move(target));
  const float wider = view.GetPlayerTotalClubState(CLUB_ABIL_TYPE::IMPACT_RANGE) * 0.01f;
  mArrowRotate->Init(start, std::abs(Util::AngleNormalized((1 + wider) * end)));
}

void SwingGauge::setArrowSpeed(const golf::Simulator& view, float power) {
  mArrowRotate->SetSpeed(view.GetArrowRotateDuration(power, impactAbilToArrowRotateFactor));
}

float SwingGauge::GetArrowAngleY() const { return mArrowRotate ? mArrowRotate->GetAngleY() : 0; }

void SwingGauge::waitForArrow(float angle, std::function<void()> endEvent) {
  endDragWait.Stop();
  if (!mArrowRotate || !Object().IsActive()) return;
  endDragWait.Start(*this, mArrowRotate->SetRotateTarget(angle, std::move(endEvent)));
}

void SwingGauge::seeAxis(const Camera& camera) {
  axis = PullAxis::Seen(camera, mTop->Position(), mBottom->Position(), BallFactors::Instance().Model().BALL_RADIUS);
}

Vector2 SwingGauge::GetScreenOffset(const Camera& camera, Vector3 ballPos) const {
  return PullAxis::OnScreen(camera, ballPos) - axis.BallScreen;
}
