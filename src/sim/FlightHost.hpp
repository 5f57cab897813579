#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "protocol/BattleEnums.hpp"

namespace golf {
struct FactorModel;
struct tb_Shot_Balance;
}  // namespace golf
class SwingInfoEx;

// All that a ball flight asks of the rest of the client. This one knows nothing. A test installs what it has; without
// that the client itself answers.
class FlightHost {
 public:
  virtual ~FlightHost() = default;

  static FlightHost& Current();
  // The host stays the caller's; none brings the client back.
  static void Install(FlightHost* host);

  // The tables, as far as they are loaded.
  virtual const golf::FactorModel* FactorModel() { return nullptr; }
  virtual const golf::tb_Shot_Balance& ShotBalance();
  // The clubs allowed on a surface, shortest first.
  virtual const std::vector<PinewickRTNetClass::CLUB_TYPE>* Clubs(PinewickRTNetClass::TERRAIN_TYPE) { return nullptr; }

  // How far beyond the cup a putting guide may reach, in metres.
  virtual float OverPowerMinDistance() { return 3; }
  // Whether the player sees this very record at work, and so the change of its club.
  virtual bool IsShownSwing(const SwingInfoEx&) { return false; }
  // After a flight of the local player.
  virtual void ShowCarry(const SwingInfoEx&) {}

  // To the log server: a ball met ground or an object that has no surface.
  virtual void ReportBoundNowhere([[maybe_unused]] bool object, const SwingInfoEx&, const std::string&) {}
  virtual void ReportProcessError([[maybe_unused]] std::string_view source, const std::string&) {}
};
