#include "engine/GroundMap.hpp"

GroundMap::GroundMap(std::span<const Box> boxes) {
  Box all;
  for (const Box& box : boxes) all.Add(box);
  const Vector3 size = all.High - all.Low;
  if (boxes.empty() || !(size.x > 0) || !(size.z > 0)) return;

  // About as many squares as boxes.
  const float perMetre = std::sqrt(static_cast<float>(boxes.size()) / (size.x * size.z));
  const float width = size.x * perMetre, depth = size.z * perMetre, most = static_cast<float>(boxes.size());
  if (!(width < most) || !(depth < most)) return;
  _low = all.Low;
  _perMetre = perMetre;
  _width = static_cast<int>(width) + 1;
  _depth = static_cast<int>(depth) + 1;

  struct Place {
    Range X, Z;
  };
  std::vector<Place> places;
  std::size_t listed = 0;
  for (const Box& box : boxes) {
    const Place& place = places.emplace_back(Place{squares(box.Low.x, box.High.x - box.Low.x, _low.x, _width),
                                                   squares(box.Low.z, box.High.z - box.Low.z, _low.z, _depth)});
    listed += std::size_t(place.X.Last - place.X.First + 1) * std::size_t(place.Z.Last - place.Z.First + 1);
  }
  // Many large boxes above each other: every square would be crowded.
  if (listed > boxes.size() * Crowd) {
    *this = GroundMap();
    return;
  }

  std::vector<std::vector<int>> lists(std::size_t(_width) * std::size_t(_depth));
  for (std::size_t i = 0; i < places.size(); ++i) {
    for (int row = places[i].Z.First; row <= places[i].Z.Last; ++row) {
      for (int column = places[i].X.First; column <= places[i].X.Last; ++column) {
        lists[row * _width + column].push_back(static_cast<int>(i));
      }
    }
  }
  _starts = {0};
  for (const std::vector<int>& list : lists) {
    _boxes.insert(_boxes.end(), list.begin(), list.end());
    _starts.push_back(static_cast<int>(_boxes.size()));
  }
}
