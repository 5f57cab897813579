/*
 * Passes on the server's answer about whom to watch to those who subscribed, provided that it is
 * meant for this client.
 */
#pragma once

#include "battle/BattleClient.hpp"
#include "engine/Signal.hpp"
#include "foundation/Singleton.hpp"
#include "protocol/battle/HolePackets.hpp"

// Hears whom the player is to watch.
class SpectatingManager : public Singleton<SpectatingManager> {
 public:
  Signal<PinewickRTNetClass::RsWatchingTarget> receiveWatchingTargetInfoCallBack;

  void ReceiveWatchingTargetInfoCallBack(const PinewickRTNetClass::RsWatchingTarget& answer) {
    // An answer with another UID is dropped silently.
    if (answer.UID == BattleClient::Instance().Suid) receiveWatchingTargetInfoCallBack.Raise(answer);
  }
};
