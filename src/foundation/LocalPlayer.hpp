#pragma once

#include <cstdint>
#include <string>

#include "engine/Maybe.hpp"
#include "foundation/Singleton.hpp"

// Who plays on this device, for preferences and logs. The player's state, PersonalUserData, keeps these two here.
struct LocalPlayer : Singleton<LocalPlayer> {
  std::int64_t UID = 0;  // 0 before sign-in
  Maybe<std::string> Nickname;

  bool Is(std::int64_t player) const { return player != 0 && player == UID; }
};
