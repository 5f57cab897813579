/*
 * Takes the player from the state LOGIN into the game. The state object finds the SceneLogin
 * component and calls LoginCheck(), which sets up the game server and then asks for the player's
 * data; after a restart from within, LoginCheckWhenRestart() asks without waiting for that. The
 * reply leads to goNextStep(), as do the buttons, and startGame() loads the friends before it
 * chooses between tutorial, match and home. The steps are tied together by flags: _hasAsked
 * prevents a second request, _loadFriendsDone releases the waiting routine, and
 * _battleServerReconnect decides the way out.
 */
#include "startup/SceneLogin.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Log.hpp"
#include "engine/host/Preferences.hpp"
#include "foundation/EncryptedPrefEx.hpp"
#include "foundation/GolfClientLogger.hpp"
#include "foundation/StringEx.hpp"
#include "foundation/config/GlobalConfig.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/MessageAlarmManager.hpp"
#include "gameclient/NetworkPopups.hpp"
#include "gameclient/OptionData.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "gameclient/ServiceGolf.hpp"
#include "gameclient/StormleaUtil.hpp"
#include "gameclient/WebProcessors.hpp"
#include "protocol/ServerBitMaskFlagType.hpp"
#include "protocol/game/Friends.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "screens/shop/ShopPackagePopupContoller.hpp"
#include "screens/social/CommuicationPacketHandler.hpp"
#include "sdk/GameServices.hpp"
#include "sdk/WebClient.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Balance.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SceneParts.hpp"
#include "ui/StormleaDialogController.hpp"

COMPONENT(LoginButtons)
COMPONENT(SceneLogin)

using namespace PinewickGame;
using Norvik::Account;
using Norvik::TextManager;

namespace {

// Key of the player's stored friend ids, joined with commas as in "12,34".
constexpr const char* KnownFriends = "FbFriends";

class SceneLoginBase : public SceneBase {
 public:
  SCENE_TYPE GetSceneType() const override { return SCENE_TYPE::LOGIN; }

  void OnLoad() override {
    mWebProcessor = Ptr<golf::WebProcessorOutGame>::Make();
    if (const auto login = SceneObject::FindFirst<SceneLogin>()) login->LoginCheck();
  }

  void OnReady() override {
    SceneBase::OnReady();
    // Has to run after LoginCheck(), which clears _hasAsked. The other way round the flag would be
    // lost, and the data would be asked for twice.
    if (const auto login = SceneObject::FindFirst<SceneLogin>()) login->LoginCheckWhenRestart();
    TheNetwork().ClearLoginWebProcess();  // this scene deals with failures from now on
    SceneParts::Bind("UiMenu_HomeModel");
    ShopPackagePopupContoller::Instance();  // hears from now on of matches and of the way home
  }

  // Leads home, since a new start would lead back to the same server, which doesn't answer.
  void OnDisconnected() override {
    NetworkPopups::Tell("POPUP_BATTLESERVER_DISCONNECTED_TITLE", "POPUP_BATTLESERVER_DISCONNECTED_MESSAGE",
                        [] { TheNetwork().MoveHomeScene(); });
  }

  void ProcessPacket(const Ptr<PinewickRTNetClass::GolfDataBase>& packet) override { PatchMatchToRejoin(packet); }
};

}  // namespace

SCENE_STATE(SceneLoginBase, LOGIN)

void SceneLogin::OnWake() {
  hideButtons();
  Listen(loginButtonsRoot->guestButton->Clicked, [this] { onLoginSuccess("Guest_Login"); });
  Listen(loginButtonsRoot->gameCenterButton->Clicked,
         [this] { login(Account::NorvikAccountType::GooglePlayGameService, "Google_Login"); });
  Listen(loginButtonsRoot->facebookButton->Clicked, &SceneLogin::onFacebookLoginButtonClick);
  if (const auto client = Norvik::WebClient::GetInstance()) listenTo(*client);
}

void SceneLogin::OnNetworkError(std::int32_t) {
  tell(StringTag::NetworkError, StringTag::NetworkErrorMessage, &StormleaUtil::RestartApp);
}

// --- The buttons

void SceneLogin::login(Account::NorvikAccountType type, const std::string& event) {
  Account::LoginAccount(type, StormleaDialogController::Opener(),
                        [event, self = Ref(*this)](bool success, Norvik::SignInCode code, auto...) {
                          // Any other outcome is dropped without a message, and the scene stays as
                          // it is. The trailing auto... takes the remaining time and the blocked
                          // id, which don't matter here.
                          if (self && success && code == Norvik::SignInCode::SUCCESS) self->onLoginSuccess(event);
                        });
}

void SceneLogin::onFacebookLoginButtonClick() {
  // For a player who is logged in the button is a logout, and it takes another press to log in
  // again.
  if (Account::IsLoggedInFacebook()) return Account::LogoutFacebook();
  login(Account::NorvikAccountType::Facebook, "FaceBook_Login");
}

void SceneLogin::onLoginSuccess(const std::string& event) {
  PinewickLog::GolfClientLogger::LogKeyValueCount(event);
  Pinewick::ServiceGolf::SyncSuidHash();
  Host<Preferences>().SetText(Last_Login_Uid, std::to_string(TheUser().UID()));
  goNextStep();
}

// --- The game server

void SceneLogin::LoginCheck() {
  // Cleared on each call, so that coming back to this scene asks for fresh data.
  _hasAsked = false;
  TheNetwork().InitializeGameServer([self = Ref(*this)] {
    if (self) self->OnLoginAccountSuccess();
  });
}

void SceneLogin::LoginCheckWhenRestart() {
  // In an ordinary start the request waits for the callback of InitializeGameServer() instead.
  if (!OptionData::isOptionLoginStep) return;
  Pinewick::ServiceGolf::SyncSuidHash();
  OnLoginAccountSuccess();
}

