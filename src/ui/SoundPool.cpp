/*
 * Keeps idle sound objects and lends them out, so that an effect can reuse one that has finished.
 * GetSoundObject takes an object out and switches it on; when its clip is over, or Stop is called,
 * its callback hands it back to the pool, which switches it off.
 */
#include "ui/SoundPool.hpp"

COMPONENT(SoundObject)

void SoundObject::PlaySound(const AudioClip& clip, bool, float volume, bool loop) {
  if (!clip) return;
  audioSource->Clip = clip;
  audioSource->Volume = volume;
  audioSource->Loop = loop;
  audioSource->Play();
  if (!loop) _stopRoutine.Start(*this, stopAtEnd(clip.Length));
}

Routine SoundObject::stopAtEnd(float seconds) {
  co_await Seconds(seconds);
  Stop();
}

void SoundObject::Stop() {
  audioSource->Stop();
  returnCallBack(*this);
}

void SoundObject::ChangeSoundOption(const SoundOption& option) {
  audioSource->PlayOnWake = option.playOnAwake;
  audioSource->Loop = option.loop;
  audioSource->Volume = option.volume;
  audioSource->SpatialBlend = option.spatialBlend;
}

SoundPool::SoundPool(Template<SoundObject> original, SceneObject& parent)
    : _soundParent(parent), _soundObjectTemplate(std::move(original)) {
  constexpr int atStart = 5;
  for (int i = 0; i < atStart; ++i) make();
}

void SoundPool::make() {
  SoundObject& object = _soundObjectTemplate.Make(_soundParent.Get());
  // The callback keeps this pool's address, so the pool must stay where it is while its objects
  // can still call back.
  object.returnCallBack = [this](const Ref<SoundObject>& done) { ReturnToPool(done); };
  ReturnToPool(object);
}

SoundObject& SoundPool::GetSoundObject() {
  // References to destroyed objects must go before back() is dereferenced. If that leaves none,
  // make() adds a new one.
  std::erase_if(_soundPool, [](const Ref<SoundObject>& one) { return !one; });
  if (_soundPool.empty()) make();
  SoundObject& object = *_soundPool.back();
  _soundPool.pop_back();
  object.SetActive(true);
  return object;
}

void SoundPool::ReturnToPool(const Ref<SoundObject>& object) {
  object->SetActive(false);
  _soundPool.push_back(object);
}
