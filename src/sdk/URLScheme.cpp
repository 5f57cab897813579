/*
 * Turns addresses from outside into OnOpenWithURLScheme events with their parameters parsed. They
 * come on two ways, as resolved links through the subscription made in OnWake and as direct
 * messages to NativeOpenURL, and each way lets through just those that start with the prefix from
 * the project settings.
 */
#include "sdk/URLScheme.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/ParseText.hpp"
#include "foundation/config/ProjectSettings.hpp"

namespace Norvik {

COMPONENT(URLScheme)

LinkParameters ParseQueryString(std::string_view address) {
  LinkParameters found;
  const auto each = [](std::string_view text, char separator, auto action) {
    while (!text.empty()) {
      const std::size_t end = text.find(separator);
      // Empty pieces are skipped, so "a=1&&b=2" yields two parameters.
      if (end != 0) action(text.substr(0, end));
      text.remove_prefix(end == std::string_view::npos ? text.size() : end + 1);
    }
  };
  // Without a "?" find gives npos, and npos + 1 is 0, so the whole text is parsed.
  each(address.substr(address.find('?') + 1), '&', [&](std::string_view piece) {
    std::vector<std::string_view> parts;
    each(piece, '=', [&](std::string_view part) { parts.push_back(part); });
    if (parts.empty()) return;
    // "id=7" gives "7", while "a=b=c" has three parts and gives "a" an empty value. A repeated key
    // keeps its last value.
    found[std::string(Trim(parts[0]))] = parts.size() == 2 ? Trim(parts[1]) : "";
  });
  return found;
}

URLScheme& URLScheme::Instance() {
  // Reuses a component that is already in the scene, so that listeners gather on one object.
  if (const Ref<URLScheme> known = SceneObject::FindFirst<URLScheme>()) return *known;
  SceneObject& object = SceneObject::Create(ObjectName);
  object.KeepAcrossScenes();
  return object.Add<URLScheme>();
}

void URLScheme::OnWake() {
  Listen(Host<LinkServices>().DynamicLinkReceived, [this](const ResolvedLink& link) {
    const std::string& domain = Host<ProjectSettings>().dynamicLinkDomain;
    const bool isOurs = link.IsMatched && !link.Address.empty() && link.Address.starts_with(domain);
    // A link that isn't ours also clears the one kept before.
    _dynamicLink = isOurs ? link.Address : "";
    if (isOurs) OnOpenWithURLScheme.Raise(link.Address, ParseQueryString(link.Address));
  });
}

void URLScheme::NativeOpenURL(const std::string& url) {
  if (url.starts_with(Host<ProjectSettings>().urlScheme)) OnOpenWithURLScheme.Raise(url, ParseQueryString(url));
}

bool URLScheme::NativeCheckURLScheme() { return Host<LinkServices>().WasOpened(); }

void URLScheme::ClearUrlScheme() {
  _dynamicLink.clear();
  Host<LinkServices>().ForgetOpening();
}

}  // namespace Norvik
