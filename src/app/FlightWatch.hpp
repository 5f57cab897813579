#pragma once

#include <map>
#include <string>

#include "engine/Signal.hpp"

// Looks at each flight on the screen as a player does, and tells whether its ball was seen.
class FlightWatch {
 public:
  FlightWatch();

 private:
  void look();
  void tell();

  Subscription _frames;
  int _all = 0, _seen = 0, _ground = 0;
  std::map<std::string, int> _lost;  // frames without the ball, by the camera and what was in the way
};
