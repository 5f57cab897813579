/*
 * Keeps the player's friends with their play states and ticks, and turns taps on the friends
 * screens into requests to the server. Showing the screen asks for the list. takeList builds new
 * elements from the reply and asks for play states, and takePlayStates fills these in and raises
 * WhenFriendsListChanged, on which the view draws. The ticks live in the elements, and
 * _checkedCount follows them so that it can be held against the minimum of the chosen mode.
 * Invitation tokens take a path of their own, from request to share dialog or from link to
 * acceptance.
 */
#include "screens/social/FriendsViewModel.hpp"

#include <algorithm>

#include "engine/Tasks.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Localization.hpp"
#include "engine/text/Text.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "gameclient/NetworkPopups.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Friends.hpp"
#include "protocol/game/Result.hpp"
#include "screens/home/UiMenu_HomeModel.hpp"
#include "screens/social/CommuicationPacketHandler.hpp"
#include "screens/social/FriendsBattleListViewModel.hpp"
#include "screens/social/FriendsViewController.hpp"
#include "sdk/IAP.hpp"
#include "sdk/Share.hpp"
#include "sdk/URLScheme.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Balance.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SceneParts.hpp"

HOME_MODEL(FriendsViewModel)

using PinewickGame::Result;

static void ask(const PinewickGame::Protocol& request) { TheNetwork().RequestProtocolToGameServer(request); }

static Ptr<golf::TbMode> modeRow(PinewickCommon::ZRGameMode mode) { return TheTables().ModeDatas.Find(Number(mode)); }

FriendsViewModel::FriendsViewModel() {
  listenToServer();
  listenToCommunity();
  listenToScreens();
}
FriendsViewModel::~FriendsViewModel() = default;

void FriendsViewModel::Dispose() {
  // The callbacks hold a bare pointer to this model, so they have to end with it.
  _subscriptions.Clear();
  _checks.Clear();
  _battleButton.End();
}

// --- The list

void FriendsViewModel::FriendListReq() const { ask(PinewickGame::FriendListReq()); }

void FriendsViewModel::FriendDeleteReq(std::int64_t uid) const {
  PinewickGame::FriendDeleteReq request;
  request.FriendSuid = uid;
  ask(request);
}

void FriendsViewModel::OnFriendClick(std::int64_t uid) const { ClientNetworkManager::RequestProfileOtherPlayer(uid); }

void FriendsViewModel::listenToServer() {
  // Tells the player of a refusal. Nothing else does, as the server only names an error.
  const auto isRefused = [this](const auto& reply) {
    // A reply without a message is not a refusal, so callers test for the message themselves
    // before they read it.
    if (!reply.Message || reply.IsOk()) return false;
    PopupManager::Instance()->ShowYesNoPopUp(GameText("ERROR"), EnumName(*reply.Result), {},
                                             [this] { FriendListReq(); });
    return true;
  };
  _subscriptions += Replies<PinewickGame::FriendListRes>().Subscribe([this, isRefused](const auto& reply) {
    if (!isRefused(reply) && reply.Message) takeList(*reply.Message);
  });
  _subscriptions += Replies<PinewickGame::FriendPlayStateRes>().Subscribe([this, isRefused](const auto& reply) {
    if (!isRefused(reply) && reply.Message) takePlayStates(*reply.Message);
  });
  _subscriptions += Replies<PinewickGame::FriendDeleteRes>().Subscribe([this](const auto& reply) {
    if (!reply.Message) return;
    if (!reply.IsOk()) return NetworkPopups::Refused(*reply.Result, "ERROR");
    // The friend may have left the list by another way in the meantime; then there is nothing to
    // remove or redraw.
    if (!IsMyFriend(reply.Message->FriendSuid)) return;
    _friends->Remove(reply.Message->FriendSuid);
    // The friend who was removed may have been ticked, so the ticks are counted anew.
    _checkedCount = std::int32_t(CheckedPlayers().size());
    WhenFriendsListChanged.Raise();
  });
  _subscriptions += Replies<PinewickGame::FriendInviteTokenIssueRes>().Subscribe([this](const auto& reply) {
    if (!reply.Message) return;
    reply.IsOk() ? shareInvitation(*reply.Message) : NetworkPopups::Refused(*reply.Result, "ERROR");
  });
  _subscriptions += Replies<PinewickGame::FriendInviteAcceptRes>().Subscribe([this](const auto& reply) {
    if (!reply.Message) return;
    if (reply.IsOk()) return;  // the next list has the new friend in it
    // These refusals have a text of their own; any other result goes to the general message.
    static const std::map<Result, const char*> reasons{
        {Result::FriendSelfInvite, "FRIEND_SELF_INVITE"},
        {Result::FriendOtherUserCountMax, "FRIEND_OTHER_COUNT_MAX"},
        {Result::FriendCountMax, "FRIEND_COUNT_MAX"},
        {Result::FriendInviteTokenExpired, "FRIEND_TOKEN_EXPIRED"},
        {Result::FriendInviteTokenInvalid, "FRIEND_TOKEN_INVALID"},
    };
    const auto reason = reasons.find(*reply.Result);
    reason != reasons.end() ? NetworkPopups::Tell("ERROR", reason->second)
                            : NetworkPopups::Refused(*reply.Result, "ERROR");
  });
}

