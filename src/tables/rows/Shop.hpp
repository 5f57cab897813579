/*
 * Row structs for what the shop sells, on what conditions and at what price. TbShop is the centre:
 * its GoodsIdX leads to the TbPackage that lists what is granted, and its ShopIdX returns in
 * TbShopPackCondition and TbMarketProduct to attach conditions and store names.
 * TbPackageSubscription also has a GoodsIdX, for goods handed out on purchase or day by day. These
 * links are bare integers, so code that follows one has to handle an id without a matching row.
 */
#pragma once

#include <cstdint>
#include <string>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"

namespace golf {

struct TbShop {
  static constexpr const char* File = "tb_shop";

  std::int32_t ShopIdX = 0;
  std::int32_t GoodsIdX = 0;  // package that lists what the item grants
  std::int32_t DisplayChestGrade = 0;
  std::int32_t CategoryIdX = 0;  // ShopCategory
  std::int32_t SubCategoryIdX = 0;
  // Starts as false, so a row whose flag is never filled in stays off sale.
  bool Active = false;  // on sale
  std::int32_t CategoryDisplayOder = 0;
  Maybe<std::string> CategoryName;
  Maybe<std::string> ItemName;
  Maybe<std::string> ItemSubName;
  std::int32_t PurchaseCountMax = 0;
  std::int32_t PurchaseCountType = 0;
  bool RemainWhenSoldout = false;
  std::int32_t DisplayUnlockTour = 0;  // tour from which the item is offered
  std::int32_t DisplayTime = 0;
  std::int32_t SaleCycleTime = 0;
  std::int32_t SubscriptionTime = 0;
  // Both dates are plain text. Comparing them as strings gives the order in time only if the parts
  // have a fixed width and the largest comes first: "9-1" sorts after "10-1".
  Maybe<std::string> SaleStartDate;
  Maybe<std::string> SaleEndDate;
  std::int32_t PriceType = 0;  // the enumeration PinewickGame::PriceType
  float PriceValue = 0;
  // The rate, PriceValue and OriginalPriceValue are stored side by side and none is worked out
  // from the others here, so a change to one calls for a look at all three.
  std::int32_t DiscountRate = 0;
  // An integer, although PriceValue is a float: 4.99 converted to this type becomes 4.
  std::int32_t OriginalPriceValue = 0;
  std::int32_t DisplayPriceType = 0;
  float DisplayPriceValue = 0;  // on the cards of the shop, where the store names no price
  std::int32_t Bouns = 0;
  std::int32_t PayCode = 0;
  Maybe<std::string> Valuation;
  Maybe<std::string> Etc;
  FIELDS(ShopIdX, GoodsIdX, DisplayChestGrade, CategoryIdX, SubCategoryIdX, Active, CategoryDisplayOder, CategoryName,
         ItemName, ItemSubName, PurchaseCountMax, PurchaseCountType, RemainWhenSoldout, DisplayUnlockTour, DisplayTime,
         SaleCycleTime, SubscriptionTime, SaleStartDate, SaleEndDate, PriceType, PriceValue, DiscountRate,
         OriginalPriceValue, DisplayPriceType, DisplayPriceValue, Bouns, PayCode, Valuation, Etc)
};

// The goods of a shop item. Type 0 marks an empty place.
struct TbPackage {
  static constexpr const char* File = "tb_package";

  std::int32_t GoodsIdX = 0;
  // Each of the three places is a type, a subtype and a value. Skip a place by its type and still
  // look at the next, as nothing here promises that the filled places come first.
  std::int32_t ItemType1 = 0;  // REWARD_TYPE
  std::int32_t ItemSubtype1 = 0;
  std::int32_t ItemValue1 = 0;
  std::int32_t ItemType2 = 0;
  std::int32_t ItemSubtype2 = 0;
  std::int32_t ItemValue2 = 0;
  std::int32_t ItemType3 = 0;
  std::int32_t ItemSubtype3 = 0;
  std::int32_t ItemValue3 = 0;
  // The flag and the amount are separate, so IncludeBonusValue can be above 0 while this is false.
  // Test the flag first.
  bool IncludeBonus = false;
  std::int32_t IncludeBonusValue = 0;
  FIELDS(GoodsIdX, ItemType1, ItemSubtype1, ItemValue1, ItemType2, ItemSubtype2, ItemValue2, ItemType3, ItemSubtype3,
         ItemValue3, IncludeBonus, IncludeBonusValue)
};

// Holds one item for one day, where TbPackage holds up to three at once. A subscription is
// therefore spread over rows with the same GoodsIdX.
struct TbPackageSubscription {
  static constexpr const char* File = "tb_package_subscription";

