#include "screens/shop/ShopConfirmPopupView.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "foundation/RewardTypeExtention.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/shop/ShopGoods.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/lookups/ShopPackageDatas.hpp"
#include "tables/lookups/tblStringEx.hpp"

COMPONENT(ShopItemConfimPopupView)
COMPONENT(ShopConfirmPopupView, "Popup/ShopConfirmPopup")
COMPONENT(ShopConfirmPopupViewLink)
HOME_POPUP(ShopConfirmPopupViewLink)

using PinewickCommon::ShopCategory;

void ShopItemConfimPopupView::SetItem(const Reward& reward, bool withName) {
  SetActive(true);
  iconImage->Sprite = ShopGoods::Picture(reward);
  nameText->SetActive(withName);
  nameText->SetText(ShopGoods::Name(reward));
  amountText->SetText(ShopGoods::Amount(reward));
}

void ShopConfirmPopupView::OnAwake() {
  Listen(Model->VisibleProperty(), [this](bool visible) {
    SetActive(visible);
    buyButton->SetInteractable(visible);
    closeButton->SetInteractable(visible);
  });
  Listen(Model->WhenSet, &ShopConfirmPopupView::show);
  Listen(closeButton->Clicked, [this] { Model->SetVisible(false); });
  Listen(buyButton->Clicked, [this] {
    buyButton->SetInteractable(false);
    closeButton->SetInteractable(false);
    Model->OnClickBuyButton();
  });
  show();
}

void ShopConfirmPopupView::show() {
  if (!Model->ShopData) return;
  const std::vector<Reward> goods = showExtras();
  const bool isOne = goods.size() == 1;
  for (std::size_t i = 0; i < items.size(); ++i) {
    i < goods.size() ? items[i]->SetItem(goods[i], !isOne) : items[i]->SetActive(false);
  }
  const std::string& term = Model->ShopData->ItemName.OrEmpty();
  const auto hasName = [](REWARD_TYPE type) {
    return type == REWARD_TYPE::CLUB || type == REWARD_TYPE::BALL || IsChest(type);
  };
  const bool isGoods = isOne && (term.empty() || hasName(goods[0].Type));
  titleText->SetText(isGoods ? ShopGoods::Name(goods[0]) : ShopGoods::RemoveWordWrap(tblStringEx::GetText(term)));
  buyButton->Show(*Model->tbShop);
}

// The texts that only some offers have. Answers the goods that are left to be shown as pictures.
std::vector<Reward> ShopConfirmPopupView::showExtras() const {
  enum SubCategory { OnePlusOne = 1, OnePlusPercent = 2 };
  std::vector<Reward> goods = Model->Goods;
  const ShopData& item = *Model->ShopData;
  const bool isSubscription = item.Category == ShopCategory::MonthlyPackage;
  const bool hasBonus = item.Category == ShopCategory::Gem && goods.size() > 1 &&
                        (item.SubCategory() == OnePlusOne || item.SubCategory() == OnePlusPercent);
  bonusText->SetActive(hasBonus);
  for (const auto& text : {instantGemText, dailyGemText, totalGemText}) text->SetActive(isSubscription);
  if (hasBonus) {
    const Reward bonus = goods.front();
    bonusText->SetText(FormatText("+{0} {1:n0}", tblStringEx::GetText("COMMON_BONUS"), bonus.Amount));
    return {goods[item.SubCategory() == OnePlusOne ? 0 : 1]};
  }
  const auto subscriptions = TableManager::Instance().PackageSubscriptionEx();
  if (!isSubscription || !subscriptions) return goods;
  const auto gems = subscriptions->GetRewardByGoodsIdx(item.GoodsIndex());
  const auto tell = [](const Ref<Label>& label, const char* key, std::int32_t count) {
    label->SetText(FormatText(tblStringEx::GetText(key), count));
  };
  tell(instantGemText, "SHOP_SUBSCRIPTION_NOW", gems.Instant);
  tell(dailyGemText, "SHOP_SUBSCRIPTION_DAILY", gems.FirstDay);
  tell(totalGemText, "SHOP_SUBSCRIPTION_TOTAL", gems.Total);
  return goods;
}
