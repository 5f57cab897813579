/*
 * Turns events of a match and its screens into sound keys and plays them in one of two ways.
 * Sounds that may have to stop, loop or follow the effects option while they play go to the
 * component's own source through SoundPlayerBase; the rest go to SoundManager, which plays them
 * side by side. The base class gets clip and volume from SoundManager by key and keeps the volume
 * for its option listener, so a subclass with an OnStart of its own has to call the base one too.
 */
#include "ui/SoundPlayers.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/host/Host.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/MatchHost.hpp"
#include "gameclient/OptionData.hpp"
#include "ui/SoundManager.hpp"

COMPONENT(AimArrowSoundPlayer)
COMPONENT(BallPositSoundPlayer)
COMPONENT(ChestSoundPlayer)
COMPONENT(ParResultSoundPlayer)
COMPONENT(TimeSoundPlayer)
COMPONENT(UiMatchingSoundPlayer)

namespace {

template <class Key>
struct SoundOf {
  Key Of;
  const char* Sound;
};

// The sound of a key in a table, or none.
template <class Key, std::size_t N>
const char* soundOf(const SoundOf<Key> (&table)[N], Key key) {
  // A key without a row gives nullptr, which the callers take as silence.
  const auto found = std::find_if(table, table + N, [&](const auto& one) { return one.Of == key; });
  return found != table + N ? found->Sound : nullptr;
}

}  // namespace

// --- SoundPlayerBase

void SoundPlayerBase::OnStart() {
  Listen(OptionData::WhenEfxOptionChanged(), [this](bool on) {
    // Does nothing until a volume was saved (-1 before that) or after StopSound, which empties the
    // clip. The source is muted, not stopped, so a loop is heard again at its old level when
    // effects come back on.
    if (_savedVolume >= 0 && audioSource && audioSource->Clip) audioSource->Volume = on ? _savedVolume : 0;
  });
}

void SoundPlayerBase::PlayEfxSoundSingleSource(const std::string& key) {
  const Ref<SoundManager>& sounds = SoundManager::Instance();
  // With effects off the sound isn't started at all, so switching them on later doesn't bring it
  // in.
  if (!sounds || !OptionData::IsSoundEfxOn()) return;
  audioSource->Clip = sounds->GetClip(key);
  audioSource->Volume = sounds->GetVolume(key);
  audioSource->Play();
  _savedVolume = audioSource->Volume;
}

void SoundPlayerBase::PlayEfxSoundSingleSourceContinue(const std::string& key) {
  // Whatever the source is playing counts, not just this key. Callers can repeat the call without
  // starting the clip anew.
  if (!audioSource->IsPlaying()) PlayEfxSoundSingleSource(key);
}

void SoundPlayerBase::PlayEfxSoundEachSource(const std::string& key) {
  if (!audioSource->IsPlaying()) SoundManager::Play(key);
}

void SoundPlayerBase::StopSound() {
  audioSource->Stop();
  audioSource->Clip = {};
}

// --- On the course

void AimArrowSoundPlayer::PlayDragSound(int) {
  // The exchange lets one call through and blocks the next: of five calls in a drag the first is
  // heard, and StopDragSound arms the sound again.
  if (std::exchange(_isQuiet, false)) SoundManager::Play("AIM_CIRCLE_MOVE_01");
}

void BallPositSoundPlayer::PlayTerrainBoundSound(PinewickRTNetClass::TERRAIN_TYPE terrain, bool holein,
                                                 std::int64_t targetPlayerUid) {
  using enum PinewickRTNetClass::TERRAIN_TYPE;
  // Terrains without a row stay silent. HOLE is left out because the branches below settle it
  // before the table is searched.
  static constexpr SoundOf<PinewickRTNetClass::TERRAIN_TYPE> sounds[] = {
      {FAIRWAY, "TERRAIN_02"},     {GREEN, "TERRAIN_02"},         {OB_GREEN, "TERRAIN_02"},
      {ROUGH_HEAVY, "TERRAIN_03"}, {ROUGH_SEMI, "TERRAIN_05"},    {BUNKER, "TERRAIN_10"},
      {WATERHAZARD, "TERRAIN_06"}, {OB_ROUGH_SEMI, "TERRAIN_04"}, {OB_ROUGH_HEAVY, "TERRAIN_04"},
  };
  if (terrain == HOLE && !holein) {
    PlayEfxSoundSingleSourceContinue("HIT_HOLECUP_01");
  } else if (terrain == HOLE) {
    // insert() reports true just for a player who isn't in the set yet, so a repeated report of
    // the same hole-in stays quiet until TakeOutOfCup removes the player.
    if (_holedIn.insert(targetPlayerUid).second) PlayEfxSoundEachSource("HOLE_IN_01");
  } else if (const char* sound = soundOf(sounds, terrain)) {
    SoundManager::Play(sound);
  }
}

