#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "battle/NorvikNetwork.hpp"
#include "foundation/SingletonMono.hpp"

// Keeps the connection to the community server, which tells of friends and clan mates, and hands its messages over once
// a frame. A lost connection comes back by itself; when it doesn't, the game server is asked for another address.
class VedivNorvikNetwork : public SingletonMono<VedivNorvikNetwork> {
 public:
  using Protocol = PinewickCommon::Communication::Protocol;
  using ePlayerState = PinewickCommon::Communication::ePlayerState;

  // The game server's answer, and how to ask it again. False when the answer is of no use.
  bool connect(std::int32_t result, const std::string& address, std::int32_t port,
               std::function<void()> reconnectionCallback);

  void SetExternalPacketHandler(std::function<void(const std::vector<Ptr<Protocol>>&)> handler) {
    _handler = std::move(handler);
  }
  void Send(const Ptr<Protocol>& message) { _client.Send(message); }

  // For developers: hears what arrives and what becomes of the connection.
  std::function<void(const std::string&)> DebugLog;
  void ExternalPacketHandle(const Ptr<Protocol>& message) const;

  // Comes back after a second.
  void Close() { _client.Disconnect(); }
  // Doesn't come back, unless connect is called.
  void ForceClose();
  void ResetRetry();

  bool EnableCommunity() const { return _client.IsSignedIn(); }
  // Told to the server at the next sign-in.
  ePlayerState PlayState() const { return _client.Location; }
  void SetPlayState(ePlayerState state) { _client.Location = state; }

  // The record that an alert carries: a SocialCongratulation or a UserSocialDetail. Nothing when it can't be read.
  template <class T>
  static Maybe<T> MessagePacketDeserialize(const Maybe<Bytes>& bytes);

  void OnWake() override;
  void OnFrame() override;
  void OnDestroyed() override;

 private:
  void debug(const char* what) const;
  void askForAddress();
  void retry();
  Routine retryConnect(float delay);

  NorvikCommonNetwork::NorvikNetwork _client;
  TcpAddress _address;
  std::function<void(const std::vector<Ptr<Protocol>>&)> _handler;

  bool _explicitClose = false;
  bool _enableRetryConnect = false;
  int _retryCount = 0;

  std::function<void()> _reconnectionCallback;
  bool _isAsking = false;
  double _nextAsking = 0;
};
