/*
 * Plays the sounds of a shot by listening to the gauges and to the ball. During a drag each change
 * of power goes first to PlaySound, which picks a sound for the range of power, and then to
 * PlayPowerDeltaSound, which lowers the pitch past full power. Both share one looping source and
 * one countdown, _remainTime, which the fade routine runs down until resetState silences the
 * source. The sounds of swing, strike and result are single effects that leave this state alone.
 */
#include "swing/ImpactSoundPlayer.hpp"

#include <algorithm>
#include <cmath>

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/maths/Math.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "shot/Simulator.hpp"
#include "swing/GaugePutting.hpp"
#include "swing/ShotPower.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ClubDatas.hpp"
#include "tables/rows/ShotBalance.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SoundManager.hpp"
#include "view3d/BallRenderer.hpp"

COMPONENT(ImpactSoundPlayer)

namespace {

constexpr float PLAY_LENGTH = 0.5f;  // of the drag sound after the last change of power
constexpr float FADE_START_RATE = 0.9f;
constexpr float POWER_GAP = 0.05f;  // smaller changes don't count
constexpr float minPitch = 0.1f;
constexpr float maxPitch = 1;

Ptr<Player> watchedPlayer() {
  const Ref<golf::Simulator> view = TheView();
  return view ? view->CurrentWatchPlayer() : nullptr;
}

// Returned by value, with a default row when the table isn't there, so callers needn't test for
// it.
golf::tb_Shot_Balance balance() {
  const auto table = TheTables().ShotBalance();
  return table ? *table : golf::tb_Shot_Balance();
}

// The members to read come as pointers, so swing and strike share one lookup. No view, no club or
// no sound manager means silence.
void playSoundOf(PinewickRTNetClass::CLUB_TYPE type, Maybe<std::string> TbClubEx::*sound, float TbClubEx::*volume) {
  const Ref<golf::Simulator> view = TheView();
  const Ptr<TbClubEx> club = view ? view->GetPlayerClubDataEx(type) : nullptr;
  if (club && SoundManager::Instance())
    SoundManager::Instance()->PlayEffectSound(((*club).*sound).OrEmpty(), false, false, (*club).*volume);
}

}  // namespace

void ImpactSoundPlayer::OnStart() {
  SoundPlayerBase::OnStart();
  if (gaugeImpact) {
    // Each of the two calls sets the pitch only on its own side of full power, so they don't undo
    // one another.
    Listen(gaugeImpact->WhenPowerChanged, [this](float power) {
      PlaySound(power);
      PlayPowerDeltaSound(power);
    });
    Listen(gaugeImpact->WhenEndDrag, [this](const auto&) { resetState(); });
    Listen(gaugeImpact->WhenShotComplete, &ImpactSoundPlayer::PlayImpactSound);
  }
  for (const Ref<SwingGauge>& gauge : {Ref<SwingGauge>(gaugeImpact), Ref<SwingGauge>(gaugePutting)}) {
    if (!gauge) continue;
    Listen(gauge->WhenPowerChanged, [this](float power) {
      if (power > 0) PlayTrySound();
    });
  }
  if (const Ref<golf::Simulator> view = TheView()) {
    // Another watched player gives PlayTrySound its one chance back.
    Listen(view->WhenWatchPlayerUidChanged, [this](std::int64_t) { _canPlayTrySound = true; });
    if (view->mBallRenderer) {
      Listen(view->mBallRenderer->whenBallStart, &ImpactSoundPlayer::PlayClubHitSound);
      Listen(view->mBallRenderer->whenBallSwing, &ImpactSoundPlayer::PlayClubSwingSound);
    }
  }
  // The source repeats by itself, so a drag sound ends only through resetState or when another one
  // replaces it.
  SetAudioSourceLoop(true);
  SetAudioSourcePitch(maxPitch);
}

// --- The drag

void ImpactSoundPlayer::PlayPowerDeltaSound(float power) {
  if (power < 1) return;
  const float most = balance().POWER_DRAG_MAX;
  // The pitch falls from 1 at full power to 0.1 at the limit: with a limit of 1.2, a power of 1.1
  // gives 0.55. The test of the limit avoids dividing by zero.
  SetAudioSourcePitch(Math::Lerp(maxPitch, minPitch, most > 1 ? (power - 1) / (most - 1) : 0));
  // The comparison is with the last power that counted, so slow movement adds up: after 1.00, a
  // step to 1.03 is ignored but 1.06 renews the time.
  if (std::abs(_lastPower - power) < POWER_GAP) return;
  _lastPower = power;
  _remainTime = PLAY_LENGTH;
  if (!_stopRoutine.IsRunning()) playAndFade("BALL_PULL_03");
}

// Repeats a sound of the drag until the finger has rested for a while.
void ImpactSoundPlayer::playAndFade(const char* sound) {
  PlayEfxSoundSingleSource(sound);
  _dragVolume = SoundManager::Instance() ? SoundManager::Instance()->GetVolume(sound) : 0;
  _remainTime = PLAY_LENGTH;
  // A fade that already runs is kept, since it reads the renewed time and volume in its next
  // frame.
  if (!_stopRoutine.IsRunning()) _stopRoutine.Start(*this, fade());
}

