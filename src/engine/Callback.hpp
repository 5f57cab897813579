#pragma once

#include <functional>
#include <memory>
#include <type_traits>

// A function to be called later, or none: calling none does nothing. Copies are the same callback, so that one can be
// taken off again where it was added.
template <class... T>
class Callback {
 public:
  Callback() = default;
  Callback(std::nullptr_t) {}
  template <class Function>
  requires(std::is_invocable_v<Function&, const T&...> && !std::is_same_v<std::remove_cvref_t<Function>, Callback>)
      Callback(Function function)
      : _function(std::make_shared<std::function<void(const T&...)>>(std::move(function))) {}

  void operator()(const T&... values) const {
    if (const auto function = _function) (*function)(values...);
  }
  explicit operator bool() const { return _function != nullptr; }
  // Not defaulted: some compilers then want to know every T, and many are only declared.
  friend bool operator==(const Callback& a, const Callback& b) { return a._function == b._function; }

 private:
  std::shared_ptr<std::function<void(const T&...)>> _function;
};
