#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Maybe.hpp"
#include "engine/OrderedMap.hpp"
#include "engine/Ptr.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/common/Social.hpp"
#include "ui/ViewModel.hpp"

namespace PinewickGame {
struct FriendInviteTokenIssueRes;
struct FriendListRes;
struct FriendPlayStateRes;
}  // namespace PinewickGame

// A friend in the player's list, and whether he is chosen for a match.
class FriendElementData {
 public:
  explicit FriendElementData(PinewickCommon::Friend record) : Friend(std::move(record)) {}

  const PinewickCommon::Friend Friend;
  std::int32_t PlayState = 0;  // as in a UserPlayState
  std::string Name() const { return Friend.FriendDetail.OrEmpty().Nickname.OrEmpty(); }

  bool ToggleValue() const { return _isChecked; }
  const Property<bool>& WhenTouchToggle() const { return _isChecked; }
  void TouchToggle(bool isOn) { _isChecked = isOn; }

 private:
  Property<bool> _isChecked;
};

// The player's friends, and the match that he sets up with some of them.
class FriendsViewModel : public ViewModel {
 public:
  using ZRGameMode = PinewickCommon::ZRGameMode;
  using Friends = OrderedMap<std::int64_t, Ptr<FriendElementData>>;  // by the player's id

  FriendsViewModel();
  ~FriendsViewModel() override;

  // --- The list
  const Maybe<Friends>& FriendsDictionary() const { return _friends; }  // absent until the server has sent the list
  Signal<> WhenFriendsListChanged;
  bool IsMyFriend(std::int64_t uid) const { return _friends.OrEmpty().Contains(uid); }
  Ptr<FriendElementData> Find(std::int64_t uid) const;  // none for a player who is no friend
  // First friends who play, then those in the lobby, then the others.
  std::vector<Ptr<FriendElementData>> Sorted(bool onlyOnline = false) const;
  // Whether any friend is online. If not, the player is told.
  bool IsAnyOnlineFriends() const;
  void FriendListReq() const;
  void FriendDeleteReq(std::int64_t uid) const;
  void OnFriendClick(std::int64_t uid) const;  // opens the friend's profile

  // --- Invitations to become friends, which travel as a link
  void OnInviteButtonClick() const;
  static void FriendInviteAcceptReq(const std::string& token);

  // --- A match among friends
  static constexpr std::int32_t MostInvited = 20;
  const Property<ZRGameMode>& InviteMode() const { return _inviteMode; }  // of the match being set up; NONE for none
  void OnOneVsOneButtonClick() { _inviteMode = ZRGameMode::FRIEND_ONE_VS_ONE; }
  void OnFourButtonClick() { _inviteMode = ZRGameMode::FRIEND_FREE_FOR_ALL_BATTLE; }
  void ClearInviteMode() { _inviteMode = ZRGameMode::NONE; }
  std::int32_t MinimumPlayerCount() const { return _minimumPlayerCount; }  // how many friends must be invited
  const Property<std::int32_t>& CheckedCount() const { return _checkedCount; }
  std::vector<std::int64_t> CheckedPlayers() const;
  void OnOkButtonClick() const;
  void OnBattleButtonClick();

  void Dispose() override;

 private:
  void takeList(const PinewickGame::FriendListRes& answer);
  void takePlayStates(const PinewickGame::FriendPlayStateRes& answer);
  void shareInvitation(const PinewickGame::FriendInviteTokenIssueRes& answer) const;
  void listenToServer();
  void listenToCommunity();
  void listenToScreens();
  void uncheckAll() const;

  Maybe<Friends> _friends;
  Property<ZRGameMode> _inviteMode{ZRGameMode::NONE};
  Property<std::int32_t> _checkedCount;
  std::int32_t _minimumPlayerCount = 0;
  Subscriptions _subscriptions, _checks;
  Subscription _battleButton;
};
