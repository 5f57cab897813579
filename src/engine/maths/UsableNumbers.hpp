#pragma once

#include <string_view>
#include <type_traits>

#include "engine/Fields.hpp"
#include "engine/maths/Vector.hpp"

// Whether a game can work with all numbers of a record. One that came from a peer may hold anything: a ball that lies
// at the end of the world is aimed at for ever.
template <class Record>
bool HasUsableNumbers(const Record& record) {
  constexpr float farthest = 10'000;  // m
  constexpr float most = 1e9f;
  const auto isWithin = [](float value, float limit) { return value >= -limit && value <= limit; };
  bool usable = true;
  VisitFields(record, [&]([[maybe_unused]] std::string_view name, const auto& value) {
    using T = std::decay_t<decltype(value)>;
    if constexpr (std::is_same_v<T, float>) usable = usable && isWithin(value, most);
    if constexpr (std::is_same_v<T, Vector3>) {
      usable = usable && isWithin(value.x, farthest) && isWithin(value.y, farthest) && isWithin(value.z, farthest);
    }
  });
  return usable;
}
