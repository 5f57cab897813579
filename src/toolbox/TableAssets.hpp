#pragma once

#include "tables/Table.hpp"
#include "tables/TablesFwd.hpp"

// Tables as assets of their own, a list of rows each. They are for editing; the game reads table files.
namespace golf {

// Each DataLoad gives nothing when there is no such asset.
struct TbAchievementAsset {
  Rows<TbAchievement> listDatas;
  static Ptr<TbAchievementAsset> DataLoad();
};

struct TbClubStatusAsset {
  Rows<TbClubStatus> Datas;
  static Ptr<TbClubStatusAsset> DataLoad();
};

struct TbTourAsset {
  Rows<TbTour> Datas;
  static Ptr<TbTourAsset> DataLoad();

  // The first row of a tour, or none.
  Ptr<TbTour> TryGetValue(std::int32_t tour) const;
  bool ContainsKey(std::int32_t tour) const { return bool(TryGetValue(tour)); }
};

}  // namespace golf
