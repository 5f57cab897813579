/*
 * Runs the battle connection as a state machine that MainUpdate moves on. Starting stores the
 * address and sets a connecting state; step then makes attempts until the socket is connected, and
 * has the client log in. After that step rests until ChangeState is called, and pings go out only
 * in GAME_SERVER_STAY.
 */
#include "battle/RTNetProcess.hpp"

#include <exception>

#include "battle/BattleClient.hpp"
#include "engine/Time.hpp"
#include "engine/host/Log.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/battle/LoginPackets.hpp"

namespace PinewickRTClient {

namespace {

// Milliseconds.
constexpr std::int64_t ConnectStep = 500;
constexpr std::int64_t ConnectLimit = 7'000;
constexpr std::int64_t PingStep = 1'000;
constexpr std::int64_t SilenceStep = 2'000;
constexpr double SilenceLimitSeconds = 40;

constexpr int MaxAttempts = 6;

}  // namespace

// The callback holds this object's address, so the object must stay where it was made.
RTNetProcess::RTNetProcess(BattleClient& client) : _client(client), _socket([this] { onDisconnected(); }) {}

bool RTNetProcess::StartConnection(const std::string& ip, std::int32_t port) {
  if (start(ip, port, ConnectState::GAME_SERVER_CONNECT)) return true;
  BattleClient::ShowProgress("SERVER_RESPONSE_MESSAGE01", " (2)");
  return false;
}

bool RTNetProcess::StartReConnection(const std::string& ip, std::int32_t port) {
  if (start(ip, port, ConnectState::GAME_SERVER_RECONNECT)) return true;
  BattleClient::ShowProgress("SERVER_RESPONSE_MESSAGE01", " (4)");
  return false;
}

bool RTNetProcess::start(const std::string& ip, std::int32_t port, ConnectState state) {
  // The range makes the cast to 16 bits below lossless.
  if (ip.empty() || port < 1 || port > 0xffff) return false;
  _serverIp = ip;
  _serverPort = std::uint16_t(port);
  ChangeState(state);
  return true;
}

void RTNetProcess::ChangeState(ConnectState state) {
  _state = state;
  // Counting from now, the first attempt comes more than 500 ms later.
  _lastStep = Time::Milliseconds();
  _attempts = 0;
  // Otherwise a new connection would wait out the time limit of an attempt made for the old one.
  _isTryingConnect = false;
}

void RTNetProcess::MainUpdate() {
  try {
    _socket.Update();
    step();
    if (!_socket.IsConnected()) return;
    _socket.ReceiveBuffer();
    while (const auto packet = _socket.Receive()) _client.InvokeProcess(packet);
    disconnectWhenSilent();
    _socket.SendBufferData();
  } catch (const std::exception& error) {
    Log::Error(std::string("battle connection: ") + error.what());
    BattleClient::Log(error.what(), "", _client.EnableDebugEngineLog);
    // Errors thrown while the client processes a packet end up here too, and cost the connection.
    _socket.Disconnect();
  }
}

void RTNetProcess::step() {
  if (_isTryingConnect && _socket.IsNameUnknown()) {  // read until the next attempt
    showProgress("SERVER_RESPONSE_MESSAGE02", "");
    // Shows the message once per attempt, and lets connect try again without waiting out the 7
    // seconds.
    _isTryingConnect = false;
  }
  const bool isConnecting = _state == ConnectState::GAME_SERVER_CONNECT || isReconnecting();
  if (!isConnecting && _state != ConnectState::GAME_SERVER_STAY) return;
  if (Time::Milliseconds() - _lastStep <= (isConnecting ? ConnectStep : PingStep)) return;
  _lastStep = Time::Milliseconds();

  if (!isConnecting) {
    _socket.Send(Ptr<PinewickRTNetClass::RqPing>::Make());
    return;
  }
  if (!_socket.IsConnected()) connect();
  if (_socket.IsConnected()) logIn();
}

void RTNetProcess::connect() {
  if (_isTryingConnect && Time::Milliseconds() - _connectTime <= ConnectLimit) return;
  // Reached one call after the sixth attempt. If each runs out its 7 seconds, that is at least 42
  // seconds after the first.
  if (_attempts == MaxAttempts) {
    // Stored before the disconnect, so that it is in place if the client hears of the end during
    // that call.
    _client.DisConnectReason = "SERVER_RESPONSE_MESSAGE09";
    showProgress("SERVER_RESPONSE_MESSAGE02", " (1)");
    _socket.Disconnect();
    return;
  }
  ++_attempts;
  showProgress("SERVER_RESPONSE_MESSAGE01", " ...");
  _socket.Connect(_serverIp, _serverPort);
  _isTryingConnect = true;
  _connectTime = Time::Milliseconds();
}

void RTNetProcess::logIn() {
  if (isReconnecting()) {
    _client.SendReLoginGameServer();
  } else {
    showProgress("SERVER_RESPONSE_MESSAGE04", " (0)");
    if (_client.SendLoginGameServer()) showProgress("SERVER_RESPONSE_MESSAGE04", " (1)");
  }
  // Leaves the connecting states, so the login isn't sent again at the next step.
  _state = ConnectState::GAME_SERVER_CONNECT_COMPLETE;
}

void RTNetProcess::disconnectWhenSilent() {
  if (_client.GameMode == Number(PinewickCommon::ZRGameMode::STANDALONE)) return;
  // Looked at about every 2 seconds, so a silence of 40 seconds may be noticed some 2 seconds
  // late.
  if (Time::Milliseconds() - _lastSilenceCheck <= SilenceStep) return;
  _lastSilenceCheck = Time::Milliseconds();
  if (_socket.IsConnected() && LastPacketRecvSecond() > SilenceLimitSeconds) _socket.Disconnect();
}

void RTNetProcess::onDisconnected() {
  // Address and state are reset before the client is told; a connection that it starts from within
  // that call would otherwise be wiped out.
  _serverIp.clear();
  _serverPort = 0;
  _state = ConnectState::NONE;
  _client.InvokeDisconnected();
}

// A reconnection goes on behind the scenes.
void RTNetProcess::showProgress(const char* text, const char* detail) const {
  if (!isReconnecting()) BattleClient::ShowProgress(text, detail);
}

}  // namespace PinewickRTClient
