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

using PinewickRTNetClass::CLUB_TYPE;
using PinewickRTNetClass::TERRAIN_TYPE;

static Ref<golf::Simulator> focusing() {
  const auto views = SimulatorManager::Instance();
  return views ? views->mFocusing : nullptr;
}

const golf::FactorModel* FlightHost::FactorModel() {
  _factors = TableManager::Instance().FactorModel();
  return _factors.Get();
}

const golf::tb_Shot_Balance& FlightHost::ShotBalance() {
  static const golf::tb_Shot_Balance empty;
  _balance = TableManager::Instance().ShotBalance();
  return _balance ? *_balance : empty;
}

const std::vector<CLUB_TYPE>* FlightHost::Clubs(TERRAIN_TYPE surface) {
  _clubs = TableManager::Instance().ClubSelectorDatas();
  return _clubs ? _clubs->TryGetValue(surface) : nullptr;
}

float FlightHost::OverPowerMinDistance() {
  const Ref<golf::Simulator> view = focusing();
  return view && view->mGaugePutting ? view->mGaugePutting->mOverPowerMinDistance : 3;
}

bool FlightHost::IsShownSwing(const SwingInfoEx& swing) {
  const Ref<golf::Simulator> view = focusing();
  return view && &view->CurrentSwing() == &swing;
}

void FlightHost::ShowCarry(const SwingInfoEx& swing) {
  const auto hud = UIInGameBase::Instance();
  const Ref<golf::Simulator> view = focusing();
  if (!hud || !hud->uiCarryInfo || !view || !view->mTargetTr) return;
  hud->uiCarryInfo->Set(swing.destPos.y - swing.srcPos.y, swing.distance(), swing.powerRate,
                        Terrain::Instance().GetTerrainType(view->mTargetTr->Position()));
}

void FlightHost::ReportBoundNowhere(bool object, const SwingInfoEx& swing, const std::string& comment) {
  const auto packet = Ptr<PinewickRTNetClass::NtTakeShotComplete>::Make();
  packet->Data = Ptr<PinewickRTNetClass::SwingInfo>::Make(swing);
  CriticalError::SendErrorStackTrace(
      object ? CriticalError::ErrorType::BOUND_OBJECT_NOWHERER : CriticalError::ErrorType::BOUND_TERRAIN_NOWHERER,
      packet, comment);
}

void FlightHost::ReportProcessError(std::string_view source, const std::string& message) {
  PacketProccessError error;
  error.Source = source;
  error.Message = message;
  PinewickLog::GolfClientLogger::WebLog(error);
}
