#include "app/Start.hpp"

#include <chrono>
#include <cstdio>
#include <optional>
#include <thread>

#include "app/Patch.hpp"
#include "engine/Scenes.hpp"
#include "engine/host/Host.hpp"
#include "engine/ui/Button.hpp"
#include "foundation/config/GlobalConfig.hpp"
#include "foundation/config/ProjectSettings.hpp"
#include "startup/SceneControler.hpp"

namespace {

constexpr auto FrameLength = std::chrono::milliseconds(20);
constexpr int FramesBetweenTaps = 100;
constexpr int MostTaps = 60;

bool isHome() {
  const Ref<SceneControler>& scenes = SceneControler::Instance();
  return scenes && scenes->curScene() == SCENE_TYPE::HOME && !scenes->IsChangeProcess();
}

// The title patches.
bool isPatching() {
  const Ref<SceneControler>& scenes = SceneControler::Instance();
  return scenes && scenes->curScene() == SCENE_TYPE::TITLE;
}

// What a player presses who wants to go on: the last button that he can.
void goOn() {
  Ref<Button> last;
  for (const Ref<Button>& button : SceneObject::FindAll<Button>()) {
    if (button->IsInteractable()) last = button;
  }
  if (last) last->OnTap();
}

// False when the player has closed the window.
bool nextFrame(Show& show, std::optional<PatchTurn>& turn) {
  if (isPatching() != turn.has_value()) turn ? turn.reset() : void(turn.emplace());
  return show.NextFrame();
}

bool goesHomeByItself(Show& show, std::optional<PatchTurn>& turn) {
  for (int frame = 1; frame <= MostTaps * FramesBetweenTaps; ++frame) {
    std::this_thread::sleep_for(FrameLength);  // the servers need their time
    nextFrame(show, turn);
    if (isHome()) return true;
    if (frame % FramesBetweenTaps == 0) goOn();
  }
  std::fputs("The game doesn't come home.\n", stderr);
  return false;
}

}  // namespace

bool ComeHome(Show& show, const std::string& gateUrl) {
  Scenes::Load(Host<Norvik::ProjectSettings>().firstScene);
  while (!GlobalConfig::Instance()) show.NextFrame();
  GlobalConfig::Instance()->GameServer.Address = gateUrl;
  std::optional<PatchTurn> turn;
  if (show.IsOffScreen()) return goesHomeByItself(show, turn);
  while (!isHome()) {
    if (!nextFrame(show, turn)) return false;
  }
  return true;
}
