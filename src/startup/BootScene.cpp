/*
 * Holds the steps that the scenes before the title share, from preparing the SDK to the handshake
 * with the common server. prepareSdk comes first, because later steps read GlobalConfig and take
 * texts from TextManager. connect comes before shakeHands, which asks for the web client without
 * naming an address. Messages go through tell, which lets one through at a time.
 */
#include "startup/BootScene.hpp"

#include "engine/Scenes.hpp"
#include "engine/host/Host.hpp"
#include "foundation/config/GlobalConfig.hpp"
#include "foundation/config/ProjectSettings.hpp"
#include "foundation/config/ProjectSettingsEx.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/ServiceGolf.hpp"
#include "gameclient/StormleaUtil.hpp"
#include "sdk/NorvikSplash.hpp"
#include "sdk/Notification.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "sdk/URLScheme.hpp"
#include "sdk/WebClient.hpp"
#include "ui/GameLanguage.hpp"

using Norvik::CommonDialogs;
using Norvik::TextManager;
using Norvik::ThreadSafeDispatcher;
using Norvik::WebClient;

bool BootScene::isFirst() { return Scenes::Active().Name() == Host<Norvik::ProjectSettings>().firstScene; }

void BootScene::prepareSdk() {
  // Scenes before the title have none.
  if (!GlobalConfig::Instance()) SceneObject::Create("config").Add<GlobalConfig>();
  Norvik::URLScheme::Instance().OnOpenWithURLScheme.AddListener(&UrlSchemeDataHolder::OnOpenURL);
  ThreadSafeDispatcher::Initialize();
  TextManager::Initialize(GameLanguage::Chosen());
}

void BootScene::showSplash(const Callback<>& closed) {
  Norvik::NorvikSplash::ShowNorvikSplash(Norvik::NorvikSplash::Orientations::Portrait, closed);
}

// --- Is the service up?

const std::string& BootScene::gateAddress() const { return GlobalConfig::Instance()->GameServer.Address; }
const std::string& BootScene::serverName() const { return GlobalConfig::Instance()->Version.GetVersionFull(); }

void BootScene::showMaintenance(const std::string& contents, const std::string& time, const Callback<>& retry) {
  // Kept so that OnServerMaintenanceAction can update the window and connect can close it.
  _serviceCheckDialogWin =
      CommonDialogs::ShowServiceCheckDialog(serviceCheckDialog, canvas->Object(), contents, time, retry);
}

void BootScene::OnServerMaintenanceAction(Norvik::ServiceMaintenance::Action action, const std::string& contents,
                                          const std::string& time) {
  if (!_serviceCheckDialogWin) return;
  const bool isOpen = action == Norvik::ServiceMaintenance::Action::EnableInput;
  // Retry can be pressed only after EnableInput; other actions lock the button and leave the texts
  // as they are.
  _serviceCheckDialogWin->ServerCheckWinButtonRetry->SetInteractable(isOpen);
  if (!isOpen) return;
  _serviceCheckDialogWin->MaintenanceContents->SetText(contents);
  _serviceCheckDialogWin->MaintenanceTime->SetText(time);
}

// --- The common server

void BootScene::listenTo(WebClient& client) {
  // The scene decides what follows a request that failed for good; maintenance leaves nothing but
  // a restart once the message is answered.
  Listen(client.RetryFailed, [this](const auto& request) { OnNetworkError(Number(request->ProtocolId)); });
  Listen(client.MaintenanceStarted,
         [this] { tell(StringTag::ServerMaintenanceTitle, StringTag::ServerMaintenance, &StormleaUtil::RestartApp); });
}

WebClient& BootScene::connect(const std::string& common, const std::string& game, const std::string& patches) {
  GlobalConfig::Instance()->PatchServer.Address = patches;
  Pinewick::ServiceGolf::ServerUrl = game;
  WebClient& client = *WebClient::GetInstance(common);
  listenTo(client);
  // Captures nothing of the scene, so it can still run for the client after the scene has gone.
  client.Own(client.Authenticated.Subscribe([] {
    TheUser().OnAuthenticated();
    Pinewick::ServiceGolf::SyncSuidHash();
  }));
  // The servers are known now, so a window that told of maintenance has done its work.
  CommonDialogs::CloseServiceCheckDialog(_serviceCheckDialogWin);
  return client;
}

void BootScene::shakeHands(const Callback<>& onFinished, const Callback<>& onFailed) {
  using Code = WebClient::VersionCheckCode;
  Norvik::Notification::SetAppIconBadgeCount(0);
  const auto& version = ProjectSettingsEx::clientVersion;
  WebClient::GetInstance()->RequestHandshake(
      {version.begin(), version.end()}, TextManager::GetLanguageSetting(),
      [=, self = Ref(*this)](Norvik::WebErrorCode error, Code code, const Maybe<std::string>& news) {
        // The answer may come after the scene has gone; then neither callback runs.
        if (!self) return;
        if (error != Norvik::WebErrorCode::SUCCESS) return onFailed();
        if (code == Code::LATEST) return onFinished();
        // Each code but LATEST opens the window. It learns from UPDATE_IF_YOU_WANT whether the
        // player may do without the new version, and gets onFinished to go on.
        CommonDialogs::ShowVersionUpWindow(self->updateMessage, self->eulaText, self->canvas->Object(), onFinished,
                                           code == Code::UPDATE_IF_YOU_WANT, news.OrEmpty(),
                                           Host<Norvik::ProjectSettings>().storePage);
      });
}

// --- Messages

// Shows one message at a time. An error that comes while another message waits for the player comes again after it.
void BootScene::tell(StringTag title, const std::string& message, const Callback<>& onOk, const std::string& button) {
  // While a message is open, a second one isn't shown and its onOk isn't called.
  if (_isTelling) return;
  _isTelling = true;
  CommonDialogs::ShowMessageDialog(
      systemDialog, eulaText, canvas->Object(), TextManager::GetString(title), message,
      [=, self = Ref(*this)](CommonDialogs::ButtonType answer) {
        // Cleared before anything follows, since both the repeat and onOk may call tell again and
        // would be turned away.
        if (self) self->_isTelling = false;
        // What the button offers isn't accepted by the back key.
        const bool isOpen = self && !button.empty() && answer != CommonDialogs::ButtonType::Ok;
        // With a button text, an answer other than Ok shows the message again; without one, each
        // answer leads to onOk.
        isOpen ? self->tell(title, message, onOk, button) : onOk();
      },
      button);
}

void BootScene::OnSystemBackKey() {
  CommonDialogs::ShowYesNoDialog(systemDialog, eulaText, canvas->Object(), TextManager::GetString(StringTag::Quit),
                                 TextManager::GetString(StringTag::QuitConfirm), [](CommonDialogs::ButtonType button) {
                                   if (button == CommonDialogs::ButtonType::Yes)
                                     ThreadSafeDispatcher::ApplicationQuit();
                                 });
}
