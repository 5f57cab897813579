#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/Component.hpp"
#include "engine/Event.hpp"
#include "engine/Operations.hpp"
#include "engine/PerRuntime.hpp"

namespace Norvik {

// The parameters behind the "?" of an address; a text without one is all parameters. They are taken as they are
// written, and a piece with more than one "=" is a key without a value.
using LinkParameters = std::map<std::string, std::string, std::less<>>;
LinkParameters ParseQueryString(std::string_view address);

// A link that another service has resolved.
struct ResolvedLink {
  std::string Address;
  bool IsMatched = false;  // whether the link was surely meant for this device
};

// The ways on which a link can reach the game from outside.
class LinkServices {
 public:
  virtual ~LinkServices() = default;

  Signal<ResolvedLink> DynamicLinkReceived;
  virtual bool WasOpened() const { return false; }  // whether the game was opened with an address
  virtual void ForgetOpening() {}                   // forgets that address
};

// Tells listeners of the addresses with which the game is opened. The system sends them with the message NativeOpenURL.
class URLScheme : public Component {
 public:
  using OpenWithURLScheme = Callback<std::string, LinkParameters>;

  static constexpr const char* ObjectName = "NorvikURLSchemeListener";
  static URLScheme& Instance();  // made on first use; outlives all scenes

  Event<std::string, LinkParameters> OnOpenWithURLScheme;

  void NativeOpenURL(const std::string& url);
  // Kept for callers that ask for an address. There is never one to fetch, as listeners are told by themselves.
  static bool CheckUrlScheme() { return false; }
  static bool NativeCheckURLScheme();
  void ClearUrlScheme();
  OPERATIONS(NativeOpenURL)

  void OnWake() override;

 private:
  std::string _dynamicLink;
};

}  // namespace Norvik

// Keeps what came with the last link until it is needed: the invitation of a friend, or a coupon.
class UrlSchemeDataHolder {
 public:
  static constexpr std::string_view InviteKey = "token";
  static constexpr std::string_view CouponKey = "coupon_id";

  static void OnOpenURL(const std::string& url, const Norvik::LinkParameters& parameters);
  // Asks the player before a link does anything, as anybody can write one. Title and question are keys of texts.
  static void Ask(std::string_view title, std::string_view question, const std::string& value, Callback<> accepted);

  static bool TryGetValue(std::string_view key, std::string& value);
  static bool ContainsKey(std::string_view key) { return _datas->contains(key); }
  static bool Remove(std::string_view key);

 private:
  static inline PerRuntime<Norvik::LinkParameters> _datas;
};
