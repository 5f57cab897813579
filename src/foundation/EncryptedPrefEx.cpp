#include "foundation/EncryptedPrefEx.hpp"

#include <stdexcept>

#include "engine/host/Host.hpp"
#include "foundation/PlayerPrefEx.hpp"
#include "foundation/XXTea.hpp"
#include "foundation/config/ProjectSettings.hpp"

static G::Util::XXTea cipher() { return G::Util::XXTea(Host<Norvik::ProjectSettings>().preferenceKey); }

std::string EncryptedPrefEx::GetPersonalString(std::string_view key, std::string defaultValue) {
  try {
    const std::string stored = PlayerPrefEx::GetPersonalString(key, "");
    if (const Maybe<std::string> text = cipher().DecryptString(stored)) return *text;
  } catch (const std::invalid_argument&) {
  }
  return defaultValue;
}

void EncryptedPrefEx::SetPersonalString(std::string_view key, std::string_view value) {
  if (const Maybe<std::string> text = cipher().EncryptString(value)) PlayerPrefEx::SetPersonalString(key, *text);
}
