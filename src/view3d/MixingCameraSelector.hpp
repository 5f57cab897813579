#pragma once

#include <vector>

#include "engine/Enum.hpp"
#include "engine/cameras/MixingCamera.hpp"
#include "engine/maths/Random.hpp"
#include "protocol/SimEnums.hpp"
#include "view3d/CameraManager.hpp"

namespace golf {

// Chooses one of several cameras for a state that comes later, and the way that leads into it.
class AnyMixingCameraSelector {
 public:
  OptionalRef<MixingCamera> m_MixingCamera;
  // In place of that camera: the state whose cameras are chosen from.
  PinewickRTNetClass::CAMERA_STATE mNextCameraState = PinewickRTNetClass::CAMERA_STATE::COUNT;
  std::vector<BlendDefinition> BlendDefs;  // the ways into the cameras, in place of their own
  // When the state before hands over, for each camera.
  std::vector<float> ExitTimeOffsets;
  std::vector<CAMERA_TIME_OFFSET_TYPE> ExitTimeTypes;
  FIELDS(m_MixingCamera, mNextCameraState, BlendDefs, ExitTimeOffsets, ExitTimeTypes)

  void Init(CameraManager& manager);
  // Any of those that are active, but not the excluded one; 0 without any.
  int SelectActiveCamera(int excludeIndex) const;
  int SelectRandomNext(int excludeIndex);
  // The last entry also holds for all cameras beyond it.
  int GetExitStateIndexOffset(const BallTrajectoryData& data, int curIndex) const;

 protected:
  void select(int index);
  int mNextMixType = 0;

 private:
  Ref<CameraManager> _manager;
  std::string _blendFrom, _blendTo;  // of the entry that leads into the cameras; empty for none
};

// T names the cameras, in their order.
template <class T>
class MixingCameraSelector : public AnyMixingCameraSelector {
 public:
  T NextMixType() const { return T(mNextMixType); }
  void SetNextMixType(T type) { select(int(type)); }
};

}  // namespace golf
