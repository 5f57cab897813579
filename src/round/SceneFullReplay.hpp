#pragma once

#include <cstdint>

#include "engine/SceneObject.hpp"
#include "engine/Signal.hpp"
#include "foundation/SingletonMono.hpp"
#include "ui/SceneBase.hpp"

class Director;
class SceneGame;
class SimulatorManager;

// Shows a recorded shot again, on its own hole. The packets of the shot take the way that they took in the match, at
// the same times; only nothing is sent.
class SceneFullReplay : public SceneBase {
 public:
  using Packet = Ptr<PinewickRTNetClass::GolfDataBase>;

  SCENE_TYPE GetSceneType() const override { return SCENE_TYPE::REPLAY; }
  void OnLoad() override;
  Routine WaitFinishReady() override;
  void OnFinishReady() override;
  void OnExit() override;
  void ProcessPacket(const Packet& packet) override;
  bool OnBackKey() override;  // ends the replay

  // Begins with the shot itself.
  void StartReplay();
  void EnableTouch(bool enable);
  // Back to the choice of shots, or to what can be done with the film.
  void EndReplay(bool showSave);

  std::int32_t lastGamePlayerCount = 0;  // of the match that the shot is from

 private:
  void enterPlayer();
  Routine feed();

  Ptr<SceneGame> _sceneGame;
  Ref<SimulatorManager> _manager;
  Ref<SceneObject> _shield;  // takes the touches that are meant for the display
  bool _processTakeShot = false;
  RoutineHandle _receiveCO;
  Subscription _sendFilter, _filmFailed;
};

// Leads into a replay.
class TimeLineFullReplay : public SingletonMono<TimeLineFullReplay> {
 public:
  Ref<Director> mDirector;
  FIELDS(mDirector)

  void Play();
  void OnWake() override;
};
