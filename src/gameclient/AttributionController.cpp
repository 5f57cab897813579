/*
 * Reports purchases and milestones to the attribution service. Init names the player and starts
 * the service; SubscribeNetworkManager listens for the answers to purchases. From an accepted
 * answer the path leads through the shop tables, which tell whether real money was paid, to the
 * store, which supplies price and currency. Milestones are sent directly, after checks that keep
 * out what isn't progress.
 */
#include "gameclient/AttributionController.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Text.hpp"
#include "foundation/EncryptedPrefEx.hpp"
#include "foundation/LogOut.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "foundation/config/ProjectSettings.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/MatchHost.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "protocol/PriceType.hpp"
#include "protocol/game/PremiumPass.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/Shop.hpp"
#include "protocol/game/ShopPurchase.hpp"
#include "sdk/Attribution.hpp"
#include "sdk/IAP.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/rows/Shop.hpp"

COMPONENT(AttributionController)

using PinewickGame::Result;

namespace {

constexpr std::int32_t TutorialTour = 98;
constexpr std::int32_t MostTrophiesOfABeginner = 10;

void sendMilestone(const std::string& name) { Host<Attribution>().Send(name, {{"af_success", "yes"}}); }

// The store's name for the goods of a shop index; empty when it doesn't sell them.
std::string productNameOf(std::int32_t shopIndex) {
  // The same goods can have a row for each store, so both the shop index and the market must
  // match. The first such row counts.
  const auto products = TheTables().MarketProduct();
  if (!products) return "";
  for (const auto& [key, row] : *products) {
    const bool isOfStore = row->MarketType == Number(Norvik::IAP::GetMarketType());
    if (row->ShopIdX == shopIndex && isOfStore) return row->ProductName.OrEmpty();
  }
  return "";
}

// False when the store doesn't know the product.
bool sendPurchase(std::int32_t shopIndex, const std::string& type) {
  // Set inside the callback and read right after the request, so the callback has to run before
  // requestProductData returns.
  bool isKnown = false;
  Norvik::IAP::requestProductData({productNameOf(shopIndex)}, [&](const std::vector<Norvik::IAPProduct>& products) {
    isKnown = !products.empty();
    if (!isKnown) return;
    // Only one name was asked for, so the first product is the one.
    const Norvik::IAPProduct& product = products.front();
    // The number, never the text: how that is written differs from country to country.
    Host<Attribution>().Send("af_purchase", {{"af_revenue", ToText(product.priceOnly)},
                                             {"af_currency", product.currencyCode},
                                             {"af_content_id", product.productId},
                                             {"af_content_type", type}});
  });
  return isKnown;
}

// Null for an unknown index as well as for goods that cost something other than cash, so those
// never count as revenue.
Ptr<const ShopData> boughtForMoney(std::int32_t shopIndex) {
  const auto item = TheTables().ShopDatas.Find(shopIndex);
  return item && item->TbShop->PriceType == Number(PinewickGame::PriceType::Cash) ? item : nullptr;
}

std::string categoryOf(const ShopData& item) {
  return EnumName(PinewickCommon::ShopCategory(item.TbShop->CategoryIdX));
}

void trackProduct(std::int32_t shopIndex) {
  const auto item = boughtForMoney(shopIndex);
  // Goods not bought for money are passed over in silence; only cash goods that the store doesn't
  // know are logged.
  if (item && !sendPurchase(shopIndex, categoryOf(*item))) {
    LogOut::LogErrorFormat("캐쉬 상품이지만 마켓에 등록이 안되어 있음 {0}", shopIndex);
  }
}

// A package is reported under the store's names of its goods.
void trackPackage(std::int32_t shopIndex) {
  // Price type and category come from the package's own row, while the store is asked about
  // GoodsIndex(). Unlike in trackProduct, a product the store doesn't know isn't logged.
  if (const auto item = boughtForMoney(shopIndex)) sendPurchase(item->GoodsIndex(), categoryOf(*item));
}

// Takes no index from the answer: the first pass in the shop's category stands for the one bought,
// and is reported only if its row is active.
void trackPremiumPass() {
  const auto shop = TheTables().ShopDatas();
  const auto* passes = shop ? shop->TryGetCatetoryValue(PinewickCommon::ShopCategory::PremiumPass) : nullptr;
  if (passes != nullptr && !passes->empty() && passes->front()->TbShop->Active) trackProduct(passes->front()->Index());
}

}  // namespace

