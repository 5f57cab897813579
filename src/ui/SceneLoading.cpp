#include "ui/SceneBase.hpp"
#include "ui/UIManager.hpp"

namespace {

// Between the lobby and a match, long enough for a tip to be read.
class SceneLoading : public SceneBase {
 public:
  SCENE_TYPE GetSceneType() const override { return SCENE_TYPE::LOADING; }
  void OnEnter() override {
    SceneBase::OnEnter();
    UIManager::Instance()->LoadSceneBase("Loading", false);
  }
  Routine WaitReady() override { co_await Seconds(3); }
};

}  // namespace

SCENE_STATE(SceneLoading, LOADING)
