#pragma once

#include <functional>
#include <string>

#include "engine/Maybe.hpp"
#include "engine/Signal.hpp"

// The service that films the screen. Without it nothing can be filmed.
class ScreenRecording {
 public:
  virtual ~ScreenRecording() = default;

  // Says whether it works on this device, sooner or later.
  virtual void Initialise(std::function<void(bool)> done) { done(false); }
  virtual bool IsAvailable() const { return false; }
  virtual void Start() {}
  virtual void Stop() {}
  virtual void Discard() {}
  // With what went wrong, or nothing.
  virtual void Save(std::function<void(Maybe<std::string>)> done) { done("not available"); }
  virtual void Share() {}

  Signal<> Failed;  // in the middle of a recording
};
