#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "engine/Maybe.hpp"
#include "engine/Ptr.hpp"
#include "engine/maths/Vector.hpp"
#include "foundation/SingletonSimulator.hpp"
#include "protocol/BattleEnums.hpp"

class AimControler;
class BallRenderer;
class BallTrajectoryData;
class GaugeImpact;
class GaugePutting;
class ISimulatorPacketHandler;
class Player;
class SceneObject;
class SwingInfoEx;
class WindInfo;
struct Material;
struct TbClubEx;
enum class CLUB_ABIL_TYPE : std::int32_t;
namespace PinewickCommon {
enum class ClubFittingOptionType : std::int32_t;
}
namespace PinewickRTNetClass {
enum class GOLF_DATA_ID : std::int32_t;
struct CastClubRandomOption;
struct GolfDataBase;
struct NtTakeShotComplete;
struct SwingInfo;
}  // namespace PinewickRTNetClass
namespace golf {
class CameraManager;
enum class IMPACT_TYPE : std::int32_t;
struct TbBall;
struct TbClubStatus;
}  // namespace golf

namespace golf {

// The shot controller of one view. It follows one player: makes, flies and reports the shots of the player of this
// device, and flies the shots of others again from what they sent.
class Simulator : public SingletonSimulator<Simulator> {
 public:
  using CLUB_TYPE = PinewickRTNetClass::CLUB_TYPE;
  using Packet = Ptr<PinewickRTNetClass::GolfDataBase>;
  using ShotPacket = Ptr<PinewickRTNetClass::NtTakeShotComplete>;
  using Swing = Ptr<SwingInfoEx>;
  using Trajectory = Ptr<BallTrajectoryData>;
  using JobFinish = std::function<void(const Swing&, const Trajectory&)>;
  using CastOptions = Maybe<std::vector<Maybe<PinewickRTNetClass::CastClubRandomOption>>>;

  WATCH_TYPE mSimulatorType = WATCH_TYPE::FOCUSING;
  Ref<BallRenderer> mBallRenderer;
  Ref<CameraManager> mCameraManager;
  Ref<GaugeImpact> mGaugeImpact;
  Ref<GaugePutting> mGaugePutting;
  Ref<AimControler> mAimControler;
  Ref<WindInfo> mWindInfo;
  Ref<SceneObject> mHoleCupTr;
  Ref<SceneObject> mHoleCupFlagTr;
  Ref<SceneObject> mTargetTr;              // the aim target
  bool useFourBattlePacketHandler = true;  // packets follow the rules of the mode
  bool UseWatchPlayerFocus = true;         // shows whom the full-screen view observes, in matches of four
  FIELDS(mSimulatorType, mBallRenderer, mCameraManager, mGaugeImpact, mGaugePutting, mAimControler, mWindInfo,
         mHoleCupTr, mHoleCupFlagTr, mTargetTr, useFourBattlePacketHandler, UseWatchPlayerFocus)

  Simulator();
  ~Simulator() override;
  void OnWake() override;
  void OnStart() override;

  bool IsFocusingSimulator() const { return mSimulatorType == WATCH_TYPE::FOCUSING; }

  // The latest flight of this view, aim guides included. Its swing is the one at work.
  const Trajectory mTrajectoryData;
  SwingInfoEx& CurrentSwing() const;

  // --- Making a shot
  float SideSpin = 0, TopSpin = 0;    // chosen on the spin board
  float currentImpactArrowAngle = 0;  // of the latest swing

  // A full swing from what the gauge says: power 1 is full, more is over-power; angles in degrees. None while no club
  // reaches the aim.
  Swing MakeShotInfo(float powerRate, float curlAngle, float arrowAngle, float accuracyScale, float dragRate);
  // How far a miss of the timing arrow turns the shot, and how much of its power it costs.
  static float CalArrowAngle(float angle, float circleSize, float xzDistance);
  static float GetArrowAngleErrorPower(float power, float angle);
  IMPACT_TYPE GetImpactType(float angle, float power) const;
  bool IsPerfect(float angle, float power) const;
  // The factor on the time of one swing of the timing arrow.
  float GetArrowRotateDuration(float power, float factor) const;

  // --- Firing
  // A shot of this device's player: flies it, reports it to the others and plays it back.
  void Shot(const Swing& info, const ShotPacket& packet);
  // Flies a shot without telling anybody.
  void Shot(const SwingInfoEx& info);
  void StopFireSend();
  // Plays a flight back from its beginning.
  void FireFinish(const Swing& info, const Trajectory& trajectory);
  void CloseGauges();

  // --- The watched player
  std::int64_t CurrentWatchPlayerUID() const { return WhenWatchPlayerUidChanged; }
  Ptr<Player> CurrentWatchPlayer() const;
  bool NowWatchingOtherPlayer() const;
  Property<std::int64_t> WhenWatchPlayerUidChanged;
  Signal<std::int64_t> WhenSetWatchPlayer;  // also when the player is watched already
  void SetWatchPlayer(std::int64_t uid, bool forcechange = false);
  void FindNext();  // watches the player whom the match would show next
  // Watches whoever is farthest from the cup. The answer is 0 when nobody plays any more.
  std::int64_t FindAndSetFarthestPlayerFromHole();
  // Whether the player's ball is where the packets say, or where it is on the screen.
  bool usePacketPos = true;

