#pragma once

#include "engine/Maybe.hpp"
#include "engine/RoutineSlot.hpp"
#include "engine/SceneObject.hpp"
#include "engine/host/Haptics.hpp"
#include "engine/maths/Curve.hpp"
#include "engine/shows/TrailRenderer.hpp"
#include "engine/shows/Tween.hpp"
#include "foundation/SingletonSimulator.hpp"
#include "foundation/WaitWhileHelper.hpp"
#include "protocol/BattleEnums.hpp"
#include "sim/BallMoveProcessInfo.hpp"
#include "view3d/BallSlowRenderer.hpp"
#include "view3d/FlightPace.hpp"

class BallObject;
class BallPositSoundPlayer;
class BallTrajectoryData;
class BoundEffectController;
class Director;
class MeshRenderer;
class ParticleObject;
namespace golf {
class CameraStateBase;
class CameraStateImpact;
class CameraStatePutting;
}  // namespace golf

// The ball of the player whom a view watches. It lies on the course, plays computed flights back, with the cameras that
// belong to them, and draws the lines that tell where a shot will go.
class BallRenderer : public SingletonSimulator<BallRenderer> {
 public:
  using Trajectory = Ptr<BallTrajectoryData>;
  using CLUB_TYPE = PinewickRTNetClass::CLUB_TYPE;
  using TERRAIN_TYPE = PinewickRTNetClass::TERRAIN_TYPE;
  using OBJECT_TYPE = PinewickRTNetClass::OBJECT_TYPE;

  // --- The ball's parts; BallRig makes them where nobody has drawn them.
  OptionalRef<SceneObject> mBallRoot;        // the ball's place
  OptionalRef<SceneObject> mBallMesh;        // as large as a ball
  OptionalRef<SceneObject> mBallMeshParent;  // turns with the flight; the model hangs on it
  OptionalRef<SceneObject> mBallRendererObject;
  OptionalRef<SceneObject> mTouchObject;  // what a finger hits
  OptionalRef<SceneObject> mTeePin;
  OptionalRef<MeshRenderer> mBallShadowRenderer;
  OptionalRef<MeshRenderer> mBallBlockingRenderer;  // seen through what hides the ball
  OptionalRef<SceneObject> mFlagTing;               // sparks of a hit on the flagstick
  OptionalRef<SceneObject> mImpactEffectRoot;
  OptionalRef<TrailRenderer> mTrail;  // of the flight
  OptionalRef<TrailRenderer> mGuide;  // of the aimed shot
  OptionalRef<TrailRenderer> mPuttingGuide;
  Ref<BallPositSoundPlayer> ballPositSoundPlayer;
  OptionalRef<BoundEffectController> boundEffectController;
  Ref<Director> mBlackTransition;  // the black moment between two turns

  // --- Times of a playback, in seconds
  float mStartBallTime = 5;    // the drawn-back ball returns before it flies
  float mCloseGauge = 0.2f;    // after the swing, before that
  float mFreezeAfterStop = 2;  // after the last camera
  float mMaxWaitStop = 5;      // for the cameras, after the flight
  float mHitHapticDelay = 0.13f;
  FlightPace Pace;
  BallSlowRenderer2 mSlowRenderer2;
  Curve mTrailTimeImpact = Curve::Constant(1);  // how fast the trail ages, on the way between two bounces
  Curve mTrailTimePutting = Curve::Constant(1);
  Vector3 mImpactEffectOffset;
  Vector3 mImpactEffectOffsetTee;
  HapticPattern mPerfectHapticType = HapticPattern::HeavyImpact;
  HapticPattern mImpactHapticType = HapticPattern::MediumImpact;
  HapticPattern mPuttingHapticType = HapticPattern::LightImpact;

