/*
 * Answers what an option is worth at the moment and passes changes on. A read looks first at the
 * lent values, then at the player's stored ones, and last takes the caller's default. A write goes
 * to the store and, for music, effects and chat, also into a Property that others can follow. The
 * graphics level can also be worked out from the device, by its model or else by its graphics
 * chip.
 */
#include "gameclient/OptionData.hpp"

#include <map>

#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Display.hpp"
#include "engine/host/Host.hpp"
#include "foundation/PlayerPrefEx.hpp"
#include "foundation/Singleton.hpp"
#include "gameclient/StormleaUtil.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Clubs.hpp"

namespace {

using OptionKey = OptionData::OptionKey;

// The options that other code follows.
struct Switches : Singleton<Switches> {
  Property<bool> Bgm{OptionData::GetBoolValue(OptionKey::Bgm)};
  Property<bool> Efx{OptionData::GetBoolValue(OptionKey::SoundEfx)};
  Property<bool> Chat{OptionData::GetBoolValue(OptionKey::ChatOnOff)};

  // Null for an option that has no Property; SetOption relies on that to skip it.
  Property<bool>* Of(OptionKey key) {
    if (key == OptionKey::Bgm) return &Bgm;
    if (key == OptionKey::SoundEfx) return &Efx;
    return key == OptionKey::ChatOnOff ? &Chat : nullptr;
  }
};

PerRuntime<std::map<OptionKey, std::int32_t>> lent;

// The level of detail that a table has for this device; -1 for a device that it doesn't know.
std::int32_t levelOf(auto& table, const std::string& device) {
  const auto row = table.Find(device);
  return row ? row->Option : -1;
}

}  // namespace

std::int32_t OptionData::GetIntValue(OptionKey key, std::int32_t defaultValue) {
  const auto other = lent->find(key);
  return other != lent->end() ? other->second : PlayerPrefEx::GetPersonalInt(EnumName(key), defaultValue);
}

void OptionData::Lend(OptionKey key, std::int32_t value) {
  (*lent)[key] = value;
  StormleaUtil::SetTargetRate(StormleaUtil::TARGET_FRAME::NONE);
}

void OptionData::GiveBack() {
  lent->clear();
  StormleaUtil::SetTargetRate(StormleaUtil::TARGET_FRAME::NONE);
}

void OptionData::SetOption(OptionKey key, std::int32_t value) {
  // Stored first, so that whoever follows the Property and then reads the option finds the new
  // value. While the option is lent, reads still give the lent one.
  PlayerPrefEx::SetPersonalInt(EnumName(key), value);
  if (Property<bool>* followed = Switches::Instance().Of(key)) *followed = value != 0;
  if (key == OptionKey::FpsOption) StormleaUtil::SetTargetRate(StormleaUtil::TARGET_FRAME::NONE);
}

void OptionData::LoadSavedOption() {
  for (const OptionKey key : {OptionKey::Bgm, OptionKey::SoundEfx, OptionKey::ChatOnOff}) {
    *Switches::Instance().Of(key) = GetBoolValue(key);
  }
  MakeGraphicOption();
}

const Property<bool>& OptionData::WhenBgmOptionChanged() { return Switches::Instance().Bgm; }
const Property<bool>& OptionData::WhenEfxOptionChanged() { return Switches::Instance().Efx; }
const Property<bool>& OptionData::WhenChatOptionChanged() { return Switches::Instance().Chat; }

// --- Graphics

bool OptionData::MakeGraphicOption() {
  // Here -1 stands for no choice yet. A device that is in neither table gets nothing stored, so
  // the next call searches again.
  if (GetIntValue(OptionKey::GraphicOption, -1) != -1) return false;
  const DeviceFacts& device = Host<DeviceFacts>();
  TableManager& tables = TheTables();
  std::int32_t level = levelOf(tables.DeviceOption, device.Model);
  if (level == -1) level = levelOf(tables.ChipsetOption, device.GraphicsDeviceName);
  if (level != -1) SetOption(OptionKey::GraphicOption, level);
  return true;
}

void GraphicOptionController::Apply(std::int32_t level) {
  // The scale counts for each side: 0.75 draws about 56 percent of the pixels, 0.5 a quarter. Any
  // other level draws all of them.
  Host<Display>().RenderScale = level == 2 ? 0.5f : level == 1 ? 0.75f : 1;
}
