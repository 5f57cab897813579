/*
 * Wraps a vector so that each change goes through Add, Remove or Clear, which alter the items
 * first and then raise the matching signal through tell. Listeners thus see the new items, but
 * still the old count.
 */
#pragma once

#include <algorithm>
#include <vector>

#include "engine/Signal.hpp"

// A list that tells what changes in it.
template <class T>
class ReactiveList {
 public:
  Signal<T> Added;
  Signal<T> Removed;  // one by one; clearing tells only Cleared
  Signal<> Cleared;

  const std::vector<T>& Items() const { return _items; }
  const Property<int>& Count() const { return _count; }
  auto begin() const { return _items.begin(); }
  auto end() const { return _items.end(); }

  void Add(T item) {
    _items.push_back(item);
    tell(Added, item);
  }
  bool Remove(const T& item) {
    const auto place = std::find(_items.begin(), _items.end(), item);
    if (place == _items.end()) return false;
    // Kept outside the vector, since `item` may refer to the very element that is erased.
    const T removed = std::move(*place);
    _items.erase(place);
    tell(Removed, removed);
    return true;
  }
  void Clear() {
    _items.clear();
    tell(Cleared);
  }

 private:
  template <class... V>
  void tell(const Signal<V...>& signal, const V&... value) {
    signal.Raise(value...);
    // Read after the listeners ran, so the count is right even if one of them changed the list.
    _count = int(_items.size());
  }

  std::vector<T> _items;
  Property<int> _count;
};
