#pragma once

#include <memory>
#include <utility>

#include "engine/Missing.hpp"
#include "engine/TypeName.hpp"

// What a Ref can point to: scene objects and components.
class Living {
 public:
  Living() = default;
  Living(const Living&) = delete;
  Living& operator=(const Living&) = delete;
  virtual ~Living() { MarkDestroyed(); }

  bool IsDestroyed() const { return _destroyed; }

 protected:
  void MarkDestroyed() {
    _destroyed = true;
    if (_alive) *_alive = false;
  }

 private:
  friend class AnyRef;
  std::shared_ptr<bool> _alive;
  bool _destroyed = false;
};

class AnyRef {
 public:
  AnyRef() = default;
  explicit AnyRef(Living* object);

  explicit operator bool() const { return _alive && *_alive; }
  Living* Object() const { return *this ? _object : nullptr; }
  void Reset() { *this = {}; }
  // Also true for one whose object was destroyed.
  bool WasSet() const { return _alive != nullptr; }

  friend bool operator==(const AnyRef& a, const AnyRef& b) { return a.Object() == b.Object(); }

 private:
  Living* _object = nullptr;
  std::shared_ptr<const bool> _alive;
};

// A scene object or component that somebody else owns. Becomes empty when it is destroyed; use of an empty one throws
// Missing. T may be incomplete where a Ref is only held.
template <class T>
class Ref : public AnyRef {
 public:
  using Value = T;

  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) : AnyRef(object) {}
  Ref(T& object) : AnyRef(&object) {}
  template <class U>
  requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>) Ref(const Ref<U>& other) : AnyRef(other) {}

  T* Get() const { return static_cast<T*>(Object()); }
  T* operator->() const {
    T* object = Get();
    if (object == nullptr) ThrowMissing("a destroyed or unset object was used", TypeName<T>());
    return object;
  }
  T& operator*() const { return *operator->(); }

  template <class U>
  Ref<U> As() const {
    return Ref<U>(dynamic_cast<U*>(Object()));
  }
};

// A member that a template may leave out: a blank doesn't fill it.
template <class T>
class OptionalRef : public Ref<T> {
 public:
  static constexpr bool IsOptional = true;
  using Ref<T>::Ref;
  OptionalRef(const Ref<T>& other) : Ref<T>(other) {}
};
