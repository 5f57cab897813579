/*
 * Keeps one player's progress on the hole: a list of finished shots, the shot in hand, the camera
 * state and the equipment. Packets wait in a queue until ProcessPacket gives them to the handlers
 * set up by listen. A shot taken fills the shot in hand, and the end of its flight moves it into
 * the list, while a missed one goes there at once. Shot counts, positions and the question whether
 * the ball is in the cup are derived from that list, so its order and length must stay right.
 */
#include "match/Player.hpp"

#include <algorithm>

#include "battle/PacketHandlers.hpp"
#include "battle/ProcessLog.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Log.hpp"
#include "engine/text/Text.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/PacketClassExtention.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "match/HudHost.hpp"
#include "match/MatchManager.hpp"
#include "match/ViewsHost.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/PacketId.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "sim/BallFactors.hpp"
#include "sim/SwingInfoEx.hpp"
#include "sim/Terrain.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/MatchRewards.hpp"

using namespace PinewickRTNetClass;
using PinewickCommon::ZRGameMode;

namespace {

// More than any match allows. The wire counts in a byte.
constexpr std::int32_t MostShots = 255;

ViewsHost& views() { return Host<ViewsHost>(); }

}  // namespace

Player::Player(const ZRPlayerInfo& record) {
  // Done once, here: Copy can take over another record later without registering the handlers
  // twice.
  listen();
  Copy(record);
}

void Player::Copy(const ZRPlayerInfo& record) {
  // Shots, camera and swing start over, but packets already waiting are kept.
  Clear(true);
  mConnected = true;

  UserDetail = record.UserDetail;
  slotId = record.slotId;
  PlayerState = record.PlayerState;
  winningStreak = record.winningStreak;
  teamType = record.teamType;
  UserUID = record.UserUID;
  AIFlag = record.AIFlag;
  TotalTrophy = record.TotalTrophy;
  bChangeBall = record.bChangeBall;
  TournamentRoundResult = record.TournamentRoundResult;
  TimeOutShotCount = record.TimeOutShotCount;
  physicsInfo = record.physicsInfo;
  Inventory = record.Inventory;
  BagItem = record.BagItem;
  ChallengeStage = record.ChallengeStage;
  TournamentHistory = record.TournamentHistory;

  SelectedBallIdx = record.SelectedBallIdx;
  if (record.BagItem.OrEmpty().empty()) return;  // the record says nothing of the equipment

  GolfBagSlot = record.GolfBagSlot;
  PersonalUserData& me = TheUser();
  if (GolfBagSlot && me.IsMyID(UserUID)) {
    // In practice no server knows which bag the player has chosen since.
    if (IsPractice(TheNetwork().GameMode())) GolfBagSlot->SelectedSlot = me.BagSlot().SelectedSlot;
    // Comes after the practice correction, or the user data would be handed the record's selection
    // in place of the player's own.
    me.SetGolfBagSlot(GolfBagSlot);
  }
  // Without a bag slot the first bag is taken.
  equipModel.Init(record, GolfBagSlot ? GolfBagSlot->SelectedSlot : 1);
  invenModel.Init(record);
  SetBall(record.SelectedBallIdx);
}

void Player::Clear(bool exceptPakcetQueue) {
  _shotList.Clear();
  mCurrentCameraSync.Clear();
  if (!exceptPakcetQueue) _packets.Clear();
  SetCameraState(CAMERA_STATE::WAIT_INIT);
  // The list must be empty by now: the position of this shot is taken from the last one in it, or
  // from the tee if there is none.
  mCurrentSwing = makeDefaultShotInfo();
  mPlayComplete.Reset();
}

std::string Player::Name() const { return UserDetail ? UserDetail->Nickname.OrEmpty() : std::string(); }

// --- The hole so far

std::int32_t Player::ShotCount() const {
  const auto taken = std::int32_t(_shotList.Items().size());
  // Gives the number of the shot being played: 1 at the start, 3 after two shots. Once the third
  // is holed it stays 3, since no shot is in hand any more.
  return HoleOut() || HoleIn() ? taken : taken + 1;
}

