#pragma once

#include <cstdint>

#include "protocol/CommonEnums.hpp"
#include "protocol/PriceType.hpp"
#include "tables/Table.hpp"
#include "tables/rows/Shop.hpp"

// One shop item. Rows can also be made in memory, for what a server offers.
struct ShopData {
  explicit ShopData(Ptr<golf::TbShop> row);

  std::int32_t Index() const { return TbShop->ShopIdX; }
  std::int32_t GoodsIndex() const { return TbShop->GoodsIdX; }
  std::int32_t SubCategory() const { return TbShop->SubCategoryIdX; }
  std::int32_t DisplayOrder() const { return TbShop->CategoryDisplayOder; }
  std::int32_t PurchseCountMax() const { return TbShop->PurchaseCountMax; }
  std::int32_t DisplayUnlockTour() const { return TbShop->DisplayUnlockTour; }
  std::int32_t DisplayTime() const { return TbShop->DisplayTime; }
  float PriceValue() const { return TbShop->PriceValue; }
  float DisplayPriceValue() const { return TbShop->DisplayPriceValue; }
  const Maybe<std::string>& ValuationKey() const { return TbShop->Valuation; }

  Ptr<golf::TbShop> TbShop;
  PinewickCommon::ShopCategory Category;
  Maybe<std::string> CategoryName;
  Maybe<std::string> ItemName;
  Maybe<std::string> ItemSubName;
  PinewickGame::PriceType PriceType;
  PinewickGame::PriceType DisplayPriceType;  // the price type too, whatever the column of this name says
};

// The shop items by shop index, those off sale included.
class ShopDatas : public TableView<ShopData> {
 public:
  explicit ShopDatas(const Table<golf::TbShop>& rows);
  // The items of a category that are on sale, maybe none. Null for a category that no item has.
  const Rows<ShopData>* TryGetCatetoryValue(PinewickCommon::ShopCategory category) const {
    return _categories.Find(category);
  }

 private:
  OrderedMap<PinewickCommon::ShopCategory, Rows<ShopData>> _categories;
};
