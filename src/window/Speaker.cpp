#include "window/Speaker.hpp"

#include <SDL2/SDL.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdlib>
#include <filesystem>

#include "engine/host/Log.hpp"
#include "engine/host/StandBack.hpp"

// --- The mix

// The samples of a sound. Music takes a while to be worked out, so it begins a moment later instead of holding up the
// game.
Mixer::Samples Mixer::samplesOf(const AudioClip& clip) {
  constexpr float longest = 2;  // seconds; longer sounds are worked out on another thread
  Samples& known = _rendered[clip.Name];
  if (known.valid() || !clip.Plan) return known;
  const bool isLong = clip.Plan->Length() > longest;
  known = std::async(isLong ? std::launch::async : std::launch::deferred, [plan = *clip.Plan, isLong] {
            if (isLong) StandBack();
            return plan.Render(Rate);
          }).share();
  if (!isLong) known.wait();
  return known;
}

void Mixer::follow(Voice& voice, bool isHeard) {
  voice.Wanted = voice.Source->Mute || !isHeard ? 0 : std::clamp(voice.Source->Volume, 0.f, 1.f);
  voice.Pitch = std::clamp(voice.Source->Pitch, 0.05f, 4.f);
  voice.Loops = voice.Source->Loop;
}

void Mixer::Play(const AudioSource& source) {
  Stop(source);
  Voice voice{&source, samplesOf(source.Clip)};
  if (!voice.Sound.valid()) return;
  follow(voice, _isHeard);
  voice.Volume = voice.Wanted;
  const std::scoped_lock lock(_lock);
  // The same sound twice at once would only be a louder one, so the second isn't played.
  constexpr double atOnce = 0.03 * Rate;
  const auto isSame = [&](const Voice& other) {
    return other.Source != nullptr && other.Source->Clip.Name == source.Clip.Name && other.Place < atOnce &&
           other.Wanted >= voice.Wanted;
  };
  if (!voice.Loops && std::ranges::any_of(_voices, isSame)) return;
  _voices.push_back(std::move(voice));
}

void Mixer::Stop(const AudioSource& source) {
  const std::scoped_lock lock(_lock);
  for (Voice& voice : _voices) {
    if (voice.Source == &source) voice.Source = nullptr, voice.Wanted = 0;
  }
}

void Mixer::Follow(bool isHeard) {
  _isHeard = isHeard;
  const std::scoped_lock lock(_lock);
  for (Voice& voice : _voices) {
    if (voice.Source != nullptr) follow(voice, isHeard);
  }
}

// Adds a voice to the mix. False when the voice has ended.
bool Mixer::mix(Voice& voice, std::span<float> samples) {
  constexpr float step = 1 / (0.01f * Rate);
  if (voice.Sound.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return voice.Source != nullptr;
  const std::vector<float>& sound = voice.Sound.get();
  if (sound.empty()) return false;
  const double end = double(sound.size());
  for (float& sample : samples) {
    if (voice.Place >= end && !voice.Loops) return false;
    voice.Place = std::fmod(voice.Place, end);
    const std::size_t at = std::size_t(voice.Place);
    const float rest = float(voice.Place - double(at));
    const float next = at + 1 < sound.size() ? sound[at + 1] : voice.Loops ? sound[0] : 0;
    voice.Volume += std::clamp(voice.Wanted - voice.Volume, -step, step);
    sample += voice.Volume * (sound[at] + (next - sound[at]) * rest);
    voice.Place += voice.Pitch;
  }
  return voice.Source != nullptr || voice.Volume > 0;
}

void Mixer::Mix(std::span<float> samples) {
  std::ranges::fill(samples, 0.f);
  {
    const std::scoped_lock lock(_lock);
    std::erase_if(_voices, [&](Voice& voice) { return !mix(voice, samples); });
  }
  // Curbs the sum, so that many sounds at once grow dense instead of breaking off at the limit.
  for (float& sample : samples) sample = std::tanh(sample);
}

// --- The sound card

namespace {

// Whether there is a sound card. Without one the sound library tries all kinds and fills the terminal with its
// complaints.
bool hasSoundCard() {
  namespace fs = std::filesystem;
  const auto isSet = [](const char* name) { return std::getenv(name) != nullptr; };
  if (isSet("SDL_AUDIODRIVER") || isSet("PULSE_SERVER")) return true;
  std::error_code none;
  const fs::path session = isSet("XDG_RUNTIME_DIR") ? std::getenv("XDG_RUNTIME_DIR") : "/nowhere";
  return fs::exists("/dev/snd/controlC0", none) || fs::exists(session / "pulse/native", none) ||
         fs::exists(session / "pipewire-0", none);
}

}  // namespace

Speaker::Speaker() {
  if (!hasSoundCard()) SDL_SetHint("SDL_AUDIODRIVER", "dummy");
  SDL_AudioSpec wanted{};
  wanted.freq = Rate;
  wanted.format = AUDIO_F32SYS;
  wanted.channels = 1;
  wanted.samples = 1024;
  wanted.userdata = static_cast<Mixer*>(this);
  wanted.callback = [](void* mixer, Uint8* bytes, int size) {
    static_cast<Mixer*>(mixer)->Mix({reinterpret_cast<float*>(bytes), std::size_t(size) / sizeof(float)});
  };
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) _device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
  if (_device == 0) Log::Warning(std::string("There is no sound: ") + SDL_GetError());
  SDL_PauseAudioDevice(_device, 0);
}

Speaker::~Speaker() {
  if (_device != 0) SDL_CloseAudioDevice(_device);
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void Speaker::onPaused(bool paused) { SDL_PauseAudioDevice(_device, paused); }
