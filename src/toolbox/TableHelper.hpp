#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "engine/OrderedMap.hpp"
#include "engine/Ptr.hpp"

// Names those of the members that hold no text. Members that the row doesn't have are passed over.
template <class Row>
std::string MakeErrorList(const Row& row, std::span<const std::string_view> members) {
  std::string errors;
  for (const std::string_view member : members) {
    VisitFields(row, [&]<class T>(std::string_view name, const T& value) {
      if (name != member) return;
      if constexpr (std::is_same_v<T, Maybe<std::string>>) {
        if (!value.OrEmpty().empty()) return;
      }
      errors.append(member).append("가 비어있음 ");
    });
  }
  return errors;
}

namespace golf {

// The rows of a table as a list or by their keys. Table files hold only one of the two.
template <class Row, class Key = std::int32_t>
struct TableHelper {
  Maybe<std::vector<Ptr<Row>>> List;
  Maybe<OrderedMap<Key, Ptr<Row>>> Dictionary;
  FIELDS(List, Dictionary)
};

}  // namespace golf
