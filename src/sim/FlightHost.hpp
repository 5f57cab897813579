#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Ptr.hpp"
#include "engine/host/Host.hpp"
#include "protocol/BattleEnums.hpp"

namespace golf {
struct FactorModel;
struct tb_Shot_Balance;
}  // namespace golf
class ClubSelectorDatas;
class SwingInfoEx;

// A ball that lies still although its flight goes on: on the ground, where it can be taken as stopped, or elsewhere.
enum class FlightError : std::uint8_t { StoppedInPlace, StuckInPlace };

// All that a ball flight asks of the rest of the client, in one place. By itself it knows the tables; the match puts
// its own answers there, and so can a test.
class FlightHost {
 public:
  FlightHost();
  virtual ~FlightHost();

  // The tables, as far as they are loaded. The last answer stays valid until the next question.
  virtual const golf::FactorModel* FactorModel();
  virtual const golf::tb_Shot_Balance& ShotBalance();
  // The clubs allowed on a surface, shortest first.
  virtual const std::vector<PinewickRTNetClass::CLUB_TYPE>* Clubs(PinewickRTNetClass::TERRAIN_TYPE surface);

  // How far beyond the cup a putting guide may reach, in metres.
  virtual float OverPowerMinDistance() { return 3; }
  // Whether the wind blows on guides and putts too, for developers.
  virtual bool ShowActualTrajectory() { return false; }
  // Whether the player sees this very record at work, and so the change of its club.
  virtual bool IsShownSwing(const SwingInfoEx&) { return false; }
  // After a flight of the local player.
  virtual void ShowCarry(const SwingInfoEx&) {}

  // To the log server: a ball met ground or an object that has no surface.
  virtual void ReportBoundNowhere(bool object, const SwingInfoEx& swing, const std::string& comment);
  virtual void ReportFlightError(FlightError error, const SwingInfoEx& swing, const std::string& comment);
  virtual void ReportProcessError(std::string_view source, const std::string& message);

 private:
  Ptr<const golf::FactorModel> _factors;
  Ptr<const golf::tb_Shot_Balance> _balance;
  Ptr<const ClubSelectorDatas> _clubs;
};
