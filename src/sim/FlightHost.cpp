/*
 * Answers a flight's questions from the loaded tables and writes its reports to the log, unless a
 * derived host overrides this.
 */
#include "sim/FlightHost.hpp"

#include "engine/host/Log.hpp"
#include "sim/SwingInfoEx.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ClubSelectorDatas.hpp"
#include "tables/rows/FactorModel.hpp"
#include "tables/rows/ShotBalance.hpp"

FlightHost::FlightHost() = default;
FlightHost::~FlightHost() = default;

const golf::FactorModel* FlightHost::FactorModel() {
  // The member holds on to the table behind the bare pointer that is returned.
  _factors = TheTables().FactorModel();
  return _factors.Get();
}

const golf::tb_Shot_Balance& FlightHost::ShotBalance() {
  // Stands in for a missing table, so callers get a reference in either case.
  static const golf::tb_Shot_Balance empty;
  _balance = TheTables().ShotBalance();
  return _balance ? *_balance : empty;
}

const std::vector<PinewickRTNetClass::CLUB_TYPE>* FlightHost::Clubs(PinewickRTNetClass::TERRAIN_TYPE surface) {
  _clubs = TheTables().ClubSelectorDatas();
  // Null when there is no table; otherwise the lookup's own answer for the surface.
  return _clubs ? _clubs->TryGetValue(surface) : nullptr;
}

void FlightHost::ReportBoundNowhere(bool, const SwingInfoEx& swing, const std::string& comment) {
  Log::Error(comment + " " + swing.LogEx());
}
void FlightHost::ReportFlightError(FlightError, const SwingInfoEx& swing, const std::string& comment) {
  Log::Error(comment + " " + swing.LogEx());
}
void FlightHost::ReportProcessError(std::string_view source, const std::string& message) {
  Log::Error(std::string(source) + ": " + message);
}
