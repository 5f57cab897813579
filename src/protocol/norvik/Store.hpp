/*
 * Carries a store purchase to the common server and the verdict back. For Apple the client sends
 * one receipt text; for Google, OneStore and Samsung it sends a list of products. Steam has no
 * receipt and takes two steps: SteamInitTransactionReq, then SteamFinalizeTransactionReq with the
 * order number from the first answer. The answers to the receipts and to the second Steam step
 * also hold PurchasedData, which PurchasedInfo::Deserialize reads.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Bytes.hpp"
#include "engine/Enum.hpp"
#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/norvik/Protocol.hpp"

// Purchases of the platform stores, which the common server checks.
namespace NorvikGame {

// Shared by the Google, OneStore and Samsung records. The values count up from None = 0, so Yet is
// 1 and Duplicated is 3; a name put in the middle would change the numbers of those after it.
ENUM(ConsumptionState, std::int32_t, None, Yet, Consumed, Duplicated, Canceled, Unauthorized, Invalid, Unknown)

ENUM(TransactionState, std::int32_t, None, NotConsumed, Consumed, Duplicated)

struct ShopProductInfo {
  Maybe<std::string> ProductId;
  Maybe<std::string> Title;
  Maybe<std::string> Price;
  Maybe<std::string> Description;

  FIELDS(ProductId, Title, Price, Description)
};

struct ShopProductListReq : Request<401> {
  Maybe<std::vector<Maybe<std::string>>> Skus;

  FIELDS_OF(Protocol, Skus)
};

struct ShopProductListRes : Response<401> {
  Maybe<std::vector<Maybe<ShopProductInfo>>> Products;

  FIELDS_OF(ProtocolRes, Products)
};

// One receipt can bring several of these. TransactionId is a number here but text in
// PurchasedInfo, so comparing the two needs a conversion.
struct StoreKitTransaction {
  Maybe<std::string> ProductId;
  std::int64_t TransactionId = 0;
  std::int32_t Quantity = 0;
  ::NorvikGame::TransactionState TransactionState{};

  FIELDS(ProductId, TransactionId, Quantity, TransactionState)
};

struct ConsumeAppleReceiptReq : Request<402> {
  Maybe<std::string> Receipt;
  Maybe<std::string> Language;

  FIELDS_OF(Protocol, Receipt, Language)
};

struct ConsumeAppleReceiptRes : Response<402> {
  Maybe<std::vector<Maybe<StoreKitTransaction>>> Transactions;
  Maybe<Bytes> PurchasedData;  // an encoded PurchasedInfo

  FIELDS_OF(ProtocolRes, Transactions, PurchasedData)
};

// What the client sends for one purchase. The answer uses the smaller GoogleConsumedProduct;
// OrderId and ProductId are in both and link the two.
struct GooglePurchasedProduct {
  Maybe<std::string> PackageName;
  Maybe<std::string> OrderId;
  Maybe<std::string> ProductId;
  Maybe<std::string> Token;

  FIELDS(PackageName, OrderId, ProductId, Token)
};

// The server's verdict on a purchase.
struct GoogleConsumedProduct {
  Maybe<std::string> OrderId;
  Maybe<std::string> ProductId;
  ::NorvikGame::ConsumptionState ConsumptionState{};
  std::int32_t PurchaseState = 0;

  FIELDS(OrderId, ProductId, ConsumptionState, PurchaseState)
};

struct ConsumeGoogleReceiptReq : Request<403> {
  Maybe<std::vector<Maybe<GooglePurchasedProduct>>> Products;
  Maybe<std::string> Language;

  FIELDS_OF(Protocol, Products, Language)
};

struct ConsumeGoogleReceiptRes : Response<403> {
  Maybe<std::vector<Maybe<GoogleConsumedProduct>>> Products;
  Maybe<Bytes> PurchasedData;  // an encoded PurchasedInfo

  FIELDS_OF(ProtocolRes, Products, PurchasedData)
};

struct SteamInitTransactionReq : Request<404> {
  std::uint64_t SteamId = 0;
  Maybe<std::string> Sku;

  FIELDS_OF(Protocol, SteamId, Sku)
};

struct SteamInitTransactionRes : Response<404> {
  bool IsSucceeded = false;
  // Has to be kept until the second step, because SteamFinalizeTransactionReq carries nothing else
  // to name the purchase.
  std::int64_t OrderId = 0;
  std::int64_t TransId = 0;
  Maybe<std::string> SteamUrl;
  // Stands beside the inherited Result, so a failure can be reported in either place.
  std::int32_t ErrorCode = 0;
  Maybe<std::string> ErrorDesc;

  FIELDS_OF(ProtocolRes, IsSucceeded, OrderId, TransId, SteamUrl, ErrorCode, ErrorDesc)
};

struct SteamFinalizeTransactionReq : Request<405> {
  std::int64_t OrderId = 0;

  FIELDS_OF(Protocol, OrderId)
};

struct SteamFinalizeTransactionRes : Response<405> {
  bool IsSucceeded = false;
  std::int32_t ErrorCode = 0;
  Maybe<std::string> ErrorDesc;
  // The answer to the first step has no such field, so the purchase data comes with this one.
  Maybe<Bytes> PurchasedData;  // an encoded PurchasedInfo

  FIELDS_OF(ProtocolRes, IsSucceeded, ErrorCode, ErrorDesc, PurchasedData)
};

// Goes both ways: the request and the answer use the same record, so in a request ConsumptionState
// is None unless the sender sets it.
struct OneStorePurchasedProduct {
  Maybe<std::string> OrderId;
  Maybe<std::string> PackageName;
  Maybe<std::string> ProductId;
  std::int64_t PurchaseTime = 0;
  Maybe<std::string> PurchaseId;
  Maybe<std::string> DeveloperPayload;
  std::int32_t PurchaseState = 0;
  std::int32_t RecurringState = 0;
  ::NorvikGame::ConsumptionState ConsumptionState{};

  FIELDS(OrderId, PackageName, ProductId, PurchaseTime, PurchaseId, DeveloperPayload, PurchaseState, RecurringState,
         ConsumptionState)
};

struct ConsumeOneStoreReceiptReq : Request<406> {
  Maybe<std::vector<Maybe<OneStorePurchasedProduct>>> Products;
  Maybe<std::string> Language;

  FIELDS_OF(Protocol, Products, Language)
};

struct ConsumeOneStoreReceiptRes : Response<406> {
  Maybe<std::vector<Maybe<OneStorePurchasedProduct>>> Products;
  Maybe<Bytes> PurchasedData;  // an encoded PurchasedInfo

  FIELDS_OF(ProtocolRes, Products, PurchasedData)
};

// Goes both ways like OneStorePurchasedProduct, but has no order id or package name.
struct SamsungStorePurchasedProduct {
  Maybe<std::string> PurchaseId;
  Maybe<std::string> ItemId;
  Maybe<std::string> PaymentId;
  ::NorvikGame::ConsumptionState ConsumptionState{};

  FIELDS(PurchaseId, ItemId, PaymentId, ConsumptionState)
};

struct ConsumeSamsungReceiptReq : Request<407> {
  Maybe<std::vector<Maybe<SamsungStorePurchasedProduct>>> Products;
  Maybe<std::string> Language;

  FIELDS_OF(Protocol, Products, Language)
};

struct ConsumeSamsungReceiptRes : Response<407> {
  Maybe<std::vector<Maybe<SamsungStorePurchasedProduct>>> Products;
  Maybe<Bytes> PurchasedData;  // an encoded PurchasedInfo

  FIELDS_OF(ProtocolRes, Products, PurchasedData)
};

}  // namespace NorvikGame
