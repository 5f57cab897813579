/*
 * Keeps the chosen language and its loaded texts for each runtime. Initialize fills the table from
 * a file, and GetString uses a tag as the index into it, so the order in the file must be that of
 * StringTag.
 */
#include "sdk/TextManager.hpp"

#include <stdexcept>
#include <vector>

#include "engine/PerRuntime.hpp"
#include "engine/assets/Assets.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Log.hpp"
#include "engine/text/Localization.hpp"
#include "sdk/TextFile.hpp"

namespace Norvik {
namespace {

PerRuntime<std::string> languageSetting;
PerRuntime<std::vector<std::string>> textTable;

Maybe<Bytes> findFile() {
  for (const std::string& language :
       {TextManager::GetLanguageSetting(), std::string("English"), std::string("Korean")}) {
    if (Maybe<Bytes> file = Host<Assets>().LoadResource(language)) return file;
  }
  return {};
}

}  // namespace

void TextManager::Initialize(std::string language, const Maybe<Bytes>& given) {
  // Stored before the search, because findFile starts with the current setting.
  if (!language.empty()) languageSetting = std::move(language);
  const Maybe<Bytes> file = given ? given : findFile();
  if (!file) {
    Log::Error("textAsset is null");
    throw std::runtime_error("there are no texts for the dialogs of the start");
  }
  // Cleared only once a file is found, so a failed search leaves the old texts. Read appends and
  // needs the empty table.
  textTable->clear();
  TextFile::Read(*file, *textTable);
}

std::string TextManager::GetString(StringTag tag) {
  // A negative tag becomes a huge index and so ends in "Unknown Text" as well.
  const auto index = std::size_t(tag);
  return index < textTable->size() ? (*textTable)[index] : "Unknown Text";
}

std::string TextManager::GetGameText(std::string_view key, StringTag otherwise) {
  const Maybe<std::string> text = Host<Localization>().Translation(key);
  return text ? *text : GetString(otherwise);
}

std::string TextManager::GetLanguageSetting() {
  return languageSetting->empty() ? Host<DeviceFacts>().SystemLanguage : *languageSetting;
}

void TextManager::SetLanguageSetting(const std::string& language) {
  if (language != GetLanguageSetting() || textTable->empty()) Initialize(language);
}

}  // namespace Norvik
