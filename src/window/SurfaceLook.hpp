/*
 * Holds the settings of one surface, which FIELDS lists by name, and tells from them whether it is
 * ground.
 */
#pragma once

#include "engine/Fields.hpp"
#include "engine/maths/Vector.hpp"

// The look of a surface; content/resources/Look/surfaces.txt tells what the members mean.
struct SurfaceLook {
  ::Color color{0.8f, 0.8f, 0.8f, 1};
  ::Color second{0, 0, 0, 0};
  float stripes = 0;
  bool crossed = false;
  float grain = 0;
  bool water = false;
  bool sways = false;
  bool flutters = false;
  float sheer = 0;
  float growsFrom = 0;
  bool opens = false;
  bool casts = false;
  float givesWay = 0;
  bool shines = false;
  // With the defaults this is false, as grain is 0. A grain of 0.2 makes it ground, unless the
  // surface also casts, is water or has a growsFrom above 0.
  bool IsGround() const { return grain > 0 && !casts && !water && growsFrom <= 0; }
  FIELDS(color, second, stripes, crossed, grain, water, sways, flutters, sheer, growsFrom, opens, casts, givesWay,
         shines)
};
