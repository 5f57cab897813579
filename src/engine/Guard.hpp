#pragma once

#include <exception>
#include <string_view>

// Logs an error with the place where it was caught.
void ReportError(std::string_view place, std::exception_ptr error);

// Runs something that must not stop what comes after it. False when it ended with an error.
template <class Action>
bool Guarded(std::string_view place, Action&& action) {
  try {
    action();
    return true;
  } catch (...) {
    ReportError(place, std::current_exception());
    return false;
  }
}
