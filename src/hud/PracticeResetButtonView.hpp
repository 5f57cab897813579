#pragma once

#include "engine/ui/Button.hpp"
#include "foundation/SingletonMono.hpp"

// Takes a player who practises back to the tee. Until he has been through a practice, a bubble explains it.
class PracticeResetButtonView : public SingletonMono<PracticeResetButtonView> {
 public:
  Ref<Button> button;
  Ref<SceneObject> bubble;
  FIELDS(button, bubble)

  void InitButtonAction(Callback<> action);
  // There is a way back as soon as the ball has left the tee.
  void OnNtSetupShot();

  void OnWake() override;
  void OnStart() override;

 private:
  bool showBubble = false;
};
