/*
 * Shows one club with its abilities and offers to compare it with the club of the same type in the
 * bag. club() finds the club anew for show() and for compare(), so both follow the model and the
 * bag as they are at that moment. The view redraws when the model is set and when the player's
 * golf bag changes.
 */
#include "screens/shop/ShopClubConfirmPopupView.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/RectTransform.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Shop.hpp"
#include "screens/bag/BagViewController.hpp"
#include "screens/bag/BagViewModel.hpp"
#include "screens/bag/EquipModel.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/rewards/OpenBoxRewardItemsView.hpp"
#include "screens/shop/ShopGoods.hpp"
#include "ui/SceneParts.hpp"

COMPONENT(ShopClubConfirmPopupView, "Popup/ShopClubConfirmPopup")
COMPONENT(ShopClubConfirmPopupViewLink)
HOME_POPUP(ShopClubConfirmPopupViewLink)
HOME_MODEL(ShopClubConfirmPopupViewModel)

void ShopClubConfirmPopupView::OnAwake() {
  Listen(Model->WhenSet, &ShopClubConfirmPopupView::show);
  Listen(compareButton->Clicked, &ShopClubConfirmPopupView::compare);
  Listen(TheNetwork().WhenSetGolfBagClub, [this](const auto&) { show(); });
  Listen(Replies<PinewickGame::ShopSpecialDealBuyRes>(), [](const auto& reply) {
    // A refused purchase brings no club, so the tutorial is left alone. The item may be absent
    // from a good reply too, hence OrEmpty.
    if (!reply.IsOk()) return;
    const auto& item = reply.Message->SpecialDealItem.OrEmpty();
    if (item.ItemType == Number(REWARD_TYPE::CLUB)) OpenBoxRewardItemsView::CheckBagMoveTutorial();
  });
  buttons->Follow(Model, *this);
  show();
}

// The club to be shown: the player's own one, or one at the given level.
Ptr<ItemClub> ShopClubConfirmPopupView::club() const {
  const std::int32_t index = Model->Reward.Index;
  // -1 marks the player's own club, looked up in the bag by its index. Any other level builds a
  // club just for display, with the fittings that came with it.
  if (Model->OtherTargetLevel == -1) {
    return TheModels().SafeResolve<BagViewModel>()->TryGetValue(index);
  }
  const auto& options = Model->FittingOptions;
  return ItemClub::ShownOnly(index, Model->OtherTargetLevel,
                             std::vector<Maybe<PinewickCommon::ClubFittingOption>>(options.begin(), options.end()));
}

std::int32_t ShopClubConfirmPopupView::equippedClub(const ItemClub& shown) const {
  ViewModelContainer& models = TheModels();
  const auto type = shown.ClubEx().ClubType;
  const std::int64_t* uid = models.SafeResolve<EquipModel>()->CurrentEquipClubUids().Find(type);
  // Two steps can fail: no uid for this type, or a uid that the bag doesn't know. Both end in 0,
  // which show() takes as nothing to compare with.
  const auto equipped = uid ? models.SafeResolve<BagViewModel>()->TryGetValueByUid(type, *uid) : nullptr;
  return equipped ? equipped->Index() : 0;
}

void ShopClubConfirmPopupView::show() {
  const Ptr<ItemClub> shown = club();
  // A club that can't be found closes the popup, so the lines below can rely on having one.
  if (!shown) return Model->SetVisible(false);
  titleText->SetTerm(Model->tbShop ? "SHOP_CLUB_BUY_POPUP_TITLE" : "GAME_TIP_TITLE_00");
  imple->SetInfo(shown);
  imple->abilities->SetModel(*shown, 0);  // what the next level would bring is told where that is paid
  constexpr float side = 20, above = 68, price = 80;
  // With a shop row 80 units stay free for the price; without one the margin is 20, as at the
  // sides.
  RectTransform::Of(*imple).SetOffsets({side, Model->tbShop ? price : side}, {-side, -above});
  // The abilities begin where the card above them ends, which is higher up when there is no way to a fitting.
  Layout::Place(*imple->abilities->Object().Parent(), imple->fittingButton->IsActive()
                                                          ? "fill 0 388 0 0 | fill 430 0 0 0"
                                                          : "fill 0 316 0 0 | fill 430 0 0 0");
  amountText->SetText(ShopGoods::Amount(Model->Reward));
  const std::int32_t equipped = equippedClub(*shown);
  // A club at a given level can be compared even with no club equipped. The player's own club
  // needs a different one in the bag: with 7 equipped, club 12 shows the button and club 7 hides
  // it.
  compareButton->SetActive(Model->OtherTargetLevel != -1 || (equipped != 0 && equipped != shown->Index()));
}

void ShopClubConfirmPopupView::compare() {
  // The club may have gone since the popup was drawn, so it is looked up and tested again.
  const Ptr<ItemClub> shown = club();
  if (!shown) return;
  BagViewController::Instance().Popup(equippedClub(*shown), shown->UID, shown->Index(), Model->OtherTargetLevel,
                                      shown->clubFittingOptions);
}
