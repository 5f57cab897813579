#include "swing/aim/AimControlerNPC.hpp"

#include "engine/ComponentKind.hpp"
#include "sim/BallFactors.hpp"
#include "sim/Terrain.hpp"
#include "swing/ShotPower.hpp"
#include "swing/aim/GroundCircle.hpp"

COMPONENT(AimControlerNPC)

void AimControlerNPC::SnapCircleToTerrain(Vector3 source, Vector3 destination, PinewickRTNetClass::CLUB_TYPE club,
                                          int accuracy) {
  circle->radius = BallFactors::Instance().GetAimScale(club, Distance(source, destination), accuracy) *
                   ShotPower::Balance().AIM_PROJECTOR_RATE;
  circle->Object().SetPosition(Terrain::Instance().GetSnappedPos(destination, true));
}
