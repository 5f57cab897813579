#pragma once

#include <string>

#include "engine/physics/MeshRenderer.hpp"

// Writes to the log what a renderer is made of. Materials are shared: what is changed here changes for all.
class MaterialLog {
 public:
  static std::string MakeLog(const Material& material);
  static void MakeMaterialLog(const MeshRenderer& renderer);
  static void MakeMaterialTag(const MeshRenderer& renderer);  // makes the materials cut-outs
};
