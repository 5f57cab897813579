#pragma once

#include <string>

#include "engine/physics/MeshRenderer.hpp"

// What a renderer's materials are made of, for the log. They are shared: what is changed here changes for all.
class MaterialLog {
 public:
  static std::string MakeLog(const Material& material);
  static void MakeMaterialLog(const MeshRenderer& renderer);
  static void MakeMaterialTag(const MeshRenderer& renderer);  // makes them cut-outs
};
