/*
 * Reads row lists from the asset bundle and looks up tours in them. The DataLoad methods share one
 * template, told apart by the asset's name and the member that takes the rows.
 */
#include "toolbox/TableAssets.hpp"

#include <algorithm>

#include "foundation/bundles/BundleService.hpp"
#include "serialization/RecordFormat.hpp"
#include "tables/rows/Clubs.hpp"
#include "tables/rows/Missions.hpp"
#include "tables/rows/Tours.hpp"

namespace golf {

template <class Asset, class Row>
static Ptr<Asset> load(const char* name, Rows<Row> Asset::*rows) {
  const Maybe<Bytes> bytes = Bundle::Service::Instance().TryLoadAsset("Default/data_bundle/" + std::string(name));
  if (!bytes) return nullptr;
  const auto asset = Ptr<Asset>::Make();
  try {
    (*asset).*rows = Decode<Rows<Row>>(*bytes);
  } catch (const DecodeError&) {
    // Bytes that don't decode give the same answer as an absent asset, so callers can't tell the
    // two apart.
    return nullptr;
  }
  // Empty rows go here because TryGetValue reads TourNo of each row it passes without a check.
  std::erase((*asset).*rows, nullptr);
  return asset;
}

Ptr<TbAchievementAsset> TbAchievementAsset::DataLoad() {
  return load("TbAchievement.asset", &TbAchievementAsset::listDatas);
}
Ptr<TbClubStatusAsset> TbClubStatusAsset::DataLoad() { return load("TbClubStatus.asset", &TbClubStatusAsset::Datas); }
Ptr<TbTourAsset> TbTourAsset::DataLoad() { return load("TbTour.asset", &TbTourAsset::Datas); }

Ptr<TbTour> TbTourAsset::TryGetValue(std::int32_t tour) const {
  const auto row = std::ranges::find_if(Datas, [&](const Ptr<TbTour>& one) { return one->TourNo == tour; });
  return row == Datas.end() ? nullptr : *row;
}

}  // namespace golf
