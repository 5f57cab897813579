#pragma once

#include "engine/OrderedMap.hpp"
#include "engine/Signal.hpp"

// A map that tells what changes in it and keeps its entries in the order in which they came.
template <class K, class V>
class ReactiveMap {
 public:
  Signal<K, V> Added;
  Signal<K, V> Changed;  // a key that is there got another value
  Signal<K, V> Removed;  // one by one; clearing tells only Cleared
  Signal<> Cleared;

  const OrderedMap<K, V>& Entries() const { return _entries; }
  const Property<int>& Count() const { return _count; }
  const V* Find(const K& key) const { return _entries.Find(key); }
  bool Contains(const K& key) const { return _entries.Contains(key); }

  void Set(const K& key, V value) {
    const bool isNew = _entries.Add(key, value);
    if (!isNew) *_entries.Find(key) = value;
    tell(isNew ? Added : Changed, key, value);
  }
  bool Remove(const K& key) {
    const V* found = _entries.Find(key);
    if (!found) return false;
    const V removed = *found;
    const K copy = key;
    _entries.Remove(copy);
    tell(Removed, copy, removed);
    return true;
  }
  void Clear() {
    _entries.clear();
    tell(Cleared);
  }

 private:
  template <class... T>
  void tell(const Signal<T...>& signal, const T&... values) {
    signal.Raise(values...);
    _count = int(_entries.size());
  }

  OrderedMap<K, V> _entries;
  Property<int> _count;
};
