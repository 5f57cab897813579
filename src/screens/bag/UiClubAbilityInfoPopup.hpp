#pragma once

#include "engine/SceneObject.hpp"

// Explains what the abilities of clubs mean.
class UiClubAbilityInfoPopup : public Component {
 public:
  void OpenPopup() { Object().SetActive(true); }
  void ClosePopup() { Object().SetActive(false); }
};
