#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// Preferences that each player on the device has for himself. Every change is saved at once.
namespace PlayerPrefEx {

std::int32_t GetPersonalInt(std::string_view key, std::int32_t defaultValue);
void SetPersonalInt(std::string_view key, std::int32_t value);
std::string GetPersonalString(std::string_view key, std::string defaultValue);
void SetPersonalString(std::string_view key, std::string value);
void DeletePersonalKey(std::string_view key);
bool HasPersonalKey(std::string_view key);

}  // namespace PlayerPrefEx