  // --- Packets
  // Once a frame: the waiting packets of the watched player, or of everybody.
  void ProcessPacket();
  void ProcessPacketOnObserving();
  bool CanProcess(const Packet& previous, const Packet& packet) const;
  static bool IsImpactDragPacket(PinewickRTNetClass::GOLF_DATA_ID id);
  static bool IsPuttingDragPacket(PinewickRTNetClass::GOLF_DATA_ID id);
  void ProcessPacketPlayer(const Packet& packet, bool useTimeOffset);
  // Another player's shot, or an own one from before a reconnect.
  void NtTakeShotComplete(const ShotPacket& packet, bool useTimeOffset);
  Signal<ShotPacket> WhenTakeShotCompleteEvent;
  void WhenResult();
  Signal<> WhenResultCalled;

  // --- Ball and aim
  // Places the ball and aims at the destination. None on the green, where the putting camera prepares the putt.
  Swing RefreshBall(Vector3 source, Vector3 destination, JobFinish callback, REFRESH_TYPE type, bool withCamera);
  void RefreshBallWithoutCameraChange(Vector3 source);
  void ResetBallToTee(JobFinish callback);
  void ResetBallToHole();
  // Finds club and speed for the aim and flies the guide.
  void StartRefreshCarry(const Swing& info, const Trajectory& trajectory, JobFinish callback, bool async);
  // Ends the guides that are still on their way.
  void StopRefreshCarry();
  // Finds club and speed for the aim. Leaves findResult false without a player or a physics table.
  void FindSwing(SwingInfoEx& info) const;
  // The aim of another player.
  void RefreshAim(Vector3 source, Vector3 destination, CLUB_TYPE club, bool isResetBall, bool updateGuide);
  // What may follow a guide: showing it, and telling the other players.
  void EndBallTrajectory(const Swing& info, const Trajectory& trajectory);
  void UpdateBallTrajectory(const Swing& info, const Trajectory& trajectory);
  void SendRefreshCarry(const Swing& info, const Trajectory& trajectory);
  Vector3 FindWayPoint(Vector3 source) const;
  void UpdateDrag();
  void ClearGesture();
  void SetBallObject(int ballId);
  // Of the balls that are drawn back on the gauges.
  void SetBallMaterial(const Ptr<Material>& dragBall);

  // --- Wind
  int WindDir = 0;  // degrees; 0 blows to the north, 90 to the east
  float WindPower = 0;
  void SetWindInfo(int direction, float power);
  void UpdateWindUI();
  float CalcWindPowerByBallStatus() const;  // less what the club resists

  // --- Clubs and ball of the watched player; 0 or none without one
  CLUB_TYPE currentSimulatorClubType() const;
  [[nodiscard]] Subscription WhenCurrentSimulatorClubTypeChanged(std::function<void(const CLUB_TYPE&)> handler);
  float GetPlayerTotalClubMaxDistance(CLUB_TYPE type) const;
  float GetPlayerTotalClubMinDistance(CLUB_TYPE type) const;
  float GetPlayerTotalClubState(CLUB_TYPE type, CLUB_ABIL_TYPE ability) const;
  float GetPlayerTotalClubState(CLUB_ABIL_TYPE ability) const;
  float GetPlayerClubFittingOption(CLUB_ABIL_TYPE ability) const;
  const TbClubStatus* GetPlayerClubState(CLUB_TYPE type) const;
  Ptr<TbClubEx> GetPlayerClubDataEx(CLUB_TYPE type) const;
  Ptr<const TbBall> GetPlayerBallStatus() const;
  Color GetFocusingClubGradeColor(CLUB_TYPE type) const;
  CastOptions CastClubRandomOptions;
  bool GetCastClubRandomOption(PinewickCommon::ClubFittingOptionType type) const;

 private:
  // Making and firing
  bool isIgnoreHoleCup(bool origin) const;
  Routine fireSend(ShotPacket packet, float startOffset, bool sendShotPacket);
  Routine flyOverTime();
  void fillResult(PinewickRTNetClass::NtTakeShotComplete& packet) const;
  void fillForAchievements(PinewickRTNetClass::SwingInfo& record) const;
  std::uint8_t watchedShotCount() const;
  // How late a shot is shown that has waited, in seconds.
  static float replayOffset(const PinewickRTNetClass::GolfDataBase& packet);
  void reconnectShot(const SwingInfoEx& info, const ShotPacket& packet);

  // The watched player
  void subscribeWatchPlayerChanged();
  void aimAgain();
  void aimAt(Vector3 destination);
  void showWatchedPlayer();
  void setWatchPlayerObserver();
  void replayDrag(const Player& player);
  void replayShot(const Player& player);
  void takeSetup(const Player& player);
  bool canProcessDragPacket(const Packet& packet) const;
  void catchUp(const Player& player, const Packet& next);
  bool dropDragInTheWay(Player& player, const Packet& next);
  bool isTooEarly(const PinewickRTNetClass::GolfDataBase& previous,
                  const PinewickRTNetClass::GolfDataBase& packet) const;

  // Aiming
  Swing makeAim(Vector3 source, Vector3 destination) const;
  bool aim(const Swing& info, const Trajectory& trajectory);
  bool guideHitsObject(const BallTrajectoryData& trajectory) const;

  std::unique_ptr<ISimulatorPacketHandler> _packetHandler;
  float _arrowRotateParamByTour = 1;
  float _dragsWaited = 0;  // for their camera since the last shot, in seconds
  RoutineHandle _fireSendCo;
  Subscription _bagChange;
};

}  // namespace golf

// The view on the full screen; empty outside a match.
inline Ref<golf::Simulator> TheView() { return golf::Simulator::Instance(); }
