/*
 * Hides a hard cut to the observer's camera behind a still picture of the view before it. OnStart
 * prepares a disabled camera with a texture as its target and listens for the cut; StartFadeOut
 * renders that camera once, and the routine fades the picture out.
 */
#include "view3d/FadeoutCapture.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/Time.hpp"
#include "engine/ui/Texture.hpp"
#include "shot/Simulator.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/Clips.hpp"

COMPONENT(FadeoutCapture)

void FadeoutCapture::OnStart() {
  for (Graphic* part : {static_cast<Graphic*>(image.Get()), static_cast<Graphic*>(black.Get())}) {
    part->SetActive(false);
    part->TakesTouches = false;
  }
  const Ref<golf::Simulator> view = TheView();
  if (!view) return;
  DirectorBinder::Bind(*view->mBallRenderer->mBlackTransition, "Black", black->Object());
  _cameras = SceneObject::Create("FadeoutCapture").Add<Camera>();
  _cameras->SetEnabled(false);
  _cameras->Target = Texture::OfScreenSize("fade");
  _cameras->Target->IsOpaque = true;
  const Ref<StateDrivenCamera> cameras = view->mCameraManager->mStateDrivenCamera;
  Listen(cameras->Activated, [this, cameras](const Ref<CameraView>& next, const Ref<CameraView>& before) {
    // A blend already leads softly from one view to the next, and without a camera before there is
    // nothing to fade from.
    if (before && next->Name() == "OBSERVER" && !cameras->IsBlending()) StartFadeOut();
  });
}

// The real camera still stands where it was.
void FadeoutCapture::StartFadeOut() {
  const Ref<golf::Simulator> view = TheView();
  // A duration of 0 would also be a divisor in fade().
  if (!view || !_cameras || mDuration <= 0) return;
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
  // The loop ends before the share reaches 1, so the picture is switched off whatever opacity the
  // curve gave last.
  image->SetActive(false);
}
