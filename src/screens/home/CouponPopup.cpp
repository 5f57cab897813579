/*
 * Redeems coupon codes, typed into a popup or brought by a link, and tells the player what came of
 * it. The view checks the text whenever it changes and hands it to the model, which sends the
 * request; the answer arrives separately, through the subscription to replies. The link model owns
 * a coupon model that doesn't subscribe, and passes replies on to it only away from home and while
 * no popup model is registered, so that one answer isn't told twice.
 */
#include "screens/home/CouponPopup.hpp"

#include <array>

#include "engine/ComponentKind.hpp"
#include "engine/text/Letters.hpp"
#include "foundation/PacketClassExtention.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/NetworkPopups.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/FreeRewards.hpp"
#include "protocol/game/Result.hpp"
#include "screens/social/UiMailBoxPopup.hpp"
#include "sdk/URLScheme.hpp"
#include "ui/BackButton.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SceneParts.hpp"

using PinewickGame::GetCouponRewardRes;
using PinewickGame::Result;

HOME_MODEL(CouponPopupViewModel)
HOME_MODEL(CouponDynamicLinkModel)
HOME_VIEW(CouponPopupView, "Home/CouponPopup")
COMPONENT(CouponPopup, "Home/CouponPopup")

namespace {

// The text for a refused coupon. Other refusals have none of their own.
const char* messageOf(Result result) {
  // The empty text is a signal to the caller: this refusal isn't about coupons and needs the
  // general message.
  switch (result) {
    case Result::CouponNotExisted:
      return "COUPON_ERROR_MESSAGE1";
    case Result::CouponNotAvailable:
      return "COUPON_ERROR_MESSAGE2";
    case Result::CouponExpired:
      return "COUPON_ERROR_MESSAGE3";
    case Result::CouponMaxUsed:
      return "COUPON_ERROR_MESSAGE4";
    case Result::CouponUserUsed:
      return "COUPON_ERROR_MESSAGE5";
    default:
      return "";
  }
}

bool isHome() { return SceneControler::IsIn(SCENE_TYPE::HOME); }

}  // namespace

// --- The model

CouponPopupViewModel::CouponPopupViewModel(bool noSubscrib) {
  if (noSubscrib) return;
  _answers = Replies<GetCouponRewardRes>().Subscribe([this](const auto& reply) {
    // A reply without a result is dropped. One with a result but no message goes on and takes the
    // error path.
    if (reply.Result) OnReceiveGetCouponReward(*reply.Result, reply.Message);
  });
}

bool CouponPopupViewModel::VerifyCouponString(std::string_view text) {
  int inARow = 0;
  // Any other character starts the count again: "AB-12345" passes with its five digits, "AB12-345"
  // fails with runs of four and three.
  for (const char16_t unit : ToUtf16(text)) {
    inARow = IsWordCharacter(unit) ? inARow + 1 : 0;
    if (inARow == 5) return true;
  }
  return false;
}

void CouponPopupViewModel::OnSendButtonClick(const std::string& text) const {
  if (!VerifyCouponString(text)) return;
  PinewickGame::GetCouponRewardReq request;
  // The whole text is sent, not just the run of characters that passed the check.
  request.Coupon = text;
  TheNetwork().RequestProtocolToGameServer(request);
}

void CouponPopupViewModel::OnReceiveGetCouponReward(Result result, const Ptr<GetCouponRewardRes>& answer) {
  const Ref<PopupManager>& popups = PopupManager::Instance();
  if (result != Result::OK || !answer) {
    // Looked up before the answer is examined, because OnOpenURL reports a malformed code without
    // an answer and still needs its text shown.
    const std::string text = messageOf(result);
    if (!text.empty()) return popups->ShowConfirmPopUpTranslated("ERROR", text);
    // An error that isn't about coupons is told as everywhere. Without an answer the player has heard of it already.
    return answer ? NetworkPopups::Refused(result, "ERROR") : void();
  }
  // Hiding also sets off the view's listener on VisibleProperty, which empties the field.
  SetVisible(false);
  // Goods that come at once are being shown already. The others came by mail.
  if (!IsEmpty(answer->ChestItem)) return;
  popups->ShowConfirmPopUpTranslated("COMMON_NOTICE_POPUP_TITLE", "COUPON_CONFIRM_DESC", [] {
    // A mailbox button on the screen is used as if it had been tapped; without one the list is
    // requested directly.
    const auto& mails = UiMailBoxButton::Instance();
    mails ? mails->OnClickMailBoxButton() : UiMailBoxPopup::RequestMailList();
  });
}

