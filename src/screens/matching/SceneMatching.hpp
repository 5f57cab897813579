#pragma once

#include "ui/SceneBase.hpp"

class UIMatchingBase;

// Waits for the other players. When the player comes from home, the home screen stays as it is below this one.
class SceneMatching : public SceneBase {
 public:
  SCENE_TYPE GetSceneType() const override { return SCENE_TYPE::MATCHING; }
  void OnEnter() override;
  void OnLoad() override;
  void OnFinishReady() override;
  void OnExit() override;
  void OnDisconnected() override;
  void ProcessPacket(const Ptr<PinewickRTNetClass::GolfDataBase>& packet) override;

  // Shows or hides the matching screen.
  void ActiveBaseUI(bool active);
  // Notes that the player comes right from the results of his last match.
  void SetResultnewGameEnter() { _isResultNewGameEnter = true; }

  Signal<> WhenEnterNearPinMatching;
  Signal<> WhenEnterChallengeMatching;

 private:
  Routine SceneChangeRoutine();
  void GetUiComponent();
  void reconnect(const std::string& reason);

  Ref<UIMatchingBase> _uiMatchingBase;
  int _retryServerConnect = 0;
  bool _isResultNewGameEnter = false;
};
