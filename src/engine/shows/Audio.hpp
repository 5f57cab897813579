#pragma once

#include <string>
#include <string_view>

#include "engine/Component.hpp"
#include "engine/DateTime.hpp"
#include "engine/Fields.hpp"
#include "engine/Ptr.hpp"
#include "engine/shows/SoundPlan.hpp"

// A sound by name, or none.
struct AudioClip {
  std::string Name;
  float Length = 1;  // in seconds
  Ptr<SoundPlan> Plan;

  // A built-in sound, described in its resource; none when there is no such resource.
  static AudioClip Load(std::string_view path);
  static bool TryParse(std::string_view path, AudioClip& value);

  explicit operator bool() const { return !Name.empty(); }
  friend bool operator==(const AudioClip& a, const AudioClip& b) { return a.Name == b.Name; }
};

class AudioSource;

// What makes sounds audible. The one that ships is silent.
class AudioDevice {
 public:
  virtual ~AudioDevice() = default;
  virtual void Play([[maybe_unused]] const AudioSource& source) {}
  virtual void Stop([[maybe_unused]] const AudioSource& source) {}

  // Silences everything, and lets it go on where it was.
  bool IsPaused() const { return _paused; }
  void SetPaused(bool paused) { onPaused(_paused = paused); }

 protected:
  virtual void onPaused(bool) {}

 private:
  bool _paused = false;
};

// Plays one clip at a time.
class AudioSource : public Component {
 public:
  AudioClip Clip;
  float Volume = 1;
  float Pitch = 1;
  float SpatialBlend = 0;
  bool Loop = false;
  bool Mute = false;
  bool PlayOnWake = false;
  FIELDS(Clip, Volume, Pitch, SpatialBlend, Loop, Mute, PlayOnWake)

  void Play();
  void Stop();
  bool IsPlaying() const;

  void OnEnable() override {
    if (PlayOnWake) Play();
  }
  void OnDisable() override { Stop(); }

 private:
  bool _playing = false;
  TimeSpan _end;
};
