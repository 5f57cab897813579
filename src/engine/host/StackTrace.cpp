/*
 * Collects at most 32 places; the first is this function itself and is skipped. Without memory for
 * the names the text stays empty.
 */
#include "engine/host/StackTrace.hpp"

#include <execinfo.h>

#include <array>
#include <cstdlib>
#include <memory>

std::string StackTrace() {
  std::array<void*, 32> places;
  const int count = ::backtrace(places.data(), int(places.size()));
  const std::unique_ptr<char*, decltype(&std::free)> names(::backtrace_symbols(places.data(), count), &std::free);
  std::string text;
  for (int i = 1; names && i < count; ++i) text += std::string(names.get()[i]) + "\n";
  return text;
}
