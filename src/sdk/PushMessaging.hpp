#pragma once

#include <string>

#include "engine/Callback.hpp"
#include "engine/Maybe.hpp"
#include "engine/Signal.hpp"

// The service that delivers messages to the device while the game doesn't run.
class PushMessaging {
 public:
  virtual ~PushMessaging() = default;

  virtual bool IsAvailable() const { return false; }
  // Brings this device's address, once and on the main thread; nothing where the service isn't available.
  virtual void GetToken(const Callback<Maybe<std::string>>& callback) { callback({}); }
  Signal<std::string> TokenReceived;  // the device has a new address
};
