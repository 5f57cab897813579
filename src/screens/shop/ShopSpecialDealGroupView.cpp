/*
 * Draws the special deals as cards, one for each place that the table knows. The signals of the
 * model drive it: a new set of deals redraws the cards and turns them over, a change to one deal
 * only redraws them, and the countdown only rewrites the timer. Taps go back to the model, which
 * opens a popup or asks for other deals.
 */
#include "screens/shop/ShopSpecialDealGroupView.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "screens/rewards/BoxViewModel.hpp"
#include "screens/shop/ShopSpecialDealGroupViewModel.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(ShopSpecialDealGroupView, "Shop/SpecialDeals")

using PinewickCommon::ShopCategory;
using PinewickGame::ShopSpecialDealItem;

void ShopSpecialDealGroupView::OnWake() {
  _model = TheModels().SafeResolve<ShopSpecialDealGroupViewModel>();
  Listen(_model->WhenReceiveSpecialDealInfo, [this] {
    show();
    deal();
  });
  Listen(_model->WhenUpdateShopSpecialDealItem, &ShopSpecialDealGroupView::show);
  Listen(_model->WhenResetTimeChanged, [this](std::int32_t seconds) {
    const std::string left = BoxViewModel::TimeToString(seconds, 2);
    timerText->SetText(FormatText(GameText("SHOP_RESET_IN_FORMAT"), left));
  });
  Listen(buyOthersButton->Clicked, [this] { _model->ResetReq(); });
  // The deals may have come before this view listened, so it draws once without waiting for a
  // signal.
  show();
}

// The shop row of a deal, with the price for this player: the table has others.
static Ptr<golf::TbShop> rowOf(const ShopSpecialDealItem& item) {
  const auto row = Ptr<golf::TbShop>::Make();
  row->ShopIdX = item.ShopIdx;
  row->CategoryIdX = Number(ShopCategory::SpecialDeal);
  row->PriceType = row->DisplayPriceType = Number(item.PriceType);
  row->PriceValue = row->DisplayPriceValue = float(item.PriceValue);
  return row;
}

void ShopSpecialDealGroupView::show() {
  if (!_model->SpecialDealInfo) return void(cards(0));
  // The button takes its price from a shop row, so one is made up here with just the gem price.
  golf::TbShop reset;
  reset.PriceType = Number(PinewickGame::PriceType::Gem);
  reset.PriceValue = float(_model->ResetGemCost());
  buyOthersButton->Show(reset);

  const std::vector<ShopSpecialDealItem> deals = Present(_model->SpecialDealInfo->Items);
  const Rows<ShopData> places = itemsOf(ShopCategory::SpecialDeal);
  const std::int32_t tour = TheUser().GetMaxUnLockTour();
  const auto& shown = cards(places.size());
  for (std::size_t i = 0; i < places.size(); ++i) {
    const std::int32_t opensWith = places[i]->DisplayUnlockTour();
    // Deals and places are matched by position. With four places, three deals and tour 5 reached,
    // a third place that opens with tour 6 is locked although it has a deal, and the fourth is
    // locked because it has none.
    if (i >= deals.size() || tour < opensWith) {
      shown[i]->SetLock(i + 1, opensWith);
      continue;
    }
    const ShopSpecialDealItem& deal = deals[i];
    shown[i]->SetItem(rowOf(deal), {REWARD_TYPE(deal.ItemType), deal.ItemIdx, deal.ItemCount});
    shown[i]->SetGray(deal.RemainPurchases < 1);
  }
}

// Turns the cards over, one after the other.
void ShopSpecialDealGroupView::deal() {
  constexpr float turn = 0.25f, pause = 0.05f;
  // Ends the tweens of the last deal first, or two of them could drive the scale of one card.
  for (Tween& last : _dealing) last.Complete();
  _dealing.clear();
  for (const Ref<ShopItemView>& card : Object().All<ShopItemView>()) {
    card->Object().SetLocalScale({0.01f, 1, 1});
    // The delay grows with the tweens made so far: 0 s for the first card, 0.05 s for the second,
    // 0.1 s for the third. As a turn takes 0.25 s, neighbours overlap.
    _dealing.push_back(
        ScaleTo(card->Object(), Vector3::One(), turn).SetDelay(pause * float(_dealing.size())).SetEase(Ease::OutBack));
  }
}

void ShopSpecialDealGroupView::whenClicked(const ShopItemView& card) {
  if (_taps.Accept()) _model->OnItemClick(card.TbShop(), card.Item());
}
