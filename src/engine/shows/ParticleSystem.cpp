#include "engine/shows/ParticleSystem.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"

COMPONENT(ParticleSystem)

void ParticleSystem::Play() {
  _playing = true;
  ++_plays;
  _end = Time::Game() + TimeSpan::FromSeconds(Duration);
}

bool ParticleSystem::IsPlaying() const { return _playing && IsActive() && (Loops || Time::Game() < _end); }

float ParticleSystem::Age() const { return float((Time::Game() - _end).TotalSeconds()) + Duration; }

void ParticleSystem::OnEnable() {
  if (PlaysOnWake) Play();
}
