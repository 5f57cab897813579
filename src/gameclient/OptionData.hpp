#pragma once

#include <cstdint>

#include "engine/Enum.hpp"
#include "engine/PerRuntime.hpp"
#include "engine/Signal.hpp"

// The player's client options, stored for each player under the names of their keys. What can be switched is on at
// first.
class OptionData {
 public:
  ENUM_MEMBER(OptionKey, std::int32_t, Bgm, SoundEfx, Vibration, GraphicOption, ChatOnOff, FpsOption)
  ENUM_MEMBER(FpsOption, std::int32_t, Fps30, Fps45, Fps60)

  // The client was restarted from within: the start scene goes straight on after the login.
  static inline PerRuntime<bool> isOptionLoginStep;

  static bool GetBoolValue(OptionKey key) { return GetIntValue(key, 1) != 0; }
  static std::int32_t GetIntValue(OptionKey key, std::int32_t defaultValue);
  // 0 and 1 for a switch. Another frame rate counts at once, another resolution from the next start on.
  static void SetOption(OptionKey key, std::int32_t value);

  // Counts in place of the player's own choice until all are given back. Nothing is stored: who closes the game
  // meanwhile keeps his choice.
  static void Lend(OptionKey key, std::int32_t value);
  static void GiveBack();

  // Takes the options of another player who has signed in.
  static void LoadSavedOption();
  // Chooses the resolution for a device that the tables know, unless there is a choice. True when there was none.
  static bool MakeGraphicOption();

  static const Property<bool>& WhenBgmOptionChanged();
  static const Property<bool>& WhenEfxOptionChanged();
  static const Property<bool>& WhenChatOptionChanged();
  static bool IsBgmOn() { return WhenBgmOptionChanged(); }
  static bool IsSoundEfxOn() { return WhenEfxOptionChanged(); }
  static bool IsChatOnOff() { return WhenChatOptionChanged(); }
  static void SetBgm(bool on) { SetOption(OptionKey::Bgm, on); }
  static void SetSoundEfx(bool on) { SetOption(OptionKey::SoundEfx, on); }
};

// How many of the screen's pixels are drawn: weak devices draw fewer.
class GraphicOptionController {
 public:
  // 0 all, 1 three quarters along each side, 2 half.
  static void Apply(std::int32_t level);
};
