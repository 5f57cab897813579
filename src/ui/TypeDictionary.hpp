#pragma once

#include <map>
#include <stdexcept>
#include <typeindex>

#include "engine/Missing.hpp"

// One value for each type that it was added under, whatever the value's own type is.
template <class T>
class TypeDictionary {
 public:
  template <class U>
  void Add(T value) {
    if (!_values.emplace(typeid(U), std::move(value)).second)
      throw std::invalid_argument("the type has a value already");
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
  template <class U>
  const T* TryGetValue() const {
    const auto found = _values.find(typeid(U));
    return found != _values.end() ? &found->second : nullptr;
  }
  template <class U>
  bool Remove() {
    return _values.erase(typeid(U)) > 0;
  }

  void Clear() { _values.clear(); }
  std::size_t Count() const { return _values.size(); }
  auto begin() const { return _values.begin(); }
  auto end() const { return _values.end(); }

 private:
  std::map<std::type_index, T> _values;
};
