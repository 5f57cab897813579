/*
 * Declares a control that holds a number within a range, 0 to 1 until SetRange is called, takes
 * drags and tells listeners of its value through an event.
 */
#pragma once

#include "engine/ui/Button.hpp"

class Slider : public Control {
 public:
  Event<float> Changed;  // also when code sets the value

  float Min() const { return _min; }
  float Max() const { return _max; }
  void SetRange(float min, float max);
  float Value() const { return _value; }
  void SetValue(float value);

  void OnWake() override;
  bool TakesDrags() const override { return true; }
  std::string Describe() const override;

  FIELDS_OF(Control, _min, _max, _value)

 private:
  void follow(const PointerEvent& finger);

  float _min = 0;
  float _max = 1;
  float _value = 0;
};
