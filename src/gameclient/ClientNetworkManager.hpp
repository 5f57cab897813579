#pragma once

#include "engine/Signal.hpp"
#include "foundation/Singleton.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/game/ProtocolId.hpp"

namespace Pinewick {
struct ReqAndRes;
}
namespace PinewickGame {
struct PlayerProfileRes;
struct Protocol;
}  // namespace PinewickGame

// The client's front to the game server.
class ClientNetworkManager : public Singleton<ClientNetworkManager> {
 public:
  // The mode that is being set up or played.
  PinewickCommon::ZRGameMode gameMode = PinewickCommon::ZRGameMode::NONE;
  PinewickCommon::ZRGameMode GameMode() const { return gameMode; }

  // The fate of a request, by its protocol: it is about to go out with the connecting mask on; its answer is being
  // processed; it has used up its retries.
  Signal<PinewickGame::ProtocolId> WhenPacketSend;
  Signal<PinewickGame::ProtocolId> WhenProcessingPacket;
  Signal<PinewickGame::ProtocolId> WhenRetryFailed;
  // Every answer, with its request.
  Signal<Ptr<Pinewick::ReqAndRes>> WhenProcessPacketRAR;
  // Another player's profile, and his id.
  Signal<Ptr<PinewickGame::PlayerProfileRes>, std::int64_t> WhenReceiveProfileOtherPlayer;
  // The line to the game server was switched off.
  Signal<> WhenDisable;

  // The ranking of the player's league has arrived.
  Signal<> WhenLeagueRankDivisionReceived;

  // What the line to the game server tells: its answers, requests that have used up their retries, and error codes.
  // Nothing while there is no line.
  [[nodiscard]] Subscription RegisterWebClientProcessingEvent(
      std::function<void(const Ptr<Pinewick::ReqAndRes>&)> listener) const;
  [[nodiscard]] Subscription RegisterWebClientRetry(
      std::function<void(const Ptr<PinewickGame::Protocol>&)> listener) const;
  [[nodiscard]] Subscription RegisterWebClientErrorOccurred(std::function<void(const std::int32_t&)> listener) const;

  void RequestUserDataLoad() {}
  void MoveHomeScene() {}

  // Switches the line to the game server on or off.
  void Enable(bool enabled);
  void StopAlivePing();
};