void SceneLogin::OnLoginAccountSuccess() {
  if (std::exchange(_hasAsked, true)) return;  // after a restart both ways lead here
  // Subscribes before the request goes out, so that the reply can't slip past.
  _userDataDisposable = Replies<ShortUserDataLoadRes>().Subscribe([this](const auto& reply) {
    if (!reply.Message) return;  // the player is asked already whether to try again
    // A refusal ends in a message with the name of the result, and the way out of it is a restart.
    reply.IsOk() ? onShortUserDataLoadComplete(*reply.Message) : showLoginError(EnumName(*reply.Result));
  });
  TheNetwork().RequestShortUserDataLoadReq(false, false);
  CommuicationPacketHandler::Instance();  // hears when that is lost
  TheNetwork().SendGetCommunityServer();
}

void SceneLogin::onShortUserDataLoadComplete(const ShortUserDataLoadRes& answer) {
  TheUser().UpdateShortUserDataLoad(answer);
  // Must be stored before goNextStep(), since gotoHome() reads it at the end of the routine
  // started there.
  _battleServerReconnect = answer.Reconnect;
  MessageAlarmManager::Instance().SendMessageAlarmReq();
  goNextStep();
}

void SceneLogin::goNextStep() {
  hideButtons();
  GlobalConfig::Instance()->OpenTutorial = true;
  StartRoutine(startGame());
}

void SceneLogin::showLoginError(const std::string& reason) {
  tell(StringTag::LoginErrorTitle, TextManager::GetString(StringTag::LoginErrorMessage2) + "\n" + reason,
       &StormleaUtil::RestartApp);
}

Routine SceneLogin::startGame() {
  // The controller makes one change at a time, so a change still under way has to finish before
  // the next is asked for.
  SceneControler& scenes = *SceneControler::Instance();
  while (scenes.IsChangeProcess()) co_await NextFrame();
  // Cleared before the call and not after it: if the answer came at once, clearing it afterwards
  // would wipe out the true and the loop below would never end.
  _loadFriendsDone = false;
  loadFriends();
  while (!_loadFriendsDone) co_await NextFrame();

  // The tutorial goes before everything else: a player who hasn't cleared it is sent there even
  // when a match waits for him.
  if (TheUser().HasBitMaskFlag(ServerBitMaskFlagType::TUTORIAL_SINGLE_CLEAR)) {
    gotoHome();
    co_return;
  }
  PinewickLog::GolfClientLogger::LogKeyValueCount("TutorialSingleStarted");
  scenes.SetNextScene(SCENE_TYPE::TUTORIAL_SINGLE, TheTables().Balance()->TUTORIAL_SINGLEPLAY_HOLENAME.OrEmpty());
}

void SceneLogin::gotoHome() const {
  _battleServerReconnect ? TheNetwork().RequestBattleServerReconnect() : TheNetwork().MoveHomeScene();
}

// --- Friends

void SceneLogin::loadFriends() {
  using Norvik::GameServiceResult;
  Norvik::GameServiceSocial::LoadFriendsList([self = Ref(*this)](GameServiceResult result, const auto& friends) {
    if (!self) return;
    // A failed call and an empty list are treated alike: there is nothing to send, and the routine
    // may go on at once.
    const bool hasAny = result == GameServiceResult::Succeeded && !friends.OrEmpty().empty();
    // The cast to void gives both branches the same type, which the conditional operator needs.
    hasAny ? self->addFriends(*friends) : void(self->_loadFriendsDone = true);
  });
}

void SceneLogin::addFriends(const std::vector<Norvik::SocialPlayerInfo>& friends) {
  // The parts in known are views into stored, so stored must stay alive and unchanged as long as
  // they are used.
  const std::string stored = EncryptedPrefEx::GetPersonalString(KnownFriends, "");
  const std::vector<std::string_view> known = G::Util::StringEx::Split(',', stored);
  _newFriends.clear();
  // With "12,34" stored and Facebook friends 34 and 56, just 56 is sent. Friends from other
  // networks are passed over.
  for (const Norvik::SocialPlayerInfo& one : friends) {
    const bool isNew = std::ranges::find(known, one.id) == known.end();
    if (isNew && one.socialType == Norvik::SocialType::Facebook) _newFriends.push_back(one.id);
  }
  // Whatever comes of it: the game goes on without it.
  _addFriendDisposable = Replies<SocialFriendAddRes>().Subscribe([this](const auto& reply) {
    // The ids are saved on success alone, but the flag is set after a refusal too, or startGame()
    // would go on waiting.
    if (reply.IsOk()) saveFBFriends(*reply.Message);
    _loadFriendsDone = true;
  });
  SocialFriendAddReq request;
  request.SocialFriendType = PinewickCommon::SocialFriendType::Facebook;
  request.SocialIds.Emplace(_newFriends.begin(), _newFriends.end());
  TheNetwork().RequestProtocolToGameServer(request);
}

// The list is only added to: a player without one gets his friends sent with every login.
void SceneLogin::saveFBFriends(const SocialFriendAddRes& answer) const {
  std::string known = EncryptedPrefEx::GetPersonalString(KnownFriends, "");
  if (known.empty()) return;
  for (const Maybe<std::string>& id : answer.SocialIds.OrEmpty()) {
    // Takes over just the ids that this login has sent: with "12,34" stored, 56 sent, and 56 and
    // 78 in the answer, the list becomes "12,34,56". Empty entries are skipped.
    if (id && std::ranges::find(_newFriends, *id) != _newFriends.end()) known += "," + *id;
  }
  EncryptedPrefEx::SetPersonalString(KnownFriends, known);
}
