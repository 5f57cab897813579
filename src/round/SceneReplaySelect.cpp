/*
 * Registers the scene for choosing a replay, which loads through the bundle service, works with
 * the web processor used outside matches and keeps the battle client switched off.
 */
#include "battle/BattleClient.hpp"
#include "foundation/bundles/BundleService.hpp"
#include "gameclient/WebProcessors.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneBase.hpp"
#include "ui/UIManager.hpp"

namespace {

// The list of the matches that can be watched again.
class SceneReplaySelect : public SceneBase {
 public:
  SCENE_TYPE GetSceneType() const override { return SCENE_TYPE::REPLAY_SELECT; }
  Routine LoadScene(std::string name, SceneMode mode) override {
    return Bundle::Service::Instance().LoadSceneAsync(std::move(name), mode);
  }
  void OnLoad() override {
    mWebProcessor = Ptr<golf::WebProcessorOutGame>::Make();
    BattleClient::Instance().SetEnabled(false);
    // Dialogs are cleared before the list's own UI is loaded, so nothing of the new UI is
    // affected.
    if (const auto& popups = PopupManager::Instance()) popups->RemoveSystemDialogs();
    UIManager::Instance()->LoadSceneBase("Replay/UIReplaySelect", false);
  }
};

}  // namespace

SCENE_STATE(SceneReplaySelect, REPLAY_SELECT)
