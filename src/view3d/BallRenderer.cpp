#include "view3d/BallRenderer.hpp"

#include "engine/Template.hpp"
#include "engine/Time.hpp"
#include "shot/Simulator.hpp"
#include "sim/BallFactors.hpp"

COMPONENT(BallRenderer)

void BallRenderer::RenderBallTrajectory(Trajectory trajectory, float startOffset) {
  _trajectory = std::move(trajectory);
  mMoveInfo.Init(*_trajectory);
  moveTo(std::max(startOffset, 0.0f));
}

void BallRenderer::moveTo(float seconds) {
  _seconds = seconds;
  mMoveInfo.mRealFrame = seconds * 1000 / BallFactors::Instance().TIME_DELTA_MIN();
  float height;
  Vector3 normal;
  _ballPos = _trajectory->GetBallPosFromFrame(mMoveInfo.mRealFrame, height, normal);
  if (mMoveInfo.mRealFrame >= static_cast<float>(_trajectory->BallPosCount())) StopBallRender();
}

void BallRenderer::OnFrame() {
  if (IsRender()) moveTo(_seconds + Time::Delta());
}

void BallRenderer::Reset(Vector3 pos) {
  StopBallRender();
  _ballPos = pos;
  if (mSimulator) mSimulator->CloseGauges();
}
