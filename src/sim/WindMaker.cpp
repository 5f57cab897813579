#include "sim/WindMaker.hpp"

#include <algorithm>

#include "foundation/ThreadSafeRandom.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Tours.hpp"

WindMaker::WindMaker(int tourId) {
  const auto tours = TableManager::Instance().TourDatas();
  if (tours) tourData = FindRow(*tours, tourId);
  if (!tourData) return;
  Random& random = ThreadSafeRandom::ThisThreadsRandom();
  roomWindSpeed = random.Range(tourData->WindSpeedMin, tourData->WindSpeedMax);
  roomWindDirection = random.Range(0.0f, 360.0f);
}

float WindMaker::GetRandomSpeed() const {
  if (!tourData) return 0;
  const float step = roomWindSpeed * 0.1f;
  return ThreadSafeRandom::ThisThreadsRandom().Range(std::max(tourData->WindSpeedMin, roomWindSpeed - step),
                                                     std::min(tourData->WindSpeedMax, roomWindSpeed + step));
}

float WindMaker::GetRandomDirection() { return roomWindDirection = ThreadSafeRandom::NextFloat(0, 360, 0, true); }
