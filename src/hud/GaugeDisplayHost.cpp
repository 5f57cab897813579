/*
 * Clears what lies over the course when a drag for a swing or putt begins, and brings it back when
 * the drag is cancelled. The gauge calls in through GaugeDisplay; full swings and putts have a
 * helper each, and both kinds of finished shot pass through flies. Nothing is remembered here: the
 * parts of the screen are looked up at each call, and one that is checked and absent is skipped.
 */
#include "engine/host/Host.hpp"
#include "foundation/config/GlobalConfig.hpp"
#include "hud/ImageFontManager.hpp"
#include "hud/ObservingPlayerInfoUIController.hpp"
#include "hud/UICarryInfo.hpp"
#include "hud/UIHoleIcon.hpp"
#include "hud/UIInGameBase.hpp"
#include "hud/UiEmoticonManager.hpp"
#include "match/MatchManager.hpp"
#include "shot/SimulatorManager.hpp"
#include "shot/UIIngameTimer.hpp"
#include "sim/SwingInfoEx.hpp"
#include "sim/Terrain.hpp"
#include "swing/gauge/GaugeDisplay.hpp"
#include "view3d/UiBallMarkController.hpp"

// What lies over the course makes room for a drag on the ball.

namespace {

void showGreetings(bool show) {
  const auto greetings = UiEmoticonManager::Instance();
  if (!greetings) return;
  if (show) {
    greetings->ShowEmoticonWindowByFlag();
  } else {
    greetings->ShowEmoticonWindowWithoutSetFlag(false);
  }
}

class GaugeDisplayHost : public GaugeDisplay {
 public:
  void FullSwingBegins() override { forFullSwing(true); }
  void FullSwingCancelled() override { forFullSwing(false); }
  void FullSwingDone(const SwingInfoEx& swing, golf::IMPACT_TYPE impact, bool showsJudgement) override;
  void PuttBegins() override;
  void PuttCancelled() override;
  void PuttDone(const SwingInfoEx& swing, float arrowAngle) override;

 private:
  static void forFullSwing(bool drags);
  static void forPutt(bool drags);
  static void flies(const SwingInfoEx& swing);
};

// `drags` is true when the drag begins and false when it is cancelled. The view button is touched
// only for the own player. For another player the spin display is hidden in both cases, after
// ShowImpactDragUI, so that this has the last word.
void GaugeDisplayHost::forFullSwing(bool drags) {
  showGreetings(!drags);
  const auto hud = UIInGameBase::Instance();
  if (!hud) return;
  const bool isMine = SimulatorManager::Instance()->IsMyPlayerFocusing();
  if (isMine) hud->ShowViewButton(!drags);
  hud->ShowImpactDragUI(!drags);
  if (!isMine) hud->ShowBallSpinUi(false);  // in its place stands the button of his bag
  hud->ShowSelectBagButton(!drags);
}

// What the drag hid isn't brought back here, unlike after a putt; the displays that help with
// aiming are closed as well.
void GaugeDisplayHost::FullSwingDone(const SwingInfoEx& swing, golf::IMPACT_TYPE impact, bool showsJudgement) {
  if (const auto words = ImageFontManager::Instance(); words && showsJudgement) words->ShowShotStateImageEffect(impact);
  if (const auto timer = UIIngameTimer::Instance()) timer->ShowRedFrame(false);
  flies(swing);
  const auto hud = UIInGameBase::Instance();
  if (!hud) return;
  hud->ShowWindInfo(false);
  hud->ShowBallSpinUi(false);
  if (hud->uiCarryInfo) hud->uiCarryInfo->Toggle(UICarryInfo::SET_STATE::CLOSE);
  if (hud->holeIcon) hud->holeIcon->ShowData(true);
}

void GaugeDisplayHost::PuttBegins() {
  showGreetings(false);
  forPutt(true);
}

void GaugeDisplayHost::PuttCancelled() {
  showGreetings(true);
  forPutt(false);
}

void GaugeDisplayHost::PuttDone(const SwingInfoEx& swing, float arrowAngle) {
  if (const auto words = ImageFontManager::Instance()) {
    // The arrow may lean to either side, and -3 is judged like 3. The word grows to 1.1 of its
    // size in 1.2 seconds.
    words->ShowShotStateImageEffectPutting(std::abs(arrowAngle), 1.1f, 1.2f);
  }
  flies(swing);
  forPutt(false);
}

// The balls of the others fade or hide, so that they don't lie in the line of the putt.
void GaugeDisplayHost::forPutt(bool drags) {
  // With fading, balls turn translucent at the start and names stay; at the end both are shown
  // again, in case they were hidden before. Without fading, or without a config, both are hidden
  // at the start and shown at the end.
  const auto config = GlobalConfig::Instance();
  const bool fades = config && config->Contents.npcBallTranslucentWhenPutt;
  if (const auto marks = UiBallMarkController::Instance()) {
    if (fades) marks->SetAllBallsTranslucent(drags);
    if (!fades || !drags) marks->ShowAllBallRenderer(!drags);
  }
  const auto names = ObservingPlayerInfoUIController::Instance();
  if (names && (!fades || !drags)) names->AllShow(!drags);
  if (const auto hud = UIInGameBase::Instance()) hud->ShowPuttingDragUI(!drags);
}

// Only a tee shot is measured while it flies. The greetings that made room for the drag stay closed.
void GaugeDisplayHost::flies(const SwingInfoEx& swing) {
  const auto greetings = UiEmoticonManager::Instance();
  if (greetings) greetings->ForgetHiddenWindow();
  const auto hud = UIInGameBase::Instance();
  if (!hud) return;
  hud->ShowBallFlyUI(false);
  hud->ShowEmoticonButton(true);
  const bool tee = TheTerrain().IsTeeShot(swing.srcPos, PinewickRTNetClass::TERRAIN_TYPE::NOWHERE);
  // Other shots, and those for the nearest to the pin, fly without the distance display.
  if (!tee || TheMatch().isNearPinMode()) return;
  hud->ShowBallDistance(true);
  hud->SetEndPosition();
}

// Must stand before `inPlace`: objects of one file are made in this order and destroyed in
// reverse, so the host outlives its registration.
GaugeDisplayHost host;
const UseHost<GaugeDisplay> inPlace(host);

}  // namespace
