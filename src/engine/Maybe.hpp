#pragma once

#include <optional>
#include <utility>

#include "engine/Missing.hpp"

// A value, text, list or record that may be absent. Absent and empty are different.
template <class T>
class Maybe {
 public:
  using Value = T;

  Maybe() = default;
  Maybe(std::nullopt_t) {}
  template <class U = T>
  requires(std::is_constructible_v<T, U&&> && !std::is_same_v<std::remove_cvref_t<U>, Maybe> &&
           !std::is_same_v<std::remove_cvref_t<U>, std::nullopt_t>) Maybe(U&& value)
      : _value(std::in_place, std::forward<U>(value)) {}

  bool HasValue() const { return _value.has_value(); }
  explicit operator bool() const { return _value.has_value(); }

  T& operator*() { return check(), *_value; }
  const T& operator*() const { return check(), *_value; }
  T* operator->() { return check(), &*_value; }
  const T* operator->() const { return check(), &*_value; }

  // The value, or a shared empty one: for readers to whom absent and empty mean the same.
  const T& OrEmpty() const {
    static const T empty{};
    return _value ? *_value : empty;
  }
  T ValueOr(T other) const { return _value ? *_value : std::move(other); }

  template <class... Args>
  T& Emplace(Args&&... args) {
    return _value.emplace(std::forward<Args>(args)...);
  }
  void Reset() { _value.reset(); }

  friend bool operator==(const Maybe& a, const Maybe& b) { return a._value == b._value; }
  template <class U>
  requires(!std::is_same_v<U, Maybe> && !std::is_same_v<U, std::nullopt_t>) friend bool operator==(const Maybe& a,
                                                                                                   const U& b) {
    return a._value && *a._value == b;
  }
  friend bool operator==(const Maybe& a, std::nullopt_t) { return !a._value; }

 private:
  void check() const {
    if (!_value) ThrowMissing("an absent value was read");
  }

  std::optional<T> _value;
};
