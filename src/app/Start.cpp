#include "app/Start.hpp"

#include <cstdio>

#include "app/Hands.hpp"
#include "app/Options.hpp"
#include "engine/Scenes.hpp"
#include "engine/host/Host.hpp"
#include "engine/ui/Button.hpp"
#include "foundation/config/GlobalConfig.hpp"
#include "foundation/config/ProjectSettings.hpp"
#include "ui/SceneControler.hpp"

namespace {

// Seconds; the way includes the tutorial and the match that follows.
constexpr float BetweenTaps = 2, LongestWay = 2400;

// Presses what a player presses who wants to go on.
void goOn(Hands& hands, bool knowsHowToPlay) {
  const auto& scenes = SceneControler::Instance();
  const SCENE_TYPE scene = scenes ? scenes->curScene() : SCENE_TYPE::START;
  if (scene == SCENE_TYPE::MATCHING) return;
  if (scene == SCENE_TYPE::GAME || scene == SCENE_TYPE::RESULT) return hands.GoOn();
  if (scene == SCENE_TYPE::TUTORIAL_SINGLE) {
    if (knowsHowToPlay && (hands.Tap("yesButton") || hands.Tap("exitButton"))) return;
    if (hands.Tap("confirmButton")) return;  // asks a server again that was too busy to answer
    return void(hands.Tap("mMessageBoard") || hands.Tap("okButton") || hands.Tap("mask"));
  }
  std::vector<Ref<Control>> buttons = SceneObject::FindAll<Control>();
  while (!buttons.empty() && !(buttons.back() && hands.Tap(buttons.back()))) buttons.pop_back();
}

bool goesHomeByItself(Show& show, bool knowsHowToPlay) {
  Hands hands(show);
  for (float waited = 0; waited < LongestWay; waited += BetweenTaps) {
    if (hands.PlayUntil(&Hands::IsAtHome, BetweenTaps)) return true;
    goOn(hands, knowsHowToPlay);
  }
  std::fputs("The game doesn't come home.\n", stderr);
  return false;
}

// Whether the configuration names servers of its own. The one that ships names this machine, where only this game has
// any.
bool isConfigured(const std::string& address) { return address.find("//localhost") == address.npos; }

}  // namespace

bool ComeHome(Show& show, const Options& options, const std::function<std::string()>& gateUrl) {
  Scenes::Load(Host<Norvik::ProjectSettings>().firstScene);
  while (!GlobalConfig::Instance()) show.NextFrame();
  std::string& address = GlobalConfig::Instance()->GameServer.Address;
  if (!isConfigured(address)) address = gateUrl();
  if (options.FromStart) return true;
  if (options.Robot) return goesHomeByItself(show, options.Rival);
  while (!Hands::IsAtHome()) {
    if (!show.NextFrame()) return false;
  }
  return true;
}
