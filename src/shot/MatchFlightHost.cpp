/*
 * Connects the ball flight to the running match through the FlightHost interface. Questions about
 * the display look up the view anew on each call and have an answer for when there is none. Errors
 * that concern a swing go through report to CriticalError, while process errors go to the web log.
 */
#include "foundation/GolfClientLogger.hpp"
#include "match/CriticalError.hpp"
#include "match/HudHost.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "sim/FlightHost.hpp"
#include "sim/SwingInfoEx.hpp"
#include "swing/GaugePutting.hpp"

// Answers what a ball flight asks, from the view on the full screen, and takes its errors.

namespace {

class MatchFlightHost : public FlightHost {
 public:
  float OverPowerMinDistance() override {
    // Without a view or its putting gauge, the default of the base class counts.
    const Ref<golf::Simulator> view = TheView();
    return view && view->mGaugePutting ? view->mGaugePutting->mOverPowerMinDistance
                                       : FlightHost::OverPowerMinDistance();
  }

  bool ShowActualTrajectory() override { return SimulatorManager::SHOW_ACTUAL_TRAJECTORY; }

  bool IsShownSwing(const SwingInfoEx& swing) override {
    const Ref<golf::Simulator> view = TheView();
    // Compares addresses, so a copy with equal contents isn't the shown swing.
    return view && &view->CurrentSwing() == &swing;
  }

  void ShowCarry(const SwingInfoEx& swing) override {
    // Needs a view but doesn't check that the swing is the shown one; that is left to
    // IsShownSwing.
    if (TheView()) Host<HudHost>().ShowCarry(swing);
  }

  void ReportBoundNowhere(bool object, const SwingInfoEx& swing, const std::string& comment) override {
    report(object ? ErrorType::BOUND_OBJECT_NOWHERER : ErrorType::BOUND_TERRAIN_NOWHERER, swing, comment);
  }

  void ReportFlightError(FlightError error, const SwingInfoEx& swing, const std::string& comment) override {
    // Every error but StoppedInPlace is sent as the failed stop, including any added later.
    report(error == FlightError::StoppedInPlace ? ErrorType::SAME_POS_LIMIT_STOP_SUCCESS
                                                : ErrorType::SAME_POS_LIMIT_STOP_FAIL,
           swing, comment);
  }

  void ReportProcessError(std::string_view source, const std::string& message) override {
    PacketProccessError error;
    error.Source = source;
    error.Message = message;
    PinewickLog::GolfClientLogger::WebLog(error);
  }

 private:
  using ErrorType = CriticalError::ErrorType;

  static void report(ErrorType error, const SwingInfoEx& swing, const std::string& comment) {
    const auto packet = Ptr<PinewickRTNetClass::NtTakeShotComplete>::Make();
    // The packet gets a SwingInfo of its own, made from the swing.
    packet->Data = Ptr<PinewickRTNetClass::SwingInfo>::Make(swing);
    CriticalError::SendErrorStackTrace(error, packet, comment);
  }
};

// Stands before inPlace because variables of one source file are made in order and destroyed in
// reverse, so host outlives it.
MatchFlightHost host;
const UseHost<FlightHost> inPlace(host);

}  // namespace
