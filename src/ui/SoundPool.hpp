#pragma once

#include <vector>

#include "engine/Callback.hpp"
#include "engine/RoutineSlot.hpp"
#include "engine/Template.hpp"
#include "engine/shows/Audio.hpp"

struct SoundOption {
  bool playOnAwake = false;
  bool loop = false;
  float volume = 1;
  float spatialBlend = 0;
};

// Plays one effect and is free again when it has ended. One that loops plays until it is stopped.
class SoundObject : public Component {
 public:
  Ref<AudioSource> audioSource;
  FIELDS(audioSource)

  void PlaySound(const AudioClip& clip, bool isReUse, float volume, bool loop);
  void Stop();
  void ChangeSoundOption(const SoundOption& option);

  Callback<Ref<SoundObject>> returnCallBack;

 private:
  Routine stopAtEnd(float seconds);
  RoutineSlot _stopRoutine;
};

// Sound objects that wait to be used. There are as many as ever played at the same time.
class SoundPool {
 public:
  SoundPool(Template<SoundObject> original, SceneObject& parent);

  SoundObject& GetSoundObject();
  void ReturnToPool(const Ref<SoundObject>& object);
  std::size_t Idle() const { return _soundPool.size(); }

 private:
  void make();

  std::vector<Ref<SoundObject>> _soundPool;
  Ref<SceneObject> _soundParent;
  Template<SoundObject> _soundObjectTemplate;
};
