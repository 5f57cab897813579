/*
 * Passes what a match and its views report on to the widgets on screen, and answers the few
 * questions asked back. Calls reach a widget through its Instance() and drop the report when there
 * is none, so a match can run with only part of the display present. The object keeps no state of
 * its own. One static instance is registered at the bottom, so a caller needs to know only the
 * HudHost interface.
 */
#include "engine/host/Host.hpp"
#include "hud/ImageFontManager.hpp"
#include "hud/IngameLeaderBoard.hpp"
#include "hud/ObservingPlayerInfoUIController.hpp"
#include "hud/TimeLineHoleIn.hpp"
#include "hud/TimeLineTurnOver.hpp"
#include "hud/UICarryInfo.hpp"
#include "hud/UIInGameBase.hpp"
#include "hud/UiEmoticonManager.hpp"
#include "hud/UiIngameBallPowerIndicator.hpp"
#include "hud/UiTurnAlarm.hpp"
#include "match/HudHost.hpp"
#include "shot/Simulator.hpp"
#include "sim/SwingInfoEx.hpp"
#include "sim/Terrain.hpp"
#include "tables/rows/Clubs.hpp"
#include "ui/SceneControler.hpp"

// What a match and its views tell the display, and what they learn from it. Whatever isn't there is left out.

namespace {

class InGameHudHost : public HudHost {
 public:
  // --- The players
  void ChangeTargetShotCount(std::int64_t player) override {
    if (board()) board()->ChangeTargetShotCount(player);
  }
  void UpdateDistanceToHole(std::int64_t player, float distance, bool isFinal) override {
    if (board()) board()->UpdateDistanceToHole(player, distance, isFinal);
  }
  void SetTargetUserToPlaying(std::int64_t player) override {
    if (board()) board()->SetTargetUserToPlaying(player);
  }
  void ShowHoleOut(const Player& player) override {
    if (board()) board()->ShowHoleOut(player);
  }
  void ShowName(std::int64_t player, bool show) override {
    if (const auto names = ObservingPlayerInfoUIController::Instance()) names->Show(player, show);
  }
  void ShowEmoticon(std::int64_t sender, std::int16_t emoticon) override {
    const auto emoticons = UiEmoticonManager::Instance();
    // Which of the two displays is right depends on the scene, so without a scene controller
    // nothing is shown.
    if (!emoticons || !SceneControler::Instance()) return;
    if (SceneControler::IsIn(SCENE_TYPE::HOME)) {
      emoticons->ShowEmoticonInFriendWaitingRoom(sender, emoticon);
    } else {
      emoticons->ShowEmoticon(sender, emoticon);
    }
  }
  void ShowObservingUi(bool show) override {
    if (hud()) hud()->ShowObservingUi(show);
  }

  // --- What the next shot depends on
  void SetInventoryTarget(std::int64_t player) override {
    if (hud()) hud()->SetInventoryTarget(player);
  }
  void SetClubInfoUi(CLUB_TYPE club) override {
    if (hud() && hud()->uiCarryInfo) hud()->SetClubInfoUi(club);
  }
  void ShowCarry(const SwingInfoEx& swing) override {
    if (!hud() || !hud()->uiCarryInfo) return;
    // The height is landing point minus start: from y = 12 to y = 15 gives 3, and a shot downhill
    // gives a negative number. The surface is the one at the landing point, not under the ball.
    hud()->uiCarryInfo->Set(swing.destPos.y - swing.srcPos.y, swing.distance(), swing.powerRate,
                            TheTerrain().GetTerrainType(swing.destPos));
    const float most = TheView()->GetPlayerTotalClubMaxDistance(swing.club);
    if (const auto power = UiIngameBallPowerIndicator::Instance()) power->UpdateBallPowerText(swing.distance(), most);
  }
  void ShowWindInfo(bool show) override {
    if (hud()) hud()->ShowWindInfo(show);
  }
  void UpdateWindText(float power, float resistance) override {
    if (hud()) hud()->UpdateWindText(power, resistance);
  }
  void ShowBall(const golf::TbBall& ball, const Sprite& power) override {
    if (!hud()) return;
    // A ball of power level 0 leaves the picture alone, while the power and wind figures below are
    // updated for every ball.
    if (hud()->uiCarryInfo && ball.PowerLevel > 0) hud()->uiCarryInfo->SetBallImage(power);
    hud()->UpdateBallPower(ball.PowerLevelValue, ball.PowerLevel);
    hud()->UpdateDecreaseRatio(ball.WindResistanceValue);
  }
  void ShowViewButton(bool show) override {
    if (hud()) hud()->ShowViewButton(show);
  }

  // --- The time
  void UpdateTimeMask(float share, float remaining) override {
    if (board()) board()->UpdateTimeMask(share, remaining);
  }
  void ShowTimeover() override {
    if (const auto& banner = UiTurnAlarm::Instance()) banner->ShowTimeover();
  }
  void TimeOver() override {
    if (board()) board()->TimeOver();
  }

  // --- The ball
  void ShowSurface(PinewickRTNetClass::TERRAIN_TYPE surface) override {
    if (words()) words()->ShowTerrainTypeImageEffect(surface);
  }
  // Static in ImageFontManager, so it can be asked even when no word display exists.
  bool IsGreenNews() override { return ImageFontManager::IsNeedPlayGreen(); }
  void ShowDistanceToCup(float distance) override {
    // The true lets the distances of several players be shown together.
    if (words()) words()->ShowBallDistanceToHoleCup(distance, true);
  }
  void HideWord() override {
    if (words()) words()->DisableAllObjects();
  }
  // Gives null when there is no celebration to play, so a caller must check before waiting for its
  // end.
  Ref<Director> Celebrate(PinewickRTNetClass::ParResult result) override {
    const auto celebration = TimeLineHoleIn::Instance();
    return celebration ? celebration->Play(result) : nullptr;
  }
  // Without a banner the answer is false, so nobody waits for one that can't come.
  bool IsTurnOverShown() override {
    const auto banner = TimeLineTurnOver::Instance();
    return banner && banner->IsPlay();
  }

  // --- All of it
  void ShowMainUi(bool show) override {
    if (hud()) hud()->ShowMainUi(show);
  }
  void ShowHidingUi(bool show) override {
    if (hud()) hud()->ShowHidingUi(show);
  }

 private:
  // These three ask for the instance on each call instead of keeping it, so a widget that goes or
  // is replaced is noticed.
  static const Ref<UIInGameBase>& hud() { return UIInGameBase::Instance(); }
  static const Ref<IngameLeaderBoard>& board() { return IngameLeaderBoard::Instance(); }
  static const Ref<ImageFontManager>& words() { return ImageFontManager::Instance(); }
};

// Must stay above inPlace, which takes it by reference: statics of one file are built in order and
// destroyed in reverse, so the host outlives its registration.
InGameHudHost host;
const UseHost<HudHost> inPlace(host);

}  // namespace
