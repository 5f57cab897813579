#pragma once

#include <string>
#include <vector>

#include "engine/maths/Placement.hpp"
#include "engine/physics/MeshRenderer.hpp"

// Draws all copies of a mesh at once.
class InstancedMeshRenderer : public Component {
 public:
  // Adds a copy of a mesh. Only before OnStart, which joins the copies.
  void Add(const std::string& kind, const Ptr<const Mesh>& mesh, const Ptr<Material>& look, const Placement& place);

  void OnStart() override;

 private:
  struct Batch {
    std::string Kind;
    Ptr<const ::Mesh> Mesh;
    Ptr<Material> Look;
    std::vector<Placement> Places;
  };
  std::vector<Batch> _batches;
};

// Hands its object's mesh to the renderer of its group, which draws it from then on, and removes the object. Only where
// the material has the keyword INSTANCING_ON.
class InstancedMeshRegister : public Component {
 public:
  void OnWake() override;
};
