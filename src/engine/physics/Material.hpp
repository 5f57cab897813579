#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/Ptr.hpp"
#include "engine/maths/Vector.hpp"

struct Texture;

// The look of a surface: a shader, by name, and the values that it reads.
struct Material {
  std::string Name;
  std::map<std::string, float, std::less<>> Floats;
  std::map<std::string, std::vector<float>, std::less<>> Rows;  // textures of one line, sampled without filter
  std::set<std::string, std::less<>> Keywords;
  std::map<std::string, Color, std::less<>> Colors;
  std::map<std::string, Ptr<Texture>, std::less<>> Textures;
  std::string Shader;
  int RenderQueue = 0;

  float Float(std::string_view name) const {
    const auto found = Floats.find(name);
    return found == Floats.end() ? 0 : found->second;
  }
};