// Takes a new list of friends. Nobody in it is chosen, also if he was before. Whoever was online counts as such until
// the server tells more.
void FriendsViewModel::takeList(const PinewickGame::FriendListRes& answer) {
  // A copy, since Emplace below starts an empty map and the old play states are still needed.
  const Friends before = _friends.OrEmpty();
  // These subscriptions belong to the elements of the old list, which are about to be replaced.
  _checks.Clear();
  _friends.Emplace();
  PinewickGame::FriendPlayStateReq request;
  request.Suids.Emplace();
  for (const PinewickCommon::Friend& one : Present(answer.Friends)) {
    const auto element = Ptr<FriendElementData>::Make(one);
    // Somebody who is listed twice gets one element, and his state is asked for once.
    if (!_friends->Add(one.FriendSuid, element)) continue;
    if (const auto* known = before.Find(one.FriendSuid)) element->PlayState = (*known)->PlayState;
    request.Suids->push_back(one.FriendSuid);
  }
  _checkedCount = 0;
  for (const auto& [uid, element] : *_friends) {
    // Counts all ticks at each change instead of adding or subtracting one, so the number cannot
    // drift from the elements.
    _checks += element->WhenTouchToggle().SubscribeToChanges(
        [this](bool) { _checkedCount = std::int32_t(CheckedPlayers().size()); });
  }
  // With friends in the list, the redraw waits for their play states. An empty list gets no such
  // reply, so it raises the signal itself, but only if there were friends to take off the screen.
  if (!_friends->empty()) return ask(request);
  if (!before.empty()) WhenFriendsListChanged.Raise();
}

void FriendsViewModel::takePlayStates(const PinewickGame::FriendPlayStateRes& answer) {
  // Whoever the reply does not name is offline. If A had state 2 and B state 1, and the reply
  // names only A with 1, then A ends with 1 and B with 0.
  for (const auto& [uid, element] : _friends.OrEmpty()) element->PlayState = 0;
  for (const PinewickCommon::UserPlayState& state : Present(answer.PlayStates)) {
    // The reply may name somebody who was removed after the request; he is passed over.
    if (const auto element = Find(state.Suid)) element->PlayState = state.PlayState;
  }
  WhenFriendsListChanged.Raise();
}

// Notes who comes and goes. Screens show that when they next draw the list.
void FriendsViewModel::listenToCommunity() {
  using namespace PinewickCommon::Communication;
  CommuicationPacketHandler& community = CommuicationPacketHandler::Instance();
  _subscriptions += community.WhenRecieveSyncIn.Subscribe([this](const SyncIn& message) {
    const auto element = message.AlertType == eSyncType::FRIEND ? Find(message.Id) : nullptr;
    // Only an offline friend is raised to 1. Without the test, a friend in state 2 would fall back
    // to 1.
    if (element && element->PlayState == 0) element->PlayState = 1;
  });
  _subscriptions += community.WhenRecieveSyncOut.Subscribe([this](const SyncOut& message) {
    const auto element = message.AlertType == eSyncType::FRIEND ? Find(message.Id) : nullptr;
    if (element) element->PlayState = 0;
  });
}

Ptr<FriendElementData> FriendsViewModel::Find(std::int64_t uid) const {
  const Ptr<FriendElementData>* found = _friends.OrEmpty().Find(uid);
  return found ? *found : nullptr;
}

std::vector<Ptr<FriendElementData>> FriendsViewModel::Sorted(bool onlyOnline) const {
  std::vector<Ptr<FriendElementData>> sorted;
  for (const auto& [uid, element] : _friends.OrEmpty()) {
    if (!onlyOnline || element->PlayState != 0) sorted.push_back(element);
  }
  // Higher play states come first, and equal ones keep the order of the map: 0, 2, 1, 2 becomes 2,
  // 2, 1, 0.
  std::ranges::stable_sort(sorted, std::greater(), [](const auto& element) { return element->PlayState; });
  return sorted;
}

bool FriendsViewModel::IsAnyOnlineFriends() const {
  const auto isOnline = [](const auto& one) { return one.Value->PlayState != 0; };
  const Friends& friends = _friends.OrEmpty();
  // Judges by the states known at the moment and asks the server nothing. When nobody is online
  // this also tells the player why, so callers need no message of their own.
  if (std::ranges::any_of(friends, isOnline)) return true;
  NetworkPopups::Tell("COMMON_NOTICE_POPUP_TITLE",
                      friends.empty() ? "FRIEND_NO_FRIENDS" : "FRIEND_NOTHING_CONNECTED_FRIENDS");
  return false;
}

// --- Invitations to become friends

