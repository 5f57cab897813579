#pragma once

#include "engine/shows/Director.hpp"
#include "foundation/SingletonMono.hpp"

// Introduces the hole of the tutorial. It waits for the player, who reads what this is about meanwhile.
class TimeLineHoleIntroTutorial : public SingletonMono<TimeLineHoleIntroTutorial> {
 public:
  Ref<Director> mDirector;
  Ref<SceneObject> tuto_intro_cam2;  // looks down the hole, in place of the view's own camera
  FIELDS(mDirector, tuto_intro_cam2)

  void Play();
  void OffCam2() {
    if (tuto_intro_cam2) tuto_intro_cam2->SetActive(false);
  }

  void OnWake() override;
};