ParResult Player::ParResult() const {
  return HoleIn() ? TheMatch().GetParResult(ShotCount()) : ::ParResult::NOT_COMPLETE;
}

std::int32_t Player::TimeOverCount() const {
  return std::int32_t(std::ranges::count(_shotList, SHOT_TYPE::TIME_OVER, [](auto& shot) { return shot->shotType; }));
}

bool Player::HoleIn() const { return !_shotList.Items().empty() && _shotList.Items().back()->holeIn; }

bool Player::IsPreviousTimeOver() const {
  return !_shotList.Items().empty() && _shotList.Items().back()->shotType == SHOT_TYPE::TIME_OVER;
}

std::int32_t Player::GetOnGreenCount() const {
  return std::int32_t(std::ranges::count(_shotList, TERRAIN_TYPE::GREEN, [](auto& s) { return s->resultTerrain; }));
}

// Looks at the shot in hand first: it joins the list of shots only when everybody knows how it ended.
bool Player::HasComeOntoGreen() const {
  // A new shot in hand bears TIME_OVER until data arrive for it, so with that type nothing has
  // been hit yet and the last real shot is looked at instead.
  const bool isInHand = mCurrentSwing && mCurrentSwing->shotType != SHOT_TYPE::TIME_OVER;
  const Shot flown = isInHand ? mCurrentSwing : lastShot();
  return flown && flown->startTerrain != TERRAIN_TYPE::GREEN && flown->resultTerrain == TERRAIN_TYPE::GREEN;
}

Player::Shot Player::makeDefaultShotInfo() const {
  const auto shot = Shot::Make();
  // A shot starts out as a missed one that leaves the ball where it lies; the data of a real shot
  // overwrite this.
  shot->shotType = SHOT_TYPE::TIME_OVER;
  shot->srcPos = shot->resultPos = CurPos();
  shot->resultTerrain = TheTerrain().GetTerrainType(shot->resultPos);
  return shot;
}

Player::Shot Player::lastShot() const {
  const auto& shots = _shotList.Items();
  // Searches from the back and passes over missed shots, which don't move the ball. Null when
  // nothing has been hit yet.
  const auto last = std::find_if(shots.rbegin(), shots.rend(), [](auto& s) { return s->shotType == SHOT_TYPE::SHOT; });
  return last == shots.rend() ? nullptr : *last;
}

void Player::RefreshShotInfo(std::int32_t count) {
  // Accepts just the next number: with two shots listed, only 3. After the ball is holed ShotCount
  // equals the length of the list, so a repeated call adds nothing.
  if (count != std::int32_t(_shotList.Items().size()) + 1 || !mCurrentSwing) return;
  _shotList.Add(mCurrentSwing);
  // Made after the list has grown, so that the new shot begins where the added one ended.
  mCurrentSwing = HoleIn() || HoleOut() ? nullptr : makeDefaultShotInfo();
}

void Player::MakeShotList(std::int32_t shotCount, const Ptr<SwingInfo>& swing) {
  _shotList.Clear();
  // Of the shots before the current one only the number is known, so they are filled in as plain
  // shots at the same place. A count of 4 makes three entries, numbered 1 to 3 as RefreshShotInfo
  // demands.
  for (std::int32_t shot = 1; shot < std::min(shotCount, MostShots); ++shot) {
    mCurrentSwing = makeDefaultShotInfo();
    mCurrentSwing->shotType = SHOT_TYPE::SHOT;
    RefreshShotInfo(shot);
  }
  const std::vector<Shot>& shots = _shotList.Items();
  if (!shots.empty()) {
    SwingInfoEx& last = *shots.back();
    if (swing) {
      last.Copy(*swing);
      // A swing that was no real shot left the ball at its start, and the position is taken from
      // there.
      if (last.shotType != SHOT_TYPE::SHOT) last.resultPos = last.srcPos;
    }
    // Set back to SHOT after the copy, because lastShot finds the position of the ball only in
    // entries of this type.
    last.shotType = SHOT_TYPE::SHOT;
  }
  if (shotCount > 0 && swing) {
    mCurrentSwing = makeDefaultShotInfo();
    mCurrentSwing->Copy(*swing);
  }
  // How many shots were missed is known, but not which. Marking from the front spares the last
  // entry, which holds the position, as long as fewer were missed than listed.
  for (std::size_t i = 0; i < shots.size() && std::int32_t(i) < TimeOutShotCount; ++i) {
    shots[i]->shotType = SHOT_TYPE::TIME_OVER;
  }
  if (TimeOutShotCount > std::int32_t(shots.size())) {
    Log::Error(FormatText("[{0}] TimeOverCount:{1}  shotCount:{2}", Name(), TimeOutShotCount, shotCount));
  }
}

