#pragma once

#include <string>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/maths/Vector.hpp"
#include "engine/shows/ParticleSystem.hpp"
#include "window/Looks.hpp"

// The look of what a particle system throws out; content/resources/Look/particles.txt tells what the members mean.
struct SprayLook {
  ::Color color{1, 1, 1, 1};
  int count = 0;
  float size = 0.1f;
  float speed = 3;
  float falls = 9.8f;
  std::string picture;
  FIELDS(color, count, size, speed, falls, picture)
};

struct Spark {
  Vector3 Away;  // from the particle system
  float Size;
  ::Color Color;
};

class Sprays {
 public:
  const SprayLook& LookOf(const ParticleSystem& system) const;
  // The sparks that are in the air now. At the same moment after a start they are always the same.
  std::vector<Spark> Of(const ParticleSystem& system) const;

 private:
  Looks<SprayLook> _looks{"Look/particles"};
};
