#pragma once

// What the program asks of the screen. Held for whoever draws.
struct Display {
  int TargetFrameRate = 60;  // until the player's options count
  bool VerticalSync = true;
  bool NeverSleeps = false;
  float FrameWork = 0;    // milliseconds that the program was busy with the last frame; 0 where nobody measures
  float RenderScale = 1;  // of each side of the screen: how finely the course is drawn
  float FogEnd = 1370;    // metres to where the haze hides nearly everything
  float FogFactor = 1;    // of that: it makes way for whoever looks over the course

  // What is brighter than the threshold shines over what is around it. The knee is how softly that begins.
  struct Glow {
    float Intensity = 0, Threshold = 0.8f, SoftKnee = 0.5f;
  } Bloom;

  // What a frame may bring to the graphics chip of meshes that are new to it, the rest comes with the next ones.
  struct Loading {
    int TimeSlice = 0;      // milliseconds; 0 for all at once
    int BufferSize = 0;     // megabytes; the same
    int Priority = Normal;  // half, twice or a quarter as much
    enum { Low = 0, BelowNormal = 1, Normal = 2, High = 4 };
  } Uploads;
};
