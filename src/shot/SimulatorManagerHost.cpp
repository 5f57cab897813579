/*
 * Connects the match to the views through ViewsHost. Each call looks up the manager, view, ball
 * marks or board anew and keeps none of them, so it also has an answer while no match scene is
 * there. Changes of ball and spin reach the board only if the focusing view follows that player,
 * while ShowBall goes to his ball mark whoever is watched.
 */
#include "engine/host/Host.hpp"
#include "match/Player.hpp"
#include "match/ViewsHost.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "swing/UIBallSpin.hpp"
#include "swing/boards/UiBallSelectBoard.hpp"
#include "view3d/BallMaterials.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/UiBallMarkController.hpp"

// Answers what a match asks of the views, and hands on what it tells them.

namespace {

class SimulatorManagerHost : public ViewsHost {
 public:
  // --- What is seen
  bool IsFocusingPlayer(std::int64_t player) override { return views() && views()->IsFocusingPlayer(player); }
  // Without a view the end counts as not seen. With one, the match waits only for a watched player
  // who has holed in and whose ball is still moving on the screen.
  bool HasSeenTheEnd() override {
    const auto view = TheView();
    if (!view) return false;
    const Ptr<Player> watched = view->CurrentWatchPlayer();
    return !watched || !watched->HoleIn() || !view->mBallRenderer->IsRender();
  }
  Maybe<Vector3> BallPos(std::int64_t player) override {
    const auto marks = UiBallMarkController::Instance();
    return marks ? marks->BallPos(player) : Maybe<Vector3>();
  }
  bool UsesPacketPos() override {
    const auto view = TheView();
    return view && view->usePacketPos;
  }

  // --- Packets
  void ProcessPacket() override {
    if (views()) views()->ProcessPacket();
  }
  // Without a manager there is no view to wait for, so the match may go on.
  bool CanProcess(const Packet& packet) override { return !views() || views()->CanProcess(packet); }
  void StopProcessPacket() override {
    if (views()) views()->StopProcessPacket();
  }

  // --- What a player has changed
  void ChangeBall(const Player& player) override {
    const auto board = boardOf(player);
    if (!board) return;
    board->OnReceiveChangeBallPacket(player);
    board->OnReceivePacket(player);
  }
  void EquipBall(const Player& player) override {
    if (const auto board = boardOf(player)) board->OnReceiveEquipBallPacket(player);
  }
  void ShowBall(const Player& player) override {
    const Ref<SceneObject> ball = BallMaterials::Instance().GetBallTemplate(player.SelectedBallIdx);
    if (const auto look = ball ? ball->Get<BallObject>() : nullptr) look->SetPresets(BallObject::Preset::DEFAULT);
    if (const auto marks = UiBallMarkController::Instance()) marks->SetBallObject(player.UserUID, ball);
  }
  void ChangeSpin(const Player& player) override {
    const auto board = boardOf(player);
    if (!board) return;
    board->SetTarget(player.UserUID);
    board->OnReceivePacket(player);
    // Spin changes the flight, so the guide is worked out anew for the same aim.
    TheView()->UpdateDrag();
  }
  // Asking uses the choice up: the flag is cleared, and the next call returns false until a
  // special ball is selected again.
  bool TakeSpecialBall() override {
    const auto board = UIBallSpin::Instance() ? UIBallSpin::Instance()->uiBallSelectBoard : nullptr;
    if (!board || !board->specialBallSelected) return false;
    board->SetSpecialBallSelectFlag(false);
    return true;
  }

 private:
  static const Ref<SimulatorManager>& views() { return SimulatorManager::Instance(); }
  // The spin board, if it shows this player.
  static Ref<UIBallSpin> boardOf(const Player& player) {
    return views() && views()->IsFocusingPlayer(player.UserUID) ? UIBallSpin::Instance() : nullptr;
  }
};

// Has to stand before inPlace, which refers to it: objects in one file are constructed in this
// order and destroyed in reverse.
SimulatorManagerHost host;
const UseHost<ViewsHost> inPlace(host);

}  // namespace
