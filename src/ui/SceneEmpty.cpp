#include "ui/SceneBase.hpp"
#include "ui/UIManager.hpp"

namespace {

// Between two states: the old screen is gone, and no scene is loaded.
class SceneEmpty : public SceneBase {
 public:
  SCENE_TYPE GetSceneType() const override { return SCENE_TYPE::EMPTY; }
  Routine LoadScene(std::string, SceneMode) override { co_return; }
  void OnLoad() override {
    if (const auto& ui = UIManager::Instance()) ui->DestroySceneBase();
  }
};

}  // namespace

SCENE_STATE(SceneEmpty, EMPTY)
