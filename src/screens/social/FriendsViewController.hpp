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
  // Called when the home screen comes and goes.
  void BindHomeMode();
  void UnBindHomeMode();

  // Whether invitations have to wait: nobody is disturbed while he is on the way into a match.
  const Property<bool>& IsInvitePause() const { return _isInvitePause; }
  // Players are looked for, or a tied match is about to go on: an invitation would lead out of that.
  void AwaitMatch(bool isComing);

  void OnOkButtonClicked();  // the player has chosen his friends
  void OnNowButtonClick();   // the player has accepted an invitation
  void OnFriendConnectRes(const PinewickGame::FriendConnectRes& answer);
  void ClearToConnectRoom();

  // The mode in which friends play: as the player chose it, or as he is invited. NONE when neither is so.
  static PinewickCommon::ZRGameMode ModeToPlay();

  // Shows the tours among which the player chooses, or the one to which he is invited.
  static void ShowTours();

 private:
  void pause();

  Property<bool> _isInvitePause;
  bool _isWithFriends = false, _isMatchComing = false;
  Subscriptions _home;
};
