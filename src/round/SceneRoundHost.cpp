/*
 * Lets code that knows only the RoundHost interface reach the scenes of a round. Each answer looks
 * up its scene or intro at the moment of the call and falls back to false, 0 or doing nothing if
 * there is none.
 */
#include "engine/host/Host.hpp"
#include "match/RoundHost.hpp"
#include "round/PacketHandlersByMode.hpp"
#include "round/SceneFullReplay.hpp"
#include "round/SceneGame.hpp"
#include "round/TimeLineHoleIntro.hpp"
#include "ui/SceneControler.hpp"

// Answers what match, views and display ask of the scene, and does what they want of it.

namespace {

class SceneRoundHost : public RoundHost {
 public:
  // --- Packets
  std::unique_ptr<ISimulatorPacketHandler> MakePacketHandler(golf::Simulator& view) override {
    return ::MakePacketHandler(view);
  }
  void HearTurns(PinewickRTNetClass::PacketHandlers& handlers) override { SceneGame::HearTurns(handlers); }

  // --- How far it is
  bool AwaitIntro(std::function<void()> action) override {
    // False means that the action hasn't been kept: the caller has to run it himself.
    const auto intro = TimeLineHoleIntro::Instance();
    if (!intro || intro->IsEnd()) return false;
    intro->RegisterStopEvent(std::move(action));
    return true;
  }
  bool CheckDropOut(const Ptr<Player>& winner) override {
    const auto scene = SceneGame::Instance();
    return scene && scene->CheckDropOut(winner);
  }
  std::int32_t PlayersOfReplay() override {
    const auto scenes = SceneControler::Instance();
    const auto replay = scenes ? scenes->GetSceneCurrent<SceneFullReplay>() : nullptr;
    return replay ? replay->lastGamePlayerCount : 0;
  }
  void GiveUp() override {
    const auto scene = SceneGame::Instance();
    if (!scene) return;
    scene->Reset();
    scene->WhenGiveUp();
  }
};

SceneRoundHost host;
// Must stand below host: objects of one file are built in order and destroyed in reverse, so host
// exists for as long as it is in place.
const UseHost<RoundHost> inPlace(host);

}  // namespace
