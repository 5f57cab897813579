#include "engine/host/Host.hpp"
#include "gameclient/GameHost.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneControler.hpp"
#include "ui/UiSceneChangeMask.hpp"

// Answers what the lines to the servers ask of scenes and popups.

namespace {

class SceneGameHost : public GameHost {
 public:
  SCENE_TYPE Scene() override {
    const Ref<SceneControler>& scenes = SceneControler::Instance();
    return scenes ? scenes->curScene() : SCENE_TYPE::COUNT;
  }

  // Home and matching share a scene, which stays loaded between them.
  void GoTo(SCENE_TYPE target) override {
    const Ref<SceneControler>& scenes = SceneControler::Instance();
    if (!scenes) return;
    const SCENE_TYPE neighbour = target == SCENE_TYPE::HOME ? SCENE_TYPE::MATCHING : SCENE_TYPE::HOME;
    const bool stays = scenes->curScene() == neighbour;
    scenes->SetNextScene(target, stays ? "Home" : "", SCENE_TYPE::EMPTY, !stays);
  }

  void LeaveMatch() override {
    const Ref<SceneControler>& scenes = SceneControler::Instance();
    if (const auto match = scenes ? scenes->GetScene(SCENE_TYPE::GAME) : nullptr) match->OnExit();
  }

  void UncoverScreen() override {
    const Ref<SceneControler>& scenes = SceneControler::Instance();
    if (!scenes || scenes->IsChangeProcess()) return;  // the next scene takes the mask away by itself
    if (const auto& picture = UISceneChangeEffectMaker::Instance()) picture->OffCapturedTexture();
    const Ref<UiSceneChangeMask>& mask = UiSceneChangeMask::Instance();
    if (!mask || !mask->MaskObject().IsActive()) return;
    scenes->StartRoutine(mask->ShowSceneChangeDirection(false, SCENE_TYPE::GAME));
  }

  bool HasPopups() override { return bool(PopupManager::Instance()); }
  // The mask goes first, so that the player sees the notice also on his way into a match.
  void Tell(const std::string& title, const std::string& message, Callback<> then) override {
    UncoverScreen();
    if (const auto& popups = PopupManager::Instance()) popups->ShowConfirmPopUp(title, message, std::move(then));
  }
  void Ask(const std::string& title, const std::string& message, Callback<> yes) override {
    UncoverScreen();
    if (const auto& popups = PopupManager::Instance()) popups->ShowYesNoPopUp(title, message, {}, std::move(yes));
  }
};

SceneGameHost host;
const UseHost<GameHost> inPlace(host);

}  // namespace
