#pragma once

#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <utility>
#include <vector>

#include "engine/Missing.hpp"

// Fills in the positions 0, 1, 2 … in the order of what stands there. One function for all maps: a sort of its own for
// each made half of the time that a table took to compile.
void SortPositions(std::vector<std::uint32_t>& positions, bool (*isLess)(const void* map, std::size_t a, std::size_t b),
                   const void* map);

// A map that keeps its entries in the order in which they were added: the rows of a table file, the maps of messages.
// Adding and removing move entries, so no pointer into the map outlives either.
template <class K, class V>
class OrderedMap {
 public:
  struct Entry {
    K Key{};
    V Value{};
    friend bool operator==(const Entry&, const Entry&) = default;
  };

  using value_type = Entry;

  OrderedMap() = default;
  OrderedMap(std::initializer_list<Entry> entries) {
    for (const Entry& entry : entries) Add(entry.Key, entry.Value);
  }

  std::size_t size() const { return _entries.size(); }
  bool empty() const { return _entries.empty(); }
  auto begin() { return _entries.begin(); }
  auto end() { return _entries.end(); }
  auto begin() const { return _entries.begin(); }
  auto end() const { return _entries.end(); }
  void clear() { _entries.clear(), _byKey.clear(); }

  V* Find(const K& key) { return const_cast<V*>(std::as_const(*this).Find(key)); }
  const V* Find(const K& key) const {
    const std::size_t rank = rankOf(key);
    return holds(rank, key) ? &_entries[positionAt(rank)].Value : nullptr;
  }
  bool Contains(const K& key) const { return Find(key) != nullptr; }

  // Throws Missing for a key that the map doesn't hold.
  V& At(const K& key) { return const_cast<V&>(std::as_const(*this).At(key)); }
  const V& At(const K& key) const {
    const V* value = Find(key);
    if (!value) ThrowMissing("a map was asked for a key that it doesn't hold");
    return *value;
  }

  // The value of the key; a new empty one at the end when there was none.
  V& operator[](const K& key) {
    Add(key, V{});
    return *Find(key);
  }

  // False, and nothing changed, when the key is there already.
  bool Add(const K& key, V value) {
    const std::size_t rank = rankOf(key);
    if (holds(rank, key)) return false;
    if (rank < size() && _byKey.empty()) indexByKey();
    if (!_byKey.empty()) _byKey.insert(_byKey.begin() + std::ptrdiff_t(rank), std::uint32_t(size()));
    _entries.push_back({key, std::move(value)});
    return true;
  }

  bool Remove(const K& key) {
    const std::size_t rank = rankOf(key);
    if (!holds(rank, key)) return false;
    const std::size_t position = positionAt(rank);
    if (!_byKey.empty()) _byKey.erase(_byKey.begin() + std::ptrdiff_t(rank));
    for (std::uint32_t& other : _byKey) other -= other > position;
    _entries.erase(_entries.begin() + std::ptrdiff_t(position));
    return true;
  }

  void RemoveIf(auto condition) {
    std::vector<Entry> entries = std::move(_entries);
    std::erase_if(entries, condition);
    Assign(std::move(entries));
  }

  // Takes all entries at once; false, and the map is empty, when a key repeats.
  bool Assign(std::vector<Entry> entries) {
    _entries = std::move(entries);
    _byKey.clear();
    if (rises()) return true;
    indexByKey();
    if (rises()) return true;
    clear();
    return false;
  }

  friend bool operator==(const OrderedMap& a, const OrderedMap& b) { return a._entries == b._entries; }

 private:
  std::size_t positionAt(std::size_t rank) const { return _byKey.empty() ? rank : _byKey[rank]; }
  bool holds(std::size_t rank, const K& key) const { return rank < size() && _entries[positionAt(rank)].Key == key; }

  // How many keys are smaller.
  std::size_t rankOf(const K& key) const {
    std::size_t low = 0, high = size();
    while (low < high) {
      const std::size_t middle = low + (high - low) / 2;
      if (_entries[positionAt(middle)].Key < key) {
        low = middle + 1;
      } else {
        high = middle;
      }
    }
    return low;
  }

  bool rises() const {
    for (std::size_t rank = 1; rank < size(); ++rank) {
      if (!isLess(this, positionAt(rank - 1), positionAt(rank))) return false;
    }
    return true;
  }

  static bool isLess(const void* map, std::size_t a, std::size_t b) {
    const std::vector<Entry>& entries = static_cast<const OrderedMap*>(map)->_entries;
    return entries[a].Key < entries[b].Key;
  }

  void indexByKey() {
    _byKey.resize(size());
    SortPositions(_byKey, isLess, this);
  }

  std::vector<Entry> _entries;
  std::vector<std::uint32_t> _byKey;  // positions in order of key; empty while the entries stand in that order
};
