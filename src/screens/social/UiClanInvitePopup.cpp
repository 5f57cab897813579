/*
 * Asks the player to accept or decline an invitation into a clan and sends the answer to the
 * server. Initialize keeps the invitation, since the clan's profile and both answers take their
 * ids from it. A tap on an answer doesn't close the popup; the reply does, and an accepted
 * invitation then stores the new clan, closes the mailbox around the popup and selects the Event
 * tab.
 */
#include "screens/social/UiClanInvitePopup.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/Verbatim.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Clans.hpp"
#include "protocol/game/Result.hpp"
#include "screens/home/UiHomeMenuSelector.hpp"
#include "screens/social/ClanMainViewModel.hpp"
#include "screens/social/ClanProfilePopupViewModel.hpp"
#include "screens/social/UiMailBoxPopup.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(UiClanInvitePopup, "Home/ClanInvitePopup")

void UiClanInvitePopup::OnWake() {
  Listen(closeButton->Clicked, [this] { ClosePopup(); });
  Listen(acceptButton->Clicked, [this] { answer(true); });
  Listen(declineButton->Clicked, [this] { answer(false); });
  Listen(clanButton->Clicked,
         [this] { TheModels().SafeResolve<ClanProfilePopupViewModel>()->SetData(_invitation.ClanId); });
  Listen(Replies<PinewickGame::InviteClanAnswerRes>(), [this](const auto& reply) {
    // A reply without a message or with a parameter error leaves the popup open, so the player can
    // answer again.
    if (!reply.Message || *reply.Result == PinewickGame::Result::ParameterError) return;
    ClosePopup();
    if (!reply.IsOk()) return ClanMainViewModel::MakeErrorPopup(*reply.Result);
    if (!reply.Message->Clan) return;  // the player has declined
    // Set before the tab is selected, so what opens there already sees the new clan.
    TheUser().ClanId = reply.Message->ClanId;
    if (const auto popup = Object().Above<UiMailBoxPopup>()) popup->ClosePopup();
    if (const auto& menu = UiHomeMenuSelector::Instance()) menu->OnMenuItemSelected(MenuType::Event);
  });
}

void UiClanInvitePopup::Initialize(const PinewickCommon::ClanInvite& invitation) {
  _invitation = invitation;
  clanIcon->InitByString(invitation.IconIndex.OrEmpty());
  inviteDescription->SetText(Verbatim(invitation.ClanName.OrEmpty()) + "\n" + GameText("CLAN_INVITE_MAIL_MESSAGE2"));
  SetActive(true);
}

void UiClanInvitePopup::answer(bool accept) {
  PinewickGame::InviteClanAnswerReq request;
  request.Answer = accept;
  request.Seq = _invitation.Seq;
  request.ClanId = _invitation.ClanId;
  TheNetwork().RequestProtocolToGameServer(request);
}
