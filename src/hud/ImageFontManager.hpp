#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <string>

#include "engine/RoutineSlot.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "foundation/SingletonMono.hpp"
#include "hud/UiTurnAlarm.hpp"
#include "match/ImpactType.hpp"
#include "protocol/BattleEnums.hpp"
#include "tables/ImgFontKeys.hpp"

class ParResultSoundPlayer;

// The large words over the course: how a swing was, where the ball lies, what a player made of the par, whose turn it
// is. They are shown one after the other, unless it says otherwise.
class ImageFontManager : public SingletonMono<ImageFontManager> {
 public:
  Ref<Image> showingImage;
  Ref<Label> effectText;
  Ref<ParResultSoundPlayer> parResultSoundPlayer;
  float disappearDelay = 0.5f;  // between two words
  std::string besidePlayers;    // the place of a word, as in a template, where the order of the players is on show
  FIELDS(showingImage, effectText, parResultSoundPlayer, disappearDelay, besidePlayers)

  void ShowTurnAlarm(std::int64_t player, std::int32_t shot, UiTurnAlarm::TurnType turn, UiTurnAlarm::TurnInfo info);
  void ShowShotStateImageEffect(golf::IMPACT_TYPE impact);
  // Of a putt, by how far its arrow was off the middle. At once.
  void ShowShotStateImageEffectPutting(float angle, float fontScale, float seconds);
  void ShowTerrainTypeImageEffect(PinewickRTNetClass::TERRAIN_TYPE surface);
  void ShowHoleInImageEffect(std::int32_t playerShotCount);
  void ShowParResultImageFontMain(PinewickRTNetClass::ParResult result);
  // Of a shot that was to come near to the pin. Several players' can be shown together.
  void ShowBallDistanceToHoleCup(float distance, bool playMultiple);
  // By how many shots the player will be behind the best one if he holes the next.
  void ShowShotCountIntervalInTimeAttackMode(std::int32_t intervalCount);
  // A word without a row in the table is passed over.
  void ShowImageFontMain(ImgFontKeys word, float scale, float seconds, bool ignoreQueue = false);

  // The banner that tells of the hole turns into view and, once that is enough, goes.
  void ShowCourseInfoIntro(bool show);
  void ShowCourseInfoEffect();  // the banner comes, and goes after a moment
  Signal<> WhenCourseInfoTweenFinished;
  Signal<> WhenShotCountProcessStarted;  // a turn is announced

  void DisableAllObjects();
  bool ShowsWord() const { return showingImage->IsActive(); }
  // Whether a turn still waits to be announced: its banner comes once other words have been read.
  bool HasTurnToTell() const { return IsActive() && _turnsToTell > 0; }

  static ImgFontKeys GetJudgementKey(golf::IMPACT_TYPE impact);
  static ImgFontKeys GetJudgementKey(float angle, float power);
  static ImgFontKeys GetImageEffectPutting(float angle);
  // Whether the watched ball has just come onto the green.
  static bool IsNeedPlayGreen();

  void OnWake() override;
  void OnEnable() override;
  void OnLateFrame() override;

 private:
  using Effect = std::function<Routine()>;
  struct Growth {
    float From, To, Seconds;
  };

  Routine playQueue();
  void show(const Sprite& word, float seconds);
  Routine showWord(Sprite word, Growth growth, float seconds);
  Routine showDistance(float distance);
  void tellWhatDecides();
  Routine showTurn(std::int64_t player, std::int32_t shot, UiTurnAlarm::TurnType turn, UiTurnAlarm::TurnInfo info);
  Routine introduceCourse(bool show);

  std::deque<Effect> _tweenQueue;
  Tween _growing, _banner;
  RoutineSlot _introduction;
  Subscription _courseLeaves;
  int _words = 0;  // shown so far
  int _turnsToTell = 0;
};
