/*
 * Enciphers texts with the key from the project settings before they are stored, and deciphers
 * them on the way back. Both getters share one fallback to the default. The names of the entries
 * are handed on as they are.
 */
#include "foundation/EncryptedPrefEx.hpp"

#include <stdexcept>

#include "engine/host/Host.hpp"
#include "engine/host/Preferences.hpp"
#include "foundation/PlayerPrefEx.hpp"
#include "foundation/XXTea.hpp"
#include "foundation/config/ProjectSettings.hpp"

static G::Util::XXTea cipher() { return G::Util::XXTea(Host<Norvik::ProjectSettings>().preferenceKey); }

static std::string decrypt(const std::string& stored, std::string defaultValue) {
  try {
    // Text that can't be deciphered shows in two ways, an empty result or std::invalid_argument,
    // and both lead to the default.
    if (const Maybe<std::string> text = cipher().DecryptString(stored)) return *text;
  } catch (const std::invalid_argument&) {
  }
  return defaultValue;
}

std::string EncryptedPrefEx::GetString(const std::string& key, std::string defaultValue) {
  return decrypt(Host<Preferences>().GetText(key), std::move(defaultValue));
}

void EncryptedPrefEx::SetString(const std::string& key, std::string_view value) {
  const Maybe<std::string> text = cipher().EncryptString(value);
  // Without an enciphered text the stored value stays as it was.
  if (!text) return;
  Host<Preferences>().SetText(key, *text);
  Host<Preferences>().Save();
}

std::string EncryptedPrefEx::GetPersonalString(std::string_view key, std::string defaultValue) {
  return decrypt(PlayerPrefEx::GetPersonalString(key, ""), std::move(defaultValue));
}

void EncryptedPrefEx::SetPersonalString(std::string_view key, std::string_view value) {
  if (const Maybe<std::string> text = cipher().EncryptString(value)) PlayerPrefEx::SetPersonalString(key, *text);
}
