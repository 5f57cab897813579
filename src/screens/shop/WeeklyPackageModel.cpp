/*
 * Keeps the weekly packages that the player has, and raises WhenChanged when they change and once
 * a second. The list comes whole from the server: Refresh(), a successful purchase and an expired
 * package ask for it, and the answer replaces the old one. A claim just marks the taken days in
 * the kept copy. Each package counts its time from the moment it was received.
 */
#include "screens/shop/WeeklyPackageModel.hpp"

#include <algorithm>

#include "engine/Tasks.hpp"
#include "engine/Time.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "gameclient/NetworkPopups.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/Shop.hpp"
#include "screens/shop/IAPController.hpp"
#include "screens/shop/ShopConfirmPopupViewModel.hpp"
#include "screens/shop/ShopGoods.hpp"
#include "sdk/TextManager.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/lookups/ShopPackageDatas.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/PopupManager.hpp"

using PinewickCommon::ShopCategory;
using namespace PinewickGame;

// --- One that was bought

BoughtWeeklyPackage::BoughtWeeklyPackage(const PinewickCommon::BuyShopWeeklyPackageInfo& info)
    : _info(info), _received(Time::SinceStart()) {}

std::int64_t BoughtWeeklyPackage::passed() const { return std::int64_t(Time::SinceStart() - _received); }

constexpr std::int64_t SecondsOfDay = 24 * 60 * 60;

std::int32_t BoughtWeeklyPackage::ElapsDay() const {
  const std::int64_t sinceMidnight = passed() - _info.MidnightRemainTime;
  // The first midnight adds a day, and each full 24 hours after it one more. With ElapsDay 2 and
  // 3600 seconds to midnight, the result is 2 after 3599 seconds, 3 after 3600 and 4 after 90000.
  return _info.ElapsDay + (sinceMidnight < 0 ? 0 : 1 + std::int32_t(sinceMidnight / SecondsOfDay));
}

std::int64_t BoughtWeeklyPackage::SecondsToMidnight() const {
  const std::int64_t left = _info.MidnightRemainTime - passed();
  // After midnight left is zero or negative, and the remainder keeps its sign. With 3600 seconds
  // sent and 4200 passed, left is -600 and the result 86400 - 600 = 85800. At midnight itself it
  // is a full day.
  return left > 0 ? left : SecondsOfDay + left % SecondsOfDay;
}

// --- All of them

static void tellRefusal(Result result) {
  using Norvik::TextManager;
  const auto& popups = PopupManager::Instance();
  // Just a receipt that failed the check has a text of its own; other results, or a lack of
  // popups, take the common way.
  if (result != Result::ShopReceiptVerifyFailed || !popups) return NetworkPopups::Refused(result);
  popups->ShowConfirmPopUp(GameText("COMMON_NOTICE_POPUP_TITLE"),
                           TextManager::GetString(TextManager::StringTag::VerificationFailed));
}

WeeklyPackageModel::WeeklyPackageModel() {
  _answers += Replies<GetShopWeeklyPackageRes>().Subscribe([this](const auto& reply) {
    // A failed answer leaves the old list as it is.
    if (!reply.IsOk()) return;
    _bought.clear();
    for (const auto& info : Present(reply.Message->BuyList)) _bought.emplace_back(info);
    choose();
    WhenChanged.Raise();
  });
  _answers += Replies<BuyShopWeeklyPackageRes>().Subscribe([](const auto& reply) {
    if (!reply.Message) return;
    if (!reply.IsOk()) return tellRefusal(*reply.Result);
    const auto item = ShopGoods::Find(reply.Message->ShopProductId);
    const bool isForBalls = item && item->Category == ShopCategory::WeekBallPackage;
    if (isForBalls) TheUser().Gem = reply.Message->LastGem;
    // The reply doesn't enter the package into _bought; the new list that is asked for here does.
    ClientNetworkManager::RequestWeeklyPackageReq();
  });
  _answers += Replies<GetRewardShopWeeklyPackageRes>().Subscribe([this](const auto& reply) {
    if (!reply.IsOk()) return;
    for (BoughtWeeklyPackage& package : _bought) {
      // DailyStep holds the days as bits, in the form that Take() adds to the flags.
      if (package.ShopIdx() == reply.Message->ShopProductId) package.Take(reply.Message->DailyStep);
    }
    WhenChanged.Raise();
  });
  // Runs in real time, as the days of a package go on while the game is paused.
  _answers += Every(
      1, [this] { tick(); }, Span::Real);
}

