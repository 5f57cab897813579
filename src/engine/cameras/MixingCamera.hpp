#pragma once

#include <array>

#include "engine/cameras/VirtualCamera.hpp"

// Shows its child cameras mixed by their weights.
class MixingCamera : public CameraView {
 public:
  static constexpr int MostChildren = 8;

  std::array<float, MostChildren> Weights{1};

  // Children in their order in the tree; none beyond the last.
  Ref<CameraView> Child(int index) const;
  int ChildCount() const;
  float GetWeight(int index) const;
  void SetWeight(int index, float weight);
  // All of one child and nothing of the others.
  void Select(int index);
  // The first child that is seen in full; 0 when none is.
  int Selected() const;

  void Refresh(float seconds) override;
  CameraPose Pose() const override;
  Ref<SceneObject> Target() const override;
};
