#include "screens/shop/ShopPurchasePacketSender.hpp"

#include "gameclient/ClientNetworkManager.hpp"
#include "protocol/game/PremiumPass.hpp"
#include "protocol/game/Shop.hpp"

using PinewickCommon::ShopCategory;

template <class Request>
static bool send(std::int32_t shopIndex) {
  Request request;
  if constexpr (requires { request.ShopProductId; }) {
    request.ShopProductId = shopIndex;
  } else {
    request.ShopIdx = shopIndex;
  }
  ClientNetworkManager::Instance().RequestProtocolToGameServer(request);
  return true;
}

bool ShopPurchasePacketSender::Send(ShopCategory category, std::int32_t shopIndex) {
  switch (category) {
    case ShopCategory::TourDeal:
      return send<PinewickGame::ShopTourDealBuyReq>(shopIndex);
    case ShopCategory::SpecialDeal:
      return send<PinewickGame::ShopSpecialDealBuyReq>(shopIndex);
    case ShopCategory::BeginnerPackage:
      return send<PinewickGame::ShopBeginnerPackageBuyReq>(shopIndex);
    case ShopCategory::PremiumPass:
      return send<PinewickGame::PremiumPassBuyReq>(shopIndex);
    case ShopCategory::WeekCurrencyPackage:
      return send<PinewickGame::BuyShopWeeklyPackageReq>(shopIndex);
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
      return send<PinewickGame::ShopProductBuyReq>(shopIndex);
    default:
      return false;
  }
}
