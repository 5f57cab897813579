/*
 * Shows the large words of a match: whose turn it is, how a swing was, where the ball lies and how
 * the hole ended. Callers put effects into _tweenQueue, and playQueue, which runs from OnEnable
 * on, plays them one after the other. Some effects go past the queue and may take over the picture
 * while another word still stands there; the count in _words settles which of them may hide it.
 * The banner of the hole has a routine of its own and doesn't use the queue.
 */
#include "hud/ImageFontManager.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Tasks.hpp"
#include "engine/Time.hpp"
#include "engine/maths/Math.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Layout.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "hud/IngameLeaderBoard.hpp"
#include "hud/IntroDirector.hpp"
#include "hud/TakenRoom.hpp"
#include "hud/UiInGameCourseInfo.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "pictures/DummyResourceContainer.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "sim/SwingInfoEx.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/PinDistance.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SoundManager.hpp"
#include "ui/SoundPlayers.hpp"
#include "view3d/UiBallMarkController.hpp"

COMPONENT(ImageFontManager, "InGame/Words")

using golf::IMPACT_TYPE;
using PinewickRTNetClass::TERRAIN_TYPE;
using enum ImgFontKeys;

namespace {

// Without the container of pictures the sprite is empty, and ShowImageFontMain then shows nothing.
Sprite wordOf(ImgFontKeys key) {
  const auto& pictures = DummyResourceContainer::Instance();
  return pictures ? pictures->GetImageFont(key) : Sprite();
}

constexpr float SwingSeconds = 1.2f, SurfaceSeconds = 2, ParSeconds = 2.5f;

}  // namespace

// --- One after the other

void ImageFontManager::OnWake() {
  DisableAllObjects();
  const auto mode = TheMatch().GetGameMode();
  const bool isAlone = mode == PinewickCommon::ZRGameMode::NEARPIN_CHALLENGE;
  if (IsAllAtOnce(mode) && !isAlone) Layout::Place(showingImage->Object(), besidePlayers);
}

void ImageFontManager::OnEnable() { StartRoutine(playQueue()); }

// The ball is seen through a word that it passes.
void ImageFontManager::OnLateFrame() {
  // At this speed the change from 1 to 0.3 takes 0.035 seconds, quick but without a jump.
  constexpr float thin = 0.3f, perSecond = 20;
  if (!showingImage->Object().IsActive()) return;
  const float wanted = TakenRoom::HidesBall(showingImage->Object()) ? thin : 1;
  showingImage->SetAlpha(Math::MoveTowards(showingImage->Alpha(), wanted, perSecond * Time::Delta()));
}

Routine ImageFontManager::playQueue() {
  for (;;) {
    // Waiting here on each pass gives the frame back even while the queue is empty; otherwise the
    // loop would never end.
    co_await NextFrame();
    if (_tweenQueue.empty()) continue;
    // The queue holds functions that make routines, so a word takes its number and its end time
    // when its turn comes, not when it was asked for.
    RoutineHandle playing = StartRoutine(_tweenQueue.front());
    _tweenQueue.pop_front();
    const auto& banner = UiTurnAlarm::Instance();
    while (banner && banner->TimeOverFlag && playing.Step()) {
    }
    co_await playing;
    co_await Seconds(disappearDelay);
  }
}

void ImageFontManager::DisableAllObjects() {
  showingImage->SetActive(false);
  effectText->SetActive(false);
}

Routine ImageFontManager::showWord(Sprite word, Growth growth, float seconds) {
  // If a putt's judgement is word 5 and the score becomes word 6, the routine of 5 finds 6 in
  // _words at its end and leaves the picture alone.
  const int number = ++_words;
  showingImage->Sprite = word;
  showingImage->SetActive(true);
  showingImage->Object().SetLocalScale(Vector3::One() * growth.From);
  _growing = ScaleTo(showingImage->Object(), Vector3::One() * growth.To, growth.Seconds).SetEase(Ease::OutBack);
  // A word that somebody hides early makes room for the next one.
  co_await While([this, end = Time::SinceStart() + seconds] {
    return showingImage->Object().IsActiveSelf() && Time::SinceStart() < end;
  });
  // The judgement of a short putt still stands here when the ball falls and the score takes its place: its end must not
  // hide the score.
  if (number == _words) showingImage->SetActive(false);
}

void ImageFontManager::show(const Sprite& word, float seconds) {
  // The sprite is copied into the function, because the caller's may be gone by the time the word
  // is played.
  _tweenQueue.push_back([this, word, seconds] { return showWord(word, {0.9f, 1, 0.2f}, seconds); });
}

