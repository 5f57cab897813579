/*
 * Keeps the client's picture of a battle room: the room record, the numbers derived from it, and
 * the players by user id and by slot. An arriving room record is stored first, then setDatas
 * derives tour, course, tee and par, and then its players are entered. Players who leave move to
 * separate lists, so that their data can still be found. Leaving the room raises the event while
 * everything is still there, and clears afterwards. The two player maps have to be changed
 * together.
 */
#include <algorithm>

#include "battle/BattleClient.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Text.hpp"
#include "foundation/GolfClientLogger.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "match/AchievementManager.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "match/ReplayFullDataManager.hpp"
#include "match/RoundHost.hpp"
#include "protocol/ServerBitMaskFlagType.hpp"
#include "protocol/battle/HolePackets.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/RoomPackets.hpp"
#include "protocol/game/Nearpin.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/TbCourseEx.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "tables/rows/MatchRewards.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/SceneControler.hpp"

// The room, who is in it, and who has left.

using namespace PinewickRTNetClass;
using PinewickCommon::ZRGameMode;

// --- The room

ZRGameMode MatchManager::GetGameMode() const { return roomInfo ? TaughtMode(roomInfo->byGameMode) : ZRGameMode::NONE; }

ZRPlayMode MatchManager::GetPlayMode() const { return roomInfo ? roomInfo->byPlayMode : ZRPlayMode::MAX; }
bool MatchManager::isNearPinMode() const { return roomInfo && roomInfo->byCreateMode == ZRCreateMode::NEAR_PIN; }
bool MatchManager::hasMission() const { return roomInfo && !roomInfo->arrInGameMission.OrEmpty().empty(); }
// This and IsEndGame rest on the order of the values in ZRGameRoomState: a state inserted there
// can change both answers.
bool MatchManager::IsAllLoadDone() const { return roomInfo && roomInfo->RoomState > ZRGameRoomState::SCENE_LOAD; }
bool MatchManager::IsEndGame() const { return roomInfo && roomInfo->RoomState > ZRGameRoomState::REWARD_DISPLAY; }

Ptr<golf::TbTour> MatchManager::TourInfo() const { return TheTables().TourDatas.Find(tourIdx); }

Ptr<golf::TbHole> MatchManager::HoleInfo() const { return TheTables().HoleDatas.Find(holeIdx); }

// The mode check also guards the pointer: without a room the mode is NONE, so roomInfo is not
// touched.
Ptr<golf::TbChallenge> MatchManager::ChallengeStage() const {
  if (GetGameMode() != ZRGameMode::CHALLENGE) return nullptr;
  return TheTables().TbChallenge.Find(roomInfo->ChallengeStageIdx);
}

// A list that has no entry for the round falls back to Par: with three entries round 2 reads the
// last one, and round 3 gets Par.
std::int32_t MatchManager::RoundPar() const {
  if (!roomInfo) return Par;
  const std::vector<std::int32_t>& pars = roomInfo->RoundHolePar.OrEmpty();
  const auto round = std::size_t(roomInfo->Round);  // a negative one is past the end, too
  return round < pars.size() ? pars[round] : Par;
}

// The fee of one player times those playing: 4 players at 100 make 400. It is 0 when the tour is
// unknown or setDatas found no course of the tour with this hole.
std::int32_t MatchManager::TotalEntryFee() const {
  const auto tour = TourInfo();
  return CourseData && tour ? PlayingUserNum() * TbTourEx::GetEntryFee(*tour, GetGameMode()) : 0;
}

// Needs a room. Course and hole are compared with the room record, the tee with the value that
// setDatas derived.
bool MatchManager::NeedToLoadScene(std::int32_t course, std::int32_t hole, std::int32_t tee) const {
  return course != roomInfo->CourseNo || hole != roomInfo->HoleNo || tee != TeeIdx;
}

static bool hasHole(const Ptr<golf::TbCourse>& course, std::int32_t hole) {
  return course && std::ranges::count(TbCourseEx::GetHoleIndexes(*course), hole) > 0;
}

// Tries the course that the number itself suggests, then searches all courses: 12003 asks course
// 12 first, and if that doesn't list the hole, the first course that does gives its number. 0
// means that no course was found.
std::int32_t MatchManager::GetCourseIdxFromHoleNo(std::int32_t hole) {
  if (hole < 1000) return 0;
  // Division would give 9 here, so this hole is answered before the general rule.
  if (hole == 9901) return 99;
  const auto courses = TheTables().CourseDatas();
  if (!courses) return 0;
  if (hasHole(FindRow(*courses, hole / 1000), hole)) return hole / 1000;
  for (const auto& [number, course] : *courses) {
    if (hasHole(course, hole)) return number;
  }
  return 0;
}