// --- The popup

void CouponPopupView::OnFrameLoad() {
  CouponPopup& parts = popup();
  parts.Listen(parts.Exit->Clicked, [this] { close(); });
  parts.Object().GetOrAdd<BackButtonHandler>().RegisterBackButtonEvent([this] { close(); });
  parts.Listen(parts.InfoButton->Clicked, [&parts] { parts.Bubble->SetActive(!parts.Bubble->IsActiveSelf()); });
  parts.Listen(parts.InputField->Changed, [this](const std::string&) { onInputValueChanged(); });
  parts.Listen(parts.ConfirmButton->Clicked, [this] { onConfirmButton(); });
  // Cleans up on hiding, so that the popup next opens without the old code. Ending the wait keeps
  // its timer from setting the button again afterwards.
  parts.Listen(Model->VisibleProperty(), [&parts, this](bool visible) {
    if (visible) return;
    parts.Bubble->SetActive(false);
    parts.InputField->SetText("");
    _buttonBlocker.End();
    parts.ConfirmButton->SetInteractable(false);
  });
  parts.Bubble->SetActive(false);
  // No change has been raised yet, so the button is set once here for the text that the field
  // starts with.
  onInputValueChanged();
}

void CouponPopupView::onInputValueChanged() {
  popup().ConfirmButton->SetInteractable(Model->VerifyCouponString(popup().InputField->Text()));
}

void CouponPopupView::onConfirmButton() {
  Model->OnSendButtonClick(popup().InputField->Text());
  popup().ConfirmButton->SetInteractable(false);
  // When the second is over, the button is worked out anew from the text then in the field, which
  // may have been edited since.
  _buttonBlocker = After(1, [this] { onInputValueChanged(); });
}

void CouponPopupView::close() { Model->SetVisible(false); }

// --- Coupons in links

CouponDynamicLinkModel::CouponDynamicLinkModel() {
  _disposables += Replies<GetCouponRewardRes>().Subscribe([this](const auto& reply) {
    const bool hasPopup = TheModels().TypeDictionary().ContainsKey<CouponPopupViewModel>();
    if (reply.Result && !isHome() && !hasPopup) _model.OnReceiveGetCouponReward(*reply.Result, reply.Message);
  });
  // Redeems the code of a link that was opened before the player had come home.
  _disposables += TheNetwork().WhenUpdateUserData.Subscribe([this](const auto&) {
    std::string code;
    // Home is checked first, so a code stays stored until the player gets there.
    if (!isHome() || !UrlSchemeDataHolder::TryGetValue(UrlSchemeDataHolder::CouponKey, code)) return;
    // Taken out before the player is asked; otherwise the next update of the user data would ask
    // again.
    UrlSchemeDataHolder::Remove(UrlSchemeDataHolder::CouponKey);
    OnOpenURL(code);
  });
}

void CouponDynamicLinkModel::OnOpenURL(const std::string& code) {
  // Such a code isn't sent at all. The player reads the same text as for one that the server
  // doesn't know.
  if (!_model.VerifyCouponString(code)) return _model.OnReceiveGetCouponReward(Result::CouponNotExisted, nullptr);
  // The callback holds its own copy of the code, since the caller's string may be gone by the time
  // the player answers.
  UrlSchemeDataHolder::Ask("OPTION_BUTTON_COUPON", "LINK_COUPON", code,
                           [this, code] { _model.OnSendButtonClick(code); });
}
