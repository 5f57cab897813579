#pragma once

#include <string>

#include "engine/Component.hpp"
#include "engine/Fields.hpp"

// What a button is for, where its own name doesn't tell. It looks like one with this name.
class ButtonRole : public Component {
 public:
  std::string Role;
  bool IsOff = false;  // looks as if it couldn't be pressed, though a tap tells why
  FIELDS(Role, IsOff)
};