std::string Player::ShotLog() const {
  std::string text = "Name:" + Name() + " ShotList:";
  for (std::size_t i = 0; i < _shotList.Items().size(); ++i) {
    const SwingInfoEx& shot = *_shotList.Items()[i];
    text += FormatText("Shot{0}[ShotType:{1}] HoleIn:{2}]", i, shot.shotType, shot.holeIn);
  }
  if (!mCurrentSwing) return text + "CurrentSwing is null";
  return text + FormatText("CurrentSwing[ShotType:{0}] HoleIn:{1}]", mCurrentSwing->shotType, mCurrentSwing->holeIn);
}

// --- Where the ball lies

// Some challenges put the ball back onto the tee after every shot.
static bool isResetToTee(const Player& player) {
  const MatchManager& match = TheMatch();
  // Applies to the user's own ball alone; other players keep the position of their last shot.
  if (match.GetGameMode() != ZRGameMode::CHALLENGE || !TheUser().IsMyID(player.UserUID)) return false;
  const auto stage = match.ChallengeStage();
  return stage && stage->ShotPositionReset;
}

Vector3 Player::CurPos() const {
  if (isResetToTee(*this)) return TheTerrain().GetTeePos();
  const Shot last = lastShot();
  return last ? last->resultPos : TheTerrain().GetBallPosOnTee();
}

Vector3 Player::GetCurPos() const {
  // The zero vector stands for having no shown position, either because the views go by packets or
  // because there is no ball. Then the position on record is used.
  const Vector3 shown = views().UsesPacketPos() ? Vector3{} : views().BallPos(UserUID).ValueOr({});
  return shown == Vector3{} ? CurPos() : shown;
}

void Player::SetCurPos(Vector3 position, TERRAIN_TYPE type) {
  // Changes the listed shot itself, not a copy of it.
  Shot last = lastShot();
  const bool isFirst = !last;
  if (isFirst) {
    last = makeDefaultShotInfo();
    last->shotType = SHOT_TYPE::SHOT;
  }
  last->resultPos = position;
  last->resultTerrain = type;
  // With no shot listed yet one has to be added to hold the position, which also raises ShotCount
  // by one.
  if (isFirst) _shotList.Add(last);
}

Vector3 Player::CheapShotPos() const {
  const auto& shots = _shotList.Items();
  // Finds where the last real shot from off the green was played, passing over putts and missed
  // shots. The tee serves when there is none.
  const auto last = std::find_if(shots.rbegin(), shots.rend(), [](const Shot& shot) {
    return shot->shotType == SHOT_TYPE::SHOT && shot->startTerrain != TERRAIN_TYPE::GREEN;
  });
  return last == shots.rend() ? TheTerrain().GetTeePos() : (*last)->srcPos;
}

float Player::DistanceToHole() const {
  // A player without a ball gets 999, to rank behind those who are nearer.
  const Maybe<Vector3> ball = views().BallPos(UserUID);
  // The height of the ball alone is left out, which keeps the order of the players.
  return ball ? Distance({ball->x, 0, ball->z}, TheTerrain().GetHolePos()) : 999;
}

bool Player::IsGreen() const { return TheTerrain().GetTerrainType(CurPos()) == TERRAIN_TYPE::GREEN; }

