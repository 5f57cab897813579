/*
 * Fills a card of the shop from a row and a reward, or turns it into a locked place. SetItem
 * stores both before anything else, as the helpers for name and club read them from the members. A
 * card can be used again, so SetItem and SetLock each set anew which parts are visible. A change
 * of the inventory refreshes only the parts about the club.
 */
#include "screens/shop/ShopItemView.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/UiEffect.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "protocol/common/Items.hpp"
#include "screens/bag/BagViewModel.hpp"
#include "screens/shop/ShopChestGroupView.hpp"
#include "screens/shop/ShopGoods.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Chests.hpp"
#include "tables/rows/Shop.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(ShopItemView, "Shop/Item")

using PinewickCommon::ShopCategory;

void ShopItemView::OnWake() {
  Listen(TheNetwork().WhenInvenChanged, [this](const auto& inventory) {
    // Goods with index 0 are passed over. The comparison is by index alone, so goods of another
    // type can match too; showClub checks the type itself and then just hides the club's parts.
    const bool hasCome = _item.Index != 0 && std::ranges::any_of(Present(inventory), [this](const auto& item) {
                           return item.ItemIdx == _item.Index;
                         });
    if (hasCome) showClub();
  });
}

void ShopItemView::showGoods(bool show) {
  countText->SetActive(show);
  buyButton->SetActive(show);
  lockText->SetActive(!show);
}

void ShopItemView::SetItem(Ptr<golf::TbShop> row, const Reward& reward) {
  _row = std::move(row);
  _item = reward;
  SetActive(true);
  showGoods(true);
  showName();
  showClub();
  ground->Sprite = ShopGoods::CardOf(*_row, reward);
  icon->Sprite = ShopGoods::Icon(reward);
  countText->SetText(ShopGoods::Amount(reward));
  const auto chest = ShopChestGroupView::TryGetTbChest(_row->ShopIdX, true);
  ShowBonus(chest ? ShopChestGroupView::BonusText(*chest) : "");
  buyButton->ShowOnCard(*_row);
  // Undoes the sold-out look of an earlier item and sets the red dot for the new row. A card that
  // is to be gray needs SetGray(true) after SetItem.
  SetGray(false);
}

void ShopItemView::showClub() {
  const auto club =
      _item.Type == REWARD_TYPE::CLUB ? TheModels().SafeResolve<BagViewModel>()->TryGetValue(_item.Index) : nullptr;
  // Both limits count: no cards at level 1 is new, but no cards at level 2 is not.
  const bool isNew = club && club->Count() < 1 && club->Level() < 2;
  newText->SetActive(isNew);
  levelText->SetActive(club && !isNew);
  cardsGauge->SetActive(club && !isNew);
  if (!club) return;
  levelText->SetText(FormatText(GameText("SHOP_OWN_LEVEL"), club->Level().Get()));
  // The top level has no next one to count towards, so the gauge is shown full.
  cardsGauge->SetFill(club->IsMaxLevel() ? 1 : club->Progress().Get());
  cardsText->SetText(club->IsMaxLevel() ? GameText("CLUB_MAX_LEVEL") : club->CountString());
}

// Shows the name. Amounts of money have names of their own in the shop, and a deal also tells its kind, as it may be
// anything.
void ShopItemView::showName() {
  const ShopCategory category{_row->CategoryIdX};
  const bool isMoney = category == ShopCategory::Gem || category == ShopCategory::Gold;
  const std::string kind = category == ShopCategory::SpecialDeal ? ShopGoods::Kind(_item) : "";
  const std::string& term = _row->ItemName.OrEmpty();
  packageNameText->SetActive(!kind.empty());
  packageNameText->SetText(kind);
  itemNameText->SetText(isMoney && !term.empty() ? GameText(term) : ShopGoods::Name(_item));
}

void ShopItemView::ShowBonus(const std::string& text) {
  bonusText->SetActive(!text.empty());
  bonusText->SetText(text);
}

void ShopItemView::SetLock(std::size_t place, std::int32_t tour) {
  SetActive(true);
  // Must come before the red dot is hidden below: SetGray sets the dot from _row, which may still
  // hold a free item that was shown here before.
  SetGray(false);
  showGoods(false);
  newText->SetActive(false);
  levelText->SetActive(false);
  cardsGauge->SetActive(false);
  packageNameText->SetActive(false);
  freeChestRedDot->SetActive(false);
  ShowBonus("");
  ground->Sprite = {"card"};
  itemNameText->SetTerm("SHOP_SLOT_LOCKED");
  // The number goes into the text as it is given, so callers have to count places from 1 if the
  // text should.
  itemNameText->SetParameter("0", std::int32_t(place));
  icon->Sprite = {"lock"};
  lockText->SetText(FormatText(GameText("SHOP_SLOT_UNLOCK"), tour));
}

void ShopItemView::SetGray(bool gray) {
  // _row is null until the first SetItem, so a card that has only been locked counts as not free.
  const bool isFree = _row && PriceButton::IsFreeOnCard(*_row);
  buyButton->SetInteractable(!gray);
  for (const Ref<UiEffect>& effect : Object().All<UiEffect>(true)) effect->SetEnabled(gray);
  freeChestRedDot->SetActive(isFree && !gray);
  // Only hides the mark. SetGray(false) doesn't bring it back; showClub does.
  if (gray) newText->SetActive(false);
}
