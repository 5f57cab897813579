#pragma once

#include "engine/Tasks.hpp"
#include "protocol/BattleEnums.hpp"
#include "round/SimulatorPacketHandlerOneVsOne.hpp"
#include "sim/WindMaker.hpp"

namespace PinewickRTNetClass {
struct NtBallFlightSync;
}

// A player alone on a hole, again and again. There is no server: this is the referee, too. After every shot it gives
// the next one, or ends the hole.
class SimulatorPacketHandlerPractice : public SimulatorPacketHandlerOneVsOne {
 public:
  explicit SimulatorPacketHandlerPractice(golf::Simulator& simulator);

  static std::int32_t ShotsAllowed();  // on this hole

  bool ProcessPacketPlayer(const Packet& packet, bool useTimeOffset) override;
  bool NeedInterpolationProcess(PinewickRTNetClass::GOLF_DATA_ID) const override { return false; }

 private:
  void onSend(const Packet& packet);
  void judge(const PinewickRTNetClass::NtBallFlightSync& rest);
  void setUpShot(std::int32_t shots, bool wasOut);
  void endHole(std::int32_t shots, bool isHoled);
  void askBackToTee();
  void startAgain();
  void askWhatNext();

  WindMaker _windMaker;
  PinewickRTNetClass::SHOT_TYPE _lastShotType{};
  Subscription _filter;
  Subscription _question;
};
