/*
 * Runs the scene before "Start" as a chain in which each step's callback begins the next. After
 * the splash it asks the gate for the state of the service, connects to the servers in the answer
 * and shakes hands. startAfterSplash then makes the patcher, which the later steps need, and asks
 * for permissions where they are missing. The chain ends in onAllCompleted, which opens the next
 * scene, or restarts the app if files were loaded. Failures show a message whose callback repeats
 * a step, restarts or quits.
 */
#include "startup/GolfSceneOBBCheckController.hpp"

#include <algorithm>
#include <array>
#include <nlohmann/json.hpp>

#include "engine/ComponentKind.hpp"
#include "engine/Scenes.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Text.hpp"
#include "foundation/GolfClientLogger.hpp"
#include "foundation/config/ProjectSettingsEx.hpp"
#include "gameclient/StormleaUtil.hpp"
#include "sdk/Account.hpp"
#include "sdk/PlatformGames.hpp"
#include "sdk/RuntimePermissions.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "sdk/WebClient.hpp"

COMPONENT(GolfSceneOBBCheckController)

using Norvik::TextManager;
using Norvik::ThreadSafeDispatcher;
using Norvik::WebClient;
using PinewickLog::GolfClientLogger;

namespace {

// shakeHands reports a failure without a number, so startGame passes this one, and OnNetworkError
// knows by it that the chain has stopped.
constexpr std::int32_t HandshakeId = 101;
constexpr std::int32_t AnyVersion = -1;  // of the expansion file
constexpr std::int32_t FirstLevelThatTakesPermissionsAtOnce = 24;

// With MustHave the player is asked until it is granted; for the others one answer of either kind
// will do.
struct Permission {
  const char* Name;
  bool MustHave;
};
constexpr std::array Permissions{
    Permission{"android.permission.VIBRATE", false},
    Permission{"android.permission.GET_TASKS", false},
    Permission{"android.permission.RECEIVE_BOOT_COMPLETED", false},
    Permission{"android.permission.ACCESS_WIFI_STATE", false},
    Permission{"com.android.vending.BILLING", false},
    Permission{"android.permission.WAKE_LOCK", false},
    Permission{"android.permission.ACCESS_NETWORK_STATE", false},
    Permission{"android.permission.ACCESS_DOWNLOAD_MANAGER", false},
    Permission{"android.permission.READ_EXTERNAL_STORAGE", true},
    Permission{"android.permission.WRITE_EXTERNAL_STORAGE", false},
};

bool isMissing(const Permission& permission) { return !Host<RuntimePermissions>().IsGranted(permission.Name); }

// In whole megabytes, at least one.
std::string megabytes(std::int64_t bytes) { return std::to_string(std::max<std::int64_t>(bytes >> 20, 1)); }

void invoke(std::function<void()> action) { ThreadSafeDispatcher::Instance()->Invoke(std::move(action)); }

}  // namespace

void GolfSceneOBBCheckController::OnWake() {
  patchView->SetActive(false);
  if (isFirst()) prepareSdk();
}

void GolfSceneOBBCheckController::OnStart() {
  showSplash([self = Ref(*this)] {
    if (!self) return;
    self->checkService();
    if (self->uiMainBg) self->uiMainBg->SetIconPos();
  });
  Norvik::Account::Initialize();
}

// --- The servers

void GolfSceneOBBCheckController::checkService() {
  Norvik::ServiceMaintenance::CheckStatus(
      gateAddress(), serverName(),
      [this](bool isError, const std::string& contents, const std::string& time, const Callback<>& retry) {
        isError ? showError(retry) : showMaintenance(contents, time, retry);
      },
      [this](auto action, const auto& contents, const auto& time) {
        OnServerMaintenanceAction(action, contents, time);
      },
      [this](const std::string& servers, const std::string& patchAddress) {
        // The gate gives no retry with this answer, so onLive gets a new check as its own.
        onLive(servers, patchAddress, [this] { checkService(); });
      });
}