  // --- Guides
  bool puttingGuideSnapToTerrain = false;
  float puttingGuideDisplaySpeed = 1;  // of a player without a putter
  float puttingGuideDisplayDeceleration = 0.9f;
  Curve thicknessOverLenghtFull = {{{0, 0.05f}, {0.1557761f, 0.2298632f}, {1, 0.5f}}};
  Curve thicknessOverLenghtMin = Curve::Constant(0.5f);
  Color mCollisionColor{1, 0, 0, 1};  // from the first object in the way
  Color mCarryColor{0, 0.1882353f, 0.2509804f, 1};
  float mOverPowerBlendTime = 1;
  float mHoleCupOverPowerDistance = 0.05f;  // beyond the cup
  FIELDS_OF(SingletonSimulator<BallRenderer>, mBallRoot, mBallMesh, mBallMeshParent, mBallRendererObject, mTouchObject,
            mTeePin, mBallShadowRenderer, mBallBlockingRenderer, mFlagTing, mImpactEffectRoot, mTrail, mGuide,
            mPuttingGuide, ballPositSoundPlayer, boundEffectController, mStartBallTime, mCloseGauge, mFreezeAfterStop,
            mMaxWaitStop, mHitHapticDelay, Pace, mSlowRenderer2, mTrailTimeImpact, mTrailTimePutting,
            mImpactEffectOffset, mImpactEffectOffsetTee, mPerfectHapticType, mImpactHapticType, mPuttingHapticType,
            puttingGuideSnapToTerrain, puttingGuideDisplaySpeed, puttingGuideDisplayDeceleration,
            thicknessOverLenghtFull, thicknessOverLenghtMin, mCollisionColor, mCarryColor, mOverPowerBlendTime,
            mHoleCupOverPowerDistance, mBlackTransition)

  BallRenderer();
  ~BallRenderer() override;

  // --- Playing a flight
  // Starts `startOffset` seconds into it, for those who come late; a running playback ends.
  void RenderBallTrajectory(Trajectory trajectory, float startOffset);
  void StopBallRender();
  bool IsRender() const { return _playback.IsRunning(); }
  bool CanSendBallSync() const { return !IsRender() || mMoveInfo.CanSendBallSync(); }
  // How long a shot will be shown, in ms as the other players are told.
  float CalculateRenderTime(const BallTrajectoryData& trajectory) const;
  float GetBallTrailTimeScale(const BallTrajectoryData& data, int frame, float timeScale) const;
  BallMoveProcessInfo mMoveInfo;

  // With the club, when it swings and when it strikes the ball.
  Signal<CLUB_TYPE> whenBallSwing;
  Signal<CLUB_TYPE> whenBallStart;
  Signal<TERRAIN_TYPE> whenBallStop;

  // --- The ball on the course
  Vector3 BallPos() const { return mBallRoot->Position(); }
  Ref<SceneObject> BallMeshTransform() const { return mBallMesh; }
  Vector3 BallPosNormal = Vector3::Up();  // of the ground below the ball
  // Ends the playback and puts the ball there.
  void Reset(Vector3 pos);
  void HideBall();                  // until the next Reset
  void UpdatePostion(Vector3 pos);  // on the ground at that point
  void UpdatePostion(TERRAIN_TYPE surface, Vector3 pos, Vector3 snapPos, Vector3 snapNormal);
  void InitBallScale();
  void SetScale(Vector3 scale);
  void SetBallObject(Ref<SceneObject> ball);
  void ShowTeePin(bool show);
  void ShowBlockingBall(bool show);
  void ClearBallTrail();
  void SetTrailEnable(bool enable);
  // Rolls a model by the way that it has moved.
  static void BallSpin(Vector3 move, SceneObject& model);
  // A bounce that a playback has come to. Bounces count from 1.
  void LerpBoundFrame(const BallTrajectoryData& data, bool soundEvent, int boundIndex, int boundCount,
                      std::int64_t targetUid);
  // Of the resting ball from the cup, in metres; -1 without a shot.
  float GetHoleLength() const;

