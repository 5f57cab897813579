#pragma once

#include <string>

#include "engine/Ptr.hpp"

// A picture that the program holds by itself: downloaded, captured from the screen or rendered by a camera.
struct Texture {
  std::string Name;
  int Width = 0;
  int Height = 0;

  static Ptr<Texture> OfScreenSize(std::string name);
};
