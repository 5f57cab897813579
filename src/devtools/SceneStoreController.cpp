/*
 * Ties a screen of buttons to purchases, rewarded videos, help pages, coupons, contacts and
 * account deletion, and reports outcomes in labels, dialogs and the log. OnWake attaches the
 * listeners, OnStart then opens the store and the video service, and OnEnable takes the back key
 * until OnDisable lets it go. The store works as a chain of callbacks: openStore leads to
 * showProduct, and buy to showPurchase. Answers to store and coupon calls hold a Ref to the screen
 * and stop when it is gone. The store and the videos share PurchaseLabel, so a newer report
 * replaces or extends the one before.
 */
#include "devtools/SceneStoreController.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/assets/Assets.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Display.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Log.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/config/ProjectSettings.hpp"
#include "gameclient/StormleaUtil.hpp"
#include "screens/home/UiNickNameInputBoard.hpp"
#include "sdk/Contacts.hpp"
#include "sdk/Coupon.hpp"
#include "sdk/RewardedVideos.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "sdk/Toast.hpp"
#include "sdk/WebClient.hpp"

COMPONENT(SceneStoreController)

using namespace Norvik;
using StringTag = TextManager::StringTag;
using HelpItem = Help::HelpItem;

static std::string text(StringTag tag) { return TextManager::GetString(tag); }

void SceneStoreController::OnWake() {
  // The lambdas capture the screen and not the ids, so product and subscription are read at the
  // press.
  Listen(buyButton->Clicked, [this] { buy(*buyButton, product); });
  Listen(subscribeButton->Clicked, [this] { buy(*subscribeButton, subscription); });
  Listen(openStoreAgain->Clicked, [this] { openStore("재초기화"); });
  Listen(rewardedVideo->Clicked, &SceneStoreController::playVideo);
  Listen(helpButton->Clicked, [this] { help(HelpItem::ZendeskMain); });
  Listen(terms->Clicked, [this] { help(HelpItem::ZendeskTermsOfService); });
  Listen(privacy->Clicked, [this] { help(HelpItem::ZendeskPrivacyPolicy); });
  Listen(chances->Clicked, [this] { help(HelpItem::ZendeskAcquirePossibility); });
  Listen(reportPlayer->Clicked, [this] { help(HelpItem::ZendeskRestrictedUserReport); });
  Listen(notice->Clicked, [] {  // the changing number keeps the browser from showing an old copy
    Help::OpenBrowserDirect(Host<ProjectSettings>().helpCentre +
                            "/cs/v2/test/ToS.html?random=" + ToText(Time::SinceStart()));
  });
  Listen(video->Clicked, [this] { Help::OpenBrowserDirect(testVideo); });
  Listen(mail->Clicked, [] { Help::SendSupportMail(UserId(), "nickname", "appversion"); });
  Listen(redeemTestCoupon->Clicked, &SceneStoreController::redeemCoupon);
  Listen(openTestLink->Clicked, [this] { Help::OpenBrowserDirect(testLink); });
  Listen(deleteTheAccount->Clicked, &SceneStoreController::deleteAccount);
  Listen(halveResolution->Clicked, [] {
    // A reference, so that the assignment reaches the display itself. Whatever isn't exactly 1
    // goes back to 1: 0.5 does, and 0.75 would too.
    float& scale = Host<Display>().RenderScale;
    scale = scale == 1 ? 0.5f : 1;
  });
  Listen(readContacts->Clicked, [] {
    Contacts::GetContactsInfo([](Contacts::ContactsResult result, const std::vector<ContactsRecord>& contacts) {
      // After another result the log stays untouched, without even the dashed lines that frame the
      // list.
      if (result != Contacts::ContactsResult::Success) return;
      const std::string line(57, '-');
      Log::Info(line);
      for (const ContactsRecord& one : contacts) Log::Info(one.Name + " : " + one.Phone);
      Log::Info(line);
    });
  });
  Listen(fieldWithoutEmoji->Changed, [this](const std::string& written) {
    fieldWithoutEmoji->SetText(UiNickNameInputBoard::FilterEmoji(written, false));
  });
  RewardedVideos& videos = Host<RewardedVideos>();
  // Appends instead of replacing, so the label keeps the order of events: a reward before the
  // closing reads "AdStart,AdReward,AdClose".
  Listen(videos.Closed, [this] { PurchaseLabel->SetText(PurchaseLabel->Text() + ",AdClose"); });
  Listen(videos.Rewarded, [this] { PurchaseLabel->SetText(PurchaseLabel->Text() + ",AdReward"); });
}

