/*
 * Plays effects and two pieces of music by the keys of the sound table. load finds the row of a
 * key, gathers its clips and volume and keeps them in _soundContainer, from which GetClip and
 * GetVolume answer. Effects go to objects of a pool that OnStart creates, so none is heard before
 * that. Music has its own sources; the first one can fade, with _bgmVolume as the level that both
 * fades work with.
 */
#include "ui/SoundManager.hpp"

#include <algorithm>
#include <limits>

#include "engine/Time.hpp"
#include "engine/maths/Math.hpp"
#include "foundation/ThreadSafeRandom.hpp"
#include "gameclient/OptionData.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Presentation.hpp"
#include "ui/SceneControler.hpp"

COMPONENT(SoundManager)

AudioClip AudioClips::GetRandomClips() const {
  if (clips.empty()) return {};
  // The upper end has to be exclusive: with 3 clips the index runs from 0 to 2.
  return clips[std::size_t(ThreadSafeRandom::ThisThreadsRandom().Range(0, std::int32_t(clips.size())))];
}

void SoundManager::OnStart() {
  _soundPool = std::make_unique<SoundPool>(soundObjectTemplate, Object());
  for (const Ref<AudioSource>& music : {bgmSource, bgmSource2}) {
    music->Loop = true;
    music->PlayOnWake = false;
  }
  Listen(OptionData::WhenBgmOptionChanged(), [this](bool on) { on ? StartBgmAll() : StopBgmAll(); });
  // Only the timeline's source needs muting here; PlayEffectSound asks for the option at each new
  // sound.
  Listen(OptionData::WhenEfxOptionChanged(), [this](bool on) { mTimeLineSource->Mute = !on; });
}

// --- Clips

// Loads a sound when it is first asked for, and keeps it; one without any clip too.
const AudioClips* SoundManager::load(const std::string& key) {
  if (const auto known = _soundContainer.find(key); known != _soundContainer.end()) return &known->second;
  const auto sounds = TheTables().TbSounds();
  // A missing table or row isn't remembered, so a later call searches again.
  if (!sounds) return nullptr;
  const auto row =
      std::find_if(sounds->begin(), sounds->end(), [&](const auto& entry) { return entry.Value->StringName == key; });
  if (row == sounds->end()) return nullptr;
  const golf::TbSound& sound = *row->Value;
  AudioClips clips{{}, sound.Volume};
  for (const auto* file :
       {&sound.FileName01, &sound.FileName02, &sound.FileName03, &sound.FileName04, &sound.FileName05}) {
    // Empty names and files that can't be loaded are left out, so the list may have fewer than
    // five clips or none.
    if (const AudioClip clip = GetResourcesLoad(file->OrEmpty())) clips.clips.push_back(clip);
  }
  // Points into the container. UseFile erases the entry of its key, so don't hold on to the
  // pointer across that call.
  return &_soundContainer.emplace(key, std::move(clips)).first->second;
}

void SoundManager::LoadSounds() {
  const auto sounds = TheTables().TbSounds();
  if (!sounds) return;
  for (const auto& [index, sound] : *sounds) load(sound->StringName.OrEmpty());
}

void SoundManager::UseFile(const std::string& key, std::string_view fileName) {
  // Erased first, so that load reads the row afresh and supplies its volume. If the file isn't
  // found, the next use gets the table's own clips again.
  _soundContainer.erase(key);
  const AudioClip clip = GetResourcesLoad(fileName);
  if (clip && load(key)) _soundContainer[key].clips = {clip};
}

AudioClip SoundManager::GetResourcesLoad(std::string_view fileName) {
  if (fileName.empty()) return {};
  const AudioClip effect = AudioClip::Load("Sounds/SoundEffect/" + std::string(fileName));
  // A name that exists in both folders gives the effect.
  return effect ? effect : AudioClip::Load("Sounds/BGM/" + std::string(fileName));
}

AudioClip SoundManager::GetClip(const std::string& key) {
  const AudioClips* clips = load(key);
  return clips ? clips->GetRandomClips() : AudioClip();
}

float SoundManager::GetVolume(const std::string& key) {
  const AudioClips* clips = load(key);
  // An unknown key gives 0, the same as a row whose volume is 0.
  return clips ? clips->volume : 0;
}

