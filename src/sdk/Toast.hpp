#pragma once

#include <string_view>

#include "engine/host/Host.hpp"

// A short notice that the system shows over the screen. This base class shows nothing.
class Toast {
 public:
  virtual ~Toast() = default;

  static void ShowToast(std::string_view text) { Host<Toast>().Show(text); }

 protected:
  virtual void Show(std::string_view) {}
};
