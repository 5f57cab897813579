#pragma once

#include <array>

#include "engine/host/Host.hpp"
#include "sdk/Attribution.hpp"
#include "sdk/URLScheme.hpp"

namespace Norvik {

// Keeps links that came by way of an advertisement or an invitation, perhaps before the game was installed, until
// somebody listens. Each new listener hears of the first one that is kept.
class DeferredDeepLinkManager : public Component {
 public:
  using OpenWithDeepLink = Callback<std::string, LinkParameters>;
  // Brings whether the game runs for the first time, how the player came, everything that is known, and the parameters
  // of the link that brought him.
  using ConversionData = Callback<bool, std::string, LinkParameters, LinkParameters>;

  static DeferredDeepLinkManager& Instance();  // made on first use; outlives all scenes

  void AddListener(const OpenWithDeepLink& listener);
  void RemoveListener(const OpenWithDeepLink& listener) { _onOpenWithDeepLink.RemoveListener(listener); }
  Event<bool, std::string, LinkParameters, LinkParameters> OnConversionData;

  // Asks the service to send the links of advertisements and invitations here.
  void SubscribeAttributionDeepLink() const { Host<Attribution>().SendDeepLinksTo(Name()); }

  // Tells the listeners of the first link that is kept; false without one.
  bool CheckDeferredDeepLink();
  void ClearDeferredDeepLink() { _links = {}; }

  // Makes a link with which the player invites others. Brings whether there is one, and the link or what was wrong.
  static void GenerateUserInviteLink(const std::string& linkId, const Attribution::Values& parameters,
                                     const Callback<bool, std::string>& callback) {
    Host<Attribution>().MakeInviteLink(linkId, parameters, callback);
  }

  // --- What the services say, as JSON
  void onDeepLinking(const std::string& response);
  void onConversionDataSuccess(const std::string& conversionData);
  void OnDynamicLink(const ResolvedLink& link);
  // The errors of the service are only logged.
  void onConversionDataFail(const std::string& error) { log("onConversionDataFail", error); }
  void onAppOpenAttribution(const std::string& data) { log("onAppOpenAttribution", data); }
  void onAppOpenAttributionFailure(const std::string& error) { log("onAppOpenAttributionFailure", error); }
  void onOpenStoreLinkGenerated(const std::string& link) { log("onOpenStoreLinkGenerated", link); }
  OPERATIONS(onDeepLinking, onConversionDataSuccess, onConversionDataFail, onAppOpenAttribution,
             onAppOpenAttributionFailure, onOpenStoreLinkGenerated)

 private:
  enum Source : std::uint8_t { Attributed, Dynamic, Scheme };
  static void log(const char* event, const std::string& text);
  void keep(Source source, const std::string& link);
  void tell(const std::string& link) { _onOpenWithDeepLink.Raise(link, ParseQueryString(link)); }

  Event<std::string, LinkParameters> _onOpenWithDeepLink;
  std::array<std::string, 3> _links;  // one for each source
};

}  // namespace Norvik
