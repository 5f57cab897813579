#pragma once

#include <string>
#include <string_view>

// PlayerPrefEx for values that a player shouldn't be able to read or change on his device.
namespace EncryptedPrefEx {

std::string GetPersonalString(std::string_view key, std::string defaultValue);  // also for a damaged one
void SetPersonalString(std::string_view key, std::string_view value);

}  // namespace EncryptedPrefEx
