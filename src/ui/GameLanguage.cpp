#include "ui/GameLanguage.hpp"

#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Preferences.hpp"
#include "engine/text/Localization.hpp"
#include "engine/ui/Label.hpp"

static constexpr const char* Key = "Language";

std::string GameLanguage::Chosen() { return Host<Preferences>().GetText(Key, Host<DeviceFacts>().SystemLanguage); }

void GameLanguage::Restore() {
  Host<Localization>().SetLanguage(Chosen());
  Label::LocalizeAll();
}

bool GameLanguage::Choose(std::string_view language) {
  if (!Host<Localization>().SetLanguage(language)) return false;
  Host<Preferences>().SetText(Key, std::string(language));
  Host<Preferences>().Save();
  Label::LocalizeAll();
  return true;
}
