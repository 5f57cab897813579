#pragma once

#include <utility>

// The runtime sets all of these back when it ends.
class PerRuntimeBase {
 public:
  PerRuntimeBase(const PerRuntimeBase&) = delete;
  PerRuntimeBase& operator=(const PerRuntimeBase&) = delete;
  static void ResetAll();

 protected:
  PerRuntimeBase();
  ~PerRuntimeBase();
  virtual void Reset() = 0;

 private:
  PerRuntimeBase* _next;
};

// A static value that begins anew with every runtime, so that nothing leaks from one test into the next:
//
//   static inline PerRuntime<std::string> ServerUrl;
//
// Use it like the value itself.
template <class T>
class PerRuntime : PerRuntimeBase {
 public:
  PerRuntime() = default;
  explicit PerRuntime(T first) : _first(first), _value(std::move(first)) {}

  PerRuntime& operator=(T value) {
    _value = std::move(value);
    return *this;
  }
  operator T&() { return _value; }
  operator const T&() const { return _value; }
  T& operator*() { return _value; }
  T* operator->() { return &_value; }

 private:
  void Reset() override { _value = _first; }

  const T _first{};
  T _value{};
};
