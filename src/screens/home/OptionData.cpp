#include "screens/home/OptionData.hpp"

#include "foundation/PlayerPrefEx.hpp"
#include "foundation/Singleton.hpp"

namespace {

struct SoundSwitches : Singleton<SoundSwitches> {
  Property<bool> Bgm{OptionData::GetIntValue(OptionData::OptionKey::Bgm, 1) != 0};
  Property<bool> Efx{OptionData::GetIntValue(OptionData::OptionKey::SoundEfx, 1) != 0};
};

void change(OptionData::OptionKey key, Property<bool>& option, bool on) {
  PlayerPrefEx::SetPersonalInt(EnumName(key), on);
  option = on;
}

}  // namespace

std::int32_t OptionData::GetIntValue(OptionKey key, std::int32_t defaultValue) {
  return PlayerPrefEx::GetPersonalInt(EnumName(key), defaultValue);
}

const Property<bool>& OptionData::WhenBgmOptionChanged() { return SoundSwitches::Instance().Bgm; }
const Property<bool>& OptionData::WhenEfxOptionChanged() { return SoundSwitches::Instance().Efx; }
void OptionData::SetBgm(bool on) { change(OptionKey::Bgm, SoundSwitches::Instance().Bgm, on); }
void OptionData::SetSoundEfx(bool on) { change(OptionKey::SoundEfx, SoundSwitches::Instance().Efx, on); }