void GolfSceneOBBCheckController::showError(const Callback<>& retry) {
  tell(StringTag::MaintenanceNetworkError, StringTag::MaintenanceNetworkErrorMessage, retry);
}

void GolfSceneOBBCheckController::onLive(const std::string& servers, const std::string& patchAddress,
                                         const Callback<>& retry) {
  // Told not to throw: broken text gives a value that is no object, so each address comes out
  // empty and the player sees the network error.
  const auto known = nlohmann::json::parse(servers, nullptr, false);
  const auto addressOf = [&](const char* server) -> std::string {
    const auto found = known.is_object() ? known.find(server) : known.end();
    return found != known.end() && found->is_string() ? found->get<std::string>() : "";
  };
  // Both are needed and are checked before connect changes anything; the log server may be
  // missing.
  if (addressOf("Common").empty() || addressOf("Game").empty()) return showError(retry);

  WebClient& client = connect(addressOf("Common"), addressOf("Game"), patchAddress);
  client.TimeOut = 5'000;
  client.RetryMax = 5;
  if (const std::string log = addressOf("Log"); !log.empty()) GolfClientLogger::Initialize(log);
  startGame();
}

void GolfSceneOBBCheckController::startGame() {
  shakeHands(
      [self = Ref(*this)] {
        invoke([self] {
          if (self) self->startAfterSplash();
        });
      },
      [this] { OnNetworkError(HandshakeId); });
}

void GolfSceneOBBCheckController::OnNetworkError(std::int32_t protocol) {
  const std::string message =
      TextManager::GetString(StringTag::NetworkErrorMessage) + "\n\n" + std::to_string(protocol);
  tell(StringTag::NetworkError, message, [this, protocol] {
    // After other requests OK only closes the message. After a failed handshake the first OK tries
    // again and the next one restarts the app.
    if (protocol != HandshakeId) return;
    // What keeps silent may have moved, or may not be where the gate's answer seemed to say.
    _isSecondTry ? StormleaUtil::RestartApp() : startGame();
    _isSecondTry = true;
  });
}

void GolfSceneOBBCheckController::startAfterSplash() {
  // A repair ends in a restart, so nothing below may run.
  if (Host<PlatformGames>().NeedsRepair()) return Host<PlatformGames>().Repair(&StormleaUtil::RestartApp);
  _patcher = std::make_unique<G::Network::PatcherAsyncBG>("");
  std::int32_t size = 0;
  const bool isMissingOne =
      std::ranges::any_of(Permissions, [](const auto& one) { return one.MustHave && isMissing(one); });
  // Permissions are asked for only if the patcher's check fails and one with MustHave is missing.
  // If only VIBRATE is missing, the download starts at once.
  if (_patcher->CheckOBBFilePermission(size, AnyVersion, true) || !isMissingOne) return startOBBDownload();
  GolfClientLogger::LogKeyValueCount("PermissionPopup");
  askForPermission();
}

// --- Permissions

void GolfSceneOBBCheckController::askForPermission() {
  // Each round begins at 0 again; what has been granted by then is skipped.
  StartRoutine(showRequestPermission(StringTag::AppPermissionsTitle1, StringTag::AppPermissionsInfo1,
                                     [this] { requestAndroidPermission(0); }));
}

// onOk comes by value, since the caller's temporary is gone when the routine goes on in the next
// frame.
Routine GolfSceneOBBCheckController::showRequestPermission(StringTag title, StringTag message, Callback<> onOk) {
  co_await NextFrame();
  Norvik::CommonDialogs::ShowRequestPermission(requestPermissionDialog, canvas->Object(), TextManager::GetString(title),
                                               TextManager::GetString(message), [onOk](auto) { onOk(); });
}

