/*
 * Gathers the battle-side protocol types into one compile-time list and hands that list to callers
 * as Entries. The protocol headers supply the type names, TypeList turns them into its All member,
 * and the single function returns it. There is no input, no branch and no state here, so what a
 * caller gets is settled wholly by the template arguments below.
 */
#include "protocol/ClientErrorMessage.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/GameResult.hpp"
#include "protocol/battle/HoleInfo.hpp"
#include "protocol/battle/HolePackets.hpp"
#include "protocol/battle/LoginPackets.hpp"
#include "protocol/battle/RoomPackets.hpp"
#include "toolbox/TypeList.hpp"

namespace Pinewick::Resolvers {

// A type joins the result by being written into the argument list, and its header must be among
// the includes or the name won't compile. Containers are spelled out in full: a vector of
// Maybe<ZRGameResult> and ZRGameResult itself are two separate arguments, and both are present.
Entries BattleTypes() {
  // The wrappers are part of each type's identity. GolfDataBase is listed through Ptr, while the
  // records around it are listed bare. Inside the containers Maybe lets a single element be
  // absent, and in the nested ZRGameResult list a whole inner list can be absent too. The records
  // used as container elements also stand in the list by themselves.
  return TypeList<
      ZRGameRoomState, PinewickRTNetClass::CAMERA_STATE, PinewickRTNetClass::CLUB_TYPE, PinewickRTNetClass::DRAG_STATE,
      PinewickRTNetClass::GOLF_DATA_ID, PinewickRTNetClass::GolfPlayState, PinewickRTNetClass::ParResult,
      PinewickRTNetClass::PlayCompleteType, PinewickRTNetClass::SHOT_TYPE, PinewickRTNetClass::TERRAIN_TYPE,
      PinewickRTNetClass::ZRCreateMode, PinewickRTNetClass::ZREmoticonType, PinewickRTNetClass::ZRPlayMode,
      Ptr<PinewickRTNetClass::GolfDataBase>, PinewickRTNetClass::CastClubRandomOption,
      PinewickRTNetClass::GolfBuffResult, PinewickRTNetClass::GolfData, PinewickRTNetClass::HoleBestPlayer,
      PinewickRTNetClass::HoleStatistics, PinewickRTNetClass::NearpinChallengeGameResult,
      PinewickRTNetClass::NearpinChallengePlayerInfo, PinewickRTNetClass::NtDisconnectFromBattleServer,
      PinewickRTNetClass::NtReconnectTryBattleServer, PinewickRTNetClass::PhysicsInfo,
      PinewickRTNetClass::PlayerPingStateAndIngameTime, PinewickRTNetClass::PlayerTurnInfo,
      PinewickRTNetClass::ResultEquipItem, PinewickRTNetClass::RetireLimitTimeInfo,
      PinewickRTNetClass::ShotCompleteLimitTimeInfo, PinewickRTNetClass::SwingInfo,
      PinewickRTNetClass::TournamentParams, PinewickRTNetClass::TournamentRoundInfo,
      PinewickRTNetClass::UserBettingRatio, PinewickRTNetClass::UserComboMissionResult,
      PinewickRTNetClass::UserDisplyInfo, PinewickRTNetClass::UserInGameMissionResult,
      PinewickRTNetClass::UserTourChestReward, PinewickRTNetClass::ZRBagItemInfo, PinewickRTNetClass::ZRChallengeStage,
      PinewickRTNetClass::ZRGameResult, PinewickRTNetClass::ZRPlayerInfo, PinewickRTNetClass::ZRTournamentHistory,
      PinewickRTNetClass::ZRTournamentRoundResult, PinewickRTNetClass::ZRUserItem,
      std::vector<Maybe<PinewickRTNetClass::PlayerPingStateAndIngameTime>>,
      std::vector<Maybe<PinewickRTNetClass::UserBettingRatio>>,
      std::vector<Maybe<PinewickRTNetClass::UserInGameMissionResult>>,
      std::vector<Maybe<PinewickRTNetClass::UserTourChestReward>>, std::vector<Maybe<PinewickRTNetClass::ZRGameResult>>,
      OrderedMap<std::int64_t, Maybe<PinewickRTNetClass::UserDisplyInfo>>,
      std::vector<Maybe<std::vector<Maybe<PinewickRTNetClass::ZRGameResult>>>>,
      std::vector<Maybe<PinewickRTNetClass::CastClubRandomOption>>,
      std::vector<Maybe<PinewickRTNetClass::GolfBuffResult>>, std::vector<Maybe<PinewickRTNetClass::HoleBestPlayer>>,
      std::vector<Maybe<PinewickRTNetClass::UserInGameMissionResult>>,
      std::vector<Maybe<PinewickRTNetClass::ZRBagItemInfo>>, std::vector<Maybe<PinewickRTNetClass::ZRChallengeStage>>,
      std::vector<Maybe<PinewickRTNetClass::ZRGameResult>>, std::vector<Maybe<PinewickRTNetClass::ZRPlayerInfo>>,
      std::vector<Maybe<PinewickRTNetClass::ZRTournamentHistory>>,
      std::vector<Maybe<PinewickRTNetClass::ZRTournamentRoundResult>>,
      std::vector<Maybe<PinewickRTNetClass::ZRUserItem>>>::All;
}

}  // namespace Pinewick::Resolvers
