#pragma once

#include <vector>

#include "window/PlainPainter.hpp"
#include "window/WorldModel.hpp"

// Dark spots on the ground, as triangles: below ball and flag, which move, and in the mouth of the cup, which the lawn
// covers.
std::vector<PlainVertex> ShadesOf(const std::vector<WorldThing>& things, const WorldView& view);
