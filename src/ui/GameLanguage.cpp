/*
 * Keeps the language in the device's preferences and gives it to the localization, then brings the
 * number signs and all labels into line with it.
 */
#include "ui/GameLanguage.hpp"

#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Preferences.hpp"
#include "engine/text/Localization.hpp"
#include "engine/text/NumberText.hpp"
#include "engine/ui/Label.hpp"

static constexpr const char* Key = "Language";

std::string GameLanguage::Chosen() { return Host<Preferences>().GetText(Key, Host<DeviceFacts>().SystemLanguage); }

// Shows the texts of the language, and writes numbers as it does.
static void show() {
  const std::string signs = Host<Localization>().Translation("NUMBER_SIGNS").ValueOr(",.");
  // Signs are taken over only as a pair of single bytes; with another length the present ones
  // stay.
  if (signs.size() == 2) SetNumberSigns(signs[0], signs[1]);
  Label::LocalizeAll();
}

void GameLanguage::Restore() {
  Host<Localization>().SetLanguage(Chosen());
  show();
}

bool GameLanguage::Choose(std::string_view language) {
  // A refused language is neither stored nor shown, so this must come before the preferences are
  // written.
  if (!Host<Localization>().SetLanguage(language)) return false;
  Host<Preferences>().SetText(Key, std::string(language));
  Host<Preferences>().Save();
  show();
  return true;
}
