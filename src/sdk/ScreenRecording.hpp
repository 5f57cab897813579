#pragma once

#include <functional>
#include <string>

#include "engine/Maybe.hpp"
#include "engine/Signal.hpp"

// The service that films the screen. Without it nothing can be filmed.
class ScreenRecording {
 public:
  virtual ~ScreenRecording() = default;

  // Brings, sooner or later, whether the service works on this device.
  virtual void Initialise(std::function<void(bool)> done) { done(false); }
  virtual bool IsAvailable() const { return false; }
  virtual void Start() {}
  virtual void Stop() {}
  virtual void Discard() {}
  // Saves the film. Brings what went wrong, or nothing.
  virtual void Save(std::function<void(Maybe<std::string>)> done) { done("not available"); }
  virtual void Share() {}

  Signal<> Failed;  // a recording has ended with an error
};
