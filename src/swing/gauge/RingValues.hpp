#pragma once

// What a ring of the gauge shows of a drag, each part from 0 to 1. The rings of a gauge share the work: one fills up to
// full power, one with over-power, one turns while the drag passes through full power.
struct RingValues {
  // What a ring takes part in; bits, to be added.
  enum Kind : int {
    COLOR = 1,   // fills with the first part of over-power, and turns red with the last one; not if it moves and turns
    MOVE = 2,    // comes nearer up to full power
    ROTATE = 4,  // turns while the drag passes through full power
    POWER = 8,   // fills up to full power, and turns red beyond it
    SWELL = 16,  // grows with over-power
    TURN = 32,   // turns with over-power
  };

  float Fill = 0;
  float Red = 0;
  float Move = 0;
  float Rotate = 0;
  float Swell = 0;

  void SetPower(int kinds, float power, float overShare);
  void SetDragRate(int kinds, float dragRate, float underEnd, float perfectEnd);
};