// The order matters: roomInfo has to be set before setDatas and isNearPinMode read it, and the
// derived numbers have to be there before the players enter.
void MatchManager::OnReceiveGameRoomInfo(const Room& room) {
  PersonalUserData& me = TheUser();
  if (room->byGameMode == ZRGameMode::TUTORIAL_FREE_FOR_ALL_BATTLE_MAX_TIME &&
      !me.HasBitMaskFlag(ServerBitMaskFlagType::TUTORIAL_SINGLE_CLEAR)) {
    me.AddBitMaskFlag(ServerBitMaskFlagType::TUTORIAL_SINGLE_CLEAR);
  }
  if (room->Round == 1) {
    // Clear also resets processReconnect through RoomInfoClear. Without this copy a player who
    // comes back in round 1 would be treated as one who starts anew.
    const bool isRestored = processReconnect;
    Clear();
    ClearBettingUserList();  // or the results of this match take the answers of the last one for a tie
    processReconnect = isRestored;
  }
  ReplayFullDataManager::Instance().Register(*room);
  // ClearRoomInfo resets roomInfo but not lastRoomInfo, so the last room can still be read after
  // leaving.
  roomInfo = lastRoomInfo = room;
  // Listeners run before setDatas: tourIdx, Par, TeeIdx and CourseData still hold their earlier
  // values here.
  WhenRoomInfoChanged.Raise(room);
  setDatas(*room);
  // A restored match and a replay are no new start and are not counted as one.
  const bool begins = !processReconnect && !SceneControler::IsIn(SCENE_TYPE::REPLAY);
  if (begins && IsTutorial(room->byGameMode) && !isNearPinMode()) {
    PinewickLog::GolfClientLogger::LogKeyValueCount(FormatText("TutorialMultiStarted{0}", room->Round));
  }
  TheNetwork().gameMode = room->byGameMode;
  for (const auto& record : room->arrPlayerInfo.OrEmpty()) {
    if (record) OnReceivedEnterPlayer(*record);
  }
  if (GetGameMode() == ZRGameMode::CHALLENGE) {
    AchievementManager::Instance().UpdateAchievementData(AchievementType::ACHIEVEMENT_CHALLENGE, 1);
  }
  // The record is the full list of those who left, so the lists are rebuilt rather than extended;
  // otherwise each new round would add the same players again.
  _leavedPlayerDatas.clear();
  _leavedInMatchPlayerDatas.clear();
  for (const auto& record : room->LeavePlayers.OrEmpty()) {
    if (record) _leavedPlayerDatas.push_back(Ptr<Player>::Make(*record));
  }
}

// Works out what the room's numbers mean.
void MatchManager::setDatas(RsGameRoomInfo& room) {
  PersonalUserData& me = TheUser();
  tourIdx = Number(room.byTourType);
  // The course number in the record is overwritten with the one derived from the hole.
  room.CourseNo = courseIdx = GetCourseIdxFromHoleNo(room.HoleNo);
  holeIdx = room.HoleNo;
  // In dev mode the selection follows the room, except for the hole in STANDALONE: there the
  // selected hole replaces the room's. The scene is later chosen by the room's HoleNo, so the
  // selected one is loaded.
  if (me.modeInfo.isDevMode && !isNearPinMode()) {
    me.modeInfo.selectedTourNo = tourIdx;
    me.modeInfo.selectedCourseNo = courseIdx;
    if (room.byGameMode == ZRGameMode::STANDALONE) {
      room.HoleNo = me.modeInfo.selectedHoleNo;
    } else {
      me.modeInfo.selectedHoleNo = room.HoleNo;
    }
    me.modeInfo.selectedMode = room.byGameMode;
    me.modeInfo.playMode = room.byPlayMode;
  }

  const auto tour = TourInfo();
  CourseData.Reset();
  // Takes the first course of the tour that has the hole. Without a tour the loop runs over an
  // empty list and CourseData stays empty.
  for (const std::int32_t number : tour ? TbTourEx::GetCoursesIndex(*tour) : std::vector<std::int32_t>()) {
    const auto course = TheTables().CourseDatas.Find(number);
    if (!CourseData && hasHole(course, room.HoleNo)) CourseData = course;
  }

  // A challenge stage brings its own tee and par, which may differ from those of the hole.
  if (room.byGameMode == ZRGameMode::CHALLENGE) {
    const auto stage = ChallengeStage();
    TeeIdx = stage ? stage->TeeIdX : 1;
    Par = stage ? stage->Par : 1;
  } else {
    const auto hole = HoleInfo();
    if (!hole) report("MatchManager.SetDatas", FormatText("there is no hole {0}", holeIdx));
    TeeIdx = tour ? tour->TeeIdX : 1;
    Par = hole ? hole->Par : 0;
  }
  if (!me.tournamentData) me.SetTournamentParam(room.Tournament);
}

