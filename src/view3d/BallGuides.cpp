/*
 * Draws a full swing's guide in one go, but can let a putt's line grow: all its points are laid
 * down at once, the later ones marked as breaks, and the _guide routine clears the marks over
 * several frames. Each drawing refills the shared _guidePoints, so they belong to the latest line
 * only. IsGuideRenderingProperty is set while a putt's line is pending, and the listener from
 * startGuides lowers it when WhenGuideDrawFinished is raised. The last part passes the drawn-back
 * ball's place and power on to the gauges and camera states.
 */
#include <algorithm>
#include <cmath>

#include "match/MatchManager.hpp"
#include "protocol/ClubAbility.hpp"
#include "protocol/CommonEnums.hpp"
#include "shot/Simulator.hpp"
#include "sim/BallFactors.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "sim/FlightHost.hpp"
#include "swing/GaugeImpact.hpp"
#include "swing/GaugePutting.hpp"
#include "swing/gauge/DragBallController.hpp"
#include "tables/rows/Clubs.hpp"
#include "tables/rows/FactorModel.hpp"
#include "tables/rows/ShotBalance.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/GuideLine.hpp"
#include "view3d/states/SwingStates.hpp"

// The lines with which the ball renderer tells where a shot will go, and the drawn-back ball on its way to the stroke.

using PinewickRTNetClass::CLUB_TYPE;

namespace {

constexpr float GuideInterval = 0.033333335f;

const golf::tb_Shot_Balance& balance() { return Host<FlightHost>().ShotBalance(); }

}  // namespace

void BallRenderer::startGuides() {
  Listen(WhenGuideDrawFinished, [this] { IsGuideRenderingProperty = false; });
  const Ref<golf::Simulator> view = TheView();
  if (!view || !view->mGaugePutting) return;
  Listen(view->mGaugePutting->WhenClose, [this] {
    if (!_guide.IsRunning()) return;
    // A stopped routine doesn't get to raise WhenGuideDrawFinished, so the flag has to be lowered
    // by hand.
    _guide.Stop();
    IsGuideRenderingProperty = false;
  });
}

// --- A full swing

void BallRenderer::Show(bool guide) {
  if (mGuide) mGuide->SetEnabled(guide);
}

void BallRenderer::RenderAimGuide(BallTrajectoryData& data) {
  if (mGuide) RenderAimGuide(data, *mGuide, 0, 0, {});
}

void BallRenderer::RenderAimGuide(BallTrajectoryData& data, TrailRenderer& trail, float lifetime, float lifetimeStep,
                                  const Maybe<Color>& forceColor) {
  const CLUB_TYPE club = data.swingInfo.club;
  const Ref<golf::Simulator> view = TheView();
  const float most = mSimulator->GetPlayerTotalClubMaxDistance(club);
  TrailRenderer::Point point;
  point.Position = data.StartPos();
  point.Color = mCarryColor;
  // The line grows thicker with the share of the club's greatest distance that the shot covers:
  // half the distance gives the middle between the two scales. Without a known distance the
  // smaller scale is used.
  point.Thickness =
      Math::Lerp(BallFactors::Entry(balance().SHOT_GUIDELINE_SCALE_MIN, club),
                 BallFactors::Entry(balance().SHOT_GUIDELINE_SCALE_MAX, club), most > 0 ? data.Distance() / most : 0);
  point.Life = lifetime > 0 ? lifetime : 99999;
  trail.Emits = false;
  trail.Clear();
  trail.InitialThickness = point.Thickness;
  trail.Points.push_back(point);

  const bool full = view && view->GetCastClubRandomOption(PinewickCommon::ClubFittingOptionType::FullGuide);
  float rate = full ? TheFactors().GUIDE_RATE_MAX : data.GuideRate();
  // Keeps the rate off whole numbers: 1 becomes 1.01, while 0.75 stays as it is.
  if (std::fmod(rate, 1.0f) <= 0) rate += 0.01f;
  const int limit = mSimulator->IsFocusingSimulator() ? data.BallPosCount() : TheBall().MAX_GUIDE_POINT;
  const float interval = data.ExtractTrajectory(_guidePoints, GuideInterval, rate, limit);
  // How many samples of the path lie between two guide points. With an interval of 0.04 s and a
  // delta of 8 ms it is 5; if the first object is hit at sample 12, the points from index 3 on, at
  // sample 15, get the collision colour.
  const float samples = interval * 1000 / TheBall().TIME_DELTA_MIN();
  const int object = data.GetFirstObjectBoundIndex();
  // An index at or past the end of the path means that no object is hit.
  const bool hits = object < data.BallPosCount();
  const Color grade = view ? view->GetFocusingClubGradeColor(view->currentSimulatorClubType()) : Color{0, 0, 0, 1};

  Color last{1, 1, 1, 1};
  for (std::size_t i = 0; i < _guidePoints.size(); ++i) {
    const bool isRed = hits && object < Math::ToInt(samples * static_cast<float>(i));
    last = forceColor ? *forceColor : isRed ? mCollisionColor : grade;
    // Only the direction from the point before, without a speed; the first extracted point has
    // none.
    point.Velocity = i == 0 ? Vector3{} : (_guidePoints[i] - _guidePoints[i - 1]).Normalized();
    point.Position = _guidePoints[i];
    point.Color = last;
    trail.Points.push_back(point);
    point.Life += lifetimeStep;
  }
  // The ball's trail takes the colour in which the guide ends, or white if no points were
  // extracted. This goes to mGuide and mTrail even when the points went into another trail.
  ChangeTrailColor(last, full ? 3 : 1);
}

