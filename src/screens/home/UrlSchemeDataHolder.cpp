/*
 * Turns the parameters of an opened link into actions: an invitation becomes a question whose
 * acceptance sends the token to the game server, and a coupon goes to the coupon model. Both keys
 * are taken out of the stored parameters before they are handled, so a later look finds them gone.
 * A link that comes too early stays stored.
 */
#include <algorithm>
#include <array>

#include "engine/text/Text.hpp"
#include "engine/text/Verbatim.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "protocol/game/Friends.hpp"
#include "screens/home/CouponPopup.hpp"
#include "sdk/URLScheme.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneControler.hpp"

// Whether a link can be followed. Before the player is signed in it has to wait.
static bool canAct() {
  using enum SCENE_TYPE;
  static constexpr std::array tooEarly{START, PRE_TITLE, TITLE, LOGIN, EMPTY, COUNT};
  const Ref<SceneControler>& scenes = SceneControler::Instance();
  // Without a scene controller it counts as too early as well.
  return scenes && std::ranges::find(tooEarly, scenes->curScene()) == tooEarly.end();
}

void UrlSchemeDataHolder::OnOpenURL(const std::string&, const Norvik::LinkParameters& parameters) {
  _datas = parameters;
  Norvik::URLScheme::Instance().ClearUrlScheme();
  if (!canAct()) return;
  std::string value;
  if (TryGetValue(InviteKey, value)) {
    Remove(InviteKey);
    // The callback holds its own copy of the token, since the answer may come after this method
    // has returned.
    Ask("FRIENDS_TITLE", "LINK_INVITATION", value, [value] {
      PinewickGame::FriendInviteAcceptReq request;
      request.Token = value;
      TheNetwork().RequestProtocolToGameServer(request);
    });
  }
  if (TryGetValue(CouponKey, value)) {
    Remove(CouponKey);
    TheModels().SafeResolve<CouponDynamicLinkModel>()->OnOpenURL(value);
  }
}

void UrlSchemeDataHolder::Ask(std::string_view title, std::string_view question, const std::string& value,
                              Callback<> accepted) {
  const std::string message = FormatText(GameText(question), Verbatim(value));
  const auto& popups = PopupManager::Instance();
  if (popups) popups->ShowYesNoPopUp(GameText(title), message, {}, std::move(accepted));
}

// An absent key empties `value` and gives false, while a key with an empty value gives true.
bool UrlSchemeDataHolder::TryGetValue(std::string_view key, std::string& value) {
  const auto found = _datas->find(key);
  value = found == _datas->end() ? "" : found->second;
  return found != _datas->end();
}

bool UrlSchemeDataHolder::Remove(std::string_view key) {
  const auto found = _datas->find(key);
  if (found == _datas->end()) return false;
  _datas->erase(found);
  return true;
}