// Asks for one permission at a time, and each answer calls it again with the next index. If only 0
// and 8 are missing, it asks for these two and finishes at 10.
void GolfSceneOBBCheckController::requestAndroidPermission(std::size_t index) {
  while (index < Permissions.size() && !isMissing(Permissions[index])) ++index;
  if (index == Permissions.size()) {
    GolfClientLogger::LogKeyValueCount("PermissionSystemPopup");
    // Only a permission with MustHave that was asked for can force this: level 23 restarts, 24
    // goes on to the download.
    const bool restarts = _toBeRestart && Host<DeviceFacts>().SdkLevel < FirstLevelThatTakesPermissionsAtOnce;
    return restarts ? StormleaUtil::RestartApp() : invoke([this] { startOBBDownload(); });
  }
  // The table is static, so the reference still holds when the answer comes.
  const Permission& permission = Permissions[index];
  _toBeRestart = _toBeRestart || permission.MustHave;
  Host<RuntimePermissions>().Request(permission.Name, [this, index, &permission](PermissionAnswer answer) {
    if (answer == PermissionAnswer::Granted || !permission.MustHave) return requestAndroidPermission(index + 1);
    invoke([this, answer] {
      // A plain denial explains and asks once more. Otherwise the system's settings are opened
      // first, and the new round skips what was granted there.
      if (answer == PermissionAnswer::Denied) return askForPermission();
      StartRoutine(showRequestPermission(StringTag::AppPermissionsTitle2, StringTag::AppPermissionsInfo2, [this] {
        Host<RuntimePermissions>().OpenSettings();
        askForPermission();
      }));
    });
  });
}

// --- The expansion file

void GolfSceneOBBCheckController::startOBBDownload() {
  // Nothing to load counts as zero files, which leads straight to the next scene.
  if (!ProjectSettingsEx::UseExpansion()) return onAllCompleted(0);
  patchView->SetActive(true);
  progress->SetValue(0);
  patchText->SetText(TextManager::GetString(StringTag::CheckDownloadFiles));
  Listen(_patcher->AllCompleted, [this](const auto& items) { onAllCompleted(items.size()); });
  Listen(_patcher->ErrorOccurred, [this](const auto&...) {
    openDialog(TextManager::GetString(StringTag::OBBFileErrorMessage), &ThreadSafeDispatcher::ApplicationQuit);
  });
  Listen(_patcher->TotalProgressed, [this](std::int64_t received, std::int64_t total, int done, int count) {
    // A total of 0 shows an empty bar instead of dividing by zero; 350 of 1000 gives 0.35.
    progress->SetValue(total > 0 ? float(received) / float(total) : 0);
    patchText->SetText(FormatText("{0}/{1}  [{2}/{3}]", received, total, done, count));
  });
  Listen(_patcher->ReachabilityChanged, [this](bool isReachable) {
    // Only the loss is shown; the next progress writes over it.
    if (!isReachable) patchText->SetText("Check Your Internet Connection");
  });
  _patcher->DownloadOBB([this](std::int64_t size, const Callback<>& confirm) { openConfirmDialog(size, confirm); },
                        AnyVersion, "", 0);
}

ConfirmDialog& GolfSceneOBBCheckController::openDialog(const std::string& text, const Callback<>& onOk) {
  ConfirmDialog& dialog = confirmDialog.Make(&canvas->Object());
  dialog.WIFIText->SetText(text);
  dialog.Listen(dialog.Okay->Clicked, [onOk, self = Ref(dialog)] {
    self->Object().Destroy();
    onOk();
  });
  return dialog;
}

void GolfSceneOBBCheckController::openConfirmDialog(std::int64_t size, const Callback<>& confirm) {
  // 52'428'800 bytes are shown as 50, and 300'000 as 1.
  openDialog(FormatText(TextManager::GetString(StringTag::OBBFileDownloadMessage), megabytes(size)), confirm);
}

void GolfSceneOBBCheckController::onAllCompleted(std::size_t count) {
  patchView->SetActive(false);
  // Loaded files call for a restart; only with none does the next scene open.
  if (count > 0) return StormleaUtil::RestartApp();
  if (_patcher) _patcher->ClearEvent();
  Scenes::Load("Start");
}
