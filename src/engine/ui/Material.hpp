#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/Ptr.hpp"
#include "engine/Vector.hpp"
#include "engine/ui/Texture.hpp"

// How a surface is drawn: a shader and its properties by name.
struct Material {
  std::string Name;
  std::string Shader;
  int RenderQueue = 0;
  std::map<std::string, float, std::less<>> Numbers;
  std::map<std::string, Color, std::less<>> Colors;
  std::map<std::string, Ptr<Texture>, std::less<>> Textures;

  // 0 for a property that nobody set.
  float Number(std::string_view property) const {
    const auto found = Numbers.find(property);
    return found != Numbers.end() ? found->second : 0;
  }
};
