#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/SingletonMono.hpp"
#include "ui/SoundKeys.hpp"
#include "ui/SoundPool.hpp"

// The variants of one sound.
struct AudioClips {
  std::vector<AudioClip> clips;
  float volume = 0;

  AudioClip GetRandomClips() const;  // none when there are none
};

// All sounds of the game, by the names of the sound table. Music has two channels; effects play side by side. Both
// follow the player's options. A sound that can't be found is silence.
class SoundManager : public SingletonMono<SoundManager> {
 public:
  Ref<AudioSource> mTimeLineSource;  // of cut scenes
  Ref<AudioSource> bgmSource;
  Ref<AudioSource> bgmSource2;  // plays the sounds around a course
  Template<SoundObject> soundObjectTemplate;
  float bgmSoundUpTime = 2;
  FIELDS(mTimeLineSource, bgmSource, bgmSource2, soundObjectTemplate, bgmSoundUpTime)

  // --- Effects
  void PlayEffectSound(const std::string& key, bool isReUse = false, bool loop = false, float volumeDecValue = 1);
  void PlayEffectSoundWithDelay(float delay, std::string key, bool isReUse = false, bool loop = false);
  // The same, and nothing where there is no sound manager or the key is END.
  static void Play(const std::string& key);
  static void Play(SoundKeys key);

  // --- Music
  // False for a key that the table doesn't have.
  bool PlayBgmSound(const std::string& key);
  void PlayBgm2Sound(const std::string& key);
  void StopBgmAll();
  void StartBgmAll();
  void StopBgm1() { bgmSource->Stop(); }
  void StopBgm2() { bgmSource2->Stop(); }
  void StopBgmSlow();
  void SetBgmNotExist() { _isBgmNotExist = true; }  // for a scene without music

  // --- Clips
  // All that the table names, so that none is late when it is first heard.
  void LoadSounds();
  // Only this one of the files that the table names; an empty name brings the others back.
  void UseFile(const std::string& key, std::string_view fileName);
  AudioClip GetClip(const std::string& key);
  float GetVolume(const std::string& key);
  static AudioClip GetResourcesLoad(std::string_view fileName);

  void OnStart() override;

 private:
  const AudioClips* load(const std::string& key);
  bool isInGame() const;
  Routine fadeIn();
  Routine fadeOut();

  float _bgmVolume = 0;
  float _bgm2Volume = 0;
  bool _isBgmNotExist = false;
  std::unique_ptr<SoundPool> _soundPool;
  std::map<std::string, AudioClips> _soundContainer;
  RoutineSlot _bgmSoundUpRoutine;
  RoutineSlot _bgmSoundDownRoutine;
};