void ImageFontManager::ShowImageFontMain(ImgFontKeys word, float scale, float seconds, bool ignoreQueue) {
  const Sprite picture = wordOf(word);
  if (!picture) return;
  // The word grows during its whole time and stands 0.1 seconds longer: 1.3 seconds of growth make
  // 1.4 in all.
  const Effect effect = [=, this] { return showWord(picture, {1, scale, seconds}, seconds + 0.1f); };
  if (ignoreQueue) {
    StartRoutine(effect());
  } else {
    _tweenQueue.push_back(effect);
  }
}

// --- Whose turn it is

void ImageFontManager::ShowTurnAlarm(std::int64_t player, std::int32_t shot, UiTurnAlarm::TurnType turn,
                                     UiTurnAlarm::TurnInfo info) {
  // Where all play at once, only the own last shot is announced.
  const auto& banner = UiTurnAlarm::Instance();
  // Turns of others aren't announced in this mode. An own turn before the last shot goes to the
  // banner directly, without the queue, and may be followed by a word on what the shot decides.
  const bool isAllAtOnce = TheMatch().GetPlayMode() == PinewickRTNetClass::ZRPlayMode::FREE_FOR_ALL;
  const bool isMine = turn == UiTurnAlarm::TurnType::MYTURN;
  if (isAllAtOnce && !(isMine && banner && banner->IsShowLastShot(player, shot))) {
    if (isMine && banner) banner->StartFreeForAll(shot);
    return isMine ? tellWhatDecides() : void();
  }
  // Counted when the turn is queued and taken back as the first step of showTurn, so that each
  // early end there leaves the count right.
  ++_turnsToTell;
  _tweenQueue.push_back([=, this] { return showTurn(player, shot, turn, info); });
}

Routine ImageFontManager::showTurn(std::int64_t player, std::int32_t shot, UiTurnAlarm::TurnType turn,
                                   UiTurnAlarm::TurnInfo info) {
  --_turnsToTell;
  WhenShotCountProcessStarted.Raise();
  // A player who isn't found doesn't stop the banner. One who is found and has 3 shots makes the
  // announcement of shot 2 out of date.
  const Ptr<Player> who = TheMatch().GetPlayerByUID(player);
  // The shot may have been played while other words were shown, or its player may have left.
  if (who && (!who->mConnected || who->HoleIn() || who->ShotCount() > shot)) co_return;
  // A copy of the reference is held over the wait, and tested on each check, since the banner may
  // vanish meanwhile. DisappearTime is asked only after Initialize has set up the turn.
  const Ref<UiTurnAlarm> banner = UiTurnAlarm::Instance();
  if (!banner) co_return;
  banner->Initialize(player, shot, turn, info);
  // A banner that makes way for a quick swing makes room for its judgement, too.
  co_await While([&banner, end = Time::SinceStart() + banner->DisappearTime() + 0.1f] {
    return banner && !banner->HasMadeWay() && Time::SinceStart() < end;
  });
}

// Earlier there is another shot to come, and later the player still plays for the places behind the first.
void ImageFontManager::tellWhatDecides() {
  const auto& board = IngameLeaderBoard::Instance();
  const Maybe<std::int32_t> behind = board ? board->ShotsBehindBest() : Maybe<std::int32_t>();
  // The own total less the best finished one: 12 against 12 gives 0, a shot to draw, and 12
  // against 13 gives -1, a shot to win. With any other difference, or no answer from the board,
  // nothing is said.
  const bool decides = behind && (*behind == 0 || *behind == -1);
  if (decides && UiTurnAlarm::CanPlayChipInAlarm()) ShowShotCountIntervalInTimeAttackMode(*behind);
}

void ImageFontManager::ShowShotCountIntervalInTimeAttackMode(std::int32_t intervalCount) {
  // From tellWhatDecides only 0 and -1 arrive here; a count above 0 tells that the player is out.
  ShowImageFontMain(intervalCount > 0    ? SCORE_JUDGMENT_HOLE_OUT_DROP_OUT
                    : intervalCount == 0 ? SHOT_START_LAST_SHOT_TO_DRAW
                                         : SHOT_START_LAST_SHOT_TO_WIN,
                    1, 1.3f);
}

// --- How the swing was

