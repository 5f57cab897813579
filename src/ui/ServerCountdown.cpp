#include "ui/ServerCountdown.hpp"

#include <algorithm>
#include <utility>

void ServerCountdown::Start(std::int32_t seconds, std::function<void()> askAgain) {
  // One second more, so that the server has ended it too.
  _seconds.Start(TimeSpan::FromSeconds(seconds + 1.0), [this, askAgain = std::move(askAgain)](int left) {
    Remaining = std::max(left - 1, 0);
    if (left == 0) askAgain();
  });
}
