#pragma once

#include <cstdint>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "engine/OrderedMap.hpp"
#include "engine/Ptr.hpp"

namespace golf {

// The rows of a table both ways. Table files hold only one of the two.
template <class Row, class Key = std::int32_t>
struct TableHelper {
  Maybe<std::vector<Ptr<Row>>> List;
  Maybe<OrderedMap<Key, Ptr<Row>>> Dictionary;
  FIELDS(List, Dictionary)
};

}  // namespace golf
