#pragma once

#include <vector>

#include "engine/PerRuntime.hpp"
#include "ui/SceneBase.hpp"
#include "ui/View.hpp"

class UIHomeBase;
class UiHomeMainBall;

// The lobby with its screens. While a match is being looked for it stays as it is, below the matching screen.
class SceneHome : public SceneBase {
 public:
  static inline PerRuntime<bool> isHome;

  SCENE_TYPE GetSceneType() const override { return SCENE_TYPE::HOME; }
  void OnEnter() override;
  void OnLoad() override;
  void OnReady() override;
  Routine WaitFinishReady() override;
  void OnExit() override;
  void ProcessPacket(const Ptr<PinewickRTNetClass::GolfDataBase>& packet) override { PatchMatchToRejoin(packet); }
  void OnDisconnected() override {}  // the lobby needs no battle server

  bool HasScreen() const override { return bool(_uiHomeBase); }
  bool OnBackKey() override;  // leads to the Home tab, and there back
  // Shows or hides the whole lobby.
  void ActiveBaseUI(bool active);
  // Called when the search for a match was cancelled: the player comes back to the choice of tours.
  void SetCancelButtonFlag() { _onClickCancelButton = true; }

 private:
  bool hasRoot() const;
  void build();
  void reset();

  Ref<UIHomeBase> _uiHomeBase;
  Ref<UiHomeMainBall> _ball;
  std::vector<Ptr<IView>> _viewList;
  Subscription _notices;
  bool _onClickCancelButton = false;
};
