/*
 * Turns a shop category and an index into the message that buys the item, and sends it to the game
 * server. Send leaves the choice of message to RequestFor and tells whether there was one to send,
 * not whether the purchase went through.
 */
#include "screens/shop/ShopPurchasePacketSender.hpp"

#include "gameclient/ClientNetworkManager.hpp"
#include "protocol/game/PremiumPass.hpp"
#include "protocol/game/Shop.hpp"
#include "protocol/game/ShopPurchase.hpp"

using PinewickCommon::ShopCategory;
using PinewickGame::Protocol;

// The request types name the index differently. The compiler picks the branch by whether the type
// has a ShopProductId, so a type with neither that field nor ShopIdx doesn't compile.
template <class Request>
static Ptr<Protocol> make(std::int32_t shopIndex) {
  const auto request = Ptr<Request>::Make();
  if constexpr (requires { request->ShopProductId; }) {
    request->ShopProductId = shopIndex;
  } else {
    request->ShopIdx = shopIndex;
  }
  return request;
}

Ptr<Protocol> ShopPurchasePacketSender::RequestFor(ShopCategory category, std::int32_t shopIndex) {
  switch (category) {
    case ShopCategory::TourDeal:
      return make<PinewickGame::ShopTourDealBuyReq>(shopIndex);
    case ShopCategory::SpecialDeal:
      return make<PinewickGame::ShopSpecialDealBuyReq>(shopIndex);
    case ShopCategory::BeginnerPackage:
      return make<PinewickGame::ShopBeginnerPackageBuyReq>(shopIndex);
    case ShopCategory::PremiumPass:
      return make<PinewickGame::PremiumPassBuyReq>(shopIndex);
    case ShopCategory::WeekCurrencyPackage:
    case ShopCategory::WeekBallPackage:
      return make<PinewickGame::BuyShopWeeklyPackageReq>(shopIndex);
    // These categories share one request, and nothing but the index is filled in to tell their
    // goods apart.
    case ShopCategory::Ball:
    case ShopCategory::Gem:
    case ShopCategory::Gold:
    case ShopCategory::ClubPackage:
    case ShopCategory::OpenBag:
    case ShopCategory::NearpinChallengeTicket:
    case ShopCategory::PiggyBank:
    case ShopCategory::TrainingUnlock:
    case ShopCategory::ScrewPackage:
    case ShopCategory::GachaBall:
    case ShopCategory::MonthlyPackage:
      return make<PinewickGame::ShopProductBuyReq>(shopIndex);
    // A category without a case above gets no request, and Send then returns false.
    default:
      return nullptr;
  }
}

bool ShopPurchasePacketSender::Send(ShopCategory category, std::int32_t shopIndex) {
  const Ptr<Protocol> request = RequestFor(category, shopIndex);
  if (request) TheNetwork().RequestProtocolToGameServer(*request);
  return bool(request);
}
