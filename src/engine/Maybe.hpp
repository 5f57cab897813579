#pragma once

#include <initializer_list>
#include <memory>
#include <optional>
#include <type_traits>
#include <utility>

#include "engine/Missing.hpp"

// A value, text, list or record that may be absent. Absent and empty are different.
//
// Records hold many of these and each other, so this is kept small for the compiler: no std::optional inside, and what
// copies or destroys a value is a function of its own instead of being repeated in every record around it.
template <class T>
class Maybe {
 public:
  using Value = T;

  Maybe() {}
  Maybe(std::nullopt_t) {}
  template <class U = T>
  requires(std::is_constructible_v<T, U&&> && !std::is_same_v<std::remove_cvref_t<U>, Maybe> &&
           !std::is_same_v<std::remove_cvref_t<U>, std::nullopt_t>) Maybe(U&& value) {
    Emplace(std::forward<U>(value));
  }
  template <class U = T>
  Maybe(std::initializer_list<typename U::value_type> values) {
    Emplace(values);
  }
  [[gnu::noinline]] Maybe(const Maybe& other) {
    if (other._there) Emplace(other._value);
  }
  [[gnu::noinline]] Maybe(Maybe&& other) noexcept {
    if (other._there) Emplace(std::move(other._value));
  }
  [[gnu::noinline]] Maybe& operator=(const Maybe& other) {
    if (this != &other) other._there ? assign(other._value) : Reset();
    return *this;
  }
  [[gnu::noinline]] Maybe& operator=(Maybe&& other) noexcept {
    if (this != &other) other._there ? assign(std::move(other._value)) : Reset();
    return *this;
  }
  ~Maybe() { Reset(); }

  bool HasValue() const { return _there; }
  explicit operator bool() const { return _there; }

  T& operator*() { return check(), _value; }
  const T& operator*() const { return check(), _value; }
  T* operator->() { return check(), &_value; }
  const T* operator->() const { return check(), &_value; }

  // The value, or a shared empty one: for readers to whom absent and empty mean the same.
  const T& OrEmpty() const {
    static const T empty{};
    return _there ? _value : empty;
  }
  T ValueOr(T other) const { return _there ? _value : std::move(other); }

  template <class... Args>
  T& Emplace(Args&&... args) {
    Reset();
    std::construct_at(&_value, std::forward<Args>(args)...);
    _there = true;
    return _value;
  }
  [[gnu::noinline]] void Reset() {
    if (_there) std::destroy_at(&_value);
    _there = false;
  }

  bool operator==(const Maybe& other) const { return _there == other._there && (!_there || _value == other._value); }
  template <class U>
  requires(!std::is_same_v<U, Maybe> && !std::is_same_v<U, std::nullopt_t>) bool operator==(const U& value) const {
    return _there && _value == value;
  }
  bool operator==(std::nullopt_t) const { return !_there; }

 private:
  void check() const {
    if (!_there) ThrowMissing("an absent value was read");
  }
  template <class U>
  void assign(U&& value) {
    if (_there) {
      _value = std::forward<U>(value);
    } else {
      Emplace(std::forward<U>(value));
    }
  }

  union {
    T _value;
  };
  bool _there = false;
};
