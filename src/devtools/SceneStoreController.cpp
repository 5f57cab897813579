#include "devtools/SceneStoreController.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Display.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Log.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/config/ProjectSettings.hpp"
#include "sdk/Contacts.hpp"
#include "sdk/Coupon.hpp"
#include "sdk/RewardedVideos.hpp"
#include "sdk/Toast.hpp"
#include "sdk/WebClient.hpp"
#include "startup/StormleaUtil.hpp"

COMPONENT(SceneStoreController)

using namespace Norvik;
using StringTag = TextManager::StringTag;
using HelpItem = Help::HelpItem;

static std::string text(StringTag tag) { return TextManager::GetString(tag); }

void SceneStoreController::OnWake() {
  Listen(buyButton->Clicked, [this] { buy(*buyButton, product); });
  Listen(subscribeButton->Clicked, [this] { buy(*subscribeButton, subscription); });
  Listen(openStoreAgain->Clicked, [this] { openStore("재초기화"); });
  Listen(rewardedVideo->Clicked, &SceneStoreController::playVideo);
  Listen(helpButton->Clicked, [this] { help(HelpItem::ZendeskMain); });
  Listen(terms->Clicked, [this] { help(HelpItem::ZendeskTermsOfService); });
  Listen(privacy->Clicked, [this] { help(HelpItem::ZendeskPrivacyPolicy); });
  Listen(chances->Clicked, [this] { help(HelpItem::ZendeskAcquirePossibility); });
  Listen(reportPlayer->Clicked, [this] { help(HelpItem::ZendeskRestrictedUserReport); });
  Listen(notice->Clicked, [] {  // never from a cache
    Help::OpenBrowserDirect(Host<ProjectSettings>().helpCentre +
                            "/cs/v2/test/ToS.html?random=" + ToText(Time::SinceStart()));
  });
  Listen(video->Clicked, [this] { Help::OpenBrowserDirect(testVideo); });
  Listen(mail->Clicked, [] { Help::SendSupportMail(UserId(), "nickname", "appversion"); });
  Listen(redeemTestCoupon->Clicked, &SceneStoreController::redeemCoupon);
  Listen(openTestLink->Clicked, [this] { Help::OpenBrowserDirect(testLink); });
  Listen(deleteTheAccount->Clicked, &SceneStoreController::deleteAccount);
  Listen(halveResolution->Clicked, [] {
    float& scale = Host<Display>().RenderScale;
    scale = scale == 1 ? 0.5f : 1;
  });
  Listen(readContacts->Clicked, [] {
    Contacts::GetContactsInfo([](Contacts::ContactsResult result, const std::vector<ContactsRecord>& contacts) {
      if (result != Contacts::ContactsResult::Success) return;
      for (const ContactsRecord& one : contacts) Log::Info(one.Name + " : " + one.Phone);
    });
  });
  Listen(fieldWithoutEmoji->Changed,
         [this](const std::string& written) { fieldWithoutEmoji->SetText(WithoutEmoji(written)); });
  RewardedVideos& videos = Host<RewardedVideos>();
  Listen(videos.Closed, [this] { PurchaseLabel->SetText(PurchaseLabel->Text() + ",AdClose"); });
  Listen(videos.Rewarded, [this] { PurchaseLabel->SetText(PurchaseLabel->Text() + ",AdReward"); });
}

std::string SceneStoreController::UserId() {
  constexpr int dashes = 4;
  const Ref<WebClient> client = WebClient::GetInstance();
  return client && client->IsLoginFinished() ? Account::SuidToString(client->Suid, dashes) : "";
}

// --- The store

void SceneStoreController::openStore(std::string_view what) {
  IAP::init({product}, {}, [self = Ref(*this), what](bool isOpen, bool hasFinished, const IAP::Data&) {
    if (!self) return;
    self->buyButton->SetInteractable(true);
    self->subscribeButton->SetInteractable(false);
    const char* const result = !isOpen       ? "{0} 실패."
                               : hasFinished ? "{0} 성공. 미지급상품 처리완료"
                                             : "{0} 성공. 미지급상품 없음";
    self->PurchaseLabel->SetText(FormatText(result, what));
    if (isOpen) self->showProduct();
  });
}

void SceneStoreController::showProduct() {
  IAP::requestProductData({product}, [self = Ref(*this)](const std::vector<IAPProduct>& products) {
    if (!self || products.empty()) return;
    const IAPProduct& first = products.front();
    self->ProductInfoLabel->SetText(text(StringTag::NameTag) + first.title + "\n" + text(StringTag::DescTag) +
                                    first.description + "\n" + text(StringTag::PriceTag) + first.price);
  });
}

void SceneStoreController::buy(Button& button, const std::string& id) {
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
  if (found == texts.end()) return;  // somebody has to allow it first
  PurchaseLabel->SetText(text(found->second) + (result == PURCHASE_UNKNOWN_PRODUCT_ID ? "(Unknown ProductId)" : ""));
}

void SceneStoreController::playVideo() {
  RewardedVideos& videos = Host<RewardedVideos>();
  const bool isAvailable = videos.IsAvailable();
  PurchaseLabel->SetText(isAvailable ? "AdStart" : "AdsNotAvailable");
  if (isAvailable) videos.Show(videoPlacement);
}

// --- Help and the account

void SceneStoreController::help(HelpItem item) const {
  Help::Question question{UserId(), "Nickname", "AppVersion"};
  if (item == HelpItem::ZendeskRestrictedUserReport) {
    question.RestrictedUser = "RestrictedUserId";
    question.ReportBody = "Report Reason";
  }
  Help::OpenHelpWebView(item, Host<ProjectSettings>().helpCentre, {}, question);
}

