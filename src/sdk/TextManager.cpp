#include "sdk/TextManager.hpp"

#include "engine/PerRuntime.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"

namespace Norvik {
namespace {
PerRuntime<std::string> languageSetting;
}

std::string TextManager::GetLanguageSetting() {
  return languageSetting->empty() ? Host<DeviceFacts>().SystemLanguage : *languageSetting;
}

void TextManager::SetLanguageSetting(std::string language) { languageSetting = std::move(language); }

// No texts have been loaded.
std::string TextManager::GetString(StringTag) { return "Unknown Text"; }

}  // namespace Norvik
