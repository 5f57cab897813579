/*
 * Imports friends of the social network, links the account, and decides what the friend screens
 * show of matches among friends. The import runs through SocialNetworkFriends: Load fetches the
 * list, add sends the ids that aren't stored yet, and the answer refreshes the friend list and
 * stores the accepted ids. If permission is missing, the player is asked, and a successful login
 * starts Load again. The other components read the tables and view models when they wake or are
 * enabled.
 */
#include "screens/social/FriendWidgets.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/Runtime.hpp"
#include "engine/text/Text.hpp"
#include "foundation/EncryptedPrefEx.hpp"
#include "foundation/StringEx.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Friends.hpp"
#include "screens/home/AccountButtons.hpp"
#include "screens/social/FriendsGameInviteViewModel.hpp"
#include "screens/social/FriendsViewModel.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Balance.hpp"
#include "tables/rows/Chests.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/PopupManager.hpp"
#include "ui/StormleaDialogController.hpp"
#include "ui/UiSceneChangeMask.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(UiFacebookFriendAddButton)
COMPONENT(UiFriendBoardFacebookButton)
COMPONENT(UiFriendInviteButtonChecker)
COMPONENT(UiFriendInviteRoomTitle)

using Norvik::Account;
using Norvik::GameServiceResult;
using PinewickCommon::SocialFriendType;
using PinewickCommon::ZRGameMode;

// --- Friends of the social network

namespace {

void showMask(bool show) {
  if (const auto& mask = UiStartLoadingMask::Instance()) mask->Show(show);
}

// Loads the friends of the social network, and goes on with that when the screen that started it is gone. A friend who
// was sent to the server once isn't sent again.
class SocialNetworkFriends : public Singleton<SocialNetworkFriends> {
 public:
  void Load() {
    // The exchange sets the flag and returns its old value, so a call during a running load does
    // nothing. The callback clears the flag on every result, which lets the load after a login
    // through.
    if (std::exchange(_isLoading, true)) return;
    showMask(true);
    Norvik::GameServiceSocial::LoadFriendsList([this](GameServiceResult result, const auto& friends) {
      _isLoading = false;
      showMask(false);
      if (result == GameServiceResult::PermissionRequired) return askPermission();
      if (result == GameServiceResult::Succeeded && !friends.OrEmpty().empty()) add(*friends);
    });
  }

 private:
  // The accepted ids are kept as one text with commas between them, such as 11,22.
  static constexpr const char* StoredKey = "FbFriends";

  static std::vector<std::string> stored() {
    const std::string text = EncryptedPrefEx::GetPersonalString(StoredKey, "");
    std::vector<std::string> ids;
    for (const std::string_view id : G::Util::StringEx::Split(',', text)) {
      // Empty pieces are dropped, so a text with nothing in it gives an empty list.
      if (!id.empty()) ids.emplace_back(id);
    }
    return ids;
  }

  void add(const std::vector<Norvik::SocialPlayerInfo>& friends) {
    const std::vector<std::string> known = stored();
    PinewickGame::SocialFriendAddReq request;
    request.SocialFriendType = SocialFriendType::Facebook;
    request.SocialIds.Emplace();
    for (const Norvik::SocialPlayerInfo& one : friends) {
      const bool isNew = std::ranges::find(known, one.id) == known.end();
      if (one.socialType == Norvik::SocialType::Facebook && isNew) request.SocialIds->push_back(one.id);
    }
    // Subscribes before the request is sent. The handler keeps its own copy of the sent ids, since
    // the request is a local that is gone by then. The friend list is asked for again even when
    // the answer is a failure.
    _answer =
        Replies<PinewickGame::SocialFriendAddRes>().Subscribe([this, sent = *request.SocialIds](const auto& reply) {
          TheModels().SafeResolve<FriendsViewModel>()->FriendListReq();
          if (reply.IsOk()) save(sent, *reply.Message);
          _answer.End();
        });
    // Goes out even when no id is new; the answer then still refreshes the friend list.
    TheNetwork().RequestProtocolToGameServer(request);
  }

  // Writes the stored ids again, followed by the sent ones that the server accepted. With 11
  // stored, 22 and 33 sent, and 33 accepted, the text becomes 11,33. 22 stays unknown and is sent
  // again by the next load.
  static void save(const std::vector<Maybe<std::string>>& sent, const PinewickGame::SocialFriendAddRes& answer) {
    const auto& accepted = answer.SocialIds.OrEmpty();
    std::string ids;
    for (const std::string& id : stored()) ids += id + ",";
    for (const Maybe<std::string>& id : sent) {
      if (std::ranges::find(accepted, id) != accepted.end()) ids += id.OrEmpty() + ",";
    }
    // Without ids there is no last comma to take off, and pop_back on an empty string is
    // undefined.
    if (ids.empty()) return;
    ids.pop_back();
    EncryptedPrefEx::SetPersonalString(StoredKey, ids);
  }

  void askPermission() {
    PopupManager::Instance()->ShowYesNoPopUp(
        GameText("COMMON_NOTICE_POPUP_TITLE"), GameText("FACEBOOK_FRIENDS_INQUIRY_AUTHORITY_DESC"), {}, [this] {
          Account::LoginAccount(
              Account::NorvikAccountType::Facebook, StormleaDialogController::Opener(),
              [this](bool result, Norvik::SignInCode code, TimeSpan, std::int64_t) {
                // Both the result and a code of 0 are needed. Load is posted, so it doesn't run
                // inside the login callback.
                if (result && Number(code) == 0) Runtime::Post([this] { Load(); });
              },
              std::vector<std::string>{"public_profile"}, true);
        });
  }

  bool _isLoading = false;
  Subscription _answer;
};

}  // namespace

void UiFacebookFriendAddButton::OnClickButton() { SocialNetworkFriends::Instance().Load(); }

void UiFriendBoardFacebookButton::OnWake() {
  constexpr std::int32_t linkReward = 2;
  const auto row = TheTables().TbFreeReward.Find(linkReward);
  // Without a reward row only the text is hidden; the button still links the account.
  facebookLinkRewardText->SetActive(bool(row));
  if (row) {
    facebookLinkRewardText->SetText(FormatText(GameText("FACEBOOK_CONNECT_REWARD_DESC"), row->RewardValueTour01));
  }
  Listen(button->Clicked, [] { LinkAccount(Account::NorvikAccountType::Facebook); });
}

// --- Matches among friends

void UiFriendInviteButtonChecker::Check() {
  // Reaching the opening tour is enough; it needn't be passed.
  SetActive(TheUser().GetMaxUnLockTour() >= TheTables().Balance()->MODE_FRIEND_BATTLE_OPEN_TOUR_INDEX);
}

void UiFriendInviteRoomTitle::SetDescription() {
  ViewModelContainer& models = TheModels();
  const auto friends = models.SafeResolve<FriendsViewModel>();
  const auto& room = models.SafeResolve<FriendsGameInviteViewModel>()->toConnectRoom;
  // A room that the player is about to join goes before the mode of his own invitation. A mode
  // without a row leaves the text as it was.
  const auto mode = room ? ZRGameMode(room->GameMode) : friends->InviteMode().Get();
  const auto row = TheTables().ModeDatas.Find(Number(mode));
  if (row) description->SetText(GameText(row->ModeName.OrEmpty()));
}