ImgFontKeys ImageFontManager::GetJudgementKey(IMPACT_TYPE impact) {
  switch (impact) {
    case IMPACT_TYPE::CRITICAL:
      return IMPACT_JUDGMENT_CRITICAL_FLY;
    case IMPACT_TYPE::PERFECT:
      return IMPACT_JUDGMENT_PERFECT_FLY;
    case IMPACT_TYPE::NICE:
      return IMPACT_JUDGMENT_NICE_FLY;
    case IMPACT_TYPE::GOOD:
      return IMPACT_JUDGMENT_GOOD_FLY;
    case IMPACT_TYPE::HOOK:
      return IMPACT_JUDGMENT_HOOK;
    case IMPACT_TYPE::SLICE:
      return IMPACT_JUDGMENT_SLICE;
    case IMPACT_TYPE::LUCKY:
      return IMPACT_JUDGMENT_LUCKY_SHOT;
    // Every judgement without a word of its own is shown as a bad one.
    default:
      return IMPACT_JUDGMENT_BAD;
  }
}

ImgFontKeys ImageFontManager::GetJudgementKey(float angle, float power) {
  return GetJudgementKey(TheView()->GetImpactType(angle, power));
}

ImgFontKeys ImageFontManager::GetImageEffectPutting(float angle) {
  // The power is fixed at 1, so that only the angle decides. Judgements that a putt has no word
  // for, such as CRITICAL, HOOK or SLICE, also end as bad.
  switch (TheView()->GetImpactType(angle, 1)) {
    case IMPACT_TYPE::PERFECT:
      return IMPACT_JUDGMENT_PERFECT;
    case IMPACT_TYPE::NICE:
      return IMPACT_JUDGMENT_NICE;
    case IMPACT_TYPE::GOOD:
      return IMPACT_JUDGMENT_GOOD;
    default:
      return IMPACT_JUDGMENT_BAD;
  }
}

void ImageFontManager::ShowShotStateImageEffect(IMPACT_TYPE impact) {
  // Waits its turn in the queue, unlike the judgement of a putt.
  show(wordOf(GetJudgementKey(impact)), SwingSeconds);
}

void ImageFontManager::ShowShotStateImageEffectPutting(float angle, float fontScale, float seconds) {
  // Goes past the queue and can therefore overlap with another word, which the numbering in
  // showWord allows for.
  ShowImageFontMain(GetImageEffectPutting(angle), fontScale, seconds, true);
}

// --- Where the ball lies

bool ImageFontManager::IsNeedPlayGreen() {
  // Tells whether coming onto the green deserves a word. In the tutorial, and before a player's
  // first shot, the count of times on the green must be below 2; otherwise the player himself
  // knows whether he has just come onto it. Without a view or a watched player there is no word.
  const Ptr<Player> player = TheView() ? TheView()->CurrentWatchPlayer() : nullptr;
  if (!player) return false;
  const bool isTutorial = SceneControler::IsIn(SCENE_TYPE::TUTORIAL_SINGLE);
  if (isTutorial || player->ShotList().Items().empty()) return player->GetOnGreenCount() < 2;
  return player->HasComeOntoGreen();
}

namespace {

// The greetings that tell the other players of a ball that lies badly, by their numbers.
enum Lament : std::int16_t { InRough = 29, InBunker = 30, InWater = 31, OutOfBounds = 38 };

void lament(Lament words, bool isLoud) {
  const auto& views = SimulatorManager::Instance();
  // Only the game whose own player is in view sends the greeting; otherwise everyone who watches
  // the ball would send it too. The sound doesn't depend on this and is heard by watchers as well.
  if (IsFourBalls(TheMatch().GetGameMode()) && views && views->IsMyPlayerFocusing())
    TheMatch().SendEmoticonData(words, -1);
  const auto& sounds = SoundManager::Instance();
  if (isLoud && sounds) sounds->PlayEffectSoundWithDelay(1, "OOPS");
}

}  // namespace

void ImageFontManager::ShowTerrainTypeImageEffect(TERRAIN_TYPE surface) {
  using enum TERRAIN_TYPE;
  const auto& pictures = DummyResourceContainer::Instance();
  if (!pictures) return;
  // A ball in the cup is told by its score and not by a surface.
  if (surface == HOLE) {
    const Ptr<Player> player = TheView() ? TheView()->CurrentWatchPlayer() : nullptr;
    return player ? ShowHoleInImageEffect(player->ShotCount()) : void();
  }
  if (surface == ROAD) return ShowImageFontMain(TERRAIN_JUDGMENT_ROAD, 1, 1.3f);
  // This comparison and the one with EDGE below rest on the order of the values in TERRAIN_TYPE,
  // so a new surface must be put in with care. ROAD is dealt with before, whatever its place in
  // that order.
  if (surface > NOWHERE || (surface == GREEN && !IsNeedPlayGreen())) return;
  // A ball on a tee gets the word for the fairway.
  show(pictures->GetTerrainInitializeSprite(surface == TEE ? FAIRWAY : surface), SurfaceSeconds);
  if (const auto marks = UiBallMarkController::Instance(); marks && surface == GREEN) marks->OnFocusUserEnterGreen();
  // Surfaces up to EDGE are applauded and end here, which leaves only bad ones for the laments.
  if (surface <= EDGE) return SoundManager::Play("CLAPPING_04");
  if (surface == ROUGH_HEAVY || surface == ROUGH_SEMI) return lament(InRough, false);
  // What is neither bunker nor water is lamented as out of bounds.
  lament(surface == BUNKER ? InBunker : surface == WATERHAZARD ? InWater : OutOfBounds, true);
}

