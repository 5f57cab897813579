/*
 * Marks on the ground why an aim beyond the club's reach falls short. SetInfo clears both marks
 * first, so every early return leaves nothing showing, and then lays out at most one of them.
 */
#include "swing/aim/DistanceNotices.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "shot/Simulator.hpp"
#include "sim/FlightHost.hpp"
#include "sim/SwingInfoEx.hpp"
#include "sim/Terrain.hpp"
#include "sim/Util.hpp"
#include "swing/aim/GroundBar.hpp"
#include "swing/aim/GroundCircle.hpp"
#include "view3d/CameraManager.hpp"

COMPONENT(DistanceNoticeViewController)

void DistanceNoticeViewController::Hide() {
  maxNotice->SetActive(false);
  betweenNotice->SetActive(false);
}

float DistanceNoticeViewController::Opacity(float aimed, float reach) const {
  const float beyond = std::max(0.0f, 1 - Math::Ratio(reach, aimed));
  return initOpacity + beyond * 10 * (maxOpacityValue - initOpacity);
}

void DistanceNoticeViewController::SetInfo(const golf::Simulator& view, float aimed, float reach,
                                           const SwingInfoEx& info) {
  Hide();
  const bool watches = view.mCameraManager->CurState() == PinewickRTNetClass::CAMERA_STATE::OBSERVER;
  if (aimed <= reach || watches) return;
  const auto* clubs = Host<FlightHost>().Clubs(TheTerrain().GetTerrainType(info.srcPos));
  if (clubs == nullptr) return;
  const auto club = std::find(clubs->begin(), clubs->end(), info.club);
  if (club == clubs->end()) return;
  const Vector3 way = Util::GetXZVector(info.direction()).Normalized();
  const float most = view.GetPlayerTotalClubMaxDistance(info.club), strong = Math::Clamp01(Opacity(aimed, reach));
  // The last club in the list for this lie has no successor. Returning here is what makes club[1]
  // below a valid element.
  if (club + 1 == clubs->end()) {
    maxNotice->Object().SetPosition(TheTerrain().GetSnappedPos(info.srcPos + way * most, true));
    maxNotice->radius = MarkRadius(most);
    maxNotice->color.a = strong;
    maxNotice->SetActive(true);
    return;
  }
  betweenNotice->color.a = strong;
  betweenNotice->SetActive(true);
  const float next = view.GetPlayerTotalClubMinDistance(club[1]);
  betweenNotice->Lay(info.srcPos + way * most, info.srcPos + way * next, MarkRadius(most));
}
