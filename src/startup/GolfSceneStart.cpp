/*
 * Carries the player from the start of the scene to the load of "PreTitle": service check and
 * handshake where the build begins here, then login, terms, notifications and news. Each step is
 * started by the callback of the one before, so control hops from method to method and none of
 * them blocks. Answers can arrive when the scene is gone, which is why the callbacks from login()
 * onwards mostly hold a Ref and test it before use. A login that fails leads to a popup or to
 * another login(). The news and its timer both end in appTrackingTransparency(), where _isLeaving
 * lets just the first of them through.
 */
#include "startup/GolfSceneStart.hpp"

#include <array>
#include <cmath>
#include <limits>
#include <utility>

#include "engine/ComponentKind.hpp"
#include "engine/Scenes.hpp"
#include "engine/Tasks.hpp"
#include "engine/host/Display.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Http.hpp"
#include "engine/host/Keys.hpp"
#include "engine/host/Log.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Texture.hpp"
#include "foundation/GolfClientLogger.hpp"
#include "foundation/config/ProjectSettings.hpp"
#include "gameclient/OptionData.hpp"
#include "gameclient/StormleaUtil.hpp"
#include "protocol/norvik/ProtocolId.hpp"
#include "screens/social/UiUserBanPopup.hpp"
#include "sdk/EULA.hpp"
#include "sdk/Help.hpp"
#include "sdk/Notification.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "sdk/Toast.hpp"
#include "sdk/WebClient.hpp"
#include "ui/ProfileTextureContainer.hpp"
#include "ui/StormleaDialogController.hpp"
#include "ui/UiSceneChangeMask.hpp"

COMPONENT(GolfSceneStart)

using Norvik::Account;
using Norvik::SignInCode;
using Norvik::TextManager;
using Norvik::ThreadSafeDispatcher;
using Norvik::WebClient;

void GolfSceneStart::OnWake() {
  Host<Display>().NeverSleeps = true;
  userBanPopup->SetActive(false);
  if (isFirst()) prepareSdk();
}

void GolfSceneStart::OnStart() {
  // Where this scene is the first, login() has to wait until checkService() has connected and
  // shaken hands. Otherwise the scene listens to the client that exists already, if there is one,
  // and logs in a frame later.
  if (isFirst()) {
    Account::Initialize();
    return showSplash([self = Ref(*this)] { self->checkService(); });
  }
  if (const auto client = WebClient::GetInstance()) listenTo(*client);
  StartRoutine([this]() -> Routine {
    co_await NextFrame();
    login();
  });
}

void GolfSceneStart::OnFrame() {
  BootScene::OnFrame();
  const Ref<UiStartSceneYesNoPopup>& popup = UiStartSceneYesNoPopup::Instance();
  // Back toggles the popup: one press shows it, the next closes it. While there is no popup
  // instance the key does nothing.
  if (!Keys::WentDown(Key::Back) || !popup) return;
  popup->isRootActivate() ? popup->ClosePopup() : popup->ShowPopup();
}

void GolfSceneStart::OnNetworkError(std::int32_t protocol) {
  if (protocol == Number(NorvikGame::ProtocolId::EventList)) return;  // the game goes on without a list of events
  tell(StringTag::NetworkError, StringTag::NetworkErrorMessage, &StormleaUtil::RestartApp);
}

// --- In a build that begins here

