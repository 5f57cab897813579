/*
 * Runs two sample scenes that list friends, one for friends to invite and one for the game service
 * with its profile, achievements, scores and sharing. Both fill their list through addFriend and
 * share the back key's question about quitting. In the game service scene a friend list that lacks
 * permission leads to a question, then to a login, and on success back to loadFriends. Answers
 * arrive in callbacks that hold this.
 */
#include "toolbox/samples/FriendScenes.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Scenes.hpp"
#include "engine/assets/Assets.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Log.hpp"
#include "engine/ui/Layout.hpp"
#include "sdk/Share.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "sdk/WebClient.hpp"

COMPONENT(FriendPanel)
COMPONENT(SceneFBInviteController)
COMPONENT(SceneGameServiceController)

using Norvik::CommonDialogs;
using Norvik::GameServiceResult;
using Norvik::GameServiceSocial;
using Norvik::PhotoLoad;
using Norvik::TextManager;
using Norvik::ThreadSafeDispatcher;
using StringTag = TextManager::StringTag;
using Answer = CommonDialogs::ButtonType;

void FriendScene::OnWake() {
  // What HoldBackKey returns is kept in a member, so that it lasts beyond this method.
  _backKey = ThreadSafeDispatcher::HoldBackKey([this] {
    CommonDialogs::ShowYesNoDialog(systemDialog, eulaText, canvas->Object(), TextManager::GetString(StringTag::Quit),
                                   TextManager::GetString(StringTag::QuitConfirm), [](Answer button) {
                                     if (button == Answer::Yes) ThreadSafeDispatcher::ApplicationQuit();
                                   });
  });
}

void FriendScene::addFriend(const Norvik::SocialPlayerInfo& player) {
  FriendPanel& row = friendPanel.Make(FriendsContent.Get());
  // The new row is among the children already, so the first one in an empty list is named "0".
  row.Object().SetName(std::to_string(FriendsContent->ChildCount() - 1));
  row.Object().GetOrAdd<LayoutElement>().SetPreferredSize(860, 128);
  row.text->SetText(player.name + "(" + player.id + ")");
  row.photo->Texture = player.photo;
}

void SceneFBInviteController::OnStart() {
  Listen(closeButton->Clicked, [] { Scenes::Load("SceneGameService"); });
  // The result isn't looked at: a list that is absent reads as empty and adds no rows.
  GameServiceSocial::LoadFBInvitableFriendsList([this](auto, const auto& friends) {
    for (const Norvik::SocialPlayerInfo& one : friends.OrEmpty()) addFriend(one);
  });
}

void SceneGameServiceController::OnStart() {
  CommonDialogs::ResetCanvasReferenceSize(canvas);
  Log::Info(Host<Assets>().Cache().Describe());
  // Comes before the loads below, so that the listeners are in place when those start.
  listenToServer();
  Listen(closeButton->Clicked, [] { Scenes::Load("SceneStore"); });
  Listen(loginButton->Clicked, [] { Scenes::Load("SceneLogin"); });
  Listen(inviteButton->Clicked, [this] { StartRoutine(invite()); });
  // The achievements window is passed on as a callback, not opened here, and so are the
  // leaderboards below.
  Listen(achievementButton->Clicked, [] {
    Norvik::GameServiceAchievements::ProgressAchievement("sample", 5,
                                                         &Norvik::GameServiceAchievements::ShowAchievementsUI);
  });
  Listen(leaderboardButton->Clicked, [] {
    Norvik::GameServiceLeaderboards::SubmitScore("sample", 100,
                                                 [] { Norvik::GameServiceLeaderboards::ShowLeaderboardUI(); });
  });
  // Name and picture are filled in when the answer comes; until then the scene shows what it was
  // built with.
  GameServiceSocial::LoadMyInfo(PhotoLoad::HiRes, [this](auto, const Norvik::SocialPlayerInfo& player) {
    UserName->SetText(player.name);
    UserPhoto->Texture = player.photo;
  });
  loadFriends();
}

// Sends a picture of what the player sees.
Routine SceneGameServiceController::invite() {
  // The frame must be drawn to its end before the screen is copied, which is why this is a routine
  // and not a plain method.
  co_await EndOfFrame();
  const Ptr<Texture> screen = Texture::OfScreenSize("screen");
  screen->IsStill = true;
  Norvik::Share::OpenShareDialog("Golf", "Come and play!", screen);
}

void SceneGameServiceController::listenToServer() {
  const auto client = Norvik::WebClient::GetInstance();
  // Without a web client the scene goes on, only without the dialogs for network errors and
  // maintenance.
  if (!client) return;
  // Each listener gets its own copy, as this local is gone when an event comes. Whatever the
  // player answers, scene 0 is loaded.
  const auto tell = [this](StringTag title, StringTag message) {
    CommonDialogs::ShowMessageDialog(systemDialog, eulaText, canvas->Object(), TextManager::GetString(title),
                                     TextManager::GetString(message), [](Answer) { Scenes::Load(0); });
  };
  Listen(client->RetryFailed, [tell](const auto&) { tell(StringTag::NetworkError, StringTag::NetworkErrorMessage); });
  Listen(client->MaintenanceStarted, [tell] { tell(StringTag::ServerMaintenanceTitle, StringTag::ServerMaintenance); });
}

void SceneGameServiceController::loadFriends() {
  GameServiceSocial::LoadFriendsList([this](GameServiceResult result, const auto& friends) {
    // Only this result leads to the question. With any other the friends that came are shown,
    // which may be none.
    if (result == GameServiceResult::PermissionRequired) return askForPermission();
    for (const Norvik::SocialPlayerInfo& one : friends.OrEmpty()) {
      // The list is followed by one request for each friend, and a row is added when its answer
      // comes, so the rows stand in the order of the answers and not of the list.
      GameServiceSocial::LoadPlayerInfo(one, PhotoLoad::Normal,
                                        [this](auto, const auto& player) { addFriend(player); });
    }
  });
}

// No row was added in the run that led here, so loading again after the login doesn't show a
// friend twice.
void SceneGameServiceController::askForPermission() {
  const auto login = [this](Answer button) {
    // Any answer but yes leaves the list empty and the scene usable.
    if (button != Answer::Yes) return;
    const auto again = [this](bool, Norvik::SignInCode code, auto...) {
      // Goes through the dispatcher because loadFriends builds interface objects. If the
      // permission is still missing after the login, the player is asked again.
      if (code == Norvik::SignInCode::SUCCESS) ThreadSafeDispatcher::Instance()->Invoke([this] { loadFriends(); });
    };
    // The login puts its own questions through the plain dialogs of accountDialog, and the
    // permission asked for goes along in the list.
    Norvik::Account::LoginAccount(Norvik::Account::NorvikAccountType::Facebook, accountDialog->Opener(), again,
                                  std::vector<std::string>{"public_profile"}, true);
  };
  CommonDialogs::ShowYesNoDialog(
      systemDialog, eulaText, canvas->Object(), "친구조회 권한 필요",
      "페이스북 친구 리스트 조회 권한을 허락해 주셔야합니다. 지금 친구 리스트 조회 권한을 부여하시겠습니까?", login);
}
