/*
 * Sorts the links that the services report, keeps the latest of each source and passes them to the
 * listeners. onDeepLinking and OnDynamicLink pick out the links that belong to the game and hand
 * them to keep, which stores and announces them. AddListener announces a kept link again, so it
 * doesn't matter whether the link or the listener comes first. Conversion data takes another path:
 * it is raised as an event and not stored.
 */
#include "sdk/DeferredDeepLinkManager.hpp"

#include <nlohmann/json.hpp>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Log.hpp"
#include "engine/text/ParseText.hpp"
#include "foundation/config/ProjectSettings.hpp"

namespace Norvik {

COMPONENT(DeferredDeepLinkManager)

namespace {

// This key is looked for both among the values of an answer and in the query of its link.
constexpr const char* EmbeddedLink = "deep_link_sub9";

LinkParameters valuesOf(const std::string& json) {
  LinkParameters values;
  // Without exceptions, broken JSON gives a value that is no object, and so an empty map.
  const auto parsed = nlohmann::json::parse(json, nullptr, false);
  if (!parsed.is_object()) return values;
  for (const auto& [key, value] : parsed.items()) {
    // Values that aren't texts are written as JSON, so a true without quotes becomes "true", the
    // same as the quoted one. The test of "is_first_launch" relies on this.
    values[key] = value.is_string() ? value.get<std::string>() : value.dump();
  }
  return values;
}

std::string valueOf(const LinkParameters& values, std::string_view key) {
  const auto found = values.find(key);
  return found == values.end() ? "" : found->second;
}

// Turns an escaped text back. A link inside a link is escaped once more, and has three backslashes for one.
std::string unescape(std::string text) {
  for (std::size_t at = text.find('%'); at != std::string::npos && at + 2 < text.size(); at = text.find('%', at + 1)) {
    const std::string digits = text.substr(at + 1, 2);
    // std::stoi would throw on digits such as "zz", so a percent sign without two hexadecimal
    // digits stays as it is. The search goes on behind each sign, so "%2541" becomes "%41" and
    // isn't decoded twice.
    if (digits.find_first_not_of("0123456789abcdefABCDEF") != std::string::npos) continue;
    text.replace(at, 3, 1, char(std::stoi(digits, nullptr, 16)));
  }
  for (std::size_t at = text.find("\\\\\\"); at != std::string::npos; at = text.find("\\\\\\", at)) text.erase(at, 3);
  return text;
}

bool isOurs(const std::string& link) {
  // An empty link is refused first, since it would pass the prefix test if the domain in the
  // settings were empty.
  return !link.empty() && link.starts_with(Host<ProjectSettings>().dynamicLinkDomain);
}

}  // namespace

DeferredDeepLinkManager& DeferredDeepLinkManager::Instance() {
  if (const auto known = SceneObject::FindFirst<DeferredDeepLinkManager>()) return *known;
  SceneObject& object = SceneObject::Create("NorvikDeferredDeepLinkManager");
  object.KeepAcrossScenes();
  return object.Add<DeferredDeepLinkManager>();
}

void DeferredDeepLinkManager::log(const char* event, const std::string& text) {
  Log::Info(std::string("!DeferredDeepLink! ") + event + " " + text);
}

void DeferredDeepLinkManager::AddListener(const OpenWithDeepLink& listener) {
  _onOpenWithDeepLink.AddListener(listener);
  CheckDeferredDeepLink();
}

void DeferredDeepLinkManager::keep(Source source, const std::string& link) {
  // Stored before it is told, so a listener that clears the links clears this one too.
  _links[source] = link;
  tell(link);
}

bool DeferredDeepLinkManager::CheckDeferredDeepLink() {
  // The order of Source decides: Attributed comes before Dynamic, and Dynamic before Scheme. The
  // link stays kept, and earlier listeners hear it again along with the new one.
  for (const std::string& link : _links) {
    if (!link.empty()) return tell(link), true;
  }
  return false;
}

void DeferredDeepLinkManager::onDeepLinking(const std::string& response) {
  const LinkParameters values = valuesOf(response);
  const std::string link = valueOf(values, "link");
  const bool embeds = ParseQueryString(link).contains(EmbeddedLink);
  // A link that carries another one is only a wrapper, so it isn't kept for itself, even with the
  // game's scheme.
  if (!embeds && link.starts_with(Host<ProjectSettings>().urlScheme)) keep(Scheme, link);
  if (const std::string embedded = unescape(valueOf(values, EmbeddedLink)); isOurs(embedded))
    keep(Attributed, embedded);
}

void DeferredDeepLinkManager::onConversionDataSuccess(const std::string& conversionData) {
  const LinkParameters values = valuesOf(conversionData);
  const std::string embedded = unescape(valueOf(values, EmbeddedLink));
  OnConversionData.Raise(valueOf(values, "is_first_launch") == "true", valueOf(values, "af_status"), values,
                         isOurs(embedded) ? ParseQueryString(embedded) : LinkParameters());
}

void DeferredDeepLinkManager::OnDynamicLink(const ResolvedLink& link) {
  if (link.IsMatched && isOurs(link.Address)) keep(Dynamic, link.Address);
}

}  // namespace Norvik
