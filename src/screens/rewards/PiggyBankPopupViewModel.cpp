/*
 * Puts the next bank in the player's data as soon as a purchase is answered, yet goes on showing
 * the full bank just sold for as long as _bought holds it. The end of the emptying show drops that
 * copy through BoughtBankIsShown(), and so does any update of the user data. State is set before
 * the signals go out, so a listener can read Shown() at once.
 */
#include "screens/rewards/PiggyBankPopupViewModel.hpp"

#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/ShopPurchase.hpp"
#include "screens/shop/ShopGoods.hpp"
#include "serialization/Union.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/Rewards.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/rows/Chests.hpp"
#include "ui/SceneParts.hpp"

HOME_MODEL(PiggyBankPopupViewModel)

namespace {

bool isBank(const Ptr<ShopData>& item) { return item && item->Category == PinewickCommon::ShopCategory::PiggyBank; }

// The full bank that a shop item sells.
Maybe<PinewickCommon::PiggyBank> fullBankOf(std::int32_t shopIndex) {
  const auto banks = TheTables().PiggyBankDatas();
  for (const auto& [grade, bank] : banks ? *banks : Table<golf::TbPiggyBank>()) {
    if (bank->PiggyShopId != shopIndex) continue;
    // The same count goes in twice, as content and as limit: a bank of 500 gems becomes 500 of
    // 500, so IsFull() holds for it.
    return PinewickCommon::PiggyBank{std::int16_t(bank->IdX), bank->PiggyGemCount, bank->PiggyGemCount};
  }
  return std::nullopt;
}

// An absent record and one that can't be decoded both give none, and the reply handler then leaves
// the player's bank as it was.
Maybe<PinewickCommon::PiggyBank> bankIn(const Maybe<Bytes>& record) {
  if (!record) return std::nullopt;
  try {
    return Decode<PinewickCommon::PiggyBank>(*record);
  } catch (const std::exception&) {
    return std::nullopt;
  }
}

}  // namespace

PiggyBankPopupViewModel::PiggyBankPopupViewModel() {
  PersonalUserData& user = TheUser();
  _subscriptions += user.WhenUpdateUserData.Subscribe([this] { BoughtBankIsShown(); });
  _subscriptions += Replies<PinewickGame::ShopProductBuyRes>().Subscribe([this, &user](const auto& reply) {
    if (!reply.IsOk() || !isBank(ShopGoods::Find(reply.Message->ShopIdx))) return;
    const Maybe<PiggyBank> next = bankIn(reply.Message->AdditionalInfo);
    if (!next) return;
    // The sold bank is kept only while the popup is on show. Otherwise nothing would play the
    // emptying show, and Shown() would stay on the old bank until the next update of the user
    // data.
    if (Visible()) _bought = fullBankOf(reply.Message->ShopIdx);
    user.PiggyBank = next;
    WhenUpdateUI.Raise();
    if (_bought) WhenBankBought.Raise();
  });
}
PiggyBankPopupViewModel::~PiggyBankPopupViewModel() = default;

PiggyBankPopupViewModel::PiggyBank PiggyBankPopupViewModel::Shown() const {
  return _bought ? *_bought : TheUser().PiggyBank.OrEmpty();
}

void PiggyBankPopupViewModel::BoughtBankIsShown() {
  _bought.Reset();
  WhenUpdateUI.Raise();
}

std::int32_t PiggyBankPopupViewModel::ShopIndexOf(std::int32_t grade) {
  const auto bank = TheTables().PiggyBankDatas.Find(grade);
  const auto item = bank ? TbPiggyBankEx::GetShopData(*bank) : nullptr;
  return isBank(item) ? item->Index() : 0;
}
