#include "sim/FlightHost.hpp"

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
