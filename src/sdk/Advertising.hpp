#pragma once

#include <string>

#include "engine/Callback.hpp"
#include "engine/Maybe.hpp"

struct AdvertisingId {
  std::string Id;
  bool IsTracked = false;  // the player allows advertisers to know him by it
};

// The platform's id of this device for advertisers.
class Advertising {
 public:
  virtual ~Advertising() = default;

  // Once, on the main thread; nothing where there is none.
  virtual void GetId(const Callback<Maybe<AdvertisingId>>& callback) { callback({}); }
};
