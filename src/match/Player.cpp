#include "match/Player.hpp"

#include "battle/PacketHandlers.hpp"
#include "sim/BallFactors.hpp"
#include "sim/FlightHost.hpp"
#include "tables/rows/ShotBalance.hpp"

bool Player::IsDragCamera() const {
  return mCameraState == CAMERA_STATE::IMPACT_TEE || mCameraState == CAMERA_STATE::IMPACT ||
         mCameraState == CAMERA_STATE::PUTTING;
}

void Player::ProcessPacket(const golf::PacketQueue::Packet& packet) {
  using namespace PinewickRTNetClass;
  if (PacketAs<CameraStateAimEnter>(packet)) {
    mCameraState = CAMERA_STATE::AIM;
  } else if (PacketAs<CameraStateAimSecondEnter>(packet)) {
    mCameraState = CAMERA_STATE::AIM_SECOND;
  } else if (const auto impact = PacketAs<CameraStateImpactEnter>(packet)) {
    mCameraState = impact->mCamreaState;
  } else if (PacketAs<CameraStatePuttingEnter>(packet)) {
    mCameraState = CAMERA_STATE::PUTTING;
  } else if (const auto shot = PacketAs<NtTakeShotComplete>(packet); shot && shot->Data) {
    mCameraState = BallFactors::IsPutter(shot->Data->club) ? CAMERA_STATE::PUTTING : CAMERA_STATE::FLY;
  } else if (const auto rest = PacketAs<NtBallFlightSync>(packet)) {
    mCameraState = CAMERA_STATE::COUNT;
    CurPos = rest->BallPosition;
    HoleOut = rest->IsHoleCupCompletion;
  }
  mCurrentCameraSync.ProcessPacekt(packet);
}

const golf::TbClubStatus* Player::GetClubStatus(CLUB_TYPE type) const {
  const auto found = mClubs.find(type);
  return found == mClubs.end() ? nullptr : &found->second;
}

std::int32_t Player::GetInvenClubIdx(CLUB_TYPE type) const {
  const golf::TbClubStatus* club = GetClubStatus(type);
  return club != nullptr ? club->ClubIdX : -1;
}

float Player::GetClubTotalAbility(CLUB_TYPE type, CLUB_ABIL_TYPE ability) const {
  const golf::TbClubStatus* club = GetClubStatus(type);
  if (club == nullptr) return 0;
  switch (ability) {
    case CLUB_ABIL_TYPE::POWER:
      return club->Power;
    case CLUB_ABIL_TYPE::ACCURACY:
      return static_cast<float>(club->Accuracy);
    case CLUB_ABIL_TYPE::IMPACT:
      return static_cast<float>(club->ImpAct);
    case CLUB_ABIL_TYPE::BALL_GUIDE:
      return club->BallGuidE;
    default:
      return 0;
  }
}

float Player::GetClubTotalMaxDistance(CLUB_TYPE type) const { return GetClubTotalAbility(type, CLUB_ABIL_TYPE::POWER); }

float Player::GetClubTotalMinDistance(CLUB_TYPE type) const {
  return GetClubTotalMaxDistance(type) *
         BallFactors::Entry(Host<FlightHost>().ShotBalance().CLUB_MIN_DISTANCE_RATE, type);
}
