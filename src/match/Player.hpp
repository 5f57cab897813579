#pragma once

#include <cstdint>
#include <string>

#include "battle/PacketHandlers.hpp"
#include "battle/PacketMerger.hpp"
#include "engine/ReactiveList.hpp"
#include "engine/maths/Vector.hpp"
#include "match/CurrentCameraSync.hpp"
#include "match/IngameEquipModel.hpp"
#include "match/IngameInvenModel.hpp"
#include "match/PlayerPacketContainer.hpp"
#include "protocol/BattleEnums.hpp"
#include "protocol/battle/PlayerInfo.hpp"

class SwingInfoEx;
enum class CLUB_ABIL_TYPE : std::int32_t;
namespace PinewickRTNetClass {
struct CastClubRandomOption;
struct NtBallFlightSync;
struct NtPlayComplete;
struct NtTakeShotComplete;
struct SwingInfo;
}  // namespace PinewickRTNetClass
namespace golf {
struct TbBall;
}

// One participant of the match: what the server told of the player, and how the hole has gone since.
class Player : public PinewickRTNetClass::ZRPlayerInfo {
 public:
  using CLUB_TYPE = PinewickRTNetClass::CLUB_TYPE;
  using CAMERA_STATE = PinewickRTNetClass::CAMERA_STATE;
  using TERRAIN_TYPE = PinewickRTNetClass::TERRAIN_TYPE;
  using Packet = golf::PacketQueue::Packet;
  using Shot = Ptr<SwingInfoEx>;
  using CastOptions = std::vector<Maybe<PinewickRTNetClass::CastClubRandomOption>>;

  explicit Player(const PinewickRTNetClass::ZRPlayerInfo& record);

  // Takes over a newer record of the same player, and begins a hole. Packets that wait stay.
  void Copy(const PinewickRTNetClass::ZRPlayerInfo& record);
  // Begins a hole.
  void Clear(bool exceptPakcetQueue);

  std::string Name() const;  // empty when the server told none
  Property<bool> mConnected;
  void OnReceiveLoadingDonePacket() { bLoadingDone = true; }

  // --- The hole so far
  const ReactiveList<Shot>& ShotList() const { return _shotList; }
  Shot mCurrentSwing;                                                    // the shot in hand; none after the last
  Ptr<PinewickRTNetClass::NtPlayComplete> mPlayComplete;                 // once the player is done with the hole
  Ptr<PinewickRTNetClass::NtTakeShotComplete> receivedTakeShotComplete;  // the last one

  std::int32_t ShotCount() const;  // counts the shot in hand too
  bool HoleIn() const;
  bool HoleOut() const { return bool(mPlayComplete); }
  PinewickRTNetClass::ParResult ParResult() const;
  std::int32_t TimeOverCount() const;
  bool IsPreviousTimeOver() const;
  bool IsAnyValidShot() const { return lastShot() != nullptr; }  // the ball has left the tee
  std::int32_t GetOnGreenCount() const;
  bool HasComeOntoGreen() const;  // with the shot that was flown last

  // Puts the shot in hand on the list, if it is the one with this number.
  void RefreshShotInfo(std::int32_t count);
  // Makes up a list for a player who is at this shot. `swing` is the last one, which says where the ball lies.
  void MakeShotList(std::int32_t shotCount, const Ptr<PinewickRTNetClass::SwingInfo>& swing);
  std::string ShotLog() const;

  // --- Where the ball lies
  Vector3 CurPos() const;     // by the packets
  Vector3 GetCurPos() const;  // where the view on the full screen shows the ball
  void SetCurPos(Vector3 position, TERRAIN_TYPE type);
  Vector3 CheapShotPos() const;  // of the last stroke before the green
  float DistanceToHole() const;  // 999 without a ball on the course
  bool IsGreen() const;
  TERRAIN_TYPE GetLastTerrainType() const;  // COUNT before the first shot
  // Tells the leaderboard how near to the pin the last shot ended, where that decides.
  void SetBallDistanceByTakeShotComplete() const;

  // --- The camera that the player sees through
  CAMERA_STATE CameraState() const { return _cameraState; }
  void SetCameraState(CAMERA_STATE state);
  Signal<CAMERA_STATE> WhenSetCameraState;  // also for the state that he is in already
  bool IsAim() const { return _cameraState == CAMERA_STATE::AIM || _cameraState == CAMERA_STATE::AIM_SECOND; }
  bool IsDragCamera() const;
  bool CanWatch() const;
  bool CanTarget() const;  // plays, so that others can follow

  // --- Packets of this player that wait for the view that shows them
  CurrentCameraSync mCurrentCameraSync;
  void PushBackPacket(const Packet& packet);
  Packet PeekFrontPacket();
  Packet PopFrontPacket() { return _packets.Dequeue(); }
  // Whether the views are done with a packet that waits in the match, too.
  bool CanProcess(const Packet& packet) const;
  void ProcessPacket(const Packet& packet);
  std::string PacketLog() const { return _packets.Log(); }

  // --- The ball
  PlayerPacketContainer playerPacketContainer;
  std::int32_t currentSelectedBallId() const { return playerPacketContainer.currentSelectedBallId(); }
  Ptr<golf::TbBall> currentSelectedBallData() const;
  void SetBall(std::int32_t ball);
  // Begins a shot, for which another ball may be chosen or not. The last one is used up.
  void SetbChangeBall(bool canChange);
  Signal<bool> WhenSetChangeBall;

  // --- The clubs
  IngameEquipModel equipModel;
  IngameInvenModel invenModel;
  // The club of that type in the bag that is in use; none when there is none.
  Ptr<TbClubStatusEx> TryGetClubStatus(CLUB_TYPE type) const;
  std::int32_t GetInvenClubIdx(CLUB_TYPE type) const;  // -1 for none
  float GetClubFittingOption(CLUB_TYPE type, CLUB_ABIL_TYPE ability) const;
  float GetClubTotalAbility(CLUB_TYPE type, CLUB_ABIL_TYPE ability) const;  // with fittings and ball
  float GetClubTotalMaxDistance(CLUB_TYPE type) const;
  float GetClubTotalMinDistance(CLUB_TYPE type) const;
  Color GetClubGradeColor(CLUB_TYPE type) const;
  // Rolls for the options that work at random, for the next shot.
  CastOptions MakeCastClubRandomOption() const;

 private:
  void listen();
  Shot makeDefaultShotInfo() const;
  Shot lastShot() const;  // of those that were played, not missed
  void takeShot(const Ptr<PinewickRTNetClass::NtTakeShotComplete>& packet);
  void finishShot(const PinewickRTNetClass::NtBallFlightSync& packet);
  void changeBag(std::int32_t bag);
  void changeSpin() const;
  void showBall() const;
  void releaseMerged(bool checkTime);

  CAMERA_STATE _cameraState = CAMERA_STATE::WAIT_INIT;
  ReactiveList<Shot> _shotList;
  golf::PacketQueue _packets;
  golf::PacketMerger _merger;
  PinewickRTNetClass::PacketHandlers _handlers;
};
