/*
 * Carries a room's state in one packet: its modes and course, the players present and gone, time
 * limits, missions and the results of finished rounds. The smaller packets of RoomPackets.hpp,
 * such as NtEnterRoomPlayer and NtChangeMaster, report single changes to it.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "protocol/BattleEnums.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/battle/GameResult.hpp"
#include "protocol/battle/GolfData.hpp"
#include "protocol/battle/PlayerInfo.hpp"

namespace PinewickRTNetClass {

struct TournamentParams {
  std::int32_t TournamentSeason = 0;
  std::int32_t TournamentHoleIndex = 0;
  bool TournamentPreSeason = false;

  FIELDS(TournamentSeason, TournamentHoleIndex, TournamentPreSeason)
};

// The whole state of a room.
struct RsGameRoomInfo : PacketOf<107> {
  std::uint64_t ulGameRoomUID = 0;
  std::uint8_t byMySlotID = 0;
  std::uint8_t byOwnerSlotID = 0;
  // A typed enum here, while the requests in RoomPackets.hpp send the mode as a bare byte.
  PinewickCommon::ZRGameMode byGameMode{};
  PinewickCommon::ZRTourType byTourType{};
  ZRCreateMode byCreateMode{};
  ZRPlayMode byPlayMode{};
  Maybe<std::vector<Maybe<ZRPlayerInfo>>> arrPlayerInfo;
  std::int32_t CourseNo = 0;
  std::int32_t HoleNo = 0;
  std::int32_t GamePlayLimitTime = 0;      // ms
  std::int32_t AckSetupShotLimitTime = 0;  // ms
  std::int32_t ShotLimitTime = 0;          // ms
  std::int32_t BallFlightLimitTime = 0;    // ms
  std::int32_t TimeAttackLimitTime = 0;    // ms
  // Only the four members in FIELDS of UserInGameMissionResult arrive; SlotId and the rest are at
  // their defaults.
  Maybe<std::vector<Maybe<UserInGameMissionResult>>> arrInGameMission;
  std::int32_t ChallengeStageIdx = 0;
  ZRGameRoomState RoomState{};
  std::int32_t Round = 0;
  // Each level can be null: the book, a round and a single result. After two finished rounds it
  // holds two lists of ZRGameResult.
  Maybe<std::vector<Maybe<std::vector<Maybe<ZRGameResult>>>>> ScoreBook;  // the results of each finished round
  Maybe<std::vector<std::int64_t>> InviteFriends;                         // player ids
  std::int64_t WaitStatePastTime = 0;                                     // ms
  Maybe<std::vector<std::int32_t>> RoundHolePar;                          // by round
  Maybe<std::vector<Maybe<ZRPlayerInfo>>> LeavePlayers;
  Maybe<std::vector<std::int64_t>> GameStartPlayersForNearpin;
  Maybe<std::string> ContextId;  // identifies the match
  // Test for null before reading the season; a record with season 0 is not the same as none.
  Maybe<TournamentParams> Tournament;

  FIELDS_OF(GolfDataBase, ulGameRoomUID, byMySlotID, byOwnerSlotID, byGameMode, byTourType, byCreateMode, byPlayMode,
            arrPlayerInfo, CourseNo, HoleNo, GamePlayLimitTime, AckSetupShotLimitTime, ShotLimitTime,
            BallFlightLimitTime, TimeAttackLimitTime, arrInGameMission, ChallengeStageIdx, RoomState, Round, ScoreBook,
            InviteFriends, WaitStatePastTime, RoundHolePar, LeavePlayers, GameStartPlayersForNearpin, ContextId,
            Tournament)
};

}  // namespace PinewickRTNetClass