// --- The players

std::vector<Ptr<Player>> MatchManager::Players() const {
  // Returns a copy of the list, so callers may remove players while they walk through it, as
  // RemoveDisconnectedPlayer does.
  std::vector<Ptr<Player>> players;
  for (const auto& [uid, player] : _playersByUID) players.push_back(player);
  return players;
}

Ptr<Player> MatchManager::GetPlayerByUID(std::int64_t uid) const { return FindRow(_playersByUID, uid); }
Ptr<Player> MatchManager::GetPlayerBySlot(std::uint8_t slot) const { return FindRow(_playersBySlot, slot); }
Ptr<Player> MatchManager::MyPlayerData() const { return GetPlayerByUID(TheUser().UID()); }

// With more than two players the order of the map decides which one is returned.
Ptr<Player> MatchManager::FirstOtherPlayer() const {
  for (const auto& [uid, player] : _playersByUID) {
    if (uid != TheUser().UID()) return player;
  }
  return nullptr;
}

// Slots count as valid from 0, so an unknown player gets -1.
std::int32_t MatchManager::UidToSlotIdx(std::int64_t uid) const {
  const Ptr<Player> player = GetPlayerByUID(uid);
  return player ? player->slotId : -1;
}

std::string MatchManager::GetPlayerNameByUID(std::int64_t uid) const {
  const Ptr<Player> player = GetPlayerByUID(uid);
  return player ? player->Name() : std::string();
}

Vector3 MatchManager::CurPlayerPos(std::int64_t uid) const {
  const Ptr<Player> player = GetPlayerByUID(uid);
  return player ? player->CurPos() : Vector3{};
}

// A known player is updated in place, so pointers that others hold go on showing current data.
// Listeners are told before the maps change.
void MatchManager::OnReceivedEnterPlayer(const ZRPlayerInfo& record) {
  WhenReceivedEnterPlayer.Raise(record);
  if (const Ptr<Player> known = GetPlayerByUID(record.UserUID)) {
    known->Copy(record);
  } else {
    _playersByUID.Add(record.UserUID, Ptr<Player>::Make(record));
  }
  _playersBySlot.Add(record.slotId, GetPlayerByUID(record.UserUID));
  _leavedInMatchPlayerDatas.Remove(record.UserUID);  // he has come back

  PersonalUserData& me = TheUser();
  if (!me.IsMyID(record.UserUID)) return;
  if (record.NearpinChallenge) takeNearpinChallenge(*record.NearpinChallenge);
  for (const auto& [club, options] : record.ClubFittingOptions.OrEmpty()) me.SetClubFittingOptions(club, options);
}

// Writes the server's state into nested records that may not exist yet, creating each level on the
// way down.
void MatchManager::takeNearpinChallenge(const NearpinChallengePlayerInfo& state) {
  PersonalUserData& me = TheUser();
  me.NearpinChallengeClientCurrentLevel = state.Level;
  // Gives the value behind a pointer and creates it first if it is empty. It returns a reference,
  // so what is written afterwards lands in the stored record.
  const auto made = [](auto& value) -> auto& { return value ? *value : value.Emplace(); };
  PinewickGame::NearpinChallengeInfoRes& challenge = *me.NearpinChallengeInfoRes;
  challenge.RewardGroup = state.RewardGroup;
  challenge.CurrentDay = state.Day;
  auto& level = made(made(challenge.LevelInfos)[state.Level]);
  level.ChallengeLevel = state.Level;
  auto& day = made(level.DayInfos)[state.Day];
  // A day created here starts with distance -1; one that exists keeps its distance, because the
  // state read here doesn't bring one.
  if (!day) day.Emplace().Distance = -1;
  day->Day = state.Day;
  day->DistanceRewardReceived = state.RewardsReceived;
}

// --- Those who leave

Ptr<Player> MatchManager::GetLeavedPlayer(std::int64_t uid) const {
  // The search reads each entry without a check, so the list must not hold null. Everything that
  // adds to it makes or tests the player first.
  const auto found = std::ranges::find(_leavedPlayerDatas, uid, [](const Ptr<Player>& one) { return one->UserUID; });
  return found == _leavedPlayerDatas.end() ? nullptr : *found;
}

