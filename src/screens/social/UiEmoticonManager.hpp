#pragma once

#include "foundation/SingletonMono.hpp"

// The window in which a player chooses a greeting.
class UiEmoticonManager : public SingletonMono<UiEmoticonManager> {
 public:
  void ShowEmoticonWindowByFlag() {}
  // Only for now: what the player chose stays.
  void ShowEmoticonWindowWithoutSetFlag([[maybe_unused]] bool show) {}
};
