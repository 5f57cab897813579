#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Callback.hpp"
#include "engine/Component.hpp"
#include "engine/Enum.hpp"
#include "engine/OrderedMap.hpp"
#include "gameclient/GolfWebClient.hpp"
#include "protocol/game/PlayState.hpp"

namespace Pinewick {

// The game's side of the line to one game server: opens it, keeps it alive, and hands on the answers.
class GolfClient : public Component {
 public:
  ENUM_MEMBER(ErrorCode, std::int32_t, SUCCESS, NETWORK_ERROR)
  using Options = Maybe<OrderedMap<std::string, Maybe<std::string>>>;
  using HandshakedResult = Callback<ErrorCode, Options>;

  static constexpr std::string_view ObjectName = "PinewickWebClient";
  // The one client of an address; see ServerClients.
  static Ref<GolfClient> GetInstance(const std::string& url, bool keepAcrossScenes);

  explicit GolfClient(const std::string& url);

  // Dropped while the component is switched off.
  void Request(const PinewickGame::Protocol& message, bool isRetry = false);
  void RequestHandshake(const std::vector<std::uint16_t>& protocolVersion,
                        const std::vector<std::uint16_t>& clientVersion, const Maybe<std::string>& language,
                        HandshakedResult callback);
  // Until the next handshake.
  void StopAlivePing();
  void SyncSuidHash(std::int64_t suid, std::uint32_t hash);

  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override { _client.Process(); }
  void OnDestroyed() override;

 private:
  void onProcessing(const Ptr<ReqAndRes>& exchange);
  void onHandshaked(const Ptr<PinewickGame::ProtocolRes>& answer);
  void startAlive();
  Routine sendAlive();

  GolfWebClient _client;
  HandshakedResult _handshakedResult;
  bool _aliveStarted = false;
  RoutineHandle _alive;

 public:
  PinewickGame::PlayState playState{};  // told to the server with every sign of life
  float aliveDuration = 5;              // seconds between two signs of life

  std::uint32_t& TimeOut = _client.TimeOut;
  std::int64_t& Suid = _client.Suid;
  std::uint32_t& Hash = _client.Hash;

  Signal<Ptr<ReqAndRes>> Processing;  // every answer but the handshake's
  Signal<std::string>& Logged = _client.Logged;
  Signal<Ptr<PinewickGame::Protocol>, std::int32_t>& RetryOccurred = _client.RetryOccurred;
  Signal<Ptr<PinewickGame::Protocol>>& RetryFailed = _client.RetryFailed;
  Signal<Ptr<PinewickGame::Protocol>>& Lost = _client.Lost;
  Signal<std::int32_t>& ErrorOccurred = _client.ErrorOccurred;
};

}  // namespace Pinewick