// --- Effects

void SoundManager::PlayEffectSound(const std::string& key, bool isReUse, bool loop, float volumeDecValue) {
  if (!OptionData::IsSoundEfxOn() || key.empty() || !_soundPool) return;
  const AudioClip clip = GetClip(key);
  // Checked before the pool is asked, so that a sound without a clip takes no object.
  if (!clip) return;
  SoundObject& object = _soundPool->GetSoundObject();
  // A table volume of 0.8 with a volumeDecValue of 0.5 plays at 0.4.
  object.PlaySound(clip, isReUse, GetVolume(key) * volumeDecValue, loop);
  object.Object().SetLocalPosition({});
}

void SoundManager::PlayEffectSoundWithDelay(float delay, std::string key, bool isReUse, bool loop) {
  StartRoutine([=, this]() -> Routine {
    co_await Seconds(delay);
    // Whether effects are on is therefore decided when the delay is over, not when it starts.
    PlayEffectSound(key, isReUse, loop, 1);
  });
}

void SoundManager::Play(const std::string& key) {
  if (Instance()) Instance()->PlayEffectSound(key);
}
void SoundManager::Play(SoundKeys key) {
  // END stands for no sound; the other keys are looked up by the name of their enum value.
  if (key != SoundKeys::END) Play(EnumName(key));
}

// --- Music

bool SoundManager::PlayBgmSound(const std::string& key) {
  // An unknown key leaves the present music as it is.
  if (!load(key)) return false;
  _isBgmNotExist = false;
  bgmSource->Clip = GetClip(key);
  bgmSource->Volume = _bgmVolume = GetVolume(key);
  // The clip and volume are set even while music is off, so that StartBgmAll can play them once it
  // is switched on. That counts as success, too.
  if (!OptionData::IsBgmOn()) return true;
  bgmSource->Play();
  // Both fades write the same volume, and the one going down would stop the new music at its end.
  _bgmSoundDownRoutine.Stop();
  _bgmSoundUpRoutine.Start(*this, fadeIn());
  return true;
}

void SoundManager::PlayBgm2Sound(const std::string& key) {
  if (!load(key)) return;
  bgmSource2->Clip = GetClip(key);
  bgmSource2->Volume = _bgm2Volume = GetVolume(key);
  if (OptionData::IsBgmOn()) bgmSource2->Play();
}

bool SoundManager::isInGame() const { return SceneControler::IsIn(SCENE_TYPE::GAME); }

void SoundManager::StopBgmAll() {
  StopBgm1();
  if (isInGame()) StopBgm2();
}

void SoundManager::StartBgmAll() {
  if (!OptionData::IsBgmOn()) return;
  // The flag holds the first music back until PlayBgmSound has found one and cleared it.
  if (!_isBgmNotExist) bgmSource->Play();
  if (isInGame()) bgmSource2->Play();
}

void SoundManager::StopBgmSlow() { _bgmSoundDownRoutine.Start(*this, fadeOut()); }

// Both fades are over when their progress has reached the volume of the music, not when it has reached 1.
Routine SoundManager::fadeIn() {
  bgmSource->Volume = 0;
  // With a volume of 0.5 and a bgmSoundUpTime of 2 this takes about one second. A volume of 0
  // skips the loop.
  for (float progress = 0; progress < _bgmVolume;) {
    co_await NextFrame();
    progress += Time::Delta() / std::max(bgmSoundUpTime, std::numeric_limits<float>::denorm_min());
    bgmSource->Volume = Math::Clamp01(progress) * _bgmVolume;
  }
  bgmSource->Volume = _bgmVolume;
}

Routine SoundManager::fadeOut() {
  bgmSource->Volume = _bgmVolume;
  for (float progress = 0; progress < _bgmVolume;) {
    co_await NextFrame();
    // Progress counts plain seconds here, so a volume of 0.5 fades for about half a second.
    progress += Time::Delta();
    bgmSource->Volume = _bgmVolume * (1 - Math::Clamp01(progress));
  }
  // Put back for the next start: StartBgmAll plays the source without setting its volume.
  bgmSource->Volume = _bgmVolume;
  bgmSource->Stop();
}
