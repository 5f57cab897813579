#pragma once

#include <string>

#include "engine/Bytes.hpp"
#include "engine/Ptr.hpp"

// A picture that the program holds by itself: downloaded, captured from the screen or rendered by a camera.
struct Texture {
  std::string Name;
  int Width = 0;
  int Height = 0;
  Bytes File;             // a PNG or JPEG, as it came; whoever draws reads it
  bool IsStill = false;   // a picture of what the screen showed before this texture was first drawn
  bool IsOpaque = false;  // nothing shines through
  bool IsDepth = false;   // how far away what a camera sees is, in place of its colours

  static Ptr<Texture> OfScreenSize(std::string name);
};
