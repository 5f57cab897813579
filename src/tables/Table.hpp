#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/OrderedMap.hpp"
#include "engine/Ptr.hpp"

// The rows of a table file by key, in the order of the file. "First" and "last" always mean that order.
template <class Row>
using Table = OrderedMap<std::int32_t, Ptr<Row>>;

template <class Row>
using Rows = std::vector<Ptr<Row>>;

// Two rows of a table answer to the same key.
struct DuplicateKey : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// The row of a key, or none.
template <class Key, class Row>
Ptr<Row> FindRow(const OrderedMap<Key, Ptr<Row>>& rows, const std::type_identity_t<Key>& key) {
  const Ptr<Row>* row = rows.Find(key);
  return row ? *row : nullptr;
}

template <class Map, class Key, class Value>
void AddOnce(Map& map, const Key& key, Value value, const char* what) {
  if (!map.Add(key, std::move(value))) throw DuplicateKey(std::string("a table repeats ") + what);
}

// Rows in groups, by what `keyOf` says of each.
template <class Row, class KeyOf>
auto GroupRows(const Table<Row>& rows, KeyOf keyOf) {
  OrderedMap<std::decay_t<decltype(keyOf(std::declval<const Row&>()))>, Rows<Row>> groups;
  for (const auto& [key, row] : rows) groups[keyOf(*row)].push_back(row);
  return groups;
}

// Rows in groups, and by a second key inside each. The first row of a pair of keys stays.
template <class Row, class KeyOf, class SecondOf>
auto GroupRows(const Table<Row>& rows, KeyOf keyOf, SecondOf secondOf) {
  OrderedMap<std::int32_t, Table<Row>> groups;
  for (const auto& [key, row] : rows) groups[keyOf(*row)].Add(secondOf(*row), row);
  return groups;
}

// The numbers in the columns of a row whose names begin alike, in column order: "HoleIdX" gives the holes of a course.
template <class Row>
std::vector<std::int32_t> NumbersIn(const Row& row, std::string_view name) {
  std::vector<std::int32_t> numbers;
  VisitFields(row, [&](std::string_view column, const auto& value) {
    if constexpr (std::is_same_v<std::decay_t<decltype(value)>, std::int32_t>) {
      if (column.starts_with(name)) numbers.push_back(value);
    }
  });
  return numbers;
}

// Two numbers as one, as the packed keys of several tables are made. They stay apart while `second` is below 1000.
constexpr std::int32_t PackKey(std::int32_t first, std::int32_t second) {
  return static_cast<std::int32_t>(static_cast<std::uint32_t>(first) * 1000u + static_cast<std::uint32_t>(second));
}

// Sums of what files hold wrap around, as they do for every other player.
constexpr std::int32_t Sum(std::int32_t a, std::int32_t b) {
  return static_cast<std::int32_t>(static_cast<std::uint32_t>(a) + static_cast<std::uint32_t>(b));
}

// The rows of a lookup that is made over a whole table.
template <class Item>
class TableView {
 public:
  Ptr<Item> TryGetValue(std::int32_t key) const { return FindRow(_items, key); }
  bool ContainsKey(std::int32_t key) const { return _items.Contains(key); }
  // Throws Missing for a key without an item.
  Item& At(std::int32_t key) const { return *_items.At(key); }

  std::size_t size() const { return _items.size(); }
  bool empty() const { return _items.empty(); }
  auto begin() const { return _items.begin(); }
  auto end() const { return _items.end(); }

 protected:
  TableView() = default;
  explicit TableView(Table<Item> items) : _items(std::move(items)) {}

  Table<Item> _items;
};
