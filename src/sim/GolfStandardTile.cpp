/*
 * Works once at start: the tile values go into the first material, while the turn's sine and
 * cosine go to the renderer's own properties.
 */
#include "sim/GolfStandardTile.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/maths/Math.hpp"
#include "engine/physics/MeshRenderer.hpp"

COMPONENT(GolfStandardTile)

void GolfStandardTile::OnStart() {
  Renderer = Object().Get<MeshRenderer>();
  if (!Renderer || Renderer->SharedMaterials.empty() || !Renderer->SharedMaterials.front()) return;
  Material& material = *Renderer->SharedMaterials.front();
  if (!TileValue.empty()) material.Rows["_CloseTileRim"] = TileValue;
  // The row set above stays even when the material doesn't turn its texture.
  if (!material.Keywords.contains("_MAIN_TEX_ROTATE")) return;
  const float turn = material.Float("_MainTexRotate") * Math::ToRadians;
  Renderer->Properties["_ProdRotSin"] = Math::Sin(turn);
  Renderer->Properties["_ProdRotCos"] = Math::Cos(turn);
}
