#pragma once

#include "engine/Signal.hpp"
#include "foundation/Singleton.hpp"
#include "protocol/CommonEnums.hpp"

namespace PinewickGame {
struct FriendConnectRes;
}

// Leads from one screen of a match among friends to the next.
class FriendsViewController : public Singleton<FriendsViewController> {
 public:
  // For as long as the home screen is there.
  void BindHomeMode();
  void UnBindHomeMode();

  // Nobody is disturbed by invitations while he is on the way into such a match.
  const Property<bool>& IsInvitePause() const { return _isInvitePause; }

  void OnOkButtonClicked();  // the friends are chosen
  void OnNowButtonClick();   // an invitation is accepted
  void OnFriendConnectRes(const PinewickGame::FriendConnectRes& answer);
  void ClearToConnectRoom();

  // In which mode friends play: as the player chose it, or as he is invited. NONE when neither is so.
  static PinewickCommon::ZRGameMode ModeToPlay();

  // On which tour they play: the player chooses it, or sees the one that he is invited to.
  static void ShowTours();

 private:
  Property<bool> _isInvitePause;
  Subscriptions _home;
};
