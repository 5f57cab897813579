#pragma once

#include "engine/SceneObject.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/TouchArea.hpp"

// A part of the screen that takes input, unless it is switched off.
class Control : public TouchArea {
 public:
  Control();
  ~Control() override;

  bool IsInteractable() const { return _interactable; }
  void SetInteractable(bool interactable) { _interactable = interactable; }
  bool TakesTaps() const override { return _interactable; }

  ::Sprite DisabledSprite;
  ::Image& Image() const { return Object().GetOrAdd<::Image>(); }

  FIELDS(_interactable, DisabledSprite)

 protected:
  std::string describe(std::string text) const { return _interactable ? text : text + " off"; }

 private:
  bool _interactable = true;
};

class Button : public Control {
 public:
  Button();
  ~Button() override;

  // By a player who taps it, or by code that raises it.
  Event<> Clicked;

  void OnTap() override { Clicked.Raise(); }
  std::string Describe() const override { return describe("button"); }
};
