/*
 * A component that turns itself inactive as soon as it wakes.
 */
#pragma once

#include "engine/Component.hpp"

class ActiveFalseWhenPublish : public Component {
 public:
  void OnWake() override { SetActive(false); }
};