void WeeklyPackageModel::Refresh() {
  // Empties the places, so that the next answer chooses them anew.
  Shown = {};
  ClientNetworkManager::RequestWeeklyPackageReq();
}

// Begins at the first package that the player has. As long as he has none, each answer leads back to the first of all.
void WeeklyPackageModel::choose() {
  for (std::size_t i = 0; i < Kinds.size(); ++i) {
    const auto all = ShopGoods::OnSale(Kinds[i]);
    const auto own = std::ranges::find_if(all, [this](const auto& one) { return Bought(one->Index()); });
    if (own == all.end()) {
      Shown[i] = 0;
    } else if (!Shown[i]) {
      // Fills just an empty place, so a package that the player has turned to stays when a new
      // list comes. A stored 0 counts as filled too.
      Shown[i] = std::size_t(own - all.begin());
    }
  }
}

void WeeklyPackageModel::tick() {
  // The expired packages are erased before the request, so the same one doesn't ask again each
  // second while the answer is due.
  if (std::erase_if(_bought, [](const auto& package) { return package.SecondsLeft() < 0; }) > 0) {
    ClientNetworkManager::RequestWeeklyPackageReq();
  }
  WhenChanged.Raise();
}

Rows<golf::TbPackageSubscription> WeeklyPackageModel::DaysOf(const ShopData& product) {
  const auto subscriptions = TheTables().PackageSubscriptionEx();
  const auto* days = subscriptions ? subscriptions->GetPackageSubscriptionDataList(product.Index()) : nullptr;
  // A product without days, or a missing table, gives an empty list, so callers needn't check for
  // null.
  return days ? *days : Rows<golf::TbPackageSubscription>();
}

const BoughtWeeklyPackage* WeeklyPackageModel::Bought(std::int32_t shopIndex) const {
  const auto found = std::ranges::find(_bought, shopIndex, &BoughtWeeklyPackage::ShopIdx);
  // Points into _bought. Don't keep it beyond the current call: a new list or an expired package
  // makes it invalid.
  return found == _bought.end() ? nullptr : &*found;
}

std::int32_t WeeklyPackageModel::Claimable(const ShopData& product) const {
  const BoughtWeeklyPackage* package = Bought(product.Index());
  const auto days = DaysOf(product);
  return package
             ? std::int32_t(std::ranges::count_if(
                   days,
                   [&](const auto& row) { return package->IsOpen(row->DayCount) && !package->IsTaken(row->DayCount); }))
             : 0;
}

std::int32_t WeeklyPackageModel::Claimable(ShopCategory kind) const {
  std::int32_t all = 0;
  for (const auto& product : ShopGoods::OnSale(kind)) all += Claimable(*product);
  return all;
}

// Buys a package, unless the player has it already: he would pay and get nothing.
void WeeklyPackageModel::Buy(const ShopData& product) {
  if (Bought(product.Index())) return;
  // Real money goes through the store and returns here, before the check of the player's own
  // currency.
  if (product.PriceType == PriceType::Cash) return IAPController::Instance().PurchaseProduct(product.Index());
  const auto leave = [this] { SetVisible(false); };
  if (!ShopConfirmPopupViewModel::CheckCurrency(product.PriceType, product.PriceValue(), leave)) return;
  ClientNetworkManager::RequestGemPackageBuyReq(product.Index());
}

void WeeklyPackageModel::Claim(const ShopData& product, std::int32_t day) {
  // The day goes out as a bit: day 3 is sent as 1 << 3 = 8.
  ClientNetworkManager::RequestGetRewardShopWeeklyGemPackageReq(product.Index(), 1 << day);
}
