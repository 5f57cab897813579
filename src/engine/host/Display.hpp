#pragma once

// What the program asks of the screen. Held for whoever draws.
struct Display {
  int TargetFrameRate = 60;  // until the player's options count
  bool VerticalSync = true;
  bool NeverSleeps = false;
  float RenderScale = 1;  // of each side of the screen: how finely the course is drawn
  float FogEnd = 1370;    // metres to where the haze hides nearly everything
  float FogFactor = 1;    // of that: it makes way for whoever looks over the course
};
