/*
 * Joins copies of a mesh under one parent into a single mesh. On waking, a suitable object leaves
 * its name, mesh, first material and world placement with the parent's renderer and destroys
 * itself. OnStart then turns each batch into one child object, so copies have to be registered
 * before it.
 */
#include "engine/physics/InstancedMesh.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/physics/MeshCollider.hpp"

COMPONENT(InstancedMeshRegister)
COMPONENT(InstancedMeshRenderer)

void InstancedMeshRegister::OnWake() {
  const auto filter = Object().Get<MeshFilter>();
  const auto shown = Object().Get<MeshRenderer>();
  // An object that fails one of these conditions is left as it is.
  if (!filter || !filter->Mesh || !shown || !shown->IsEnabled() || shown->SharedMaterials.empty()) return;
  const Ptr<Material>& look = shown->SharedMaterials.front();
  if (!look || !look->Keywords.contains("INSTANCING_ON") || Object().Parent() == nullptr) return;
  InstancedMeshRenderer& all = Object().Parent()->GetOrAdd<InstancedMeshRenderer>();
  all.Add(Object().Name(), filter->Mesh, look, PlacementOf(Object()));
  Object().Destroy();
}

void InstancedMeshRenderer::Add(const std::string& kind, const Ptr<const Mesh>& mesh, const Ptr<Material>& look,
                                const Placement& place) {
  // The name alone decides the batch. The mesh and material of its first copy serve for all later
  // ones.
  const auto known = std::ranges::find(_batches, kind, &Batch::Kind);
  Batch& batch = known != _batches.end() ? *known : _batches.emplace_back(Batch{kind, mesh, look, {}});
  batch.Places.push_back(place);
}

// One mesh with all copies is one call to the graphics chip.
void InstancedMeshRenderer::OnStart() {
  for (const Batch& batch : std::exchange(_batches, {})) {
    const auto all = Ptr<Mesh>::Make();
    all->Name = batch.Mesh->Name;
    all->SubMeshes.resize(1);
    for (const Placement& place : batch.Places) {
      const int first = int(all->Vertices.size());
      const Vector3 origin = ToVector(place.Origin);
      for (const Vector3 vertex : batch.Mesh->Vertices) all->Vertices.push_back(ToVector(place * ToLanes(vertex)));
      for (const Vector3 normal : batch.Mesh->Normals) {
        // Placing a normal like a point also shifts it by the origin; taking the origin away
        // leaves only its direction.
        all->Normals.push_back((ToVector(place * ToLanes(normal)) - origin).Normalized());
      }
      // Corner numbers count from the copy's own first vertex. With 4 vertices per copy, corners
      // 0, 1, 2 of the second one become 4, 5, 6. Only the first part is taken, to go with the one
      // material.
      for (const int corner : batch.Mesh->SubMeshes.front()) all->SubMeshes.front().push_back(first + corner);
    }
    SceneObject& object = SceneObject::Create(batch.Kind);  // at the origin, since the corners are in the world
    object.SetParent(&Object(), true);
    object.Add<MeshFilter>().Mesh = all;
    object.Add<MeshRenderer>().SharedMaterials = {batch.Look};
  }
}
