#include "ui/ServerCountdown.hpp"

#include <algorithm>
#include <utility>

void ServerCountdown::Start(std::int32_t seconds, std::function<void()> askAgain) {
  // A second more than was told, so that the server's own count has ended when it is asked again.
  _seconds.Start(TimeSpan::FromSeconds(seconds + 1.0), [this, askAgain = std::move(askAgain)](int left) {
    Remaining = std::max(left - 1, 0);
    if (left == 0) askAgain();
  });
}
