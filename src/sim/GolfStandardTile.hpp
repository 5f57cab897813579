#pragma once

#include <vector>

#include "engine/Component.hpp"
#include "engine/Fields.hpp"
#include "engine/Ref.hpp"

class MeshRenderer;

// Hands a value for each tile, and how the texture is turned, to the material of its mesh.
class GolfStandardTile : public Component {
 public:
  std::vector<float> TileValue;
  FIELDS(TileValue)

  Ref<MeshRenderer> Renderer;

  void OnStart() override;
};
