#pragma once

// What the program asks of the screen. The code that draws reads it.
struct Display {
  int TargetFrameRate = 60;  // until the player's options count
  bool VerticalSync = true;
  bool NeverSleeps = false;
  float FrameWork = 0;    // milliseconds that the program was busy with the last frame; 0 where nobody measures
  float RenderScale = 1;  // of each side of the screen: how finely the course is drawn
  float FogEnd = 1370;    // metres to where the haze hides nearly everything
  float FogFactor = 1;    // part of FogEnd: the haze makes way for a look over the whole course

  // Parts of the picture brighter than the threshold shine over what is around them. The knee is how softly that
  // begins.
  struct Glow {
    float Intensity = 0, Threshold = 0.8f, SoftKnee = 0.5f;
  } Bloom;

  // How much of new meshes a frame may bring to the graphics chip; the rest comes with the next frames.
  struct Loading {
    int TimeSlice = 0;      // milliseconds; 0 for all at once
    int BufferSize = 0;     // megabytes; the same
    int Priority = Normal;  // half, twice or a quarter as much
    enum { Low = 0, BelowNormal = 1, Normal = 2, High = 4 };
  } Uploads;
};
