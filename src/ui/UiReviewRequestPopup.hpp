#pragma once

#include "engine/ui/Button.hpp"

// Asks the player to rate the game in the store, unless the store does that itself.
class UiReviewRequestPopup : public Component {
 public:
  Ref<Button> reviewOkButton, laterButton;
  FIELDS(reviewOkButton, laterButton)

  void OpenPopup();
  void ClosePopup() { SetActive(false); }
  void OnClickReviewButton();

  void OnWake() override;
};
