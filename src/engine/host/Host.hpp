#pragma once

#include <utility>

template <class T>
class UseHost;

// A piece of the world outside the process, behind its narrow interface T. T itself is what ships; where a service
// can't be had it answers "not available". The app or a test can put another one in its place with UseHost.
template <class T>
T& Host() {
  static T shipped;
  return UseHost<T>::_current ? *UseHost<T>::_current : shipped;
}

// Puts `other` in place of the shipped T, for as long as this lives.
template <class T>
class UseHost {
 public:
  explicit UseHost(T& other) : _before(std::exchange(_current, &other)) {}
  ~UseHost() { _current = _before; }
  UseHost(const UseHost&) = delete;
  UseHost& operator=(const UseHost&) = delete;

 private:
  friend T& Host<T>();
  static inline T* _current = nullptr;
  T* _before;
};