void BallPositSoundPlayer::PlayObjectBoundSound(PinewickRTNetClass::OBJECT_TYPE objectType) {
  if (objectType == PinewickRTNetClass::OBJECT_TYPE::ROCK) SoundManager::Play("TERRAIN_07");
  if (objectType == PinewickRTNetClass::OBJECT_TYPE::LEAF) SoundManager::Play("TERRAIN_09");
}

void ParResultSoundPlayer::PlayParResultSound(PinewickRTNetClass::ParResult result) {
  using enum PinewickRTNetClass::ParResult;
  static constexpr SoundOf<PinewickRTNetClass::ParResult> sounds[] = {
      {HOLE_IN_ONE, "HOLE_IN_ONE_EFFECT_01"},
      {ALBATROSS, "ALBATROSS_01"},
      {EAGLE, "EAGLE_01"},
      {BIRDIE, "BIRDIE_01"},
      {PAR, "PAR_01"},
      {BOGEY, "BOGEY_01"},
      {DOUBLE_BOGEY, "DOUBLE_BOGEY_01"},
  };
  if (const char* sound = soundOf(sounds, result)) PlayEfxSoundSingleSource(sound);
}

// --- On screens

void ChestSoundPlayer::PlayAppearSound(std::int16_t grade) {
  // Grades up to 1 sound like wood, 2 to 4 like metal, and 5 and above like jewels.
  SoundManager::Play(grade <= 1   ? "BOX_OPEN_CHANGE_01_WOOD"
                     : grade <= 4 ? "BOX_OPEN_CHANGE_01_METAL"
                                  : "BOX_OPEN_CHANGE_01_JEWEL");
}
void ChestSoundPlayer::PlayRewardArriveSound(std::int32_t clubGrade) {
  // The grade becomes the last digit of the key, so 2 plays BOX_ITEM_APPEAR_02. Grades outside 1
  // to 3 are silent.
  if (clubGrade >= 1 && clubGrade <= 3) PlayEfxSoundSingleSource("BOX_ITEM_APPEAR_0" + std::to_string(clubGrade));
}
void ChestSoundPlayer::PlayRewardArriveSound(REWARD_TYPE) { PlayEfxSoundSingleSource("BOX_ITEM_ADD_01"); }

void TimeSoundPlayer::OnStart() {
  SoundPlayerBase::OnStart();
  SetAudioSourceLoop(true);
}
// May be called with true again and again: the running loop goes on without a restart.
void TimeSoundPlayer::PlaySound(bool play) { play ? PlayEfxSoundSingleSourceContinue("TIME_01") : StopSound(); }

void UiMatchingSoundPlayer::OnStart() {
  SoundPlayerBase::OnStart();
  SetAudioSourceLoop(true);
}
void UiMatchingSoundPlayer::PlayMatchingStartSound() {
  // Near-pin matches are left out here, while the sounds of a completed match depend on the mode
  // alone.
  if (IsSingleMode(TheNetwork().GameMode()) || Host<MatchHost>().IsNearPin()) return;
  PlayEfxSoundSingleSource("MATCH_READY_01");
}
void UiMatchingSoundPlayer::PlayMatchingCompleteSound() {
  if (IsSingleMode(TheNetwork().GameMode())) return;
  // Both go through SoundManager so that they overlap; on the single source the second would
  // replace the first.
  SoundManager::Play("MATCH_COMPLETE_01");
  SoundManager::Play("MATCH_GOLD_UP_01");
}