void BallRenderer::ChangeTrailColor(Color color, float aniValue) {
  if (mGuide && !mGuide->Materials.empty()) mGuide->Materials.front()->Floats["_Ani_Value"] = aniValue;
  // Keeps the trail's own alpha.
  if (mTrail) mTrail->Color = {color.r, color.g, color.b, mTrail->Color.a};
}

// --- A putt

float BallRenderer::GetPuttingGuideDisplaySpeed() const {
  const auto putter = mSimulator->GetPlayerClubState(CLUB_TYPE::TYPE_LP);
  return putter ? GuideLine::DisplaySpeed(static_cast<float>(putter->Accuracy)) : puttingGuideDisplaySpeed;
}

float BallRenderer::GetGuideLength() const {
  const float ability = mSimulator->GetPlayerTotalClubState(CLUB_TYPE::TYPE_LP, CLUB_ABIL_TYPE::BALL_GUIDE);
  // The ability counts from 1 to 4.5, which makes 0.2 to 0.9 of the putter's greatest distance. An
  // ability of 3 with a distance of 20 gives 12.
  return std::clamp(ability, 1.0f, 4.5f) * 0.2f * mSimulator->GetPlayerTotalClubMaxDistance(CLUB_TYPE::TYPE_LP);
}

TrailRenderer::Point BallRenderer::guidePoint(Vector3 position, Color color, float thickness) const {
  const float lower = puttingGuideSnapToTerrain ? TheFactors().BALL_RADIUS * 0.49f : 0;
  return {.Position = position - Vector3{0, lower, 0}, .Color = color, .Thickness = thickness};
}

// Draws the whole line, and leaves its points out that are yet to be revealed.
void BallRenderer::drawPuttingGuide(BallTrajectoryData& data, TrailRenderer& trail, Color color) {
  trail.SetEnabled(true);
  trail.Emits = false;
  trail.Clear();
  trail.InitialThickness = trail.Thickness = 1;
  const float thickness = BallFactors::Entry(balance().SHOT_GUIDELINE_SCALE_MIN, data.swingInfo.club);
  // The ball's own place comes first, so _guidePoints[i] ends up as trail.Points[i + 1]. The
  // callers reckon with this shift.
  trail.Points.push_back(guidePoint(data.StartPos(), color, thickness));
  data.ExtractTrajectory(_guidePoints, GuideInterval, data.GuideRate(), TheBall().MAX_GUIDE_POINT);
  for (const Vector3 position : _guidePoints) trail.Points.push_back(guidePoint(position, color, thickness));
}

void BallRenderer::RenderPuttingGuide(BallTrajectoryData& data, TrailRenderer& trail, Color forceColor,
                                      bool overPower) {
  StartPuttingGuideBlend(overPower ? 1 : 0);
  drawPuttingGuide(data, trail, forceColor);
  WhenPuttingGuideExtreactTrajectory.Raise();
  // Raised within the same call, so listeners hear of the end just as they do after a slow reveal.
  WhenGuideDrawFinished.Raise();
}