void SceneStoreController::redeemCoupon() {
  Coupon::RedeemCoupon(coupon, [self = Ref(*this)](Coupon::RedeemResultCode result, const Maybe<Bytes>&) {
    if (!self) return;
    CommonDialogs::ShowMessageDialog(self->systemDialog, self->eulaText, self->Object().Root(), "Coupon",
                                     "Result : " + EnumName(result), {});
  });
}

void SceneStoreController::deleteAccount() {
  const auto answer = [](CommonDialogs::ButtonType button) {
    if (button != CommonDialogs::ButtonType::Yes) return;
    Account::DeleteAccount([](bool isDeleted) {
      if (isDeleted) return StormleaUtil::RestartApp();
      Toast::ShowToast(text(StringTag::FailedToDeleteAccount));
    });
  };
  CommonDialogs::ShowYesNoDialog(systemDialog, eulaText, Object().Root(), text(StringTag::DeleteAccountTilte),
                                 text(StringTag::DeleteAccountMessage), answer);
}

// --- Emoji

namespace {

struct Range {
  char32_t First, Last;
};

constexpr Range PairedEmoji[] = {{0x1D000, 0x1F9FF}, {0x1FA70, 0x1FA74}, {0x1FA78, 0x1FA7A}, {0x1FA80, 0x1FA86},
                                 {0x1FA90, 0x1FAA8}, {0x1FAC0, 0x1FAC2}, {0x1FAD0, 0x1FAD6}};

constexpr Range SingleEmoji[] = {
    {0x00A9, 0x00A9}, {0x00AE, 0x00AE}, {0x203C, 0x203C}, {0x2049, 0x2049}, {0x2122, 0x2122}, {0x2139, 0x2139},
    {0x2194, 0x2199}, {0x21A9, 0x21AA}, {0x231A, 0x231B}, {0x2328, 0x2328}, {0x23CF, 0x23CF}, {0x23E9, 0x23F3},
    {0x23F8, 0x23FA}, {0x25AA, 0x25AB}, {0x25B6, 0x25B6}, {0x25C0, 0x25C0}, {0x25FB, 0x25FE}, {0x2600, 0x2604},
    {0x260E, 0x260E}, {0x2611, 0x2611}, {0x2614, 0x2615}, {0x2618, 0x2618}, {0x261D, 0x261D}, {0x2620, 0x2620},
    {0x2622, 0x2623}, {0x2626, 0x2626}, {0x262A, 0x262A}, {0x262E, 0x262F}, {0x2638, 0x263A}, {0x2648, 0x2653},
    {0x2660, 0x2660}, {0x2663, 0x2663}, {0x2665, 0x2666}, {0x2668, 0x2668}, {0x267B, 0x267B}, {0x267F, 0x267F},
    {0x2692, 0x2694}, {0x2696, 0x2697}, {0x2699, 0x2699}, {0x269B, 0x269C}, {0x26A0, 0x26A1}, {0x26AA, 0x26AB},
    {0x26B0, 0x26B1}, {0x26BD, 0x26BE}, {0x26C4, 0x26C5}, {0x26C8, 0x26C8}, {0x26CE, 0x26CF}, {0x26D1, 0x26D1},
    {0x26D3, 0x26D4}, {0x26E9, 0x26EA}, {0x26F0, 0x26F5}, {0x26F7, 0x26FA}, {0x26FD, 0x26FD}, {0x2702, 0x2702},
    {0x2705, 0x2705}, {0x2708, 0x270D}, {0x270F, 0x270F}, {0x2712, 0x2712}, {0x2714, 0x2714}, {0x2716, 0x2716},
    {0x271D, 0x271D}, {0x2721, 0x2721}, {0x2728, 0x2728}, {0x2733, 0x2734}, {0x2744, 0x2744}, {0x2747, 0x2747},
    {0x274C, 0x274C}, {0x274E, 0x274E}, {0x2753, 0x2755}, {0x2757, 0x2757}, {0x2763, 0x2764}, {0x2795, 0x2797},
    {0x27A1, 0x27A1}, {0x27B0, 0x27B0}, {0x27BF, 0x27BF}, {0x2934, 0x2935}, {0x2B05, 0x2B07}, {0x2B1B, 0x2B1C},
    {0x2B50, 0x2B50}, {0x2B55, 0x2B55}, {0x3030, 0x3030}, {0x303D, 0x303D}, {0x3297, 0x3297}, {0x3299, 0x3299}};

template <class Ranges>
bool isIn(const Ranges& ranges, char32_t sign) {
  return std::ranges::any_of(ranges, [=](Range one) { return sign >= one.First && sign <= one.Last; });
}

}  // namespace

std::string SceneStoreController::WithoutEmoji(std::string_view written) {
  constexpr char16_t keycap = 0x20E3;
  const std::u16string units = ToUtf16(written);
  std::u16string kept;
  for (std::size_t i = 0; i < units.size(); ++i) {
    const char16_t unit = units[i], next = i + 1 < units.size() ? units[i + 1] : u'\0';
    if (unit >= 0xD800 && unit <= 0xDBFF && next != 0) {
      ++i;
      if (!isIn(PairedEmoji, 0x10000 + (unit - 0xD800) * 0x400 + (next - 0xDC00))) kept += {unit, next};
    } else if (next == keycap) {
      ++i;
    } else if (!isIn(SingleEmoji, unit)) {
      kept += unit;
    }
  }
  return FromUtf16(kept);
}
