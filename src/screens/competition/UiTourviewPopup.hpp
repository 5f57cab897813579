#pragma once

#include "engine/shows/Tween.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"

namespace golf {
struct TbTour;
}

// A look ahead at a tour: the courses that it is played on.
class UiTourviewPopup : public Component {
 public:
  Ref<Label> title, description;
  Ref<Button> closeButton;
  FIELDS(title, description, closeButton)

  void SetPopUp(const golf::TbTour& tour);
  void ShowPopUp() { SetActive(!Object().IsActiveSelf()); }

  void OnWake() override;
  void OnEnable() override;  // it grows
  void OnDisable() override { _growth.Kill(); }

 private:
  Tween _growth;
};
