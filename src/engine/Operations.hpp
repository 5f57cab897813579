#pragma once

#include <string>
#include <string_view>

#include "engine/Macros.hpp"
#include "engine/text/ParseText.hpp"

// Lets a component's operations be called by name, by its template or from outside the program:
//
//   void OnClickClose();
//   void PlayStep(int step);
//   OPERATIONS(OnClickClose, PlayStep)
//
// Each takes nothing, the text that comes with the call, or the number in it.
#define OPERATIONS(...)                                                                              \
  void OnMessage(std::string_view operation, [[maybe_unused]] const std::string& message) override { \
    FOR_EACH(OPERATION_CALL, __VA_ARGS__)                                                            \
  }
#define OPERATION_CALL(name)                                                                                       \
  if (operation == #name) {                                                                                        \
    return operations::Call([this](auto... args) -> decltype(this->name(args...)) { return this->name(args...); }, \
                            message);                                                                              \
  }

namespace operations {
template <class Operation>
void Call(const Operation& operation, const std::string& message) {
  if constexpr (requires { operation(); }) {
    operation();
  } else if constexpr (requires { operation(message); }) {
    operation(message);
  } else {
    operation(TryParseNumber<float>(message).ValueOr(0));
  }
}
}  // namespace operations
