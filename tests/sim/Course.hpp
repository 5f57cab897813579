#pragma once

#include "sim/Flight.hpp"
#include "sim/SampleHole.hpp"
#include "support/Stage.hpp"

// The sample hole, ready to be played.
struct Course {
  explicit Course(float step = 5) {
    SampleHole::Build(step);
    Terrain::Instance().Init(1);
  }

  Stage stage;
  flight::World world;
};
