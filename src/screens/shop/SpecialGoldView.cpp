/*
 * Fills the popup of the gold offer each time its model becomes visible. The item and its row come
 * from the model, the tour is looked up by the number that the item carries, and the buy button is
 * given the same row as the texts.
 */
#include "screens/shop/SpecialGoldView.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "foundation/RewardTypeExtention.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/PriceType.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/shop/ShopGoods.hpp"
#include "screens/shop/SpecialGoldRecord.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Balance.hpp"
#include "tables/rows/Tours.hpp"

COMPONENT(SpecialGoldView, "Popup/SpecialGoldPopup")
COMPONENT(SpecialGoldViewLink)
HOME_POPUP(SpecialGoldViewLink)

void SpecialGoldView::OnAwake() {
  buttons->Follow(Model, *this);
  Listen(Model->VisibleProperty(), [this](bool visible) {
    if (visible) show();
  });
}

void SpecialGoldView::show() {
  // Kept before the checks below, so the mark is set even if the popup closes again at once.
  SpecialGoldRecord::KeepPopup();
  const auto tour = Model->ShopData ? TheTables().TourDatas.Find(Model->ShopData->DisplayUnlockTour()) : nullptr;
  const std::vector<Reward> goods = tour ? ShopGoods::Of(*Model->ShopData) : std::vector<Reward>();
  // An empty list stands for a missing item, an unknown tour or an item without goods. Past this
  // line both the item and the tour are there, so they are used unchecked.
  if (goods.empty()) return Model->SetVisible(false);
  const golf::TbShop& row = *Model->tbShop;
  const auto gold = std::ranges::find_if(goods, [](const Reward& reward) { return IsGold(reward.Type); });
  const auto& pictures = CommonResourceContainer::Instance();
  titleText->SetTerm(row.ItemName.OrEmpty());
  tourImage->Sprite = pictures ? pictures->GetTourImageByIdx(tour->TourNo) : Sprite();
  tourText->SetTerm(tour->TourNameEn.OrEmpty());
  goldAmountText->SetText("<sprite name=coin> " + (gold == goods.end() ? "0" : ShopGoods::Amount(*gold)));
  // Decides the sprite beside the old price: a coin for gold, a gem for any other currency.
  const bool costsGold = PinewickGame::PriceType(row.PriceType) == PinewickGame::PriceType::Gold;
  const std::string before = FormatText("<sprite name={0}> {1:n0}", costsGold ? "coin" : "gem", row.OriginalPriceValue);
  discountText->SetText(FormatText(GameText("SPECIAL_GOLD_DISCOUNT"), row.DiscountRate, before));
  buyLimitText->SetTerm("SPECIAL_GOLD_LIMIT");
  buyLimitText->SetParameter("0", TheTables().Balance()->SPECIAL_GOLD_BUY_RESET_TIME);
  buttons->buyButton->Show(row);
}
