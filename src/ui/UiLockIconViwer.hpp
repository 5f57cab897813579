#pragma once

#include "engine/Component.hpp"
#include "engine/Fields.hpp"
#include "engine/ui/Camera.hpp"
#include "engine/ui/Image.hpp"

// Shows what a camera of its own sees.
class UiLockIconViwer : public Component {
 public:
  Ref<RawImage> rawImage;
  Ref<Camera> camera;
  FIELDS(rawImage, camera)
  void OnWake() override;
};
