#pragma once

#include "engine/SceneObject.hpp"

// Asks the player to rate the game in the store.
class UiReviewRequestPopup : public Component {
 public:
  void OpenPopup() { Object().SetActive(true); }
  void ClosePopup() { Object().SetActive(false); }
};
