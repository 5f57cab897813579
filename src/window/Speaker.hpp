#pragma once

#include <future>
#include <map>
#include <mutex>
#include <span>
#include <string>
#include <vector>

#include "engine/host/Host.hpp"
#include "engine/shows/Audio.hpp"

// Mixes the sounds that the game plays. The game plays on its own thread, the sound card fetches the mix on another.
class Mixer : public AudioDevice {
 public:
  static constexpr int Rate = 44100;

  void Play(const AudioSource& source) override;
  void Stop(const AudioSource& source) override;
  // Takes over volumes and pitches, which may change while a sound plays; called in every frame. Sounds that aren't
  // heard go on in silence.
  void Follow(bool isHeard = true);

  // Makes the next piece of the mix, from -1 to 1.
  void Mix(std::span<float> samples);

 private:
  using Samples = std::shared_future<std::vector<float>>;
  struct Voice {
    const AudioSource* Source = nullptr;  // null once the source has been stopped
    Samples Sound;
    double Place = 0;
    float Pitch = 1;
    float Volume = 0;  // moves to the wanted one within a moment, since a jump can be heard
    float Wanted = 0;
    bool Loops = false;
  };

  Samples samplesOf(const AudioClip& clip);
  static void follow(Voice& voice, bool isHeard = true);
  static bool mix(Voice& voice, std::span<float> samples);

  std::map<std::string, Samples> _rendered;  // by the clip's name
  std::mutex _lock;                          // guards the voices
  std::vector<Voice> _voices;
  bool _isHeard = true;
};

// The sound card, or silence where there is none.
class Speaker : public Mixer {
 public:
  Speaker();
  ~Speaker() override;

 protected:
  void onPaused(bool paused) override;

 private:
  unsigned _device = 0;
  UseHost<AudioDevice> _use{*this};
};
