#include "screens/home/OptionData.hpp"

#include "foundation/PlayerPrefEx.hpp"

std::int32_t OptionData::GetIntValue(OptionKey key, std::int32_t defaultValue) {
  return PlayerPrefEx::GetPersonalInt(EnumName(key), defaultValue);
}
