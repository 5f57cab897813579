/*
 * Picks one child of a mixing camera ahead of the state that shows it, and gives the camera
 * manager the blend that leads into that child. Init has to run first, as it finds the mixing
 * camera of the coming state and the two names of the blend entry; without those names select
 * writes no blend. The index kept by select later also chooses the exit time in
 * GetExitStateIndexOffset.
 */
#include "view3d/MixingCameraSelector.hpp"

#include "engine/SceneObject.hpp"
#include "foundation/ThreadSafeRandom.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "view3d/MixingCameraChild.hpp"

namespace golf {

using PinewickRTNetClass::CAMERA_STATE;

void AnyMixingCameraSelector::Init(CameraManager& manager) {
  _manager = manager;
  const Ref<CameraStateBase> next = manager.GetCameraState(mNextCameraState);
  if (next) m_MixingCamera = next->Object().Get<MixingCamera>();
  const auto stateOf = [](const Ref<CameraStateBase>& state) {
    return state ? state->CameraState() : CAMERA_STATE::DUMMY;
  };
  // The entry is looked up from the state that is current at this moment, so Init has to be called
  // in the state from which the blend starts.
  const CustomBlend* blend =
      manager.GetBlend(stateOf(manager.GetCurrentCameraState()),
                       stateOf(m_MixingCamera ? m_MixingCamera->Object().Get<CameraStateBase>() : nullptr));
  _blendFrom = blend != nullptr ? blend->From : "";
  _blendTo = blend != nullptr ? blend->To : "";
}

void AnyMixingCameraSelector::select(int index) {
  mNextMixType = index;
  if (!m_MixingCamera) return;
  m_MixingCamera->Select(index);
  const Ref<CameraView> camera = m_MixingCamera->Child(index);
  const Ref<MixingCameraChild> child = camera ? camera->Object().Get<MixingCameraChild>() : nullptr;
  if (!_manager || _blendTo.empty()) return;
  // BlendDefs goes before the child's own EnterBlendType: with two entries, index 1 takes
  // BlendDefs[1] and index 2 falls back to the child.
  if (index >= 0 && static_cast<std::size_t>(index) < BlendDefs.size()) {
    _manager->SetBlendDef(_blendFrom, _blendTo, BlendDefs[static_cast<std::size_t>(index)]);
  } else if (child) {
    _manager->SetBlendDef(_blendFrom, _blendTo, child->EnterBlendType);
  }
}

int AnyMixingCameraSelector::SelectActiveCamera(int excludeIndex) const {
  std::vector<int> active;
  for (int i = 0; m_MixingCamera && i < m_MixingCamera->ChildCount(); ++i) {
    const Ref<CameraView> camera = m_MixingCamera->Child(i);
    if (camera && camera->Object().IsActiveSelf() && i != excludeIndex) active.push_back(i);
  }
  if (active.empty()) return 0;
  return active[static_cast<std::size_t>(ThreadSafeRandom::ThisThreadsRandom().Range(0, int(active.size())))];
}

int AnyMixingCameraSelector::SelectRandomNext(int excludeIndex) {
  select(SelectActiveCamera(excludeIndex));
  return mNextMixType;
}

int AnyMixingCameraSelector::GetExitStateIndexOffset(const BallTrajectoryData& data, int curIndex) const {
  const std::size_t known = std::min(ExitTimeTypes.size(), ExitTimeOffsets.size());
  if (known == 0) return std::max(data.BallPosCount() - 1, 0);
  // With three known entries, type 5 uses entry 2 and a negative type entry 0.
  const std::size_t i = std::min(static_cast<std::size_t>(std::max(mNextMixType, 0)), known - 1);
  return data.GetIndex(ExitTimeTypes[i], ExitTimeOffsets[i], curIndex);
}

}  // namespace golf