void GolfSceneStart::checkService() {
  // The check ends in one of three callbacks: a report with a way to retry, an action for the
  // maintenance handler, or the addresses with which the start goes on.
  Norvik::ServiceMaintenance::CheckStatusV2(
      gateAddress(), serverName(),
      [this](bool isError, const std::string& contents, const std::string& time, const Callback<>& retry) {
        // Without isError there is a maintenance notice to show; with it the check itself failed,
        // and the player chooses what to do.
        if (!isError) return showMaintenance(contents, time, retry);
        using Button = Norvik::CommonDialogs::ButtonType;
        // No restarts the program, any other button repeats the check. The button is pressed
        // later, so retry is captured by value and not by reference.
        Norvik::CommonDialogs::ShowYesNoDialog(
            systemDialog, eulaText, canvas->Object(), TextManager::GetString(StringTag::MaintenanceNetworkError),
            TextManager::GetString(StringTag::MaintenanceNetworkErrorMessage),
            [retry](Button button) { button == Button::No ? StormleaUtil::RestartApp() : retry(); });
      },
      [this](auto action, const auto& contents, const auto& time) {
        OnServerMaintenanceAction(action, contents, time);
      },
      [this](const std::string& common, const std::string& game, const std::string& patches) {
        // The addresses must be set before the handshake, and login() waits for its success. A
        // failed handshake goes to OnNetworkError(), which shows the restart message, since its
        // protocol isn't EventList.
        connect(common, game, patches);
        shakeHands([this] { login(); }, [this] { OnNetworkError(Number(NorvikGame::ProtocolId::Handshake)); });
      });
}

// --- The login

void GolfSceneStart::login() {
  Account::LoginAccount(Account::GameServiceAccountType, StormleaDialogController::Opener(),
                        [self = Ref(*this)](bool success, SignInCode code, TimeSpan remaining, std::int64_t blocked) {
                          if (self) self->onLoggedIn(success, code, remaining, blocked);
                        });
}

void GolfSceneStart::onLoggedIn(bool success, SignInCode code, TimeSpan remaining, std::int64_t blockedSuid) {
  // The switch below goes by the code alone; success is merely logged.
  Log::Info(FormatText("LoginAccount Callback  {0}, {1}, {2}, {3}", success, code, remaining, blockedSuid));
  // Hands the new login to the dispatcher instead of calling login() straight from a callback, and
  // tests the scene when its turn comes, as it may have gone by then.
  const Callback<> again = [self = Ref(*this)] {
    ThreadSafeDispatcher::Instance()->Invoke([self] {
      if (self) self->login();
    });
  };
  switch (code) {
    case SignInCode::SUCCESS:
      // With isOptionLoginStep set, the terms, the notifications and the news are all passed over.
      return OptionData::isOptionLoginStep ? appTrackingTransparency() : checkTerms();
    case SignInCode::NEED_TO_LOGOUT:
    case SignInCode::NEED_TO_LOGOUT_CLEAR:
    case SignInCode::Cancel:
      // No message here: the login simply opens again.
      return again();
    case SignInCode::FAILED:
    case SignInCode::FAILED_CreationFailed:
    case SignInCode::FAILED_NotExist:
      return tell(StringTag::LoginErrorTitle, StringTag::LoginErrorMessage1, again);
    case SignInCode::FAILED_AuthExpired:
      return tell(StringTag::LoginErrorTitle,
                  TextManager::GetGameText("LOGIN_ERROR_PLAYING_ACCOUNT", StringTag::LoginErrorMessage3), again);
    case SignInCode::FAILED_Withdrawing:
      return offerRestoration(remaining);
    case SignInCode::FAILED_NotExistWithdrawn:
      return offerNewAccount();
    default:
      // Leaves two kinds of code for the lines below: the blocked ones, which are told by their
      // range, and those not listed, which get the general error and another try.
      break;
  }
  // Relies on the blocked codes standing in one unbroken run in the enumeration. A new code put
  // between these two counts as a ban and needs its own entry in the reasons of showBan().
  const bool isBlocked = code >= SignInCode::FAILED_Blocked && code <= SignInCode::FAILED_Blocked_RefundAbusing;
  isBlocked ? showBan(code, remaining, blockedSuid)
            : tell(StringTag::LoginErrorTitle, StringTag::LoginErrorMessage1, again);
}