Ptr<Player> MatchManager::TryGetLeavedInMatchPlayer(std::int64_t uid) const {
  return FindRow(_leavedInMatchPlayerDatas, uid);
}
Ptr<Player> MatchManager::GetPrefPlayer(std::int64_t uid) const { return FindRow(_prefPlayerDatas, uid); }

// Before matching is complete the player goes to the list that he is taken from again on return;
// afterwards he counts as one who left the match.
void MatchManager::onReceiveLeavePlayer(std::int64_t uid) {
  if (const Ptr<Player> player = GetPlayerByUID(uid)) {
    if (_isMatchingComplete) {
      _leavedPlayerDatas.push_back(player);
    } else {
      _leavedInMatchPlayerDatas.Add(uid, player);
    }
    // Where two play, the board goes on showing the opponent.
    if (!IsOneVsOne(GetGameMode())) removePlayer(uid);
  }
  if (TheUser().IsMyID(uid)) leaveRoom(Ptr<RsLeaveGameRoom>::Make());
}

// Unlike onReceiveLeavePlayer this keeps the player in the maps, marked as not connected, until
// RemoveDisconnectedPlayer takes him out.
void MatchManager::playerLeaveInGame(std::int64_t uid) {
  if (uid == 0) return;
  const Ptr<Player> player = GetPlayerByUID(uid);
  if (player) {
    player->mConnected = false;
    _leavedPlayerDatas.push_back(player);
  }
  ingameUserLeaved.Raise(uid);
  // Whoever leaves counts as declining the double stake: 1 is a no, as BettingUserNum counts 0. If
  // he had answered already, takeBet keeps the first answer.
  const auto declined = Bet::Make();
  declined->UID = uid;
  declined->retCode = 1;
  takeBet(declined);
  if (player && TheUser().IsMyID(uid)) leaveRoom(Ptr<RsLeaveGameRoom>::Make());
}

// A refused request changes nothing. Listeners hear of the leaving before players and room are
// cleared, so they can still read both.
void MatchManager::leaveRoom(const Ptr<RsLeaveGameRoom>& answer) {
  if (answer->Result != 0) return;
  WhenReceiveRsLeaveGameRoom.Raise(answer);
  BattleClient::Instance().SetEnabled(false);
  Host<RoundHost>().GiveUp();
  TheNetwork().MoveHomeScene();
  Clear();
  ClearRoomInfo();
  ClearPrefGamePacketQueue();
  TheNetwork().MaskForcedOnOff(false);
}

void MatchManager::removePlayer(std::int64_t uid) {
  const Ptr<Player> player = GetPlayerByUID(uid);
  if (!player) return;
  _playersByUID.Remove(uid);
  // Somebody else may have taken the slot: if A had slot 2 and B entered there since, removing A
  // must leave B in the slot map.
  if (GetPlayerBySlot(player->slotId) == player) _playersBySlot.Remove(player->slotId);
}

void MatchManager::RemoveDisconnectedPlayer() {
  for (const Ptr<Player>& player : Players()) {
    if (!player->mConnected) removePlayer(player->UserUID);
  }
}

// --- Clearing

void MatchManager::Clear() {
  // Keeps the last players for GetPrefPlayer. The test matters when Clear runs twice in a row, as
  // on leaving and at the next first round: the second call would replace them with an empty map.
  if (!_playersByUID.empty()) _prefPlayerDatas = _playersByUID;
  _playersByUID.clear();
  _playersBySlot.clear();
  RoomInfoClear();
}

// Resets the progress of the room but leaves roomInfo and the players alone; ClearRoomInfo and
// Clear deal with those.
void MatchManager::RoomInfoClear() {
  _playerSnapShotData.clear();
  _isLoadingComplete = _isMatchingComplete = false;
  WhenCountdownInfoChanged = nullptr;
  processReconnect = false;
  masterID = 0;
}

void MatchManager::ClearRoomInfo() {
  roomInfo.Reset();
  HoleRankInfo.Reset();
}

// --- How far everybody is

bool MatchManager::IsPlayerTurnBySnapShotData(std::int64_t uid) const {
  // A player is at his turn from the setup of the shot until the ball has flown, both ends
  // included. The test rests on the order of GolfPlayState.
  const SnapShot state = FindRow(_playerSnapShotData, uid);
  return state && state->PlayState >= GolfPlayState::SETUP_SHOT_INIT && state->PlayState <= GolfPlayState::FLIGHT_BALL;
}

MatchManager::SnapShot MatchManager::GetCurrentPlayingOtherPlayerShotData() const {
  for (const auto& [uid, state] : _playerSnapShotData) {
    if (!TheUser().IsMyID(uid) && IsPlayerTurnBySnapShotData(uid)) return state;
  }
  return nullptr;
}
