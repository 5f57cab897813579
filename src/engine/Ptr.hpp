#pragma once

#include <memory>
#include <utility>

#include "engine/Missing.hpp"
#include "engine/TypeName.hpp"

// A plain object with several holders; may be empty. Use through an empty one throws Missing.
template <class T>
class Ptr {
 public:
  using Value = T;

  Ptr() = default;
  Ptr(std::nullptr_t) {}
  Ptr(std::shared_ptr<T> object) : _object(std::move(object)) {}
  template <class U>
  requires std::is_convertible_v<U*, T*> Ptr(Ptr<U> other) : _object(std::move(other).Shared()) {}

  template <class... Args>
  static Ptr Make(Args&&... args) {
    return Ptr(std::make_shared<T>(std::forward<Args>(args)...));
  }

  explicit operator bool() const { return _object != nullptr; }
  T* Get() const { return _object.get(); }
  T& operator*() const { return check(), *_object; }
  T* operator->() const { return check(), _object.get(); }

  // The same object as a derived type; empty when it is of another class.
  template <class U>
  Ptr<U> As() const {
    return Ptr<U>(std::dynamic_pointer_cast<U>(_object));
  }

  const std::shared_ptr<T>& Shared() const& { return _object; }
  std::shared_ptr<T> Shared() && { return std::move(_object); }
  void Reset() { _object.reset(); }

  friend bool operator==(const Ptr& a, const Ptr& b) { return a._object == b._object; }
  friend bool operator==(const Ptr& a, std::nullptr_t) { return a._object == nullptr; }

 private:
  void check() const {
    if (!_object) ThrowMissing("an empty Ptr was used", TypeName<T>());
  }

  std::shared_ptr<T> _object;
};
