/*
 * Logs a caught exception of whatever type, rethrowing it to get at its message if it has one.
 */
#include "engine/Guard.hpp"

#include <string>

#include "engine/host/Log.hpp"

void ReportError(std::string_view place, std::exception_ptr error) {
  std::string text(place);
  try {
    std::rethrow_exception(error);
  } catch (const std::exception& known) {
    text += std::string(": ") + known.what();
  } catch (...) {
    text += ": unknown error";
  }
  Log::Error(text);
}
