/*
 * Keeps preferences apart by putting the local player's UID before every key. Reads and writes
 * build the key in the same way, so a value is found again only while the same UID is set. Changes
 * are followed by a Save.
 */
#include "foundation/PlayerPrefEx.hpp"

#include "engine/host/Host.hpp"
#include "engine/host/Preferences.hpp"
#include "foundation/LocalPlayer.hpp"

namespace PlayerPrefEx {

namespace {

// For UID 42 the key "Volume" becomes "42Volume". Before sign-in it is "0Volume", which is common
// to all who haven't signed in.
std::string personal(std::string_view key) { return std::to_string(LocalPlayer::Instance().UID) + std::string(key); }

}  // namespace

std::int32_t GetPersonalInt(std::string_view key, std::int32_t defaultValue) {
  return Host<Preferences>().GetInt(personal(key), defaultValue);
}

void SetPersonalInt(std::string_view key, std::int32_t value) {
  Host<Preferences>().SetInt(personal(key), value);
  Host<Preferences>().Save();
}

std::string GetPersonalString(std::string_view key, std::string defaultValue) {
  return Host<Preferences>().GetText(personal(key), std::move(defaultValue));
}

void SetPersonalString(std::string_view key, std::string value) {
  Host<Preferences>().SetText(personal(key), std::move(value));
  Host<Preferences>().Save();
}

void DeletePersonalKey(std::string_view key) {
  Host<Preferences>().Delete(personal(key));
  Host<Preferences>().Save();
}

bool HasPersonalKey(std::string_view key) { return Host<Preferences>().Has(personal(key)); }

}  // namespace PlayerPrefEx
