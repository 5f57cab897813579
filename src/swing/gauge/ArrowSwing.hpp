#pragma once

// The way of the timing arrow. Its running angle only grows, by four times the half range in each cycle, and is what
// drags travel with. What the player sees of it swings between both ends, fastest in the middle. All in degrees.
struct ArrowSwing {
  float Half = 0;  // from the middle to either end

  float Cycle() const { return 4 * Half; }
  // How far a cycle has run after that share of its time.
  float RunAfter(float share) const;
  // Where the player sees the arrow for a running angle; in the middle for a number that is none.
  float Shown(float running) const;
  // Where a running arrow stops that must show what another player's arrow showed. Within two cycles, whatever was
  // received.
  float StopFor(float wanted, float running) const;
};