Player::TERRAIN_TYPE Player::GetLastTerrainType() const {
  if (MatchManager::IsTutorialSingleMode()) return TERRAIN_TYPE::GREEN;
  // Data can be read without a check, as takeShot drops packets that have none before storing
  // them. COUNT means that no shot has been received.
  return receivedTakeShotComplete ? receivedTakeShotComplete->Data->resultTerrain : TERRAIN_TYPE::COUNT;
}

void Player::SetBallDistanceByTakeShotComplete() const {
  if (!receivedTakeShotComplete || !TheMatch().IsFreeForAllNearPin()) return;
  const float distance = Distance(NextPos(*receivedTakeShotComplete->Data), TheTerrain().GetHolePos());
  Host<HudHost>().UpdateDistanceToHole(UserUID, distance, true);
}

// --- The camera

void Player::SetCameraState(CAMERA_STATE state) {
  // Stored before the signal is raised, so that listeners who ask the player already find the new
  // state.
  _cameraState = state;
  WhenSetCameraState.Raise(state);
}

bool Player::IsDragCamera() const {
  // A range over the enum: a state inserted between these two would count as well.
  return _cameraState >= CAMERA_STATE::IMPACT_TEE && _cameraState <= CAMERA_STATE::PUTTING;
}

bool Player::CanWatch() const {
  return mConnected && (_cameraState == CAMERA_STATE::WAIT_INIT || _cameraState == CAMERA_STATE::WAIT_INIT_FINISH ||
                        _cameraState == CAMERA_STATE::TOP_VIEW || _cameraState == CAMERA_STATE::COUNT);
}

bool Player::CanTarget() const {
  // Depends on the order of the enum too; PUTTING_MOVE is excluded by name.
  return !HoleOut() && mConnected && _cameraState >= CAMERA_STATE::IMPACT_TEE &&
         _cameraState <= CAMERA_STATE::STOP_GREEN && _cameraState != CAMERA_STATE::PUTTING_MOVE;
}

// --- Packets

void Player::PushBackPacket(const Packet& packet) {
  // What the merger doesn't deal with goes straight into the queue, without releasing what is held
  // back.
  if (golf::PacketMerger::IgnorePacket(packet->mID)) return _packets.Enqueue(packet);
  const bool isThinnedOut = TheMatch().processReconnect;
  if (isThinnedOut && _merger.Merge(packet)) return;
  // The packet didn't fit those held back, so they are queued ahead of it to keep the order. The
  // second try below then lets it begin a new group in the emptied merger.
  releaseMerged(false);  // also when the match has just been restored: these came first
  if (isThinnedOut && _merger.Merge(packet)) return;
  _packets.Enqueue(packet);
}

void Player::releaseMerged(bool checkTime) {
  for (const Packet& packet : _merger.Clear(checkTime)) _packets.Enqueue(packet);
}

Player::Packet Player::PeekFrontPacket() {
  // Packets held back are otherwise released by the next one that doesn't fit. If none follows,
  // they would stay there while the queue is empty.
  if (_packets.Count() == 0) releaseMerged(true);
  return _packets.Peek();
}

bool Player::CanProcess(const Packet& packet) const {
  ProcessLog("Player CanProcesss Start");
  if (_packets.CanProcess(packet)) return ProcessLog("Player CanProcesss success"), true;
  // Spares putting together the text of the packets when nobody logs.
  if (golf::PacketProxy::IsProcessLogOn()) {
    ProcessLog("Player CanProcesss fail Name:{0} State:{1} Packet:{2}", Name(), PlayerState, PacketLog());
  }
  return false;
}

void Player::ProcessPacket(const Packet& packet) {
  if (!packet) return;
  _handlers.Handle(packet);
  mCurrentCameraSync.ProcessPacekt(packet);
  // Comes last, when the handlers and the camera sync have both had the packet.
  if (packet->mID == GOLF_DATA_ID::SPIN_CONTROL) changeSpin();
}

