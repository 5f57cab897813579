/*
 * Draws two popups about balls: one with the details and packages of a kind, and one for a single
 * ball that is for sale or a reward. Both draw once when they wake and again at each signal of
 * their model. A tap on a package goes on to the general confirm popup.
 */
#include "screens/shop/ShopBallPopups.hpp"

#include "engine/ComponentKind.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/shop/ShopConfirmPopupViewModel.hpp"
#include "screens/shop/ShopGoods.hpp"
#include "tables/lookups/ShopDatas.hpp"

COMPONENT(ShopBallPackages)
COMPONENT(ShopBallPopupView, "Popup/ShopBallPopup")
COMPONENT(ShopBallPopupViewLink)
HOME_POPUP(ShopBallPopupViewLink)
COMPONENT(ShopBallConfirmPopupView, "Popup/ShopBallConfirmPopup")
COMPONENT(ShopBallConfirmPopupViewLink)
HOME_POPUP(ShopBallConfirmPopupViewLink)

void ShopBallPopupView::OnAwake() {
  const auto close = [this] { Model->SetVisible(false); };
  ShowWithModel(Object());
  Listen(closeButton->Clicked, close);
  backButton->RegisterBackButtonEvent(close);
  Listen(Model->WhenSetData, &ShopBallPopupView::show);
  // The model may have got its ball before this view woke and listened, so the first drawing can't
  // wait for the signal.
  show();
}

void ShopBallPopupView::show() {
  titleText->SetText(ShopGoods::Name({REWARD_TYPE::BALL, Model->BallIndex, 0}));
  details->Show(Model->BallIndex, 0);
  packages->Show(Model->BallIndex);
}

void ShopBallPackages::Show(std::int32_t ballIndex) {
  const auto all = ShopBallPopupViewModel::ShopItems();
  const Rows<ShopData>* found = all.Find(ballIndex);
  // A ball with no packages on sale gives an empty list, and so no cards, instead of an error.
  const Rows<ShopData> items = found ? *found : Rows<ShopData>();
  const auto& shown = cards(items.size());
  for (std::size_t i = 0; i < items.size(); ++i) {
    // Of can't be empty here, because ShopItems has left out packages without goods.
    shown[i]->SetItem(items[i]->TbShop, ShopGoods::Of(*items[i]).front());
    shown[i]->itemNameText->SetTerm(items[i]->ItemName.OrEmpty());  // the kind of ball stands above the packages
  }
}

void ShopBallPackages::whenClicked(const ShopItemView& card) {
  // Only the shop index is passed on, so the confirm popup looks up the item for itself.
  TheModels().SafeResolve<ShopConfirmPopupViewModel>()->SetItem(card.TbShop()->ShopIdX);
}

void ShopBallConfirmPopupView::OnAwake() {
  Listen(Model->WhenSet, &ShopBallConfirmPopupView::show);
  buttons->Follow(Model, *this);
  show();
}

void ShopBallConfirmPopupView::show() {
  titleText->SetText(ShopGoods::Name(Model->Reward));
  // A reward with an amount of 5 reads "x 5" here; with 0 the text is hidden.
  details->Show(Model->Reward.Index, Model->Reward.Amount);
  // The row is null after SetRewardForView, which hides the count. It is set on each drawing
  // because the same view serves both uses.
  details->remainText->SetActive(bool(Model->tbShop));  // the number of balls he has matters to a player who buys
}
