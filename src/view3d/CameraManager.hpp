#pragma once

#include <string_view>

#include "engine/SceneObject.hpp"
#include "engine/maths/Vector.hpp"
#include "engine/ui/Camera.hpp"
#include "foundation/SingletonSimulator.hpp"
#include "protocol/BattleEnums.hpp"

namespace golf {

// The cameras of one view, one state at a time.
class CameraManager : public SingletonSimulator<CameraManager> {
 public:
  using CAMERA_STATE = PinewickRTNetClass::CAMERA_STATE;

  Ref<Camera> mRealCamera;
  FIELDS(mRealCamera)

  CAMERA_STATE CurState() const { return _state; }
  void Play(CAMERA_STATE state, [[maybe_unused]] bool mustRefresh = false, [[maybe_unused]] bool useLog = true,
            std::string_view = {}) {
    _state = state;
  }
  // Lets the states that were just played take effect within this call.
  void Evaluate() {}
  bool IsImpactCamera() const { return _state == CAMERA_STATE::IMPACT_TEE || _state == CAMERA_STATE::IMPACT; }
  bool IsPuttingCamera() const { return _state == CAMERA_STATE::PUTTING || _state == CAMERA_STATE::PUTTING_AIM; }
  bool IsTransition() const { return false; }

  // None when the view has no such state.
  template <class T>
  Ref<T> GetCameraState(CAMERA_STATE) const {
    return Object().First<T>(true);
  }

  void ClearDrag() {}
  void ClearBlender() {}
  void RestorBlender() {}
  void RotateAndMove(CAMERA_STATE, [[maybe_unused]] Vector3 source, [[maybe_unused]] Vector3 destination) {}
  void FirstAimView() {}

 private:
  CAMERA_STATE _state = CAMERA_STATE::WAIT_INIT;
};

}  // namespace golf
