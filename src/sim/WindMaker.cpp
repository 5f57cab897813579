/*
 * Draws one speed and direction for the room from the tour's limits, then varies the speed around
 * it on request. Without a tour both stay 0.
 */
#include "sim/WindMaker.hpp"

#include <algorithm>

#include "engine/maths/Math.hpp"
#include "foundation/ThreadSafeRandom.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Tours.hpp"

WindMaker::WindMaker(int tourId) : tourData(TheTables().TourDatas.Find(tourId)) {
  if (!tourData) return;
  Random& random = ThreadSafeRandom::ThisThreadsRandom();
  roomWindSpeed = random.Range(tourData->WindSpeedMin, tourData->WindSpeedMax);
  roomWindDirection = random.Range(0.0f, 360.0f);
}

float WindMaker::GetRandomSpeed() const {
  if (!tourData) return 0;
  // A room speed of 5 gives speeds from 4.5 to 5.5, cut off at the tour's limits.
  const float step = roomWindSpeed * 0.1f;
  return ThreadSafeRandom::ThisThreadsRandom().Range(std::max(tourData->WindSpeedMin, roomWindSpeed - step),
                                                     std::min(tourData->WindSpeedMax, roomWindSpeed + step));
}

float WindMaker::GetRandomDirection() { return roomWindDirection = ThreadSafeRandom::NextFloat(0, 360, 0, true); }

float WindMaker::NextBetweenClockwise(float startAngle, float endAngle, int digits, bool includeEnd) {
  if (startAngle <= endAngle) return ThreadSafeRandom::NextFloat(startAngle, endAngle, digits, true);
  // Past 0° the way has two parts, each as likely as it is long.
  const float steps = Math::Pow(10, static_cast<float>(digits));
  // Counts the values before 360, then those from 0 on. From 350 to 20 in whole degrees that is 10
  // and, with the end, 21, so a draw from 1 to 31 picks the second part when it is above 10.
  const int first = Math::ToInt(360 * steps) - Math::ToInt(startAngle * steps);
  const int all = first + Math::ToInt(endAngle * steps) + (includeEnd ? 1 : 0);
  return ThreadSafeRandom::Next(1, all, true) > first ? ThreadSafeRandom::NextFloat(0, endAngle, digits, includeEnd)
                                                      : ThreadSafeRandom::NextFloat(startAngle, 360, digits, false);
}
