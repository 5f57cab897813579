/*
 * Lists the store messages for the two unions: the product list, the receipts of Apple, Google,
 * OneStore and Samsung, and the two Steam steps. A new message has to be added here to become a
 * member.
 */
#include "protocol/norvik/Store.hpp"

#include "protocol/norvik/Families.hpp"
#include "serialization/RecordFormat.hpp"

namespace NorvikGame {

MessageFamily StoreMessages() {
  return {
      MembersOf<Protocol, ShopProductListReq, ConsumeAppleReceiptReq, ConsumeGoogleReceiptReq, SteamInitTransactionReq,
                SteamFinalizeTransactionReq, ConsumeOneStoreReceiptReq, ConsumeSamsungReceiptReq>(),
      MembersOf<ProtocolRes, ShopProductListRes, ConsumeAppleReceiptRes, ConsumeGoogleReceiptRes,
                SteamInitTransactionRes, SteamFinalizeTransactionRes, ConsumeOneStoreReceiptRes,
                ConsumeSamsungReceiptRes>()};
}

}  // namespace NorvikGame