  std::int32_t Index = 0;
  std::int32_t GoodsIdX = 0;
  std::int32_t RewardType = 0;  // 1 on purchase, 2 daily
  std::int32_t PackageType = 0;
  // The first daily gift has number 1, so a count of elapsed days that starts at 0 needs one
  // added: after 2 full days, the gift is number 3.
  std::int32_t DayCount = 0;  // from 1; 0 on purchase
  std::int32_t Item1Type = 0;
  std::int32_t Item1Subtype = 0;
  std::int32_t Item1Value = 0;
  Maybe<std::string> MailString;
  std::int32_t RemainsMailDay = 0;
  FIELDS(Index, GoodsIdX, RewardType, PackageType, DayCount, Item1Type, Item1Subtype, Item1Value, MailString,
         RemainsMailDay)
};

struct TbShopPackCondition {
  static constexpr const char* File = "tb_ShopPackCondition";

  std::int32_t Id = 0;
  // The shop item that the condition is for; Id numbers the condition itself.
  std::int32_t ShopIdX = 0;
  std::int32_t TournameNtGrade = 0;
  std::int32_t TournameNtType = 0;
  std::int32_t TournameNtRound = 0;
  std::int32_t PromotionCheck = 0;
  FIELDS(Id, ShopIdX, TournameNtGrade, TournameNtType, TournameNtRound, PromotionCheck)
};

// What a store calls a shop item.
struct TbMarketProduct {
  static constexpr const char* File = "tb_market_product";

  std::int32_t Index = 0;
  std::int32_t MarketType = 0;  // the enumeration PinewickCommon::MarketType
  Maybe<std::string> ProductName;
  float Price1 = 0, Price2 = 0;
  // Leads back to the item in TbShop. Look it up together with MarketType, since one item can have
  // a different product name in each store.
  std::int32_t ShopIdX = 0;
  FIELDS(Index, MarketType, ProductName, Price1, Price2, ShopIdX)
};

// Has no File, unlike the other structs here, and Shop.cpp doesn't pass it to TABLE_FILE. Code
// that asks a row type for File won't compile with this one, but FIELDS still lists its columns.
struct TbSpecialPriceGoods {
  std::int32_t SpecialGoodsIdX = 0;
  std::int32_t GoodIdX = 0;
  std::int32_t PurchaseMaxCount = 0;
  std::int32_t PurchasePriceIncreaseValue = 0;
  std::int32_t DisplayUnlockTour = 0;
  std::int32_t DisplayOrder = 0;
  std::int32_t PriceType = 0;
  // Numbered from 01, so an index that starts at 0 is one lower: index 4 is PriceValue05.
  // PurchaseMaxCount isn't bound to these twelve columns and can be larger.
  std::int32_t PriceValue01 = 0, PriceValue02 = 0, PriceValue03 = 0, PriceValue04 = 0, PriceValue05 = 0,
               PriceValue06 = 0, PriceValue07 = 0, PriceValue08 = 0, PriceValue09 = 0, PriceValue10 = 0,
               PriceValue11 = 0, PriceValue12 = 0;
  std::int32_t DiscountRate = 0;
  std::int32_t OriginalPriceValue = 0;
  std::int32_t DisplayRate = 0;
  std::int32_t MaxDisplayCountPerDay = 0;
  FIELDS(SpecialGoodsIdX, GoodIdX, PurchaseMaxCount, PurchasePriceIncreaseValue, DisplayUnlockTour, DisplayOrder,
         PriceType, PriceValue01, PriceValue02, PriceValue03, PriceValue04, PriceValue05, PriceValue06, PriceValue07,
         PriceValue08, PriceValue09, PriceValue10, PriceValue11, PriceValue12, DiscountRate, OriginalPriceValue,
         DisplayRate, MaxDisplayCountPerDay)
};

}  // namespace golf
