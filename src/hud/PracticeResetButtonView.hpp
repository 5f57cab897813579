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
  // Offers the way back to the tee as soon as the ball has left it.
  void OnNtSetupShot();

  void OnWake() override;
  void OnStart() override;

 private:
  bool _showBubble = false;
};
