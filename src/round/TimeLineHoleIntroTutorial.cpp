/*
 * Plays the tutorial's intro on a timeline whose two waits follow the step that the tutorial scene
 * has reached. Play() switches the view's camera off and places tuto_intro_cam2 behind the tee;
 * the stop action gives the picture back to the view.
 */
#include "round/TimeLineHoleIntroTutorial.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/ui/Camera.hpp"
#include "gameclient/StormleaUtil.hpp"
#include "round/SceneTutorialSingle.hpp"
#include "shot/Simulator.hpp"
#include "sim/Terrain.hpp"
#include "view3d/CameraManager.hpp"

COMPONENT(TimeLineHoleIntroTutorial)

void TimeLineHoleIntroTutorial::OnWake() {
  if (!tuto_intro_cam2->Get<Camera>()) tuto_intro_cam2->Add<Camera>();
  if (mDirector->Marks.empty()) {
    mDirector->Marks = {{"FadeFinishWait", 0}, {"StartTutorial", 0.2f}, {"ImpactIntroduceWait", 0.4f}};
  }
}

// From above the tee to the flag.
static void lookDownTheHole(SceneObject& camera) {
  const Vector3 tee = TheTerrain().GetTeePos(), way = TheTerrain().GetHolePos() - tee;
  // Stands 12 behind the tee and 8 above it. On a flat hole of length 100 the line of sight meets
  // the ground at 88, which is 12 before the flag.
  camera.SetPosition(tee - way.Normalized() * 12 + Vector3::Up() * 8);
  camera.SetRotation(Quaternion::LookRotation(way - Vector3::Up() * 8));
}

void TimeLineHoleIntroTutorial::Play() {
  using enum SceneTutorialSingle::TUTORIAL_STEP;
  const Ref<SceneObject> eye = TheView()->mCameraManager->mRealCamera->Object();
  eye->SetActive(false);
  lookDownTheHole(*tuto_intro_cam2);
  // Steps are compared by their order, so a tutorial that jumps past the step ends the wait, too.
  // Without a scene nothing is held.
  const auto isBefore = [](auto step) {
    return [step] {
      const auto scene = SceneTutorialSingle::Instance();
      return scene && scene->WhenStateChanged < step;
    };
  };
  mDirector->Hold("FadeFinishWait", isBefore(WAIT));
  mDirector->At("StartTutorial", [] {
    if (const auto scene = SceneTutorialSingle::Instance()) scene->StartTutorial();
  });
  mDirector->Hold("ImpactIntroduceWait", isBefore(IMPACT_INTRODUCE_0));
  mDirector->WhenStopped([this, eye] {
    if (eye) eye->SetActive(true);
    OffCam2();
  });
  StormleaUtil::SetTargetRate(StormleaUtil::TARGET_FRAME::IN_DRAG);
  mDirector->Play();
}
