/*
 * Answers the changes of the camera's state by switching parts of the display. One host object is
 * put in place for golf::StateDisplay, and each of its methods looks up the singletons afresh and
 * passes over those that are missing. Aiming, swinging and putting set the light on the ball and
 * the carry info. Watching and the speed state share showForWatching, to which the latter adds its
 * own changes.
 */
#include <algorithm>

#include "engine/host/Host.hpp"
#include "engine/shows/Light.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/OptionData.hpp"
#include "hud/UICarryInfo.hpp"
#include "hud/UIHoleIcon.hpp"
#include "hud/UIInGameBase.hpp"
#include "hud/UiEmoticonManager.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "shot/SimulatorManager.hpp"
#include "view3d/UiBallMarkController.hpp"
#include "view3d/states/StateDisplay.hpp"

using PinewickCommon::ZRGameMode;

// Shows and hides what lies over the course, as the camera goes from one state to the next.

namespace {

// The club can be chosen only while the player aims.
void showShot(UICarryInfo::SET_STATE state) {
  const auto hud = UIInGameBase::Instance();
  if (!hud) return;
  // SHOT_MODE for a swing and CLOSE for a putt both hide the club info.
  hud->ShowClubInfoUI(state == UICarryInfo::SET_STATE::CAM_MODE);
  if (hud->uiCarryInfo) hud->uiCarryInfo->Toggle(state);
}

// The ball that is about to be hit stands out.
void lightBall(bool on) {
  const auto views = SimulatorManager::Instance();
  if (views && views->mSubLight) views->mSubLight->SetEnabled(on);
}

// Keeps no state of its own, so nothing has to be reset between holes or matches.
class StateDisplayHost : public golf::StateDisplay {
 public:
  void AimBegins() override;
  void SwingBegins() override;
  void PuttBegins() override;
  void WatchBegins() override;
  void SpeedBegins() override;
  void WatchEnds() override;
};

void StateDisplayHost::AimBegins() {
  // SwingBegins and PuttBegins turn the light on, and here it goes off again for the next aim.
  lightBall(false);
  const auto hud = UIInGameBase::Instance();
  if (hud && hud->holeIcon) hud->holeIcon->ShowData(false);
  showShot(UICarryInfo::SET_STATE::CAM_MODE);
}

void StateDisplayHost::SwingBegins() {
  lightBall(true);
  showShot(UICarryInfo::SET_STATE::SHOT_MODE);
}

void StateDisplayHost::PuttBegins() {
  lightBall(true);
  showShot(UICarryInfo::SET_STATE::CLOSE);
}

// --- Watching

void showForWatching(UIInGameBase& hud) {
  hud.ShowForWatching();
  hud.ShowBallDistance(false);
  hud.ShowOptionButton(true);
}

void StateDisplayHost::WatchBegins() {
  if (const auto hud = UIInGameBase::Instance()) showForWatching(*hud);
}

void StateDisplayHost::WatchEnds() {
  // Only the observing part goes. The option button and the ball distance, which showForWatching
  // also set, aren't touched here.
  if (const auto hud = UIInGameBase::Instance()) hud->ShowObservingUi(false);
}

// A player who is done with the hole has time to talk.
void offerGreetings(ZRGameMode mode) {
  const auto views = SimulatorManager::Instance();
  const auto greetings = UiEmoticonManager::Instance();
  // Greetings are offered only while the view follows the player's own ball, not while he watches
  // somebody else.
  if (!views || !views->IsMyPlayerFocusing() || !greetings) return;
  if (IsPractice(mode) || mode == ZRGameMode::NEARPIN_CHALLENGE) return;
  greetings->ShowEmoticonButton(true);
  // The option governs the window alone; the button is there even with chat switched off.
  if (OptionData::IsChatOnOff()) greetings->OfferEmoticonWindow();
}

bool isAnybodyPlaying() {
  // A player counts as playing when he has neither holed out nor left. Without any players the
  // answer is false.
  return std::ranges::any_of(TheMatch().Players(), [](const Ptr<Player>& player) {
    return !player->HoleOut() && !TheMatch().GetLeavedPlayer(player->UserUID);
  });
}

void StateDisplayHost::SpeedBegins() {
  const auto hud = UIInGameBase::Instance();
  if (!hud) return;
  // This comes first, so that the calls below have the last word on the view button and the main
  // display.
  showForWatching(*hud);
  hud->ShowViewButton(false);
  hud->ShowMainUi(true);
  if (hud->holeIcon) hud->holeIcon->ShowData(false);  // of the ball that is in the cup
  const ZRGameMode mode = TheMatch().GetGameMode();
  // The hint is of use only while there is still somebody to watch.
  hud->ShowObserverSpeedCamDesc(isAnybodyPlaying() && mode != ZRGameMode::NEARPIN_CHALLENGE);
  if (const auto balls = UiBallMarkController::Instance()) balls->ActiveAllBallRenderer(true);
  offerGreetings(mode);
}

// Objects in one file are initialised in the order of their definition, so the host must stand
// before inPlace, which refers to it.
StateDisplayHost host;
const UseHost<golf::StateDisplay> inPlace(host);

}  // namespace
