/*
 * Wraps each shop row in a ShopData that the index and the category lists share.
 */
#include "tables/lookups/ShopDatas.hpp"

ShopData::ShopData(Ptr<golf::TbShop> row)
    : TbShop(std::move(row)),
      Category(PinewickCommon::ShopCategory(TbShop->CategoryIdX)),
      CategoryName(TbShop->CategoryName),
      ItemName(TbShop->ItemName),
      ItemSubName(TbShop->ItemSubName),
      PriceType(PinewickGame::PriceType(TbShop->PriceType)),
      DisplayPriceType(PriceType) {}

ShopDatas::ShopDatas(const Table<golf::TbShop>& rows) {
  for (const auto& [index, row] : rows) {
    const auto item = Ptr<ShopData>::Make(row);
    _items.Add(index, item);
    // Creates the category even for an item off sale, so its list can be empty instead of missing.
    Rows<ShopData>& onSale = _categories[item->Category];
    if (row->Active) onSale.push_back(item);
  }
}
