#pragma once

#include <cstdint>

#include "engine/Enum.hpp"
#include "engine/PerRuntime.hpp"
#include "engine/Signal.hpp"

// The player's client options, stored under the names of their keys.
class OptionData {
 public:
  ENUM_MEMBER(OptionKey, std::int32_t, Bgm, SoundEfx, Vibration, GraphicOption, ChatOnOff, FpsOption)

  // The client was restarted from within: the start scene goes straight on after the login.
  static inline PerRuntime<bool> isOptionLoginStep;

  static std::int32_t GetIntValue(OptionKey key, std::int32_t defaultValue);

  // Another player has signed in.
  static void LoadSavedOption();

  // The switches of music and effects, on at first.
  static const Property<bool>& WhenBgmOptionChanged();
  static const Property<bool>& WhenEfxOptionChanged();
  static bool IsBgmOn() { return WhenBgmOptionChanged(); }
  static bool IsSoundEfxOn() { return WhenEfxOptionChanged(); }
  static void SetBgm(bool on);
  static void SetSoundEfx(bool on);
};
