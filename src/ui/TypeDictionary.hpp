/*
 * Keeps values in a map keyed by a runtime type identity. The template forms turn U into its
 * typeid and pass it on to the forms that take a std::type_index, so both reach the same entry.
 */
#pragma once

#include <map>
#include <stdexcept>
#include <typeindex>

#include "engine/Missing.hpp"

// One value for each type that it was added under, whatever the value's own type is.
template <class T>
class TypeDictionary {
 public:
  void Add(std::type_index type, T value) {
    // An existing entry is never replaced: emplace keeps the old value and the second Add throws.
    if (!_values.emplace(type, std::move(value)).second) throw std::invalid_argument("the type has a value already");
  }
  template <class U>
  void Add(T value) {
    Add(typeid(U), std::move(value));
  }
  template <class U>
  bool ContainsKey() const {
    return _values.contains(typeid(U));
  }
  template <class U>
  const T& Get() const {
    const T* value = TryGetValue<U>();
    if (value == nullptr) ThrowMissing("the type has no value");
    return *value;
  }
  // The pointer stays valid while other entries come and go, until this one is removed.
  const T* TryGetValue(std::type_index type) const {
    const auto found = _values.find(type);
    return found != _values.end() ? &found->second : nullptr;
  }
  template <class U>
  const T* TryGetValue() const {
    return TryGetValue(typeid(U));
  }
  bool Remove(std::type_index type) { return _values.erase(type) > 0; }
  template <class U>
  bool Remove() {
    return Remove(typeid(U));
  }

  void Clear() { _values.clear(); }
  std::size_t Count() const { return _values.size(); }
  auto begin() const { return _values.begin(); }
  auto end() const { return _values.end(); }

 private:
  std::map<std::type_index, T> _values;
};
