#include "sim/FlightHost.hpp"

#include <cstdio>

#include "tables/rows/ShotBalance.hpp"

namespace {
FlightHost plain;
FlightHost* current = &plain;
}  // namespace

FlightHost& FlightHost::Current() { return *current; }
void FlightHost::Install(FlightHost* host) { current = host != nullptr ? host : &plain; }

const golf::tb_Shot_Balance& FlightHost::ShotBalance() {
  static const golf::tb_Shot_Balance empty;
  return empty;
}

void FlightHost::LogError(std::string_view text) {
  std::fprintf(stderr, "%.*s\n", static_cast<int>(text.size()), text.data());
}
