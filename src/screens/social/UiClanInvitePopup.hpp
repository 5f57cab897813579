#pragma once

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/common/Clans.hpp"
#include "ui/UiClanIcon.hpp"

// Shows an invitation into a clan, to be accepted or not. A tap on the badge tells more of the clan.
class UiClanInvitePopup : public Component {
 public:
  Ref<UiClanIcon> clanIcon;
  Ref<Button> clanButton;
  Ref<Label> inviteDescription;
  Ref<Button> declineButton, acceptButton, closeButton;
  FIELDS(clanIcon, clanButton, inviteDescription, declineButton, acceptButton, closeButton)

  void Initialize(const PinewickCommon::ClanInvite& invitation);
  void ClosePopup() { SetActive(false); }

  void OnWake() override;

 private:
  void answer(bool accept);
  PinewickCommon::ClanInvite _invitation;
};
