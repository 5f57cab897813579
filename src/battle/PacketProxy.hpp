#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Maybe.hpp"
#include "engine/Ptr.hpp"
#include "engine/Signal.hpp"
#include "foundation/SingletonMono.hpp"
#include "protocol/battle/GolfData.hpp"

namespace golf {

// The packet that came last. Also numbers the packets in order of arrival.
struct PreviousRecvPacketInfo {
  std::int64_t mPlayerID = 0;  // the player whom the packet is about
  PinewickRTNetClass::GOLF_DATA_ID mID{};
  std::uint32_t mRecvSequence = 0;  // number of the next packet
  double mRecvTime = 0;             // in seconds since the start of the app

  void Clear();
  void RecvPacket(PinewickRTNetClass::GolfDataBase& packet);
};

// The hub through which everything in a match sends battle packets and receives them. It stamps and filters what goes
// out. What comes in waits here and is handed to the match once a frame; while a room is joined, one packet at a time,
// each when the match is done with the one before.
class PacketProxy : public SingletonMono<PacketProxy> {
 public:
  using Packet = Ptr<PinewickRTNetClass::GolfDataBase>;

  // --- Out
  // Asked in order; the first one that says no keeps the packet here.
  [[nodiscard]] Subscription RegisterSendFilter(std::function<bool(const Packet&)> filter);
  void SendPacket(const Packet& packet);

  // --- In
  Signal<Packet> Received;
  Signal<> Process;  // once a frame, behind the received packets
  // Also for packets that the client makes for itself.
  void ReceivePacket(const Packet& packet);
  void Clear();
  // The hole's clock starts anew, too.
  void StartBroadcastPacketRoutine();

  // Milliseconds; 0 until the server has told how long the hole has been played.
  std::int32_t HolePastTime() const;
  // The end of the game has been dealt with.
  void ProcessEndGamePacket();

  // When the end of a game is not dealt with for long, everybody tells once why. Otherwise this does nothing.
  static void ProcessLog(std::string_view line);
  static bool IsProcessLogOn() { return IsInstance() && Instance()->_report == Report::Running; }
  static bool IsNeedLogPacket(PinewickRTNetClass::GOLF_DATA_ID id);

  void OnStart() override;
  void OnFrame() override;

 private:
  enum class Report : std::uint8_t { None, Due, Running };

  void broadcast();
  void deliver(const Packet& packet);
  void dropStrayPacket(const Packet& packet);
  void startHoleClock(const Packet& packet);
  void onDisconnected();
  bool isOwnEnd(const Packet& packet);
  void process();

  Signal<Packet, bool*> _sendFilters;
  Subscription _processed;
  Subscription _disconnected;

  std::deque<Packet> _received;
  PreviousRecvPacketInfo _last;
  bool _isBroadcasting = false;
  bool _isSingleStep = false;
  Maybe<std::int64_t> _holeStart;

  std::uint32_t _endGameSequence = 0;
  float _endGameTime = 0;  // in seconds since the scene was loaded
  Report _report = Report::None;
  std::vector<std::string> _reportLines;
};

}  // namespace golf
