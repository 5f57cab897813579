/*
 * Ties the two buttons and the back button of a selling popup to one model. Taps go to the model,
 * and its visibility decides in turn whether the popup is seen and its buttons answer.
 */
#include "screens/shop/ShopPopupButtons.hpp"

#include "engine/ComponentKind.hpp"

COMPONENT(ShopPopupButtons)

void ShopPopupButtons::enable(bool on) {
  buyButton->SetInteractable(on);
  closeButton->SetInteractable(on);
}

void ShopPopupButtons::Follow(const Ptr<ShopBuyModel>& model, Component& popup) {
  const auto close = [model] { model->SetVisible(false); };
  const auto showPrice = [this, model] {
    buyButton->SetActive(bool(model->tbShop));
    if (model->tbShop) buyButton->Show(*model->tbShop);
  };
  Listen(model->VisibleProperty(), [this, popup = Ref(popup)](bool visible) {
    enable(visible);
    if (popup) popup->SetActive(visible);
  });
  Listen(model->WhenSet, showPrice);
  Listen(closeButton->Clicked, close);
  Listen(buyButton->Clicked, [this, model] {
    model->OnClickBuyButton();
    // The model may still be open, hidden or closing after the buy call, so its state is read
    // afresh.
    enable(model->Visible() && !model->IsClosing());
  });
  backButton->RegisterBackButtonEvent(close);
  showPrice();
}