void BallRenderer::RenderPuttingGuideAsync(BallTrajectoryData& data, TrailRenderer& trail, Color color) {
  // A speed of 0 means no animation. It must not reach reveal, where the allowance would never
  // grow to the size of a step.
  if (GetPuttingGuideDisplaySpeed() == 0) return RenderPuttingGuide(data, trail, color, false);
  // A line that is still growing is left alone and this request is dropped, whereas
  // RenderPuttingGuideAsyncWithMin stops the old one and starts over.
  if (IsGuideRenderingProperty) return;
  drawPuttingGuide(data, trail, color);
  for (std::size_t i = 2; i < trail.Points.size(); ++i) trail.Points[i].IsBreak = true;
  IsGuideRenderingProperty = true;
  // The first two points show at once, and the reveal starts from the second. The min covers a
  // trail that holds only the ball's place; then there is nothing to reveal and the routine just
  // reports the end.
  _guide.Start(*this, reveal(trail, 2, trail.Points[std::min<std::size_t>(1, trail.Points.size() - 1)].Position));
}

void BallRenderer::RenderPuttingGuideAsyncWithMin(BallTrajectoryData& data, TrailRenderer& trail, Color color,
                                                  float delay) {
  _guide.Stop();
  if (const auto view = TheView()) view->mBallRenderer->ChangeTrailColor(color, 1);
  if (GetPuttingGuideDisplaySpeed() == 0) return RenderPuttingGuide(data, trail, color, false);
  drawPuttingGuide(data, trail, color);
  IsGuideRenderingProperty = true;
  const auto crossing = GuideLine::LeavesRadius(_guidePoints, mBallMesh->Position(), GetGuideLength());
  // If the path leaves the radius at guide point 4, that is trail point 5: points 0 to 4 stay
  // visible, and the rest become breaks.
  const std::size_t hidden = crossing ? crossing->Index + 1 : trail.Points.size();  // the first point is the ball
  for (std::size_t i = hidden; i < trail.Points.size(); ++i) trail.Points[i].IsBreak = true;
  if (!crossing || crossing->Index == 0) {
    trail.ThicknessOverLength = thicknessOverLenghtFull;
    return WhenGuideDrawFinished.Raise();
  }
  // Copied after the marking, so the edge point is a break as well. It holds the exact place of
  // the crossing until revealAfter takes it out again.
  TrailRenderer::Point edge = trail.Points[hidden];
  edge.Position = guidePoint(crossing->Point, color, 1).Position;
  trail.Points.insert(trail.Points.begin() + static_cast<std::ptrdiff_t>(hidden), edge);
  _guide.Start(*this, revealAfter(trail, hidden, delay));
}

Routine BallRenderer::revealAfter(Ref<TrailRenderer> trail, std::size_t crossing, float delay) {
  trail->ThicknessOverLength = thicknessOverLenghtMin;
  co_await RealSeconds(delay);
  // During the delay the trail may have been destroyed, or refilled with fewer points.
  if (!trail || crossing >= trail->Points.size()) co_return;
  trail->ThicknessOverLength = thicknessOverLenghtFull;
  const Vector3 from = trail->Points[crossing].Position;
  // With the edge point gone, the same index names the first hidden point of the path again, and
  // "from" still remembers where the edge was.
  trail->Points.erase(trail->Points.begin() + static_cast<std::ptrdiff_t>(crossing));
  co_await reveal(trail, crossing, from);
}

// Joins point after point to the line. Each frame passes points until their squared steps exceed what it may; the next
// one then may a little less.
Routine BallRenderer::reveal(Ref<TrailRenderer> trail, std::size_t first, Vector3 from) {
  // All three are in squared distance. With a speed of 4 and steps of 1, four points appear and
  // the fifth goes over; at a deceleration of 0.9 the speed falls to 3.6, and the next frame shows
  // three.
  float speed = GetPuttingGuideDisplaySpeed(), passed = 0, allowed = 0;
  for (std::size_t i = first; trail && i < trail->Points.size();) {
    const float step = (trail->Points[i].Position - from).SqrMagnitude();
    passed += step;
    if (allowed == 0) {
      // A step larger than the speed is saved up for: a step of 9 at speed 4 waits two frames. The
      // allowance is then cut to the step itself, so that the surplus doesn't carry further points
      // along.
      for (allowed = speed; allowed < step; allowed += speed) co_await NextFrame();
      if (step > speed) allowed = step;
    }
    // The trail can vanish or shrink while the routine waits, so both are checked again before the
    // point is touched.
    if (!trail || i >= trail->Points.size()) break;
    if (allowed >= passed) {
      trail->Points[i].IsBreak = false;
      from = trail->Points[i++].Position;
      continue;
    }
    passed = allowed = 0;
    // The lower bound is taken from the point that is tried next, so it waits about 30 frames at
    // most, however far the speed has decayed.
    speed = std::max(step / 30, speed * puttingGuideDisplayDeceleration);
    co_await NextFrame();
  }
  WhenGuideDrawFinished.Raise();
}

