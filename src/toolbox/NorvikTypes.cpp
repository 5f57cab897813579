/*
 * Gives the resolver the enumerations, records and lists of the Norvik messages, each paired with
 * its formatter. The pairs are constants made from the type arguments, so a call builds nothing
 * and the span stays valid for the whole run. PinewickResolver walks it once, while it fills its
 * map by type.
 */
#include "protocol/norvik/Promotions.hpp"
#include "protocol/norvik/ProtocolId.hpp"
#include "protocol/norvik/PurchasedInfo.hpp"
#include "protocol/norvik/Service.hpp"
#include "protocol/norvik/SignIn.hpp"
#include "protocol/norvik/Store.hpp"
#include "protocol/norvik/Terms.hpp"
#include "toolbox/TypeList.hpp"

namespace Pinewick::Resolvers {

// The lookup goes by exact type, so a list needs an entry beside the one of its record:
// LogVariable stands here alone and again as a vector of Maybe. A type left out is found only if
// another family or a message union brings it.
Entries NorvikTypes() {
  return TypeList<
      NorvikGame::ConsumptionState, NorvikGame::ProtocolId, NorvikGame::TransactionState, NorvikGame::VersionCheck,
      NorvikGame::WithdrawAction, NorvikGame::WithdrawState, Ptr<NorvikGame::Protocol>, Ptr<NorvikGame::ProtocolRes>,
      NorvikGame::EventItem, NorvikGame::GameCenterPlayer, NorvikGame::GameCenterSignature,
      NorvikGame::GoogleConsumedProduct, NorvikGame::GooglePurchasedProduct, NorvikGame::Handshake2Req,
      NorvikGame::Handshake2Res, NorvikGame::LogUrl, NorvikGame::LogVariable, NorvikGame::OneStorePurchasedProduct,
      NorvikGame::PlayerSummaries, NorvikGame::PlayerSummary, NorvikGame::ProtocolReq,
      NorvikGame::SamsungStorePurchasedProduct, NorvikGame::ShopProductInfo, NorvikGame::StoreKitTransaction,
      NorvikGame::Terms, NorvikGame::TermsKindVersion, Norvik::AccountType, Norvik::BannerType, Norvik::BlockType,
      Norvik::Language, Norvik::LinkOption, Norvik::MarketType, Norvik::OsType, Norvik::Result, Norvik::PurchasedInfo,
      std::vector<Maybe<NorvikGame::EventItem>>, std::vector<Maybe<NorvikGame::GoogleConsumedProduct>>,
      std::vector<Maybe<NorvikGame::GooglePurchasedProduct>>, std::vector<Maybe<NorvikGame::LogVariable>>,
      std::vector<Maybe<NorvikGame::OneStorePurchasedProduct>>,
      std::vector<Maybe<NorvikGame::SamsungStorePurchasedProduct>>, std::vector<Maybe<NorvikGame::ShopProductInfo>>,
      std::vector<Maybe<NorvikGame::StoreKitTransaction>>, std::vector<Maybe<NorvikGame::Terms>>,
      std::vector<Maybe<NorvikGame::TermsKindVersion>>>::All;
}

}  // namespace Pinewick::Resolvers
