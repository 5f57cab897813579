#pragma once

#include "sim/Flight.hpp"
#include "sim/holes/HoleBuilder.hpp"
#include "support/Stage.hpp"

// A hole to the north with every kind of ground at known places. Around the pin the green is level.
inline HolePlan PracticeHole() {
  constexpr std::string_view text = R"(par 4
tee 0 0
tee 0 20
tee 0 40
aim 6 210
way 0 0 0 0
way 0 70 36 0
way 10 350 36 0
green 10 350 14
pin 10.1 345.4
bunker 0.8 -14 336 9
water 40 170 14
pines 1 -32 90 0.1
bounds 48
forest 40 0
waves 0.5)";
  std::vector<HolePlan::Problem> problems;
  return HolePlan::Read(Outline::Parse(text).Parts, problems);
}

// The practice hole, ready to be played.
struct Course {
  Course() {
    BuildHole(PracticeHole());
    TheTerrain().Init(1);
  }

  Stage stage;
  flight::World world;
};
