#pragma once

#include "engine/Callback.hpp"
#include "gameclient/ISceneWebProcessor.hpp"

// What the scenes do with the requests to the game server: they go on with the player's data and with the way into a
// match, and tell the player what failed. Nothing is sent again before he has said so.
namespace golf {

// On the way into the lobby and between its scenes: login, matching, replays, the tutorial.
class WebProcessorOutGame : public ISceneWebProcessor {
 public:
  void WebPacketProcess(const Ptr<Pinewick::ReqAndRes>& exchange) override;
  void WebRetryFail(const Ptr<PinewickGame::Protocol>& request) override;

 protected:
  // What follows when a match can't be entered.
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

// The connection to the battle server was lost, and the player wants to go on: is his match still running?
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
