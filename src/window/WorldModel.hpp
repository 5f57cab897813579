#pragma once

#include <array>
#include <vector>

#include "engine/Ptr.hpp"
#include "engine/maths/Geometry.hpp"
#include "engine/maths/Placement.hpp"
#include "engine/physics/Mesh.hpp"
#include "window/Gl.hpp"
#include "window/ShadedCells.hpp"
#include "window/SurfaceLook.hpp"
#include "window/WorldView.hpp"

class SceneObject;

// A mesh on the graphics chip.
class WorldModel {
 public:
  // Triangles that lie side by side.
  struct Piece {
    int First, Count;  // counted in corners
    Bounds Around;
  };
  // Some or all triangles of the mesh, in the order in which they are drawn.
  struct Order {
    struct Part {
      std::vector<Piece> Pieces;
      std::size_t Sunny = 0;  // how many of the pieces lie where no shadow falls
    };
    std::vector<int> Corners;
    std::vector<Part> Parts;
  };
  static Order Sort(const Mesh& mesh, const std::vector<std::vector<int>>& drawn, const ShadedCells& shaded,
                    const Matrix& toShadow);

  explicit WorldModel(Ptr<const Mesh> mesh);
  ~WorldModel();
  WorldModel(const WorldModel&) = delete;

  void Use(Order order);
  void PutInShade(bool inShade);  // says whether the whole mesh lies in the shade
  std::size_t PartCount() const { return _parts.size(); }
  bool Has(std::size_t part, bool inShade) const;
  void Draw(std::size_t part) const;
  // Draws only the pieces in the sun or in the shade that can be seen.
  void Draw(std::size_t part, bool inShade, const Frustum& seen) const;

  const Ptr<const Mesh> Kept;
  Bounds Around;
  std::size_t SortedFor = 0;  // number of the shadows for which the triangles are sorted
  int LastFrame = 0;

 private:
  void drawCorners(int first, int end) const;

  std::vector<int> _vertices;  // for each vertex of the mesh its number on the chip
  std::vector<Order::Part> _parts;
  GLuint _layout = 0;
  GLuint _buffers[2] = {};
};

// One part of a mesh, and the place where it stands.
struct WorldThing {
  WorldModel* Shape;
  std::size_t Part;
  const SurfaceLook* Look;
  const SceneObject* Object;
  Placement Place;
  Vector2 AcrossStripes{0.94f, 0.34f};
  Vector2 Cloth;  // for a flag: how much it hangs, from 0 to 1, and how fast it waves

  bool LiesFlat() const { return Look->IsGround() || Look->water; }
  bool Has(bool inShade) const { return Shape->Has(Part, inShade); }
  // Two opposite corners of the box around the thing.
  std::array<Vector3, 2> Corners() const {
    const Bounds& bounds = Shape->Around;
    return {ToVector(Place * ToLanes(bounds.Min())), ToVector(Place * ToLanes(bounds.Max()))};
  }
};