void GolfSceneStart::showBan(SignInCode code, TimeSpan remaining, std::int64_t blockedSuid) {
  using enum StringTag;
  // The order is that of the blocked codes, as the distance from FAILED_Blocked is the index:
  // FAILED_Blocked itself gives 0 and RESTRICT_Inquiry, the code three above it gives
  // RESTRICT_GameAbuse. The index isn't checked, so the table must cover the whole range that
  // onLoggedIn() lets through.
  static constexpr std::array reasons{
      RESTRICT_Inquiry,          RESTRICT_IlligalProgramUsage, RESTRICT_ExploitingGameBugsAndError,
      RESTRICT_GameAbuse,        RESTRICT_InvalidPurchases,    RESTRICT_InappropriateBehavior,
      RESTRICT_InvalidPurchases, RESTRICT_InvalidPurchases};
  const auto reason = std::size_t(code) - std::size_t(SignInCode::FAILED_Blocked);
  // The largest tick count marks a ban without end. It has to be caught before the formatting,
  // which would turn it into an absurd number of days.
  const bool isForGood = remaining.Ticks == std::numeric_limits<std::int64_t>::max();
  userBanPopup->Initialize(TextManager::GetString(RESTRICT_LoginRestricted), TextManager::GetString(reasons[reason]),
                           isForGood ? TextManager::GetString(RESTRICT_PermanentBan) : GetRemainTimeStr(remaining),
                           blockedSuid);
}

// Shows the largest unit that isn't zero and the one right below it, and drops the rest: 1 hour, 7
// minutes and 50 seconds become 1 and 07 with their units. With less than a minute left the answer
// is 0 minutes.
std::string GolfSceneStart::GetRemainTimeStr(TimeSpan remaining) {
  const auto text = [](int number, StringTag unit, const char* format = "") {
    return ToText(number, format) + TextManager::GetString(unit);
  };
  // A second unit of zero gives an empty text, its leading blank included, so exactly 3 days read
  // as the days alone. "D2" pads to two digits, 5 to 05.
  const auto rest = [&](int number, StringTag unit) { return number > 0 ? " " + text(number, unit, "D2") : ""; };
  const int days = remaining.Days(), hours = remaining.Hours(), minutes = remaining.Minutes();
  if (days > 0) return text(days, StringTag::RESTRICT_Day) + rest(hours, StringTag::RESTRICT_Hour);
  if (hours > 0) return text(hours, StringTag::RESTRICT_Hour) + rest(minutes, StringTag::RESTRICT_Minute);
  return text(minutes, StringTag::RESTRICT_Minute);
}

void GolfSceneStart::offerRestoration(TimeSpan remaining) {
  // Rounds up, so that a started day counts in full: 2.1 days are shown as 3, and 0.2 as 1 rather
  // than 0.
  const std::string message =
      FormatText(TextManager::GetString(StringTag::LoginErrorMessage4), std::int64_t(std::ceil(remaining.TotalDays())));
  // After a failure the same offer comes again, with the time known at the login and not a fresh
  // one. The restart and the toast don't need the scene, so self is tested just before the offer.
  const Callback<> restore = [self = Ref(*this), remaining] {
    Account::RestoreAccount([self, remaining](bool success) {
      if (success) return StormleaUtil::RestartApp_OnlyForAccountRestore();
      Toast::ShowToast(TextManager::GetString(StringTag::FailedToRestoreAccount));
      if (self) self->offerRestoration(remaining);
    });
  };
  tell(StringTag::LoginErrorTitle4, message, restore, TextManager::GetString(StringTag::RestoreAccount));
}

// Nothing else would ever let this device in again.
void GolfSceneStart::offerNewAccount() {
  // The restart comes last, so that the new run meets the guest account with the id set here.
  const Callback<> begin = [] {
    Account::LogoutAllSocialAccountExcept(Account::NorvikAccountType::Guest);
    Account::SetAccountId(Host<Norvik::ProjectSettings>().accountIdToCreate, Account::NorvikAccountType::Guest);
    StormleaUtil::RestartApp();
  };
  tell(StringTag::LoginErrorTitle, TextManager::GetString(StringTag::LoginErrorMessage5), begin,
       TextManager::GetString(StringTag::RestartWithNewAccount));
}

// --- After the sign-in

