#pragma once

#include <string>

#include "engine/PerRuntime.hpp"
#include "engine/ui/Camera.hpp"

class HolePreset;

// Cameras that see what another one sees, for a picture of their own.

// Has the lens of another camera. On an object below that one it also looks from there.
class CopyFollowCamera : public Component {
 public:
  OptionalRef<Camera> mSrc;
  FIELDS(mSrc)

  // The new one on an object below `source`.
  static Camera& Below(Camera& source, std::string name);

  void OnEnable() override { OnLateFrame(); }
  void OnLateFrame() override;
};

// Takes a picture of how far away the ground below the water is, so that the water can be clear where it is shallow.
// Off until somebody switches it on: the picture costs time in every frame.
class WaterDepthUpdator : public Component {
 public:
  static inline PerRuntime<bool> USE_WATER_DEPTH_UPDATOR;

  // For the water that `camera` sees.
  static void CreateUpdator(HolePreset& hole, Camera& camera);

  void OnFrame() override;

 private:
  void init();
  void takeTexture();

  Ref<Camera> _realCamera, _depthCamera;
  Ref<HolePreset> _preset;
};
