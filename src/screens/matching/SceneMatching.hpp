#pragma once

#include "ui/SceneBase.hpp"

class UIMatchingBase;

// Waits for the other players. Coming from home it leaves that as it is, below its own screen.
class SceneMatching : public SceneBase {
 public:
  SCENE_TYPE GetSceneType() const override { return SCENE_TYPE::MATCHING; }
  void OnEnter() override;
  void OnLoad() override;
  void OnFinishReady() override;
  void OnExit() override;
  void OnDisconnected() override;
  void ProcessPacket(const Ptr<PinewickRTNetClass::GolfDataBase>& packet) override;

  // Shows or hides its screen.
  void ActiveBaseUI(bool active);
  // The last match leads right into the next one.
  void SetResultnewGameEnter() { isResultNewGameEnter = true; }

  Signal<> WhenEnterNearPinMatching;
  Signal<> WhenEnterChallengeMatching;

 private:
  Routine SceneChangeRoutine();
  void GetUiComponent();
  void reconnect(const std::string& reason);

  Ref<UIMatchingBase> uiMatchingBase;
  int retryServerConnect = 0;
  bool isResultNewGameEnter = false;
};