Routine ImpactSoundPlayer::fade() {
  while (true) {
    co_await NextFrame();
    _remainTime -= Time::Delta();
    if (_remainTime <= 0) break;
    // The volume is held until the falling line drops below it. At a volume of 1 that happens with
    // 0.45 seconds left, and 0.225 seconds give 0.5.
    audioSource->Volume = std::min(_dragVolume, _remainTime / (PLAY_LENGTH * FADE_START_RATE));
  }
  resetState();
}

void ImpactSoundPlayer::resetState() {
  if (audioSource) StopSound();
  // With no step remembered, the next change of power starts a sound even in the same range as
  // before.
  _step = CurrentPowerStep::End;
  _stopRoutine.Stop();
  // Undoes the fade after the sound has stopped, so the source doesn't stay nearly mute.
  if (audioSource) audioSource->Volume = _dragVolume;
}

void ImpactSoundPlayer::PlaySound(float power) {
  struct Range {
    float From, To;
    CurrentPowerStep Step;
    const char* Sound;
  };
  const golf::tb_Shot_Balance limits = balance();
  // The ranges include their start but not their end, so a power of exactly 1 already has the
  // sound of over-power. Below the first range the drag is silent.
  const Range ranges[] = {
      {limits.AIM_SHAKE_DURATION_MIN_POWER + 0.1f, 1, CurrentPowerStep::_2, "BALL_PULL_02"},
      {1, limits.POWER_DRAG_MAX, CurrentPowerStep::_3, "BALL_PULL_03"},
      {limits.POWER_DRAG_MAX, INFINITY, CurrentPowerStep::_4, "BALL_PULL_04"},
  };
  for (const Range& range : ranges) {
    if (power < range.From || power >= range.To) continue;
    // Staying in a range doesn't start its sound again. Below full power nothing renews the time
    // either, so the sound fades and a later change of power restarts it.
    if (std::exchange(_step, range.Step) == range.Step) return;
    if (power < 1) SetAudioSourcePitch(maxPitch);
    return playAndFade(range.Sound);
  }
  resetState();
}

// --- The shot

bool ImpactSoundPlayer::CantPlaySoundInTutorial(const GaugeImpact::ImpactInfo& info) {
  const Ref<SceneControler>& scenes = SceneControler::Instance();
  if (!scenes || scenes->curScene() != SCENE_TYPE::TUTORIAL_SINGLE) return false;
  const Ref<golf::Simulator> view = TheView();
  const Ref<GaugeImpact> gauge = view ? view->mGaugeImpact : nullptr;
  // In the tutorial the sound is heard only with the doughnut gauge active and an arrow stopped
  // near enough to the middle.
  return !gauge || !gauge->DoughnutGaugeActive() || !ShotPower::IsStraight(info.angle);
}

void ImpactSoundPlayer::PlayImpactSound(const GaugeImpact::ImpactInfo& info) {
  static constexpr const char* sounds[] = {"SHOT_PERFECT_01", "SHOT_PERFECT_01", "SHOT_NICE", "SHOT_GOOD",
                                           "SHOT_HOOK",       "SHOT_SLICE",      "SHOT_OH",   "SHOT_PERFECT_01"};
  // The impact type is the index into the list, whose order must therefore follow the enumerators.
  // The test for a known enumerator keeps stray values from reading past its end.
  if (CantPlaySoundInTutorial(info) || !SoundManager::Instance() || !IsEnumerator(info.impactType)) return;
  SoundManager::Instance()->PlayEffectSoundWithDelay(0.5f, sounds[std::size_t(info.impactType)]);
}

void ImpactSoundPlayer::PlayClubHitSound(PinewickRTNetClass::CLUB_TYPE club) {
  playSoundOf(club, &TbClubEx::ShotSound, &TbClubEx::ShotSoundVolume);
}
void ImpactSoundPlayer::PlayClubSwingSound(PinewickRTNetClass::CLUB_TYPE club) {
  playSoundOf(club, &TbClubEx::SwingSound, &TbClubEx::SwingSoundVolume);
}

void ImpactSoundPlayer::PlayTrySound(int) {
  static constexpr const char* sounds[] = {"EAGLE_TRY", "BIRDIE_TRY", "PAR_TRY", "BOGEY_TRY", "DOUBLE_BOGEY_TRY"};
  // The chance is spent before the other tests, so a first shot or a missing player uses it up
  // too.
  if (!std::exchange(_canPlayTrySound, false)) return;
  const Ptr<Player> player = watchedPlayer();
  if (!player || player->ShotCount() == 1) return;
  // The third shot on a par 4 gives -1, which is index 1, the try for a birdie. Anything more than
  // two from par stays silent.
  const int over = player->ShotCount() - TheMatch().Par;
  if (over >= -2 && over <= 2) SoundManager::Play(sounds[over + 2]);
}
