#include "hud/HolePreviewTeePosView.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/ui/DrawnPicture.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/RectTransform.hpp"
#include "protocol/CommonEnums.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Tours.hpp"

COMPONENT(HolePreviewTeePosView, "InGame/HoleTee")

Maybe<HolePreviewTeePosData::Marker> HolePreviewTeePosData::TryGetValue(std::int32_t tour, std::int32_t hole) const {
  const auto row = TheTables().TourDatas.Find(tour);
  const auto known = std::ranges::find(holeList, hole, &Hole::holeNo);
  if (!row || known == holeList.end()) return {};
  if (row->TeeIdX < 1 || std::size_t(row->TeeIdX) > known->pos.size()) return {};
  return Marker{known->pos[std::size_t(row->TeeIdX - 1)], known->scale == 0 ? 1 : known->scale};
}

void HolePreviewTeePosView::OnWake() {
  Init();
  Listen(Layout::WhenArranged(), &HolePreviewTeePosView::followPicture);
}

// A picture gets its size only when it is about to be seen, and another one when the screen is turned.
void HolePreviewTeePosView::followPicture() {
  if (IsActive() && !(RectTransform::Of(*this).Size() == _room)) SetTourAndHole(_tour, _hole);
}

void HolePreviewTeePosView::Init() {
  pin->Rect().SetPivot({0.5f, 0});
  pin->Rect().SetAnchors({0, 1}, {0, 1});
}

// A picture that was drawn from the plan of its hole knows its tees.
Maybe<HolePreviewTeePosData::Marker> HolePreviewTeePosView::drawnTee(std::int32_t tour, std::int32_t hole) const {
  const auto played = TheTables().TourDatas.Find(tour);
  const auto row = TheTables().HoleDatas.Find(hole);
  const DrawnPicture* picture = row ? DrawnPicture::Find(row->HolePreviewImageName.OrEmpty()) : nullptr;
  if (!played || !picture || played->TeeIdX < 1 || std::size_t(played->TeeIdX) > picture->Spots.size()) return {};
  const Vector2 spot = picture->Spots[std::size_t(played->TeeIdX - 1)], room = RectTransform::Of(*this).Size();
  const float scale = std::min(room.x, room.y) / std::min(picture->Size.x, picture->Size.y);
  return HolePreviewTeePosData::Marker{
      {room.x / 2 + (spot.x - 0.5f) * picture->Size.x * scale, -room.y / 2 + (spot.y - 0.5f) * picture->Size.y * scale},
      1};
}

// The whole view is shown, since a panel hides it together with its picture.
void HolePreviewTeePosView::SetTourAndHole(std::int32_t tour, std::int32_t hole) {
  using PinewickCommon::ZRTourType;
  _tour = tour;
  _hole = hole;
  _room = RectTransform::Of(*this).Size();
  if (tour == Number(ZRTourType::TUTORIAL)) tour = Number(ZRTourType::TOUR_01);  // played from the same tees
  auto marker = dataObject.TryGetValue(tour, hole);
  if (!marker) marker = drawnTee(tour, hole);
  SetActive(bool(marker));
  if (!marker) return;
  Init();
  pin->Rect().SetAnchoredPosition(marker->Position);
  pin->Object().SetLocalScale(Vector3::One() * marker->Scale);
}
