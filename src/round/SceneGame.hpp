#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "engine/maths/Vector.hpp"
#include "foundation/CoroutineHelper.hpp"
#include "hud/UiTurnAlarm.hpp"
#include "protocol/BattleEnums.hpp"
#include "protocol/battle/GolfData.hpp"
#include "ui/SceneBase.hpp"

class ISceneGameImplement;
class Player;
class SimulatorManager;
namespace PinewickRTNetClass {
struct AckSetupShot;
struct NtEndGame;
struct NtPlayComplete;
struct NtSetupShot;
struct NtStrokeMoneyInfo;
class PacketHandlers;
}  // namespace PinewickRTNetClass

// The state of the game in which holes are played. It loads the hole, says when battle packets may go, and turns them
// into what a player sees of a match: whose turn it is, the shots, the end of the hole and of the game.
class SceneGame : public SceneBase {
 public:
  using GOLF_DATA_ID = PinewickRTNetClass::GOLF_DATA_ID;
  using Packet = Ptr<PinewickRTNetClass::GolfDataBase>;
  using Setup = Ptr<PinewickRTNetClass::AckSetupShot>;

  // None before the game has its scenes.
  static Ptr<SceneGame> Instance();

  SceneGame();
  ~SceneGame() override;

  // --- As a state of the game (SceneGame.cpp)
  SCENE_TYPE GetSceneType() const override { return SCENE_TYPE::GAME; }
  void OnEnter() override;
  Routine LoadScene(std::string name, SceneMode mode) override;
  void OnLoad() override;
  Routine WaitReady() override;
  void OnReady() override;
  Routine WaitFinishReady() override;
  void OnFinishReady() override;
  void OnExit() override;
  bool CanProcess(const Packet& packet) override;
  void ProcessPacket(const Packet& packet) override;
  void OnDisconnected() override;
  bool OnBackKey() override;  // opens the options

  static void SizeCup();  // as the table has it for the match's hole; before the stage is made
  Routine LoadInGameUi();
  void StartGame() { _canStart = true; }
  bool CanStart() const { return _canStart; }
  // Ends whatever the hole has begun.
  void Reset();
  void DestroySimulatorManager();
  void WhenGiveUp() { _disposables.Clear(); }

  Signal<GOLF_DATA_ID> WhenProcessPacket;          // of those that the scene deals with
  Signal<UiTurnAlarm::TurnType> WhenFirstNtSetup;  // the first turn of a hole

  // --- Turns (SceneGameTurns.cpp)
  // The server gives a player the next shot, and the player takes it.
  void NtShotSetup(const Ptr<PinewickRTNetClass::NtSetupShot>& packet);
  void AckSetupShot(const Setup& packet, bool ntSetup);
  void NtPlayComplete(const Ptr<PinewickRTNetClass::NtPlayComplete>& packet);
  Routine RefreshFocusBall(Ptr<Player> focus);
  void ShowFirstSetupShotUI(const PinewickRTNetClass::AckSetupShot& packet) const;
  // The player to watch first: the next in the order of play who isn't the player himself.
  Ptr<Player> SelectObserveWatchTarget() const;
  // The player can't reach the winner's score any more.
  bool CheckDropOut(const Ptr<Player>& winner) const;
  bool IsDontUpdateToAimViewWhenRefreshBall() const;
  // Whether a setup still waits for the picture between two turns.
  bool IsSetupWaiting() const { return _ackSetupHelper.IsRunning(); }
  // Goes on at once with a setup that waits.
  void FinishSetup();

  // Adds the scene's handlers for a player's packets, which views and balls pass on.
  static void HearTurns(PinewickRTNetClass::PacketHandlers& handlers);

  // --- The end (SceneGameEnd.cpp)
  void NtEndGame(const Ptr<PinewickRTNetClass::NtEndGame>& packet);

 private:
  void playBgm() const;
  void installModels();
  void uninstallModels();
  void reconnect();

  void showTurn(const Setup& packet);
  void setUpFirst(const Setup& packet);
  // In these three `ball` is where the player's ball lies.
  Routine setUpLater(Setup packet, Vector3 ball);
  void setUpNext(const Setup& packet, Vector3 ball);
  Routine setUpForObserver(Setup packet, Vector3 ball);
  void showSetup(const PinewickRTNetClass::AckSetupShot& packet, const Ptr<Player>& player,
                 PinewickRTNetClass::TERRAIN_TYPE surface) const;
  void startTurnEndCut(const Ptr<PinewickRTNetClass::NtStrokeMoneyInfo>& money);
  Routine turnEndCut(Ptr<PinewickRTNetClass::NtStrokeMoneyInfo> money);

  bool endFreeForAll(const PinewickRTNetClass::NtEndGame& packet, bool isNearPinNext);
  void changeSceneToResult();
  void updateTutorialStep(bool reward) const;

  Subscriptions _news;  // for those who stand below
  Subscriptions _disposables;
  Subscription _countdown;
  std::unique_ptr<ISceneGameImplement> _implement;
  Ref<SimulatorManager> _manager;
  RoutineHandle _turnEndCutCO;
  CoroutineHelper _ackSetupHelper;
  bool _canStart = false;
  bool _waitFreeForAllEndGame = false;
  Setup _turn;  // the last one that has begun
};