// This component's scene comes after the first sign-in, whose signal it has missed.
void AttributionController::OnWake() {
  // An id of 0 means there is no player yet, and nothing is started.
  if (const std::int64_t player = TheUser().UID()) Init(player);
}

void AttributionController::Init(std::int64_t uid) {
  Attribution& service = Host<Attribution>();
  // Set at each call, so a change of account reaches the service, and before Start, so that it
  // knows the player from the beginning.
  service.SetUserId(std::to_string(uid));
  // exchange gives the old value: false at the first call, which goes on to Start, and true at
  // every later one.
  if (std::exchange(_isInit, true)) return;
  service.Start(Host<Norvik::ProjectSettings>().attributionKey, Host<DeviceFacts>().PackageId);
}

void AttributionController::SubscribeNetworkManager() {
  // Drops the earlier subscriptions, or a second call would have each purchase reported twice.
  _disposables.Clear();
  ClientNetworkManager& network = TheNetwork();
  _disposables += network.WhenReceiveShopProductBuy.Subscribe([](const auto& answer) {
    if (answer && answer->Result == Result::OK) trackProduct(answer->ShopIdx);
  });
  _disposables += network.WhenReceiveShopTourDealBuyRes.Subscribe([](const auto& answer) {
    // Accepted answers can lack the deal, and its shop index is needed, so it is checked as well.
    if (answer && answer->Result == Result::OK && answer->TourDeal) trackPackage(answer->TourDeal->ShopIdx);
  });
  _disposables += network.WhenReceiveShopBeginnerDealBuyRes.Subscribe([](const auto& answer) {
    if (answer && answer->Result == Result::OK && answer->Package) trackPackage(answer->Package->ShopIdx);
  });
  _disposables += network.WhenReceivePremiumPassBuyRes.Subscribe([](const auto& answer) {
    if (answer && answer->Result == Result::OK) trackPremiumPass();
  });
}

// --- Milestones

std::int32_t AttributionController::Tour_open(std::int32_t prevTrophyMax, std::int32_t curTrophyMax,
                                              const std::string& prevNickName, const std::string& curNickName) {
  // Without an earlier nickname there is nothing to compare with, and under another one the
  // difference in trophies isn't taken for progress.
  if (prevTrophyMax == curTrophyMax || prevNickName.empty() || prevNickName != curNickName) return 0;
  const std::int32_t tour = PersonalUserData::GetMaxTourIdx(curTrophyMax);
  // Trophies that stay within a tour report nothing, nor does tour 1. A rise from tour 2 to 3
  // sends "tour03_open" and returns 3; a leap from 2 to 4 reports tour 4 alone.
  if (tour == 1 || tour == PersonalUserData::GetMaxTourIdx(prevTrophyMax)) return 0;
  sendMilestone(FormatText("tour{0:D2}_open", tour));
  return tour;
}

// These two keep no record, so each call sends the milestone again.
void AttributionController::Tutorial_completion_01_half() { sendMilestone("tutorial_completion_01_half"); }
void AttributionController::Tutorial_completion_02_all() { sendMilestone("tutorial_completion_02_all"); }

void AttributionController::Firstgame_completion(bool isReward) {
  constexpr const char* name = "firstgame_completion";
  MatchHost& match = Host<MatchHost>();
  // Only a rewarded match outside the tutorial's tour counts, in a mode that passes IsMaxTime. 10
  // trophies still count as a beginner's, 11 don't, which keeps longer-standing players without
  // the stored mark from being reported.
  const bool counts = isReward && IsMaxTime(match.Mode()) && match.Tour() != TutorialTour &&
                      TheUser().TrophyMax <= MostTrophiesOfABeginner;
  if (!counts || EncryptedPrefEx::GetPersonalString(name, "") == "1") return;
  // The mark is stored before sending, so later calls that find it return early.
  EncryptedPrefEx::SetPersonalString(name, "1");
  sendMilestone(name);
}
