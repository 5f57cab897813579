#pragma once

#include "engine/Ptr.hpp"

namespace golf {
struct TbTour;
}

// Draws the wind of a match that runs on this device alone. It stays near the one speed that was drawn for the room.
class WindMaker {
 public:
  explicit WindMaker(int tourId);

  float GetRandomSpeed() const;  // 0 for a tour that isn't in the table
  float GetRandomDirection();    // whole degrees, from 0 to 360

  // A direction on the way from one angle to the other, clockwise.
  static float NextBetweenClockwise(float startAngle, float endAngle, int digits, bool includeEnd);

  float roomWindSpeed = 0;
  float roomWindDirection = 0;
  Ptr<golf::TbTour> tourData;
};