void GolfSceneStart::checkTerms() {
  // CheckEULA() supplies the titles, the texts and confirm; the window's three answers must be
  // passed on to confirm in the same order.
  const auto open = [this](const auto& titles, const auto& contents, const auto& checked, const auto& confirm) {
    PinewickLog::GolfClientLogger::LogKeyValueCount("TermsConfirmed");
    Norvik::CommonDialogs::OpenEULADialog(
        eulaBg, canvas->Object(), titles, contents, checked,
        [this](const std::string& title, const std::string& content) { showTerm(title, content); },
        [this, confirm](bool terms, bool personal, bool advertisements) {
          if (waiting) waiting->requireTime = 0;  // the next step takes some seconds
          confirm(terms, personal, advertisements);
        });
  };
  Norvik::EULA::CheckEULA(open, [self = Ref(*this)](bool isConfirmed) {
    if (!self) return;
    // Perhaps the login has expired meanwhile.
    if (!isConfirmed) {
      Log::Error("EULA Confirm Failed");
      return self->tell(StringTag::NetworkError, StringTag::NetworkErrorMessage, [self] { self->login(); });
    }
    // The player's answer is ignored: after a refusal the device is registered too, and the news
    // follows.
    Norvik::Notification::RequestPermissions([self](bool) {
      Norvik::Notification::RegisterPushNotificationDevice();
      if (self) self->showEvents();
    });
  });
}

void GolfSceneStart::showTerm(const std::string& title, const std::string& content) {
  // A term is either a link or the text itself. Comparing the first four letters covers "https" as
  // well.
  if (content.starts_with("http")) return Norvik::Help::OpenBrowserDirect(content);
  Norvik::CommonDialogs::ShowMessageDialog(
      systemDialog, eulaText, canvas->Object(), title, content, [](auto) {}, "");
}

// Shows the service's news, a picture at a time. Whatever goes wrong with them the game goes on, and it waits for no
// slow answer.
void GolfSceneStart::showEvents() {
  constexpr float patience = 5;
  // The timer guards just the wait for the first event, which ends it. From then on the player may
  // look at a picture for as long as he likes.
  _withoutEvents = After(patience, [this] { appTrackingTransparency(); });
  Norvik::PromoEvents::CheckPromoEvents(
      [self = Ref(*this)](const std::string& image, const std::string& url, const Callback<bool>& onClose) {
        // An event that comes after the timer has fired is dropped, because the next scene is
        // already loading.
        if (!self || self->_isLeaving) return;
        self->_withoutEvents.End();
        self->showEvent(image, url, onClose);
      },
      [self = Ref(*this)] {
        // Without any event the timer may still be running here; when it fires later, _isLeaving
        // stops the second load.
        if (self) self->appTrackingTransparency();
      });
}

void GolfSceneStart::showEvent(const std::string& image, const std::string& url, const Callback<bool>& onClose) {
  HttpRequest request;
  request.Url = image;
  // At most 8 MiB, which is 8,388,608 bytes. The request needs a time limit of its own, because
  // the timer of showEvents() has ended by now.
  request.MaxSize = 8 * 1024 * 1024;
  request.TimeOut = TimeSpan::FromSeconds(5);
  Host<Http>().Send(std::move(request), [self = Ref(*this), image, url, onClose](const HttpAnswer& answer) {
    if (!self) return;
    // A failed download or a body that is no picture must still be answered: the timer is gone,
    // and silence would leave the player in this scene.
    if (!answer.IsSuccess() || !ProfileTextureContainer::IsPicture(answer.Body)) return onClose(false);
    const auto picture = Ptr<Texture>::Make(Texture{.Name = image, .File = answer.Body});
    Norvik::CommonDialogs::OpenPromoEventWindow(self->promoEvent, self->canvas->Object(), picture, url, onClose);
  });
}

void GolfSceneStart::appTrackingTransparency() {
  // exchange() returns the old value: the first call gets false and loads the scene, later ones
  // get true and do nothing.
  if (!std::exchange(_isLeaving, true)) Scenes::Load("PreTitle");
}
