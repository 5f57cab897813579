#pragma once

namespace golf {

class CameraManager;

// The cameras of a view where nobody has drawn any: a state component and a virtual camera for each camera state.
struct CameraRig {
  static void Build(CameraManager& manager);
};

}  // namespace golf