void BallRenderer::StartPuttingGuideBlend(float targetValue) {
  // The old blend has to end first, or two would write the same value. The new one starts from the
  // value reached so far, so a change of mind midway shows no jump.
  _overPowerTween.Kill();
  _overPowerTween =
      Tween::Value(*this, _puttingPowerPropertyValue, targetValue, mOverPowerBlendTime, [this](float value) {
        _puttingPowerPropertyValue = value;
        if (!mPuttingGuide) return;
        for (const Ptr<Material>& material : mPuttingGuide->Materials) material->Floats["_Power"] = value;
      });
}

void BallRenderer::RedrawPuttingGuideColor(const BallTrajectoryData& data, const BallTrajectoryData& puttingData) {
  const bool tooFar = data.Distance() > data.DistanceToHole() + mHoleCupOverPowerDistance;
  // A putt that touches the cup is too strong if it doesn't drop; one that misses the cup is, if
  // it rolls too far past. With the hole 10 away and a limit of 1, a roll of 11.5 counts. This
  // only ever blends towards 1; RenderPuttingGuide can blend back to 0.
  if (puttingData.HitHolecup() ? !puttingData.IsHoleIn() : tooFar) StartPuttingGuideBlend(1);
}

// --- The drawn-back ball

Vector3 BallRenderer::GetDragPosition(bool isPutter) const {
  const Ref<SwingGauge> gauge = isPutter ? Ref<SwingGauge>(mSimulator->mGaugePutting) : mSimulator->mGaugeImpact;
  // Without a gauge or its drag ball, the ball counts as not drawn back.
  return gauge && gauge->mDragBall ? gauge->mDragBall->Object().Position() : mBallMesh->Position();
}

Vector3 BallRenderer::DragBallMove(Vector3 ballPos, Vector3 dragBallPos, float power, float moveRate) {
  const Vector3 point = Lerp(ballPos, dragBallPos, moveRate);
  for (const Ref<SwingGauge>& gauge :
       {Ref<SwingGauge>(mSimulator->mGaugeImpact), Ref<SwingGauge>(mSimulator->mGaugePutting)}) {
    // Both gauges are told, whichever is in use. The rate is capped for the power only: at power
    // 80, a rate of 0.5 gives 40 and 1.2 still gives 80.
    if (gauge) gauge->SetDragInfoWhenEndDrag(std::min(moveRate, 1.0f) * power, point);
  }
  return point;
}

void BallRenderer::RenderUIBallMoveImpact(const Ref<golf::CameraStateImpact>& camera, float power, Vector3 ballDrag,
                                          float rate) {
  const Vector3 point = DragBallMove(mBallMesh->Position(), ballDrag, power, rate);
  // The point already lies at this rate between ball and drag, and is blended by it once more: a
  // rate of 0.5 gives the camera a quarter of the way, while the gauges got half.
  if (camera) camera->DragPlaneUIUpdate(power * rate, Lerp(mBallMesh->Position(), point, rate));
}

void BallRenderer::RenderUIBallMovePutt(const Ref<golf::CameraStatePutting>& camera, float power, Vector3 ballDrag,
                                        float rate) {
  const Vector3 point = DragBallMove(mBallMesh->Position(), ballDrag, power, rate);
  if (camera) camera->DragPlaneUIUpdate(power * rate, Lerp(mBallMesh->Position(), point, rate));
}

void BallRenderer::showDragPlane(bool putt, float power, Vector3 point) {
  const auto& cameras = *mSimulator->mCameraManager;
  using enum PinewickRTNetClass::CAMERA_STATE;
  // A putt looks up the putting state by its name, whatever the camera is doing; a full swing asks
  // for the current state.
  if (putt) {
    if (const auto state = cameras.GetCameraState<golf::CameraStatePutting>(PUTTING)) {
      state->DragPlaneUIUpdate(power, point);
    }
    return;
  }
  const auto state = cameras.GetCameraState<golf::CameraStateImpact>(cameras.CurState());
  if (state) state->DragPlaneUIUpdate(power, point);
}
