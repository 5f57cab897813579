/*
 * Carries out the clips of a cut scene, which act when they begin and while they last. An answer
 * of true from Stay makes the show rest, which here only the pause clip gives. Scene objects reach
 * the clips by name through DirectorBinder, so binding has to come before a clip begins.
 */
#include "view3d/Clips.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/maths/Math.hpp"
#include "engine/ui/Graphic.hpp"
#include "shot/Simulator.hpp"
#include "ui/SoundManager.hpp"
#include "view3d/CameraManager.hpp"

COMPONENT(CameraStateClip)
COMPONENT(DirectorPauseClip)
COMPONENT(JumpOrWaitClip)
COMPONENT(SoundClip)
COMPONENT(ActiveClip)

bool CameraStateClip::Stay(Director&) {
  const Ref<golf::Simulator> view = TheView();
  if (view && view->mCameraManager->CurState() != mState) view->mCameraManager->Play(mState);
  return false;
}

// --- DirectorPauseClip

void DirectorPauseClip::Begin(Director&) {
  _begun = Time::SinceSceneLoad();
  _isOver = false;
}

bool DirectorPauseClip::Stay(Director&) {
  // Once over, the wait stays over until the next Begin, even if its condition would hold again.
  if (!_isOver) _isOver = !needsWait();
  return !_isOver;
}

bool DirectorPauseClip::needsWait() const {
  const float waited = Time::SinceSceneLoad() - _begun;
  switch (WaitType) {
    case WAIT_TYPE::WAIT_OBJECT_INACTIVE:
      return WaitObject && WaitObject->IsActive();
    case WAIT_TYPE::WAIT_OBJECT_ACTIVE:
      return WaitObject && !WaitObject->IsActive();
    case WAIT_TYPE::WAIT_CALLBACK:
      // all_of is true for an empty list, so without the first check a clip with no callbacks
      // would rest forever.
      return !_callbacks.empty() && std::ranges::all_of(_callbacks, [](const auto& waits) { return waits(); });
    case WAIT_TYPE::WAIT_TIME:
      return waited < WaitTime;
    case WAIT_TYPE::WAIT_CLIP_DURATION:
      return waited < Length;
  }
  return false;
}

// --- The others

bool JumpOrWaitClip::Stay(Director& show) {
  if (_state == STATE_JUMP::INIT) _state = _asks ? _asks() : STATE_JUMP::WAIT;
  if (_state == STATE_JUMP::JUMP) show.GoTo(Seconds + Length);
  return false;
}

void SoundClip::Begin(Director&) { SoundManager::Play(sound); }

void ActiveClip::Begin(Director& show) {
  if (!object) return;
  object->SetActive(true);
  // Keeps the object of this moment, so that a show stopped midway hides what was shown even if
  // the clip has been bound anew.
  show.WhenStopped([shown = Ref<SceneObject>(object)] {
    if (shown) shown->SetActive(false);
  });
}

bool ActiveClip::Stay(Director& show) {
  // In a show of 10 s with 6 s left, a clip of 2 s that begins at 3 s is at (10 - 6 - 3) / 2 =
  // 0.5.
  const float share = Math::Ratio(show.Length - show.TimeLeft() - Seconds, Length);
  if (object && share >= 1) object->SetActive(false);
  const Ref<Graphic> picture = object && !alpha.Keys.empty() ? object->Get<Graphic>() : nullptr;
  if (picture) picture->SetAlpha(alpha.Evaluate(share));
  return false;
}

void DirectorBinder::Bind(const Director& show, std::string_view name, const Ref<SceneObject>& object) {
  for (const Ref<DirectorClip>& clip : show.Object().All<DirectorClip>(true)) {
    if (clip->Name() != name) continue;
    if (const auto shown = clip.As<ActiveClip>()) shown->object = object;
    if (const auto waits = clip.As<DirectorPauseClip>()) waits->WaitObject = object;
    return;
  }
}
