/*
 * Reads and writes the options as personal integers. Music and effects are also held as properties
 * that others can follow, and these have to be loaded again when the player changes, since the
 * stored values belong to one player.
 */
#include "screens/home/OptionData.hpp"

#include "foundation/PlayerPrefEx.hpp"
#include "foundation/Singleton.hpp"

namespace {

bool isOn(OptionData::OptionKey key) { return OptionData::GetIntValue(key, 1) != 0; }

// Made at first use, with the values stored at that moment; an option never stored counts as on.
struct SoundSwitches : Singleton<SoundSwitches> {
  Property<bool> Bgm{isOn(OptionData::OptionKey::Bgm)};
  Property<bool> Efx{isOn(OptionData::OptionKey::SoundEfx)};
};

void change(OptionData::OptionKey key, Property<bool>& option, bool on) {
  // Stored before the property changes, so that a listener who asks GetIntValue already finds the
  // new value.
  PlayerPrefEx::SetPersonalInt(EnumName(key), on);
  option = on;
}

}  // namespace

std::int32_t OptionData::GetIntValue(OptionKey key, std::int32_t defaultValue) {
  return PlayerPrefEx::GetPersonalInt(EnumName(key), defaultValue);
}

void OptionData::LoadSavedOption() {
  SoundSwitches::Instance().Bgm = isOn(OptionKey::Bgm);
  SoundSwitches::Instance().Efx = isOn(OptionKey::SoundEfx);
}

const Property<bool>& OptionData::WhenBgmOptionChanged() { return SoundSwitches::Instance().Bgm; }
const Property<bool>& OptionData::WhenEfxOptionChanged() { return SoundSwitches::Instance().Efx; }
void OptionData::SetBgm(bool on) { change(OptionKey::Bgm, SoundSwitches::Instance().Bgm, on); }
void OptionData::SetSoundEfx(bool on) { change(OptionKey::SoundEfx, SoundSwitches::Instance().Efx, on); }
