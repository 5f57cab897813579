/*
 * Gives a renderer its own copy of a material and measures its mesh in the world.
 */
#include "engine/physics/MeshRenderer.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/maths/Box.hpp"

COMPONENT(MeshFilter)
COMPONENT(MeshRenderer)

Material& MeshRenderer::OwnMaterial() {
  if (SharedMaterials.empty()) SharedMaterials.emplace_back();
  Ptr<Material>& first = SharedMaterials.front();
  // Copies anew when another material was put in front since. The copy takes the first slot, so
  // changes to it leave the shared one alone.
  if (!_own || first != _own) first = _own = first ? Ptr<Material>::Make(*first) : Ptr<Material>::Make();
  return *_own;
}

Bounds MeshRenderer::WorldBounds() const {
  const Ref<MeshFilter> filter = Object().Get<MeshFilter>();
  Box box;
  if (filter && filter->Mesh) {
    for (const Vector3 vertex : filter->Mesh->Vertices) box.Add(Object().ToWorld(vertex));
  }
  return box.IsUsable() ? Bounds::FromMinMax(box.Low, box.High) : Bounds{Object().Position(), {}};
}
