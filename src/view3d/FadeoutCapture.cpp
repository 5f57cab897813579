#include "view3d/FadeoutCapture.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/Time.hpp"
#include "engine/shows/Director.hpp"
#include "engine/ui/Texture.hpp"
#include "shot/Simulator.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"

COMPONENT(FadeoutCapture)

void FadeoutCapture::OnStart() {
  image->SetActive(false);
  image->TakesTouches = false;
  const Ref<golf::Simulator> view = TheView();
  if (!view) return;
  _cameras = SceneObject::Create("FadeoutCapture").Add<Camera>();
  _cameras->SetEnabled(false);
  _cameras->Target = Texture::OfScreenSize("fade");
  _cameras->Target->IsOpaque = true;
  const Ref<StateDrivenCamera> cameras = view->mCameraManager->mStateDrivenCamera;
  const Ref<Director> betweenTurns = view->mBallRenderer->mBlackTransition;
  Listen(cameras->Activated, [this, cameras, betweenTurns](const Ref<CameraView>& next, const Ref<CameraView>& before) {
    const bool jumps = before && !cameras->IsBlending();
    if (jumps && (next->Name() == "OBSERVER" || betweenTurns->IsPlaying())) StartFadeOut();
  });
}

// The real camera still stands where it was.
void FadeoutCapture::StartFadeOut() {
  const Ref<golf::Simulator> view = TheView();
  const bool isOnTheWay = _fading.IsRunning();  // over a camera that was there for a moment only
  if (!view || !_cameras || mDuration <= 0 || isOnTheWay) return;
  CameraPose::Of(*view->mCameraManager->mRealCamera).ApplyTo(*_cameras);
  view->mBallRenderer->mTrail->Clear();  // the trail is already as wide as the next camera needs it
  _cameras->Render();
  image->Texture = _cameras->Target;
  _fading.Start(*this, fade());
}

Routine FadeoutCapture::fade() {
  image->SetActive(true);
  for (float time = 0; time < mDuration; time += Time::Delta()) {
    image->SetAlpha(mAlphaCurve.Evaluate(time / mDuration));
    co_await NextFrame();
  }
  image->SetActive(false);
}
