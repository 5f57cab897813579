/*
 * Declares a component that does its work once a frame.
 */
#pragma once

#include "engine/Component.hpp"

class UiOffWhenAnyInput : public Component {
 public:
  void OnFrame() override;
};
