/*
 * Shows a bank of gems that can be bought once it is full, as a popup and as an icon. Both draw
 * the bank that the model gives as Shown, and draw it again on WhenUpdateUI. A purchase goes from
 * buy to IAPController; when the model reports the bank as bought, empty waits for the notices and
 * plays "Purchase", and the end of that state is passed on by BoughtBankIsShown.
 */
#include "screens/rewards/PiggyBankPopupView.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/RectTransform.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/shop/IAPController.hpp"
#include "ui/Popups.hpp"

COMPONENT(PiggyBankPopupView, "Popup/PiggyBankPopup")
COMPONENT(PiggyBankPopupViewLink)
HOME_POPUP(PiggyBankPopupViewLink)
COMPONENT(PiggyBankPopupRightSideIconElement, "Home/PiggyBankIcon")

static Sprite pictureOf(const std::vector<Sprite>& grades, std::int32_t grade) {
  // A grade outside the list gives an empty sprite instead of a read past the end.
  return grade >= 0 && std::size_t(grade) < grades.size() ? grades[std::size_t(grade)] : Sprite();
}

// --- The popup

void PiggyBankPopupView::OnAwake() {
  Listen(Model->VisibleProperty(), [this](bool visible) {
    SetActive(visible);
    textAddValue->SetActive(false);
    gameTipPopup->SetActive(false);
    // Told on opening and closing alike, so that the model needn't wait for an animation that the
    // player doesn't see to its end.
    Model->BoughtBankIsShown();
  });
  Listen(Model->WhenUpdateUI, &PiggyBankPopupView::show);
  Listen(Model->WhenBankBought, [this] { _emptying.Start(*this, empty()); });
  Listen(animatorGrades->Finished, [this](const std::string& state) {
    if (state != "Purchase") return;
    textAddValue->SetActive(false);
    Model->BoughtBankIsShown();
  });
  // Whatever the result, the purchase is over, and show decides anew about the button that buy has
  // disabled.
  Listen(IAPController::Instance().OnPurchaseEnd, [this](auto) { show(); });
  Listen(closeButton->Clicked, [this] { Model->SetVisible(false); });
  Listen(buttonBuy->Clicked, &PiggyBankPopupView::buy);
  Listen(tipButton->Clicked, [this] {
    constexpr std::int32_t bankTips = 5;
    if (!_taps.Accept()) return;
    gameTipPopup->Initalize(bankTips);
    gameTipPopup->OpenPopup();
  });
  show();
}

void PiggyBankPopupView::show() {
  const PiggyBankPopupViewModel::PiggyBank bank = Model->Shown();
  const bool isFull = PiggyBankPopupViewModel::IsFull(bank);
  imageGrade->Sprite = pictureOf(spriteGrades, bank.Round);
  textCur->SetText(FormatText("<sprite name=gem> +{0:#,0}", bank.Value));
  textMax->SetText(std::to_string(bank.MaxValue));
  textAddValue->SetText(FormatText("<sprite name=gem> {0}", bank.MaxValue));
  gageGem->SetFill(PiggyBankPopupViewModel::Filled(bank));
  const float filled = PiggyBankPopupViewModel::Filled(bank);
  RectTransform& balloon = RectTransform::Of(*rectBallon);
  // Both anchors share one x, so the balloon rides on the end of the gauge: at a fill of 0.5 it
  // stands halfway. The offsets make it 32 wide, centred on that point, and 32 high above the top
  // edge.
  balloon.SetAnchors({filled, 1}, {filled, 1});
  balloon.SetOffsets({-16, 0}, {16, 32});
  objFull->SetActive(isFull);
  objNotFull->SetActive(!isFull);
  buttonBuy->SetInteractable(isFull && !Model->IsBeingEmptied());
  const auto price = IAPController::Instance().TryGetPriceString(PiggyBankPopupViewModel::ShopIndexOf(bank.Round));
  currencyView->SetActive(bool(price));
  if (price) currencyView->SetCashString(*price);
}

// Empties the bank, once the player has read the thanks for the purchase.
Routine PiggyBankPopupView::empty() {
  co_await PinewickPopup::ConfirmPopup::AllRead();
  if (!Model->IsBeingEmptied()) co_return;  // the next one is shown already
  textAddValue->SetActive(true);
  animatorGrades->Play("Purchase");
  // The bank hops as it is emptied.
  imageGrade->Object().SetLocalScale(Vector3::One() * 1.4f);
  ScaleTo(imageGrade->Object(), Vector3::One(), 0.8f).SetEase(Ease::OutBounce);
}

void PiggyBankPopupView::buy() {
  const std::int32_t shopIndex = PiggyBankPopupViewModel::ShopIndexOf(Model->Shown().Round);
  // A bank with index 0 can't be bought. This is tested first, so that such a tap isn't put to
  // _taps at all.
  if (shopIndex == 0 || !_taps.Accept()) return;
  buttonBuy->SetInteractable(false);
  IAPController::Instance().PurchaseProduct(shopIndex);
}

// --- The icon

void PiggyBankPopupRightSideIconElement::OnWake() {
  _model = TheModels().SafeResolve<PiggyBankPopupViewModel>();
  Listen(_model->WhenUpdateUI, &PiggyBankPopupRightSideIconElement::show);
  Listen(button->Clicked, [this] { _model->SetVisible(true); });
}

void PiggyBankPopupRightSideIconElement::show() {
  const PiggyBankPopupViewModel::PiggyBank bank = _model->Shown();
  const bool isFull = PiggyBankPopupViewModel::IsFull(bank);
  imageGrade->Sprite = pictureOf(spriteGrades, bank.Round);
  textGrade->SetText(std::to_string(bank.Round));
  // The fill is mapped onto the stretch between the two gauge values: with 0.1 and 0.9, for
  // example, a half-full bank gives 0.5.
  gageGem->SetFill(gageStartValue + PiggyBankPopupViewModel::Filled(bank) * (gageEndValue - gageStartValue));
  sceneObjectFull->SetActive(isFull);
  textGem->SetActive(isFull || bank.Value > 0);
  textGem->SetText(FormatText("+{0:#,0}", bank.Value));
}
