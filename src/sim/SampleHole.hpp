#pragma once

#include "sim/HolePreset.hpp"

// A hole that code builds, 350 m long, to the north: something to play, test and measure without any course at hand.
namespace SampleHole {

// Builds it in the active scene. The ground consists of squares with sides of `step` metres; with 1 m it has 100,800
// triangles.
HolePreset& Build(float step = 2);

// Of the ground without the cup.
float Height(float x, float z);

}  // namespace SampleHole
