#include "hud/HolePreviewTeePosView.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "protocol/CommonEnums.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Tours.hpp"

COMPONENT(HolePreviewTeePosView)

Maybe<HolePreviewTeePosData::Marker> HolePreviewTeePosData::TryGetValue(std::int32_t tour, std::int32_t hole) const {
  const auto tours = TableManager::Instance().TourDatas();
  const auto row = tours ? FindRow(*tours, tour) : nullptr;
  const auto known = std::ranges::find(holeList, hole, &Hole::holeNo);
  if (!row || known == holeList.end()) return {};
  if (row->TeeIdX < 1 || std::size_t(row->TeeIdX) > known->pos.size()) return {};
  return Marker{known->pos[std::size_t(row->TeeIdX - 1)], known->scale == 0 ? 1 : known->scale};
}

void HolePreviewTeePosView::Init() {
  pin->Rect().SetPivot({0.5f, 0});
  pin->Rect().SetAnchors({0, 1}, {0, 1});
}

// The whole view is shown, since a panel hides it together with its picture.
void HolePreviewTeePosView::SetTourAndHole(std::int32_t tour, std::int32_t hole) {
  using PinewickCommon::ZRTourType;
  if (tour == Number(ZRTourType::TUTORIAL)) tour = Number(ZRTourType::TOUR_01);  // played from the same tees
  const auto marker = dataObject.TryGetValue(tour, hole);
  SetActive(bool(marker));
  if (!marker) return;
  Init();
  pin->Rect().SetAnchoredPosition(marker->Position);
  pin->Object().SetLocalScale(Vector3::One() * marker->Scale);
}