void SceneStoreController::OnStart() {
  Log::Info(Host<Assets>().Cache().Describe());
  openStore("초기화");
  // The service gets the player's number. The account id works like a password.
  Host<RewardedVideos>().Initialize(UserId(), Host<ProjectSettings>().videoAppKey);
  const Ref<WebClient> client = WebClient::GetInstance();
  // Only the two server events below depend on the client. The store and the videos have been
  // started by now.
  if (!client) return;
  Listen(client->RetryFailed,
         [this](const auto&) { tellAndRestart(StringTag::NetworkError, StringTag::NetworkErrorMessage); });
  Listen(client->MaintenanceStarted,
         [this] { tellAndRestart(StringTag::ServerMaintenanceTitle, StringTag::ServerMaintenance); });
}

void SceneStoreController::tellAndRestart(StringTag title, StringTag message) const {
  // The callback doesn't look at the button it is given, so the app restarts however the dialog is
  // answered.
  CommonDialogs::ShowMessageDialog(
      systemDialog, eulaText, Object().Root(), text(title), text(message),
      [](CommonDialogs::ButtonType) { StormleaUtil::RestartApp(); }, text(StringTag::Okay));
}

void SceneStoreController::OnEnable() {
  // The handler captures the screen without a Ref, so it mustn't outlive it. OnDisable empties
  // _backKey for that reason.
  _backKey = ThreadSafeDispatcher::HoldBackKey([this] {
    CommonDialogs::ShowYesNoDialog(systemDialog, eulaText, Object().Root(), text(StringTag::Quit),
                                   text(StringTag::QuitConfirm), [](CommonDialogs::ButtonType button) {
                                     if (button == CommonDialogs::ButtonType::Yes)
                                       ThreadSafeDispatcher::ApplicationQuit();
                                   });
  });
}

// Empty while there is no client or the login isn't finished, so callers must cope with an empty
// id. Being static, it can be called from listeners that capture nothing, such as the one for
// mail.
std::string SceneStoreController::UserId() {
  constexpr int dashes = 4;
  const Ref<WebClient> client = WebClient::GetInstance();
  return client && client->IsLoginFinished() ? Account::SuidToString(client->Suid, dashes) : "";
}

// --- The store

void SceneStoreController::openStore(std::string_view what) {
  // The callback keeps only a view of what until the store answers, so callers must pass text that
  // lives that long, as the string literals in OnWake and OnStart do.
  IAP::init({product}, {}, [self = Ref(*this), what](bool isOpen, bool hasFinished, const IAP::Data&) {
    if (!self) return;
    self->buyButton->SetInteractable(true);
    self->subscribeButton->SetInteractable(false);
    // Failure is tested first, so the label mentions finished purchases only for a store that
    // opened. The log line below goes by hasFinished alone.
    const char* const result = !isOpen       ? "{0} 실패."
                               : hasFinished ? "{0} 성공. 미지급상품 처리완료"
                                             : "{0} 성공. 미지급상품 없음";
    self->PurchaseLabel->SetText(FormatText(result, what));
    if (!isOpen) Log::Info("인앱 초기화에 실패했습니다.");
    if (hasFinished) {
      Log::Info("지급되지 않았던 구매 아이템이 있었습니다. 정상적으로 지급 처리 되었습니다.");
    }
    // Products are asked for only once the store is open, since showProduct makes a store call of
    // its own.
    if (isOpen) self->showProduct();
  });
}

