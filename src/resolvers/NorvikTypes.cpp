/*
 * Gives the resolver its entries for the Norvik protocol, in the same form as the other families:
 * a constant table that PinewickResolver merges into its map on the first lookup. Beside requests
 * and answers it names the smaller types that have to be found by themselves, and the vectors as
 * whole types. NorvikGame and PinewickGame share some names, such as HandshakeReq and AliveReq,
 * but these are different types and so different keys.
 */
#include "protocol/norvik/Promotions.hpp"
#include "protocol/norvik/PurchasedInfo.hpp"
#include "protocol/norvik/Push.hpp"
#include "protocol/norvik/Service.hpp"
#include "protocol/norvik/SignIn.hpp"
#include "protocol/norvik/Store.hpp"
#include "protocol/norvik/Terms.hpp"
#include "resolvers/TypeList.hpp"

namespace Pinewick::Resolvers {

// A new type belongs here under the exact form in which it is looked up. Protocol and ProtocolRes,
// for one, stand in this list only as Ptr<...>, so it has no entry for the bare types. The result
// refers to static data that the caller doesn't own.
Entries NorvikTypes() {
  // An element and its list are separate entries: EventItem doesn't cover
  // std::vector<Maybe<EventItem>>, which is named further down, and a std::vector<EventItem>
  // without Maybe would be a third key. Whoever adds a type that is also looked up in a vector has
  // to name both.
  return TypeList<
      NorvikGame::ConsumptionState, NorvikGame::ProtocolId, NorvikGame::TransactionState, NorvikGame::VersionCheck,
      NorvikGame::WithdrawAction, NorvikGame::WithdrawState, Ptr<NorvikGame::Protocol>, Ptr<NorvikGame::ProtocolRes>,
      NorvikGame::AliveReq, NorvikGame::AliveRes, NorvikGame::ApnsRegisterReq, NorvikGame::ApnsRegisterRes,
      NorvikGame::AuthAppleIdReq, NorvikGame::AuthAppleIdRes, NorvikGame::AuthAppleReq, NorvikGame::AuthAppleRes,
      NorvikGame::AuthFacebookReq, NorvikGame::AuthFacebookRes, NorvikGame::AuthGoogleReq, NorvikGame::AuthGoogleRes,
      NorvikGame::AuthReq, NorvikGame::AuthRes, NorvikGame::AuthSteamReq, NorvikGame::AuthSteamRes,
      NorvikGame::ConsumeAppleReceiptReq, NorvikGame::ConsumeAppleReceiptRes, NorvikGame::ConsumeGoogleReceiptReq,
      NorvikGame::ConsumeGoogleReceiptRes, NorvikGame::ConsumeOneStoreReceiptReq, NorvikGame::ConsumeOneStoreReceiptRes,
      NorvikGame::ConsumeSamsungReceiptReq, NorvikGame::ConsumeSamsungReceiptRes, NorvikGame::CouponReq,
      NorvikGame::CouponRes, NorvikGame::ErrorRes, NorvikGame::EventItem, NorvikGame::EventListReq,
      NorvikGame::EventListRes, NorvikGame::FcmRegisterReq, NorvikGame::FcmRegisterRes, NorvikGame::FcmUnregisterReq,
      NorvikGame::FcmUnregisterRes, NorvikGame::GameCenterPlayer, NorvikGame::GameCenterSignature,
      NorvikGame::GoogleConsumedProduct, NorvikGame::GooglePurchasedProduct, NorvikGame::Handshake2Req,
      NorvikGame::Handshake2Res, NorvikGame::HandshakeReq, NorvikGame::HandshakeRes, NorvikGame::KeyCountReq,
      NorvikGame::KeyCountRes, NorvikGame::LogUrl, NorvikGame::LogVariable, NorvikGame::MaintenanceCheckReq,
      NorvikGame::MaintenanceCheckRes, NorvikGame::MaintenanceCheckV2Req, NorvikGame::MaintenanceCheckV2Res,
      NorvikGame::NoticeReq, NorvikGame::NoticeRes, NorvikGame::OneStorePurchasedProduct, NorvikGame::PlayerSummaries,
      NorvikGame::PlayerSummary, NorvikGame::ProtocolReq, NorvikGame::SamsungStorePurchasedProduct,
      NorvikGame::ShopProductInfo, NorvikGame::ShopProductListReq, NorvikGame::ShopProductListRes,
      NorvikGame::SteamFinalizeTransactionReq, NorvikGame::SteamFinalizeTransactionRes,
      NorvikGame::SteamInitTransactionReq, NorvikGame::SteamInitTransactionRes, NorvikGame::StoreKitTransaction,
      NorvikGame::Terms, NorvikGame::TermsConfirmReq, NorvikGame::TermsConfirmRes, NorvikGame::TermsKindVersion,
      NorvikGame::TermsListReq, NorvikGame::TermsListRes, NorvikGame::UpdateAdidReq, NorvikGame::UpdateAdidRes,
      NorvikGame::WithdrawReq, NorvikGame::WithdrawRes, Norvik::AccountType, Norvik::BannerType, Norvik::BlockType,
      Norvik::Language, Norvik::LinkOption, Norvik::MarketType, Norvik::OsType, Norvik::Result, Norvik::PurchasedInfo,
      std::vector<Maybe<NorvikGame::EventItem>>, std::vector<Maybe<NorvikGame::GoogleConsumedProduct>>,
      std::vector<Maybe<NorvikGame::GooglePurchasedProduct>>, std::vector<Maybe<NorvikGame::LogVariable>>,
      std::vector<Maybe<NorvikGame::OneStorePurchasedProduct>>,
      std::vector<Maybe<NorvikGame::SamsungStorePurchasedProduct>>, std::vector<Maybe<NorvikGame::ShopProductInfo>>,
      std::vector<Maybe<NorvikGame::StoreKitTransaction>>, std::vector<Maybe<NorvikGame::Terms>>,
      std::vector<Maybe<NorvikGame::TermsKindVersion>>>::All;
}

}  // namespace Pinewick::Resolvers
