#pragma once

#include <string>
#include <vector>

#include "engine/ui/Button.hpp"

// One choice out of a list.
class Dropdown : public Control {
 public:
  Event<int> Changed;  // also when code chooses

  const std::vector<std::string>& Options() const { return _options; }
  void SetOptions(std::vector<std::string> options);
  int Value() const { return _value; }
  void SetValue(int index);

  // Lets the player choose.
  void OnTap() override;
  std::string Describe() const override;

  FIELDS_OF(Control, _options, _value)

 private:
  std::vector<std::string> _options;
  int _value = 0;
};