  // --- The line of an aimed shot
  void Show(bool guide);
  void RenderAimGuide(BallTrajectoryData& data);
  void RenderAimGuide(BallTrajectoryData& data, TrailRenderer& trail, float lifetime, float lifetimeStep,
                      const Maybe<Color>& forceColor);
  void ChangeTrailColor(Color color, float aniValue);

  // --- The line of a putt: at once, revealed at the speed of the putter's accuracy, or first only as far as the putter
  // guides and the rest after a delay
  void RenderPuttingGuide(BallTrajectoryData& data, TrailRenderer& trail, Color forceColor, bool overPower);
  void RenderPuttingGuideAsync(BallTrajectoryData& data, TrailRenderer& trail, Color color);
  void RenderPuttingGuideAsyncWithMin(BallTrajectoryData& data, TrailRenderer& trail, Color color, float delay);
  void StartPuttingGuideBlend(float targetValue);
  void RedrawPuttingGuideColor(const BallTrajectoryData& data, const BallTrajectoryData& puttingData);
  float GetPuttingGuideDisplaySpeed() const;
  float GetGuideLength() const;
  Signal<> WhenGuideDrawFinished;
  Signal<> WhenPuttingGuideExtreactTrajectory;
  Property<bool> IsGuideRenderingProperty;

  // --- The drawn-back ball on its way to the tee
  Vector3 GetDragPosition(bool isPutter) const;
  Vector3 DragBallMove(Vector3 ballPos, Vector3 dragBallPos, float power, float moveRate);
  void RenderUIBallMoveImpact(const Ref<golf::CameraStateImpact>& camera, float power, Vector3 ballDrag, float rate);
  void RenderUIBallMovePutt(const Ref<golf::CameraStatePutting>& camera, float power, Vector3 ballDrag, float rate);

  void OnWake() override;
  void OnStart() override;
  void OnDestroyed() override;

 private:
  struct Playback;

  // Playback
  Routine play(Trajectory data);
  void placeForStroke(const BallTrajectoryData& data);
  Routine returnDragBall(const BallTrajectoryData& data);
  void showDragPlane(bool putt, float power, Vector3 point);
  void strike(const BallTrajectoryData& data);
  bool step(Playback& state);
  void moveCameras(float seconds) const;
  void passBounce(Playback& state, float before);
  void place(const BallTrajectoryData& data, float frame, int sample);
  void finishFlight(const Playback& state);
  Routine waitForCameras(Playback& state);
  void showResult(const Trajectory& data);
  void lookAround(const BallTrajectoryData& data);
  Ref<golf::CameraStateBase> updateNextState(Ref<golf::CameraStateBase> current, const Playback& state);
  float deltaTime() const;

  // Events of a shot
  void attachHitEffect(float angle, float power, TERRAIN_TYPE surface);
  void poolHitEffects();
  void playHaptic(const BallTrajectoryData& data) const;
  void hitObject(Vector3 pos, OBJECT_TYPE type);
  void holeIn();
  void presentSurface(TERRAIN_TYPE surface);

  // Guides
  void startGuides();
  TrailRenderer::Point guidePoint(Vector3 position, Color color, float thickness) const;
  void drawPuttingGuide(BallTrajectoryData& data, TrailRenderer& trail, Color color);
  Routine reveal(Ref<TrailRenderer> trail, std::size_t first, Vector3 from);
  Routine revealAfter(Ref<TrailRenderer> trail, std::size_t crossing, float delay);

  RoutineSlot _playback;
  bool _isFastForwarding = true;  // until the first playback has begun
  WaitWhileHelper _renderWaitHelper;
  Trajectory _saveNearpinChallengeData;
  Ref<BallObject> _ballObject;
  Ref<ParticleObject> _holeInEffect;
  bool _showInTutorial = false;

  RoutineSlot _guide;
  std::vector<Vector3> _guidePoints;
  Tween _overPowerTween;
  float _puttingPowerPropertyValue = 0;
};
