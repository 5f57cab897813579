#include "engine/shows/ParticleSystem.hpp"

#include <cmath>

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"

COMPONENT(ParticleSystem)

void ParticleSystem::Play() {
  _playing = true;
  ++_plays;
  _end = Time::Game() + TimeSpan::FromSeconds(Duration);
}

bool ParticleSystem::IsPlaying() const { return _playing && IsActive() && (Loops || Time::Game() < _end); }

float ParticleSystem::Age() const {
  const float age = float((Time::Game() - _end).TotalSeconds()) + Duration;
  return Loops && Duration > 0 ? std::fmod(age, Duration) : age;
}

// A spray that was turned off stays off when the object that it belongs to is shown again.
void ParticleSystem::OnEnable() {
  if (PlaysOnWake && Emits) Play();
}
