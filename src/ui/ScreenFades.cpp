/*
 * Covers the screen with a colour, fades a still picture of a camera, and shows objects after a
 * wait. For the cover, StartFadeIn and StartFadeOut both go through fade, whose callback leads on
 * to complete, and _isRunning stays set until hide. The routines for the picture change it once a
 * frame and let go of its texture when they end. The components here don't call each other.
 */
#include "ui/ScreenFades.hpp"

#include <algorithm>
#include <limits>

#include "engine/ComponentKind.hpp"
#include "engine/Stream.hpp"
#include "engine/Tasks.hpp"
#include "engine/Time.hpp"
#include "engine/ui/Texture.hpp"

COMPONENT(FadeScreen)
COMPONENT(UIIntroCameraFade)
COMPONENT(UiMaskSlowActivator)

namespace {

// Tells when its object is hidden.
struct HideListener : Component {
  Signal<> Hidden;
  void OnDisable() override { Hidden.Raise(); }
};

constexpr Color white(float alpha) { return {1, 1, 1, alpha}; }

// How much a fade of that length moves in this frame, also while the game runs slowly.
float shareOfFrame(float fadeTime) {
  // The lower bound keeps a fadeTime of 0 from being the divisor: the share is then huge and the
  // fade ends after one step.
  return Time::UnscaledDelta() / std::max(fadeTime, std::numeric_limits<float>::denorm_min());
}

}  // namespace

// --- FadeScreen

bool FadeScreen::StartFadeIn(SCENE_TYPE scene, Ref<SceneObject> follow, bool useFadeOut) {
  _followObject = nullptr;
  if (_isRunning || std::find(sceneTypes.begin(), sceneTypes.end(), scene) == sceneTypes.end()) return false;
  _followObject = follow;
  image->SetActive(true);
  _following.End();
  if (follow) leaveWith(*follow);
  fade(startColor, targetAlpha,
       [self = Ref(*this), useFadeOut] { useFadeOut ? self->StartFadeOut() : self->complete(); });
  return true;
}

void FadeScreen::StartFadeOut() {
  // Begins at targetAlpha, where the fade in has ended, so that the two join without a jump.
  fade({startColor.r, startColor.g, startColor.b, targetAlpha}, 0, [self = Ref(*this)] { self->complete(); });
}

void FadeScreen::fade(Color from, float alpha, Callback<> then) {
  _isRunning = true;
  image->Color = from;
  _tweener = FadeTo(*image, alpha, fadeTime).OnComplete(std::move(then));
}

// The cover goes 3 frames after both the fade has ended and the object is hidden.
void FadeScreen::leaveWith(SceneObject& object) {
  const Stream<> hidden(object.GetOrAdd<HideListener>().Hidden), completed(_whenCompleted);
  const auto one = [] { return true; };
  _following =
      Latest(hidden.Map(one), completed.Map(one)).First().DelayFrames(3).Subscribe([self = Ref(*this)](bool, bool) {
        if (self) self->hide();
      });
}

void FadeScreen::complete() {
  // While the followed object is still active the cover stays, and leaveWith takes it away later.
  // Hiding comes before the signal, so that listeners then find _isRunning false and can start
  // another fade.
  if (!_followObject || !_followObject->IsActive()) hide();
  _whenCompleted.Raise();
}

void FadeScreen::hide() {
  // Drops a wait that is still pending, which could otherwise hide the cover of a later fade.
  _following.End();
  image->SetActive(false);
  _isRunning = false;
}

// --- UIIntroCameraFade

// Takes the picture with a second camera in the same place: the first one may be switched off before the frame is
// drawn.
void UIIntroCameraFade::Capture(Camera& camera) {
  SceneObject& place = SceneObject::Create("TempCamera");
  place.SetPosition(camera.Object().Position());
  place.SetRotation(camera.Object().Rotation());
  Camera& eye = place.Add<Camera>();
  eye.FieldOfView = camera.FieldOfView;
  eye.NearClip = camera.NearClip;
  eye.FarClip = camera.FarClip;
  eye.SetEnabled(false);
  eye.Target = CaptureTexture->Texture = Texture::OfScreenSize("TempTexture");
  eye.Target->IsOpaque = true;
  eye.Render();
  _taken = AfterFrames(2, [place = Ref(place)] {
    if (place) place->Destroy();
  });
}

Routine UIIntroCameraFade::StartEffect(Ref<Camera>, float fadeTime) {
  CaptureTexture->SetActive(true);
  // With a share of 0.25 the steps are 0.25, 0.5, 0.75, 1 and 1.25, so five frames: the loop ends
  // only above 1.
  for (float alpha = 0; alpha <= 1;) {
    alpha += shareOfFrame(fadeTime);
    CaptureTexture->Color = white(alpha);
    co_await NextFrame();
  }
  CaptureTexture->SetActive(false);
  CaptureTexture->Texture = nullptr;
}

Routine UIIntroCameraFade::FadeOut(Ref<Camera> camera, float fadeTime, float targetSize) {
  if (camera) Capture(*camera);
  SceneObject& picture = CaptureTexture->Object();
  // Kept to be put back at the end; the next run would otherwise start from the grown size.
  const Vector3 scale = picture.LocalScale();
  picture.SetActive(true);
  for (float alpha = 1; alpha > 0;) {
    alpha -= shareOfFrame(fadeTime);
    CaptureTexture->Color = white(alpha);
    // With a targetSize of 0.5 the picture has 1.25 times its size at alpha 0.5, and 1.5 times at
    // alpha 0.
    picture.SetLocalScale(scale * ((1 - alpha) * targetSize + 1));
    co_await NextFrame();
  }
  picture.SetLocalScale(scale);
  picture.SetActive(false);
  CaptureTexture->Texture = nullptr;
}

// --- UiMaskSlowActivator

Routine UiMaskSlowActivator::showLater() {
  // Hides first, so that objects that were left active don't show during the wait.
  show(false);
  co_await Seconds(requireTime);
  show(true);
}

void UiMaskSlowActivator::show(bool visible) {
  for (const Ref<SceneObject>& object : activeSlowlyObjects) {
    if (object) object->SetActive(visible);
  }
}
