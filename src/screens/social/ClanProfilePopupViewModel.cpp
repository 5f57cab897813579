/*
 * Asks the server about one clan and fills the popup from the matching answer. SetData notes the
 * wanted id and sends the request. The handler compares each answer's request with that id, so
 * answers about other clans change nothing. A good answer to applying or leaving closes the popup.
 */
#include "screens/social/ClanProfilePopupViewModel.hpp"

#include "gameclient/Replies.hpp"
#include "protocol/game/Clans.hpp"
#include "screens/social/ClanMainViewModel.hpp"
#include "ui/SceneParts.hpp"

HOME_MODEL(ClanProfilePopupViewModel)

using namespace PinewickGame;

ClanProfilePopupViewModel::ClanProfilePopupViewModel() {
  _subscriptions += Replies<GetClanInfoRes>().Subscribe([this](const auto& reply) {
    const auto asked = reply.Request.template As<GetClanInfoReq>();
    if (_wanted == 0 || !asked || asked->ClanId != _wanted) return;
    // Cleared before the checks, so a failed answer ends the wait too.
    _wanted = 0;
    if (!reply.Message) return;
    if (!reply.IsOk()) return ClanMainViewModel::MakeErrorPopup(*reply.Result);  // such as for a clan that is gone
    if (!reply.Message->Clan) return;
    Clan.SetAndTell(reply.Message);
    SetVisible(true);
  });
  const auto close = [this](const auto& reply) {
    if (reply.IsOk()) SetVisible(false);
  };
  _subscriptions += Replies<ApplyClanRes>().Subscribe(close);
  _subscriptions += Replies<LeaveClanRes>().Subscribe(close);
}
ClanProfilePopupViewModel::~ClanProfilePopupViewModel() = default;

void ClanProfilePopupViewModel::SetData(std::int64_t clan) {
  _wanted = clan;
  ClanMainViewModel::SendGetClanInfoReq(clan);
}
