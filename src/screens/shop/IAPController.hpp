#pragma once

#include "engine/Signal.hpp"
#include "foundation/Singleton.hpp"

// Buys goods in the store of the device.
class IAPController : public Singleton<IAPController> {
 public:
  // Nothing may be touched while the store works.
  Property<bool> WhenNeedMaskChanged;
};