// --- The end of the hole

void ImageFontManager::ShowHoleInImageEffect(std::int32_t playerShotCount) {
  ShowParResultImageFontMain(MatchManager::GetParResult(playerShotCount, TheMatch().Par));
}

void ImageFontManager::ShowParResultImageFontMain(PinewickRTNetClass::ParResult result) {
  // The sound starts at once, while the word may still wait behind others in the queue.
  parResultSoundPlayer->PlayParResultSound(result);
  const auto& pictures = DummyResourceContainer::Instance();
  if (pictures) show(pictures->GetParResultInitializeSprite(result), ParSeconds);
}

void ImageFontManager::ShowBallDistanceToHoleCup(float distance, bool playMultiple) {
  // Several distances at a time can't wait for each other, so these start at once.
  if (playMultiple) {
    StartRoutine(showDistance(distance));
  } else {
    _tweenQueue.push_back([this, distance] { return showDistance(distance); });
  }
}

Routine ImageFontManager::showDistance(float distance) {
  if (const auto& board = IngameLeaderBoard::Instance()) board->ShowMyNearpinDist();
  effectText->SetText(FormatText(GameText("INGAME_SHOT_DISTANCE"), PinDistance(distance)));
  effectText->SetActive(true);
  // Starts from nothing and reaches full size after 1.3 seconds, which leaves 0.1 seconds before
  // the text is hidden.
  effectText->Object().SetLocalScale({});
  ScaleTo(effectText->Object(), Vector3::One(), 1.3f).SetEase(Ease::OutBack);
  co_await Seconds(1.4f);
  effectText->SetActive(false);
}

// --- The beginning of the hole

// A moment is long enough for who has seen the hole before.
void ImageFontManager::ShowCourseInfoEffect() {
  constexpr float moment = 2.5f;
  const auto& banner = UiInGameCourseInfo::Instance();
  if (!banner) return;
  // The banner must be active first, because introduceCourse gives up on one that isn't.
  banner->SetActive(true);
  ShowCourseInfoIntro(true);
  _courseLeaves = After(moment, [this] { ShowCourseInfoIntro(false); });
}

void ImageFontManager::ShowCourseInfoIntro(bool show) { _introduction.Start(*this, introduceCourse(show)); }

// Shows or hides the banner of the hole. It stands in a corner, so that other words needn't wait for it.
Routine ImageFontManager::introduceCourse(bool show) {
  const Ref<UiInGameCourseInfo> banner = UiInGameCourseInfo::Instance();
  if (!banner || !banner->IsActive()) co_return;
  const auto& times = IntroTimeValueTable::Instance();
  // Without the table of times the banner takes 1 second to come and half a second to go.
  const float seconds = show ? (times ? times->INTRO_FADE_IN : 1) : (times ? times->INTRO_FADE_OUT : 0.5f);
  // A movement still under way is ended, so that showing and hiding don't pull at the banner
  // together.
  _banner.Kill();
  if (show) {
    // An earlier hiding has shrunk the banner to nothing, so its size is restored. It then begins
    // edge-on, at 90 degrees, and turns to face the player.
    banner->Object().SetLocalScale(Vector3::One());
    banner->Object().SetLocalRotation(Quaternion::Euler(0, 90, 0));
    _banner = TurnTo(banner->Object(), {}, seconds).SetEase(Ease::OutBack);
  } else {
    _banner = ScaleTo(banner->Object(), {}, seconds).SetEase(Ease::InQuad);
  }
  co_await Seconds(seconds);
  // The banner may have gone during the wait and is tested again. It is switched off only when
  // fully shrunk. The signal follows both showing and hiding, but not an early end above.
  if (banner && !show) banner->SetActive(false);
  WhenCourseInfoTweenFinished.Raise();
}