void FriendsViewModel::OnInviteButtonClick() const {
  const auto balance = TheTables().TbBalance();
  if (balance && std::int32_t(_friends.OrEmpty().size()) > balance->FRIENDS_MAX_COUNT) {
    return NetworkPopups::Tell("ERROR", "FRIEND_INVITE_LIMIT_WARN");
  }
  ask(PinewickGame::FriendInviteTokenIssueReq());
}

void FriendsViewModel::shareInvitation(const PinewickGame::FriendInviteTokenIssueRes& answer) const {
  const bool isKorean = Host<Localization>().CurrentLanguage() == "Korean";
  // The text takes the language, the token and the number of the market, in this order. Any
  // language other than Korean gets "english".
  const std::string link = FormatText(GameText("FRIEND_INVITE_URL"), isKorean ? "korean" : "english", answer.Token,
                                      Number(Norvik::IAP::GetMarketType()));
  Norvik::Share::OpenShareDialog(Host<DeviceFacts>().ProductName, GameText("FRIEND_INVITE_MESSAGE") + "\n" + link);
}

void FriendsViewModel::FriendInviteAcceptReq(const std::string& token) {
  PinewickGame::FriendInviteAcceptReq request;
  request.Token = token;
  ask(request);
}

// --- A match among friends

void FriendsViewModel::listenToScreens() {
  _subscriptions += visible.SubscribeToChanges([this](bool isVisible) {
    if (!isVisible) return;
    ClearInviteMode();
    FriendListReq();
  });
  _subscriptions += _inviteMode.SubscribeToChanges([this](ZRGameMode mode) {
    if (mode == ZRGameMode::NONE) uncheckAll();
    // UserMin counts the player himself: 2 asks for one friend, 4 for three, and the result is at
    // least 1. A mode without a row leaves the former minimum in place.
    if (const auto row = modeRow(mode)) _minimumPlayerCount = std::max(row->UserMin - 1, 1);
  });
  // Deals with a link that came before the player was signed in.
  _subscriptions += TheNetwork().WhenUpdateUserData.Subscribe([](const auto&) {
    const auto scenes = SceneControler::Instance();
    std::string token;
    // Away from the home screen the token stays stored, and a later update of the user data tries
    // again.
    if (!scenes || scenes->curScene() != SCENE_TYPE::HOME) return;
    if (!UrlSchemeDataHolder::TryGetValue(UrlSchemeDataHolder::InviteKey, token)) return;
    // Removed before the question is put, or the next update of the user data would ask a second
    // time.
    UrlSchemeDataHolder::Remove(UrlSchemeDataHolder::InviteKey);
    UrlSchemeDataHolder::Ask("FRIENDS_TITLE", "LINK_INVITATION", token, [token] { FriendInviteAcceptReq(token); });
  });
  ViewModelContainer& models = TheModels();
  const auto list = models.SafeResolve<FriendsBattleListViewModel>();
  // Ticks are dropped when the battle list opens or is closed and when the player goes back on the
  // home screen, so that an old choice is not carried into the next match.
  _subscriptions += list->VisibleProperty().SubscribeToChanges([this](bool isVisible) {
    if (isVisible) uncheckAll();
  });
  _subscriptions += list->WhenCloseButtonClick.Subscribe([this] { uncheckAll(); });
  _subscriptions += models.SafeResolve<UiMenu_HomeModel>()->WhenDoClickBackButton.Subscribe([this] { uncheckAll(); });
}

void FriendsViewModel::uncheckAll() const {
  // Each tick that goes off reaches the subscription made in takeList, which brings _checkedCount
  // down to 0.
  for (const auto& [uid, element] : _friends.OrEmpty()) element->TouchToggle(false);
}

std::vector<std::int64_t> FriendsViewModel::CheckedPlayers() const {
  std::vector<std::int64_t> checked;
  for (const auto& [uid, element] : _friends.OrEmpty()) {
    if (element->ToggleValue()) checked.push_back(uid);
  }
  return checked;
}

void FriendsViewModel::OnOkButtonClick() const {
  const auto row = modeRow(_inviteMode);
  if (!row) return;
  const std::int32_t needed = row->UserMin - 1;
  // The count is tested here as well as at the view's OK button, and here the player is told what
  // is lacking. A single missing opponent has its own text; other numbers share one.
  if (_checkedCount < needed) {
    return NetworkPopups::Tell("ERROR", needed == 1 ? "FRIEND_POPUP_TEXT_1" : "FRIEND_POPUP_TEXT_4");
  }
  FriendsViewController::Instance().OnOkButtonClicked();
}

void FriendsViewModel::OnBattleButtonClick() {
  // Ends an opening that is still pending, so two quick taps do not open the choice of modes
  // twice. It also ends when the second tap finds nobody online.
  _battleButton.End();
  if (!IsAnyOnlineFriends()) return;
  _battleButton = AfterFrames(1, [] { TheModels().SafeResolve<FriendsBattleModeSelectViewModel>()->SetVisible(true); });
}
