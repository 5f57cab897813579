#pragma once

#include "engine/Callback.hpp"
#include "gameclient/ISceneWebProcessor.hpp"

// How the scenes deal with requests to the game server: they go on with the player's data and with the way into a
// match, and tell the player what failed. Nothing is sent again before he has agreed.
namespace golf {

// On the way into the lobby and between its scenes: login, matching, replays, the tutorial.
class WebProcessorOutGame : public ISceneWebProcessor {
 public:
  void WebPacketProcess(const Ptr<Pinewick::ReqAndRes>& exchange) override;
  void WebRetryFail(const Ptr<PinewickGame::Protocol>& request) override;

 protected:
  // What runs when the player has read why a match can't be entered.
  virtual Callback<> afterFailedMatch() const;
};

class WebProcessorHome : public WebProcessorOutGame {
 protected:
  Callback<> afterFailedMatch() const override { return {}; }
};

// A match goes on without the game server: most failures don't matter.
class WebProcessorGameScene : public ISceneWebProcessor {
 public:
  void WebPacketProcess(const Ptr<Pinewick::ReqAndRes>& exchange) override;
  void WebRetryFail(const Ptr<PinewickGame::Protocol>&) override {}
};

// For a player who wants to go on after a lost connection: asks whether his match is still running.
class WebProcessorGameSceneReconnect : public WebProcessorGameScene {
 public:
  void WebPacketProcess(const Ptr<Pinewick::ReqAndRes>& exchange) override;
  void WebRetryFail(const Ptr<PinewickGame::Protocol>& request) override;
};

class WebProcessorResultScene : public ISceneWebProcessor {
 public:
  void WebPacketProcess(const Ptr<Pinewick::ReqAndRes>& exchange) override;
  void WebRetryFail(const Ptr<PinewickGame::Protocol>& request) override;
};

}  // namespace golf
