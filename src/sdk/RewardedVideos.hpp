#pragma once

#include <cstdint>
#include <string>

#include "engine/Signal.hpp"

// The service that shows videos for which the player gets something. Without it there are none to be seen.
class RewardedVideos {
 public:
  struct Failure {
    std::int32_t Code = 0;
    std::string Description;
  };

  virtual ~RewardedVideos() = default;

  virtual void Initialize([[maybe_unused]] const std::string& userId, [[maybe_unused]] const std::string& appKey) {}
  virtual bool IsAvailable() const { return false; }
  virtual void Show([[maybe_unused]] const std::string& placement) { ShowFailed.Raise({0, "not available"}); }

  // Tell of the video that is shown, on the main thread. Rewarded and Closed come in any order.
  Signal<> Rewarded;
  Signal<> Closed;
  Signal<Failure> ShowFailed;
};
