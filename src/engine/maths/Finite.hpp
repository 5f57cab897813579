#pragma once

#include <cmath>
#include <string_view>
#include <type_traits>

#include "engine/Fields.hpp"
#include "engine/maths/Vector.hpp"

// Whether all numbers of a record are usable. One that came from a peer may hold anything.
template <class Record>
bool IsFinite(const Record& record) {
  bool finite = true;
  VisitFields(record, [&]([[maybe_unused]] std::string_view name, const auto& value) {
    using T = std::decay_t<decltype(value)>;
    if constexpr (std::is_same_v<T, float>) finite = finite && std::isfinite(value);
    if constexpr (std::is_same_v<T, Vector3>) finite = finite && std::isfinite(value.x + value.y + value.z);
  });
  return finite;
}