void SceneStoreController::showProduct() {
  IAP::requestProductData({product}, [self = Ref(*this)](const std::vector<IAPProduct>& products) {
    // An empty answer leaves the label as it was. One id was asked for, so the first entry is
    // enough.
    if (!self || products.empty()) return;
    const IAPProduct& first = products.front();
    self->ProductInfoLabel->SetText(text(StringTag::NameTag) + first.title + "\n" + text(StringTag::DescTag) +
                                    first.description + "\n" + text(StringTag::PriceTag) + first.price);
  });
}

void SceneStoreController::buy(Button& button, const std::string& id) {
  // Locked until the result arrives, so a second press can't start the same purchase again. The
  // callback frees this very button through pressed, whatever the result.
  button.SetInteractable(false);
  PurchaseLabel->SetText(text(StringTag::Purchasing));
  IAP::purchaseProduct(id, [self = Ref(*this), pressed = Ref(button)](IAP::PurchaseResultCode result, const IAP::Data&,
                                                                      const std::string&) {
    if (!self) return;
    pressed->SetInteractable(true);
    self->showPurchase(result);
  });
}

void SceneStoreController::showPurchase(IAP::PurchaseResultCode result) {
  using enum IAP::PurchaseResultCode;
  static const std::map<IAP::PurchaseResultCode, StringTag> texts{
      {PURCHASE_SUCCESS, StringTag::Purchased},
      {PURCHASE_FAIL, StringTag::FailedToPurchase},
      {PURCHASE_USER_CANCEL, StringTag::Cancelled},
      {PURCHASE_INVALID_RECEIPT, StringTag::VerificationFailed},
      {PURCHASE_UNKNOWN_PRODUCT_ID, StringTag::VerificationFailed}};
  const auto found = texts.find(result);
  // The label then keeps the Purchasing text that buy put there.
  if (found == texts.end()) return;  // the purchase waits until somebody allows it
  // Two results share the text for a failed verification; the suffix tells an unknown product from
  // an invalid receipt.
  PurchaseLabel->SetText(text(found->second) + (result == PURCHASE_UNKNOWN_PRODUCT_ID ? "(Unknown ProductId)" : ""));
}

void SceneStoreController::playVideo() {
  RewardedVideos& videos = Host<RewardedVideos>();
  // Asked once, so that the label and the decision to show rest on the same answer.
  const bool isAvailable = videos.IsAvailable();
  PurchaseLabel->SetText(isAvailable ? "AdStart" : "AdsNotAvailable");
  if (isAvailable) videos.Show(videoPlacement);
}

// --- Help and the account

void SceneStoreController::help(HelpItem item) const {
  Help::Question question{UserId(), "Nickname", "AppVersion"};
  // The other pages leave these two fields at their defaults.
  if (item == HelpItem::ZendeskRestrictedUserReport) {
    question.RestrictedUser = "RestrictedUserId";
    question.ReportBody = "Report Reason";
  }
  Help::OpenHelpWebView(item, Host<ProjectSettings>().helpCentre, {}, question);
}

void SceneStoreController::redeemCoupon() {
  Coupon::RedeemCoupon(coupon, [self = Ref(*this)](Coupon::RedeemResultCode result, const Maybe<Bytes>&) {
    if (!self) return;
    // Success and failure take the same way: the dialog shows the name of the result code, and
    // closing it triggers nothing further here.
    CommonDialogs::ShowMessageDialog(self->systemDialog, self->eulaText, self->Object().Root(), "Coupon",
                                     "Result : " + EnumName(result), {});
  });
}

void SceneStoreController::deleteAccount() {
  // Two steps have to succeed before the restart: the player says Yes, and the deletion is
  // reported as done. Neither callback captures the screen, so they need no check that it still
  // exists.
  const auto answer = [](CommonDialogs::ButtonType button) {
    if (button != CommonDialogs::ButtonType::Yes) return;
    Account::DeleteAccount([](bool isDeleted) {
      // Returning here keeps the toast for failures.
      if (isDeleted) return StormleaUtil::RestartApp();
      Toast::ShowToast(text(StringTag::FailedToDeleteAccount));
    });
  };
  CommonDialogs::ShowYesNoDialog(systemDialog, eulaText, Object().Root(), text(StringTag::DeleteAccountTilte),
                                 text(StringTag::DeleteAccountMessage), answer);
}
