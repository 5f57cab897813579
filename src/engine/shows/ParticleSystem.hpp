#pragma once

#include "engine/Component.hpp"
#include "engine/DateTime.hpp"
#include "engine/Fields.hpp"

// A spray of particles. Whoever draws decides what they look like.
class ParticleSystem : public Component {
 public:
  float Duration = 1;
  bool Loops = false;
  bool PlaysOnWake = true;
  bool Emits = true;
  FIELDS(Duration, Loops, PlaysOnWake, Emits)

  void Play();
  void Stop() { _playing = false; }  // no new particles; those in the air are gone at once
  void Clear() { Stop(); }
  bool IsPlaying() const;
  int Plays() const { return _plays; }
  float Age() const;  // seconds since it was played last, or since its round began

  void OnEnable() override;

 private:
  bool _playing = false;
  int _plays = 0;
  TimeSpan _end;
};
