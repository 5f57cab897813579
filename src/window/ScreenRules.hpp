#pragma once

#include <string>
#include <vector>

#include "window/Mark.hpp"

class SceneObject;

// What all screens have in common, so that they seem to be drawn by one hand. One line for each thing that differs:
//
// - buttons, rows of lists and badges have few heights, and some distance; a badge says something
// - the green button is the last one of its row, and twice as wide as the blue one before it
// - gold has a price or a reward on it
// - a popup has its cross in the upper right corner, or else a single answer, and holds all its buttons;
//   all of it is on the screen
//
// Only what lies before the mark `front` counts, and the popup that is open.
std::vector<std::string> BrokenRules(const Marks& marks, std::size_t front, const SceneObject* popup);

// The name of an object behind those of the nearest things on which it stands.
std::string ShortPath(const SceneObject* object);
