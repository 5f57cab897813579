#include "ui/ServerCountdown.hpp"

#include <algorithm>
#include <utility>

void ServerCountdown::Start(std::int32_t seconds, std::function<void()> askAgain) {
  if (seconds > 0) _hasAsked = false;
  // A second more than was told, so that the server's own count has ended when it is asked again. One that is late, and
  // therefore tells of 0 seconds once more, isn't asked each second.
  const int more = _hasAsked ? 10 : 1;
  _seconds.Start(TimeSpan::FromSeconds(double(seconds) + more), [this, more, askAgain = std::move(askAgain)](int left) {
    Remaining = std::max(left - more, 0);
    if (left > 0) return;
    _hasAsked = true;
    askAgain();
  });
}
