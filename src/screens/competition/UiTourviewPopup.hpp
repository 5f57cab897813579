#pragma once

#include "engine/shows/Tween.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"

namespace golf {
struct TbTour;
}

// Shows the courses of a tour ahead.
class UiTourviewPopup : public Component {
 public:
  Ref<Label> title, description;
  Ref<Button> closeButton;
  FIELDS(title, description, closeButton)

  void SetPopUp(const golf::TbTour& tour);
  void ShowPopUp() { SetActive(!Object().IsActiveSelf()); }

  void OnWake() override;
  void OnEnable() override;  // the popup grows when it opens
  void OnDisable() override { _growth.Kill(); }

 private:
  Tween _growth;
};
