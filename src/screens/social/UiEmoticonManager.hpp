#pragma once

#include <cstdint>

#include "foundation/SingletonMono.hpp"

// The window in which a player chooses a greeting.
class UiEmoticonManager : public SingletonMono<UiEmoticonManager> {
 public:
  bool IsGameStart = false;

  void ShowEmoticonWindow([[maybe_unused]] bool show) {}
  void ShowEmoticonWindowByFlag() {}
  // Only for now: what the player chose stays.
  void ShowEmoticonWindowWithoutSetFlag([[maybe_unused]] bool show) {}
  // Over the player who sent it.
  void ShowEmoticon([[maybe_unused]] std::int64_t sender, [[maybe_unused]] std::int16_t emoticon) {}
  void ShowEmoticonInFriendWaitingRoom([[maybe_unused]] std::int64_t sender, [[maybe_unused]] std::int16_t emoticon) {}
};
