#pragma once

#include <string>

#include "engine/Component.hpp"
#include "engine/Enum.hpp"
#include "engine/Fields.hpp"
#include "engine/Ptr.hpp"
#include "engine/maths/Vector.hpp"
#include "engine/ui/Gestures.hpp"
#include "protocol/BattleEnums.hpp"
#include "protocol/battle/GolfData.hpp"

class BallTrajectoryData;
class Camera;
class CameraOffsetter;
class VirtualCameraHelper;

namespace golf {
class CameraManager;
class MixingCameraChild;
class Simulator;

// What a view does while one of its camera states lasts. It stands on the object of that state's camera.
class CameraStateBase : public Component {
 public:
  using CAMERA_STATE = PinewickRTNetClass::CAMERA_STATE;
  ENUM_MEMBER(TouchType, std::int32_t, None, OneFinger, TwoFinger)

  float mMinTerrainHeight = 0.3f;  // of the camera over the ground, in metres
  FIELDS(mMinTerrainHeight)

  virtual CAMERA_STATE CameraState() const = 0;
  std::string StateName() const { return EnumName(CameraState()); }
  // Called once by the manager.
  void SetManager(CameraManager& manager);

  virtual void OnStateEnter();
  virtual void OnStateUpdate() {}
  virtual void OnStateExit() {}

  // --- Fingers
  virtual void OnBeginDrag(const PanRecognizer&, const Camera&) { WhenBeginDrag.Raise(); }
  virtual void OnDrag(const PanRecognizer&, const Camera&) { WhenDrag.Raise(); }
  virtual void OnEndDrag([[maybe_unused]] Vector2 startPos, [[maybe_unused]] Vector2 touchPos, const Camera&) {
    WhenEndDrag.Raise();
  }
  virtual void OnPinch(const PinchRecognizer&, const Camera&) {}
  virtual void OnRotation(const RotationRecognizer&, const Camera&) {}
  virtual bool IsBallDragState() const { return false; }

  Signal<> WhenBeginDrag;
  Signal<> WhenEndDrag;
  Signal<> WhenDrag;
  Signal<> WhenAimDrag;  // the aimed point has moved

  // --- While a flight is played back. `curIndex` is its sample, `timeAccum` the seconds played.
  // Another state, END when there is nothing more to see, or COUNT to stay. Never itself: the new one is asked at once.
  virtual CAMERA_STATE NextState(const BallTrajectoryData&, [[maybe_unused]] int curIndex,
                                 [[maybe_unused]] float timeAccum) {
    return CAMERA_STATE::COUNT;
  }
  // How long the state must at least be seen, in seconds.
  virtual float MinStatePlayTime(const BallTrajectoryData&) { return 0; }
  virtual void OnBallRenderEnter(const BallTrajectoryData&, [[maybe_unused]] int curIndex,
                                 [[maybe_unused]] float timeAccum) {}

  // --- Telling the other players. Only the device whose player has the shot does, and not while it restores a match.
  bool IsNeedSendID() const;
  // A packet of this player to fill and send; none when others are not to be told.
  template <class T>
  Ptr<T> NeedSendPacket() const {
    const auto packet = Ptr<T>::Make();
    return NeedSendPacket(*packet) ? packet : nullptr;
  }
  bool NeedSendPacket(PinewickRTNetClass::GolfData& packet) const;

  // --- Cameras
  // Lifts them over the ground below, or over a given height.
  void UpdateTerrainHeight();
  void UpdateTerrainHeight(float height);
  Vector3 GetCurrentCameraPosition() const;
  // Chooses a child of the mixing camera that belongs to this state.
  void SelectMixChild(int index);
  Ref<MixingCameraChild> FindCurrentMixChild() const;
  void StartFovDecrease(float share, float seconds);
  void ResetFovToDefault(float seconds);

  std::string CurLog() const;

 protected:
  CameraManager& manager() const;
  Simulator& simulator() const;
  Ref<VirtualCameraHelper> firstCamera() const;
  void findOffsetter();
  static void send(const Ptr<PinewickRTNetClass::GolfDataBase>& packet);

  Ref<CameraManager> mManager;
  Ref<Simulator> mSimulator;
  Ref<CameraOffsetter> mOffseter;  // of the cameras that were there when the state began
};

}  // namespace golf
