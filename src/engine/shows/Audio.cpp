/*
 * Loads clips from sound plans and tracks how long a source plays. The device is told of starts
 * and stops, but IsPlaying goes by the real-time clock and never asks it.
 */
#include "engine/shows/Audio.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/assets/Assets.hpp"
#include "engine/host/Log.hpp"
#include "engine/text/Text.hpp"

COMPONENT(AudioSource)

AudioClip AudioClip::Load(std::string_view path) {
  const Maybe<Bytes> file = Host<Assets>().LoadResource(path);
  if (!file) return {};
  std::vector<SoundPlan::Problem> problems;
  const auto plan = Ptr<SoundPlan>::Make(SoundPlan::Read(AsText(*file), problems));
  // Problems are only logged; the clip is still made from the plan.
  for (const auto& problem : problems) {
    Log::Error(FormatText("sound {0}, line {1}: {2}", path, problem.Line, problem.What));
  }
  // Without a slash, rfind gives npos, and adding 1 wraps to 0: the whole path is the name.
  return {std::string(path.substr(path.rfind('/') + 1)), plan->Length(), plan};
}

bool AudioClip::TryParse(std::string_view path, AudioClip& value) {
  value = path == "none" ? AudioClip() : Load(path);
  return path == "none" || value;
}

void AudioSource::Play() {
  if (!Clip || !IsActive()) return;
  _playing = true;
  // A clip of 3 s at pitch 2 ends after 1.5 s.
  _end = Time::Real() + TimeSpan::FromSeconds(Pitch > 0 ? Clip.Length / Pitch : Clip.Length);
  Host<AudioDevice>().Play(*this);
}

void AudioSource::Stop() {
  if (std::exchange(_playing, false)) Host<AudioDevice>().Stop(*this);
}

bool AudioSource::IsPlaying() const { return _playing && (Loop || Time::Real() < _end); }
