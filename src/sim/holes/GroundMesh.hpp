#pragma once

#include <array>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/Ptr.hpp"
#include "engine/physics/Mesh.hpp"
#include "sim/holes/HoleGround.hpp"

// Cuts the ground of a hole into triangles: small ones where surfaces meet and where a ball rolls, large ones in the
// distance. Neighbours share their corners, so there are no gaps, and surfaces meet along clean lines.
class GroundMesh {
 public:
  explicit GroundMesh(const HoleGround& ground);

  // A mesh for each surface that occurs, named after it.
  std::vector<Ptr<Mesh>> Surfaces() const;
  // The bed of the ponds, and the water over it. None without water.
  Ptr<Mesh> Bed() const { return meshOf(HoleGround::Water, "BUNKER"); }
  Ptr<Mesh> Water() const { return meshOf(HoleGround::Water, "WATERHAZARD", true); }

 private:
  struct Corner {
    Vector3 Position, Normal;
    float WaterLevel = 0;
    std::array<float, HoleGround::BorderCount> Borders;
  };
  using Triangle = std::array<int, 3>;

  int cornerAt(float x, float z);
  bool isTooLong(int a, int b) const;
  int middleOf(int a, int b);
  void refine(Triangle corners);
  // The corner where the line from a to b crosses a border.
  int crossing(int a, int b, int border);
  void cut(Triangle corners, int border);
  void addNormals();
  Ptr<Mesh> meshOf(int surface, std::string name, bool atWaterLevel = false) const;

  const HoleGround& _ground;
  std::vector<Corner> _corners;
  std::unordered_map<std::uint64_t, int> _between;  // the corner that parts a line, by the line's ends
  std::array<std::vector<Triangle>, HoleGround::BorderCount + 1> _surfaces;
};
