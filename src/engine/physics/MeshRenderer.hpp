#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/Component.hpp"
#include "engine/Fields.hpp"
#include "engine/Ptr.hpp"
#include "engine/maths/Geometry.hpp"
#include "engine/physics/Material.hpp"
#include "engine/physics/Mesh.hpp"

// The mesh of an object.
class MeshFilter : public Component {
 public:
  Ptr<const ::Mesh> Mesh;
  FIELDS(Mesh)
};

// Shows the object's mesh.
class MeshRenderer : public Component {
 public:
  // One for each part of the mesh. Other renderers may show the same ones.
  std::vector<Ptr<Material>> SharedMaterials;
  // The first material as this renderer's own: a copy, made when it is first asked for.
  Material& OwnMaterial();

  // Values for this renderer alone, on top of its materials.
  std::map<std::string, float, std::less<>> Properties;

  // Around the mesh as it stands in the world.
  Bounds WorldBounds() const;

  bool CastsShadows = true;
  bool ReceivesShadows = true;
  bool UsesProbes = true;  // of light and reflections
  bool WritesMotion = true;
  bool HidesWhenCovered = true;
  FIELDS(SharedMaterials, CastsShadows, ReceivesShadows, UsesProbes, WritesMotion, HidesWhenCovered)

 private:
  Ptr<Material> _own;
};
