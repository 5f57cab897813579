/*
 * Checks each newly flown shot against the missions that a single stroke can advance.
 */
#include "screens/progress/ComboMissionManager.hpp"

#include "protocol/battle/ShotPackets.hpp"
#include "shot/ShotNews.hpp"

void ComboMissionManager::OnInstance() {
  _shots = golf::ShotNews::Instance().WhenShotFlown.Subscribe([this](const golf::ShotFlown& shot) { countShot(shot); });
}

void ComboMissionManager::countShot(const golf::ShotFlown& shot) {
  if (!shot.IsNew) return;
  const PinewickRTNetClass::SwingInfo& swing = *shot.Packet.Data;
  const bool fromGreen = swing.startTerrain == PinewickRTNetClass::TERRAIN_TYPE::GREEN;
  // The dunk check needs a ball that went in directly from off the green; the checks after it run
  // for each new shot.
  if (swing.directHoleOut == 1 && swing.holeIn && !fromGreen) CheckDunkShootMission();
  CheckPerfectAndCriticalShotMission(shot.Packet);
  CheckLongDrive(swing);
  CheckFairWayChipIn(swing);
}
