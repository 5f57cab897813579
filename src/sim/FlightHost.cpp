#include "sim/FlightHost.hpp"

#include "foundation/GolfClientLogger.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "hud/UIInGameBase.hpp"
#include "match/CriticalError.hpp"
#include "match/ShotReports.hpp"
#include "match/SimulatorManager.hpp"
#include "sim/Simulator.hpp"
#include "sim/Terrain.hpp"
#include "swing/GaugePutting.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ClubSelectorDatas.hpp"
#include "tables/rows/FactorModel.hpp"
#include "tables/rows/ShotBalance.hpp"

namespace {

using PinewickRTNetClass::CLUB_TYPE;
using PinewickRTNetClass::TERRAIN_TYPE;

// The tables are held here as long as flights use them.
class ClientFlightHost : public FlightHost {
 public:
  const golf::FactorModel* FactorModel() override {
    _factors = TableManager::Instance().FactorModel();
    return _factors.Get();
  }
  const golf::tb_Shot_Balance& ShotBalance() override {
    _balance = TableManager::Instance().ShotBalance();
    return _balance ? *_balance : FlightHost::ShotBalance();
  }
  const std::vector<CLUB_TYPE>* Clubs(TERRAIN_TYPE surface) override {
    _clubs = TableManager::Instance().ClubSelectorDatas();
    return _clubs ? _clubs->TryGetValue(surface) : nullptr;
  }

  float OverPowerMinDistance() override {
    const Ref<golf::Simulator> view = focusing();
    return view && view->mGaugePutting ? view->mGaugePutting->mOverPowerMinDistance
                                       : FlightHost::OverPowerMinDistance();
  }
  bool IsShownSwing(const SwingInfoEx& swing) override {
    const Ref<golf::Simulator> view = focusing();
    return view && &view->CurrentSwing() == &swing;
  }
  void ShowCarry(const SwingInfoEx& swing) override {
    const auto hud = UIInGameBase::Instance();
    const Ref<golf::Simulator> view = focusing();
    if (!hud || !hud->uiCarryInfo || !view || !view->mTargetTr) return;
    hud->uiCarryInfo->Set(swing.destPos.y - swing.srcPos.y, swing.distance(), swing.powerRate,
                          Terrain::Instance().GetTerrainType(view->mTargetTr->Position()));
  }

  void ReportBoundNowhere(bool object, const SwingInfoEx& swing, const std::string& comment) override {
    const auto packet = Ptr<PinewickRTNetClass::NtTakeShotComplete>::Make();
    packet->Data = Ptr<PinewickRTNetClass::SwingInfo>::Make(swing);
    CriticalError::SendErrorStackTrace(
        object ? CriticalError::ErrorType::BOUND_OBJECT_NOWHERER : CriticalError::ErrorType::BOUND_TERRAIN_NOWHERER,
        packet, comment);
  }
  void ReportProcessError(std::string_view source, const std::string& message) override {
    PacketProccessError error;
    error.Source = source;
    error.Message = message;
    PinewickLog::GolfClientLogger::WebLog(error);
  }

 private:
  static Ref<golf::Simulator> focusing() {
    const auto views = SimulatorManager::Instance();
    return views ? views->mFocusing : nullptr;
  }

  Ptr<const golf::FactorModel> _factors;
  Ptr<const golf::tb_Shot_Balance> _balance;
  Ptr<const ClubSelectorDatas> _clubs;
} client;

FlightHost* installed = nullptr;

}  // namespace

FlightHost& FlightHost::Current() { return installed != nullptr ? *installed : client; }
void FlightHost::Install(FlightHost* host) { installed = host; }

const golf::tb_Shot_Balance& FlightHost::ShotBalance() {
  static const golf::tb_Shot_Balance empty;
  return empty;
}
