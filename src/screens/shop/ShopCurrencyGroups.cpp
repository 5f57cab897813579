#include "screens/shop/ShopCurrencyGroups.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "foundation/CommonExtention.hpp"
#include "screens/shop/IAPController.hpp"
#include "screens/shop/ShopConfirmPopupViewModel.hpp"
#include "screens/shop/ShopGoods.hpp"
#include "screens/shop/ShopTourDealGroupViewModel.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(ShopGemGroupView, "Shop/Gems")
COMPONENT(ShopGoldGroupView, "Shop/Gold")

using PinewickCommon::ShopCategory;

namespace {

// What twice as much would cost, in the store's own money and way of writing: "$1.98", "1,98 €".
std::string twice(const Norvik::IAPProduct& product) {
  const std::size_t comma = product.price.rfind(',');
  const std::size_t end = product.price.find_first_not_of("0123456789", comma + 1);
  const std::size_t decimals = std::min(end, product.price.size()) - comma - 1;
  const bool isDecimalComma = comma != product.price.npos && decimals < 3;
  // Without a number from the store, the text would be read as a hundred times as much.
  if (isDecimalComma && product.priceOnly <= 0) return "";
  std::string symbol = product.price;
  std::erase_if(symbol, [](char c) { return std::string_view("0123456789., ").find(c) != std::string_view::npos; });
  const double price =
      product.priceOnly > 0 ? product.priceOnly : ToDecimalFromStringDecimalOrMoneyFormattedDecimal(product.price);
  if (symbol.empty() || price <= 0) return "";
  std::string amount = FormatText("{0:0.##}", price * 2);
  // The price keeps the store's way of writing, whatever the game's language.
  std::ranges::replace(amount, isDecimalComma ? '.' : ',', isDecimalComma ? ',' : '.');
  const bool isLast = product.price.find_first_of("0123456789") == 0;  // as in "0.99 €"
  return isLast ? amount + " " + symbol : symbol + amount;
}

bool isOffer(const ShopData& item) { return item.SubCategory() == 1 || item.SubCategory() == 2; }

// Whether the player may have an offer once more, as the server has said.
bool isOpen(const ShopData& item) {
  const auto deals = TheModels().SafeResolve<ShopTourDealGroupViewModel>();
  const PinewickGame::ShopPackageDeal* deal = deals->FindPackageDeal(item.Index());
  return deal && deal->PurchaseCount < item.PurchseCountMax();
}

}  // namespace

void ShopGemGroupView::OnWake() {
  Listen(TheModels().SafeResolve<ShopTourDealGroupViewModel>()->WhenShopDatasChanged, [this](int) {
    Rows<ShopData> items = itemsOf(ShopCategory::Gem);
    std::erase_if(items, [](const auto& item) { return isOffer(*item) && !isOpen(*item); });
    std::ranges::stable_partition(items, [](const auto& item) { return isOffer(*item); });
    show(IAPController::Instance().IsInitialized() ? items : Rows<ShopData>());
  });
}

void ShopGoldGroupView::OnWake() { show(itemsOf(ShopCategory::Gold)); }

// Shows the items. The package of an offer has the bonus in the first place, before the gems.
void ShopGemGroupView::show(Rows<ShopData> items) {
  std::erase_if(items, [](const auto& item) { return ShopGoods::Of(*item).empty(); });
  const auto& shown = cards(items.size());
  for (std::size_t i = 0; i < items.size(); ++i) {
    const std::vector<Reward> goods = ShopGoods::Of(*items[i]);
    shown[i]->SetItem(items[i]->TbShop, goods.back());
    if (goods.size() < 2) continue;
    std::string bonus = ShopGoods::Bonus(goods.front());
    const Norvik::IAPProduct* product = IAPController::Instance().ProductOf(items[i]->Index());
    const std::string worth = product && items[i]->SubCategory() == 1 ? twice(*product) : "";
    if (!worth.empty()) bonus += "\n" + FormatText(GameText("SHOP_OFFER_WORTH"), worth);
    shown[i]->ShowBonus(bonus);
  }
}

void ShopGemGroupView::whenClicked(const ShopItemView& card) {
  const std::int32_t shopIndex = card.TbShop()->ShopIdX;
  const auto popup = TheModels().SafeResolve<ShopConfirmPopupViewModel>();
  if (!popup->SetItem(shopIndex)) IAPController::Instance().PurchaseProduct(shopIndex);
}
