#pragma once

#include <string>
#include <string_view>

// Preferences that a player shouldn't be able to read or change on his device. Every change is saved at once.
namespace EncryptedPrefEx {

// The default stands in for a damaged one, too.
std::string GetString(const std::string& key, std::string defaultValue);
void SetString(const std::string& key, std::string_view value);

// The same per player, as in PlayerPrefEx.
std::string GetPersonalString(std::string_view key, std::string defaultValue);
void SetPersonalString(std::string_view key, std::string_view value);

}  // namespace EncryptedPrefEx
