#pragma once

#include <cstdint>
#include <set>
#include <string>

#include "engine/Operations.hpp"
#include "engine/shows/Audio.hpp"
#include "protocol/BattleEnums.hpp"
#include "protocol/Reward.hpp"

// Plays sounds that must be stopped, looped or bent, on a source of its own. The source is silent while the player has
// effects switched off.
class SoundPlayerBase : public Component {
 public:
  Ref<AudioSource> audioSource;
  FIELDS(audioSource)

  void OnStart() override;

 protected:
  void PlayEfxSoundSingleSource(const std::string& key);
  void PlayEfxSoundSingleSourceContinue(const std::string& key);  // nothing when the sound is playing already
  // Beside other sounds; nothing when it is playing already.
  void PlayEfxSoundEachSource(const std::string& key);
  void StopSound();
  void SetAudioSourceLoop(bool loop) { audioSource->Loop = loop; }
  void SetAudioSourcePitch(float pitch) { audioSource->Pitch = pitch; }
  void SaveVolume(float volume) { _savedVolume = volume; }

 private:
  float _savedVolume = -1;  // before anything was played
};

// Once for each drag of the aim.
class AimArrowSoundPlayer : public SoundPlayerBase {
 public:
  void PlayDragSound(int = 0);
  void StopDragSound(int = 0) { _isQuiet = true; }

 private:
  bool _isQuiet = true;
};

// The sounds of a ball that hits the ground, a thing on the course, or the cup.
class BallPositSoundPlayer : public SoundPlayerBase {
 public:
  void PlayTerrainBoundSound(PinewickRTNetClass::TERRAIN_TYPE terrain, bool holein, std::int64_t targetPlayerUid);
  void PlayObjectBoundSound(PinewickRTNetClass::OBJECT_TYPE objectType);
  void TakeOutOfCup(std::int64_t playerUid) { _holedIn.erase(playerUid); }  // for the next stroke

 private:
  std::set<std::int64_t> _holedIn;  // players whose hole-in was heard
};

class ChestSoundPlayer : public SoundPlayerBase {
 public:
  void PlayAppearSound(std::int16_t grade);
  void PlayRewardArriveSound(std::int32_t clubGrade);
  void PlayRewardArriveSound(REWARD_TYPE type);
};

class ParResultSoundPlayer : public SoundPlayerBase {
 public:
  void PlayParResultSound(PinewickRTNetClass::ParResult result);
};

// Ticks while little time is left.
class TimeSoundPlayer : public SoundPlayerBase {
 public:
  void PlaySound(bool play);
  void OnStart() override;
};

class UiMatchingSoundPlayer : public SoundPlayerBase {
 public:
  void PlayMatchingStartSound();
  void PlayMatchingCompleteSound();
  void StopMatchingStartSound() { StopSound(); }
  OPERATIONS(PlayMatchingStartSound, PlayMatchingCompleteSound, StopMatchingStartSound)
  void OnStart() override;
};
