/*
 * Marks an aimed point with an arrow sized by its share of the screen, and with a circle on the
 * ground whose radius depends on club, distance and accuracy.
 */
#include "swing/aim/AimControlerNPC.hpp"

#include "engine/ComponentKind.hpp"
#include "sim/BallFactors.hpp"
#include "sim/Terrain.hpp"
#include "swing/ShotPower.hpp"
#include "swing/aim/GroundCircle.hpp"
#include "view3d/BallShapes.hpp"
#include "view3d/helpers/ScreenSize.hpp"

COMPONENT(AimControlerNPC)

void AimControlerNPC::OnWake() {
  constexpr float ofScreen = 0.02f;
  SceneObject& shown =
      BallShapes::Show(arrow.Get(), "AimArrow", BallShapes::Turned("AimArrow", {{0, 2.2f}, {0.55f, 1.7f}, {0, 0.2f}}));
  FixedScaler& size = arrow->Add<FixedScaler>();
  size.mDefaultScreenWidthRate = ofScreen;
  size.SetMeshFilter(shown.Get<MeshFilter>());
}

void AimControlerNPC::SnapCircleToTerrain(Vector3 source, Vector3 destination, PinewickRTNetClass::CLUB_TYPE club,
                                          int accuracy) {
  // The distance is taken to the destination as given; only the circle's centre is then snapped to
  // the terrain.
  circle->radius =
      TheBall().GetAimScale(club, Distance(source, destination), accuracy) * ShotPower::Balance().AIM_PROJECTOR_RATE;
  circle->Object().SetPosition(TheTerrain().GetSnappedPos(destination, true));
}
