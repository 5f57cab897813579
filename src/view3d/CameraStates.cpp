/*
 * Packs the ends of a shot, the simulator's spins and club values and the default temperature into
 * a swing description for the aim view.
 */
#include "view3d/CameraStates.hpp"

#include "engine/Template.hpp"
#include "shot/Simulator.hpp"
#include "sim/BallFactors.hpp"
#include "sim/Terrain.hpp"
#include "tables/rows/FactorModel.hpp"

COMPONENT(golf::CameraStateAimSecond)

Ptr<SwingInfoEx> golf::CameraStateAimSecond::MakeSwingInfo(Vector3 source, Vector3 destination) const {
  const auto info = Ptr<SwingInfoEx>::Make();
  info->srcPos = source;
  // Only the destination is put onto the terrain; the source is used just as the caller gives it.
  info->destPos = Terrain::Instance().GetSnappedPos(destination, true);
  info->sidespin = mSimulator->SideSpin;
  info->topspin = mSimulator->TopSpin;
  info->temperature = BallFactors::Instance().Model().DEFAULT_TEMPERATURE;
  info->accuracy = Math::ToInt(mSimulator->GetPlayerTotalClubState(CLUB_ABIL_TYPE::ACCURACY));
  info->boundFactor = mSimulator->GetPlayerTotalClubState(CLUB_ABIL_TYPE::FIRST_BOUND);
  return info;
}
