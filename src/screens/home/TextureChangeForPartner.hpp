#pragma once

#include "engine/Component.hpp"
#include "engine/Fields.hpp"
#include "engine/ui/Texture.hpp"

// Gives a mesh the picture of a partner while his event runs.
class TextureChangeForPartner : public Component {
 public:
  Ptr<Texture> lgTexture;
  FIELDS(lgTexture)
  void OnStart() override;
};