void Player::listen() {
  _handlers.On<CameraStateAimEnter>([this](auto&) { SetCameraState(CAMERA_STATE::AIM); });
  _handlers.On<CameraStateAimSecondEnter>([this](auto&) { SetCameraState(CAMERA_STATE::AIM_SECOND); });
  _handlers.On<CameraStateImpactEnter>([this](const auto& impact) { SetCameraState(impact.mCamreaState); });
  _handlers.On<CameraStatePuttingEnter>([this](auto&) { SetCameraState(CAMERA_STATE::PUTTING); });
  _handlers.On<ChangeBag>([this](const Ptr<ChangeBag>& packet) {
    playerPacketContainer.RefreshChangeBagPacket(packet);
    changeBag(packet->mSelectBagID);
  });
  _handlers.On<EquipBag>([this](const EquipBag& packet) { changeBag(packet.mBagID); });
  _handlers.On<ChangeBall>([this](const Ptr<ChangeBall>& packet) {
    playerPacketContainer.RefreshChangeBallPacket(packet);
    // Brought up to date before the views are given the player.
    SelectedBallIdx = currentSelectedBallId();
    views().ChangeBall(*this);
  });
  _handlers.On<EquipBall>([this](const Ptr<EquipBall>& packet) {
    playerPacketContainer.RefreshEquipBallPacket(packet);
    SelectedBallIdx = currentSelectedBallId();
    views().EquipBall(*this);
    if (!TheUser().IsMyID(UserUID)) showBall();
  });
  _handlers.On<NtTakeShotComplete>([this](const Ptr<NtTakeShotComplete>& packet) { takeShot(packet); });
  _handlers.On<NtBallFlightSync>([this](const NtBallFlightSync& packet) { finishShot(packet); });
  _handlers.On<NtPlayComplete>([this](const Ptr<NtPlayComplete>& packet) { mPlayComplete = packet; });
}

void Player::takeShot(const Ptr<NtTakeShotComplete>& packet) {
  // Keeps the rule that a stored packet has data, on which GetLastTerrainType and
  // SetBallDistanceByTakeShotComplete rely.
  if (!packet->Data) return;
  SwingInfo& swing = *packet->Data;
  const bool isMissed = swing.shotType == SHOT_TYPE::TIME_OVER;
  if (isMissed) {  // the server only tells that the time is up: the ball stays where it is
    // Written into the packet itself, so the stored packet tells the same position as the shot in
    // hand.
    swing.srcPos = swing.resultPos = CurPos();
    swing.resultTerrain = TheTerrain().GetTerrainType(CurPos());
  }
  // There is no shot in hand after the hole has been finished.
  if (!mCurrentSwing) mCurrentSwing = makeDefaultShotInfo();
  mCurrentSwing->Copy(swing);
  receivedTakeShotComplete = packet;
  // A real shot stays in hand while the ball moves; finishShot lists it later.
  if (!isMissed) return SetCameraState(BallFactors::IsPutter(swing.club) ? CAMERA_STATE::PUTTING : CAMERA_STATE::FLY);
  SetCameraState(CAMERA_STATE::COUNT);  // no flight follows
  // As no flight will end this shot, it is listed here, and the next one begins at the same place.
  RefreshShotInfo(ShotCount());
  Host<HudHost>().ChangeTargetShotCount(UserUID);
}

void Player::finishShot(const NtBallFlightSync& packet) {
  SetCameraState(CAMERA_STATE::COUNT);
  // While the hole is being played ShotCount is one more than the length of the list, just the
  // number that RefreshShotInfo accepts.
  RefreshShotInfo(ShotCount());
  // Of the player whom everybody watches the board tells with the ball in the cup.
  if (packet.IsHoleCupCompletion && views().IsFocusingPlayer(UserUID)) return;
  Host<HudHost>().ChangeTargetShotCount(UserUID);
}

void Player::changeBag(std::int32_t bag) {
  equipModel.SetEquipIndex(bag);
  // The model has changed by now, and the display follows only for the player being watched.
  if (views().IsFocusingPlayer(UserUID)) Host<HudHost>().SetInventoryTarget(UserUID);
}

void Player::changeSpin() const { views().ChangeSpin(*this); }
void Player::showBall() const { views().ShowBall(*this); }
