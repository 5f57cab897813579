#pragma once

#include <cstdint>

#include "engine/DateTime.hpp"
#include "engine/Enum.hpp"
#include "engine/Signal.hpp"
#include "sdk/Account.hpp"

namespace Norvik {
enum class SignInCode : std::int32_t;
}

// What the whole program can be asked to do with itself.
class StormleaUtil {
 public:
  ENUM_MEMBER(TARGET_FRAME, std::int32_t, IN_DRAG, OUT_DRAG, LOBBY, NONE)

  // Frames per second: as many as the device can show while the player drags, else what his options say.
  static void SetTargetRate(TARGET_FRAME mode);

  // Ends the program and starts it anew. This is the one restart that the client has.
  static void RestartApp();
  static void RestartApp_OnlyForAccountRestore();
  // The program begins anew without leaving the process.
  static inline Signal<> WhenRestartIOSApp;

  // Tells the player what became of the wish to link his account. A link ends all connections: the game begins anew.
  static void ShowAccountLinkResult(bool result, Norvik::SignInCode code,
                                    Norvik::Account::NorvikAccountType accountType);

  // In seconds, negative once past.
  static double GetRemainTimeFromNow(DateTime endTime);
  static std::int64_t Lerp(std::int64_t a, std::int64_t b, float t);
};
