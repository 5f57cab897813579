#pragma once

#include <string>

#include "engine/Callback.hpp"
#include "engine/Maybe.hpp"

struct AdvertisingId {
  std::string Id;
  bool IsTracked = false;  // whether the player allows advertisers to know him by this id
};

// The platform's id of this device for advertisers.
class Advertising {
 public:
  virtual ~Advertising() = default;

  // Calls back once, on the main thread; with nothing where there is no such id.
  virtual void GetId(const Callback<Maybe<AdvertisingId>>& callback) { callback({}); }
};
