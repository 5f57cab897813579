#pragma once

#include <initializer_list>
#include <string>

#include "engine/Ptr.hpp"
#include "engine/physics/Mesh.hpp"

// Builds the meshes of what stands on a course, out of rings and flat sides.
class Shape {
 public:
  // The mesh's name tells the simulation what a ball meets: "Tree", "Leaf", "Pole"…
  explicit Shape(std::string name);

  // Corners run clockwise, seen from the front.
  void Flat(std::initializer_list<Vector3> corners);
  void Box(Vector3 low, Vector3 high);
  // Around the vertical axis through `foot`; a radius of 0 at the top makes a cone. Lit as if it were round.
  void Ring(Vector3 foot, float height, float radiusBelow, float radiusAbove, int sides);
  // The same with several rings, one on the other; `Height` is that above the foot.
  struct Level {
    float Height, Radius;
  };
  void Turned(Vector3 foot, std::initializer_list<Level> levels, int sides);

  void Pine(Vector3 foot, float height);
  void Oak(Vector3 foot, float height);

  const Ptr<Mesh>& Made() const { return _mesh; }
  bool IsEmpty() const { return _mesh->Vertices.empty(); }

 private:
  void corner(Vector3 position, Vector3 normal);

  Ptr<Mesh> _mesh = Ptr<Mesh>::Make();
};
