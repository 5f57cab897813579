/*
 * Puts a mesh on the graphics chip and draws its parts in runs of nearby triangles. The
 * constructor uploads the corners once, with equal ones merged; after that only the index buffer
 * changes. Sort works on plain data without touching OpenGL and puts the sunny pieces of a part
 * before the shaded ones. Use uploads such an order and keeps its pieces, and both Draw methods
 * turn these into index ranges. Each Use replaces the sunny counts, and PutInShade overwrites them
 * again.
 */
#include "window/WorldModel.hpp"

#include <algorithm>
#include <cstdint>
#include <map>

#include "engine/maths/Box.hpp"

static Bounds boundsOf(const Box& box) { return box.IsUsable() ? Bounds::FromMinMax(box.Low, box.High) : Bounds{}; }

WorldModel::Order WorldModel::Sort(const Mesh& mesh, const std::vector<std::vector<int>>& drawn,
                                   const ShadedCells& shaded, const Matrix& toShadow) {
  constexpr float side = 16;  // side of a piece, in metres
  constexpr float sway = 0.5f;
  struct Triangle {
    std::uint64_t Place;  // orders triangles in the sun before those in the shade, and then row by row
    std::size_t First;
  };
  // Gives the row of 16 metres in which a place lies, moved so that negative places fit: 40 gives
  // 4098 and -20 gives 4094. The limit of 8191 keeps a row within its 16 bits of the key.
  const auto rowOf = [](float place) { return std::uint64_t(std::clamp(place / side + 4096, 0.0f, 8191.0f)); };
  Order order;
  for (const std::vector<int>& part : drawn) {
    std::vector<Triangle> triangles;
    for (std::size_t i = 0; i + 2 < part.size(); i += 3) {
      const auto at = [&](std::size_t j) { return mesh.Vertices[std::size_t(part[i + j])]; };
      const Vector3 a = at(0), b = at(1), c = at(2);
      const bool inShade = shaded.Reach({toShadow.At(a), toShadow.At(b), toShadow.At(c)});
      triangles.push_back({std::uint64_t(inShade) << 32 | rowOf(a.z) << 16 | rowOf(a.x), i});
    }
    std::ranges::stable_sort(triangles, {}, &Triangle::Place);
    Order::Part& sorted = order.Parts.emplace_back();
    // Triangles with equal keys follow each other now, so each run becomes one piece. First counts
    // through the corners of all parts, as they share one index buffer.
    for (std::size_t i = 0; i < triangles.size();) {
      const std::uint64_t place = triangles[i].Place;
      const int first = int(order.Corners.size());
      Box around;
      for (; i < triangles.size() && triangles[i].Place == place; ++i) {
        for (std::size_t j = 0; j < 3; ++j) {
          order.Corners.push_back(part[triangles[i].First + j]);
          around.Add(mesh.Vertices[std::size_t(order.Corners.back())]);
        }
      }
      Bounds bounds = boundsOf(around);
      bounds.Extents += Vector3::One() * sway;
      sorted.Pieces.push_back({first, int(order.Corners.size()) - first, bounds});
      // The shaded pieces come last, so this count is also the index of the first of them.
      sorted.Sunny += place >> 32 == 0 ? 1 : 0;
    }
  }
  return order;
}

WorldModel::WorldModel(Ptr<const Mesh> mesh) : Kept(std::move(mesh)) {
  struct Vertex {
    Vector3 Place, Normal;
  };
  Box around;
  std::vector<Vertex> vertices;
  std::map<std::array<float, 6>, int> known;  // finds equal corners: the fewer there are, the less there is to work out
  for (std::size_t i = 0; i < Kept->Vertices.size(); ++i) {
    const Vector3 at = Kept->Vertices[i], normal = i < Kept->Normals.size() ? Kept->Normals[i] : Vector3::Up();
    around.Add(at);
    // A new corner gets the number that push_back is about to give it; a known one keeps its old
    // number.
    const auto [vertex, isNew] =
        known.try_emplace({at.x, at.y, at.z, normal.x, normal.y, normal.z}, int(vertices.size()));
    if (isNew) vertices.push_back({at, normal});
    _vertices.push_back(vertex->second);
  }
  Around = boundsOf(around);
  std::size_t corners = 0;
  for (const std::vector<int>& part : Kept->SubMeshes) corners += part.size();
  glGenVertexArrays(1, &_layout);
  glBindVertexArray(_layout);
  glGenBuffers(2, _buffers);
  glBindBuffer(GL_ARRAY_BUFFER, _buffers[0]);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size() * sizeof(Vertex)), vertices.data(), GL_STATIC_DRAW);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _buffers[1]);
  // Reserves room for the whole mesh without filling it. An order handed to Use mustn't have more
  // corners than this.
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(corners * sizeof(int)), nullptr, GL_STATIC_DRAW);
  for (GLuint i = 0; i < 2; ++i) {
    glEnableVertexAttribArray(i);
    glVertexAttribPointer(i, 3, GL_FLOAT, GL_FALSE, sizeof(Vertex), reinterpret_cast<const void*>(i * sizeof(Vector3)));
  }
  Use(Sort(*Kept, Kept->SubMeshes, {}, {}));
  // Until shadows have been worked out, the whole mesh counts as shaded, whatever Sort found.
  PutInShade(true);
}

WorldModel::~WorldModel() {
  glDeleteVertexArrays(1, &_layout);
  glDeleteBuffers(2, _buffers);
}

void WorldModel::Use(Order order) {
  for (int& corner : order.Corners) corner = _vertices[std::size_t(corner)];
  // The index buffer belongs to the bound layout, so without this line the upload would go to
  // another mesh.
  glBindVertexArray(_layout);
  glBufferSubData(GL_ELEMENT_ARRAY_BUFFER, 0, GLsizeiptr(order.Corners.size() * sizeof(int)), order.Corners.data());
  _parts = std::move(order.Parts);
}

void WorldModel::PutInShade(bool inShade) {
  for (auto& [pieces, sunny] : _parts) sunny = inShade ? 0 : pieces.size();
}

bool WorldModel::Has(std::size_t part, bool inShade) const {
  const auto& [pieces, sunny] = _parts[part];
  return inShade ? sunny < pieces.size() : sunny > 0;
}

void WorldModel::drawCorners(int first, int end) const {
  // The culling Draw relies on this: its first call and a part out of sight both give an empty
  // range.
  if (first >= end) return;
  glBindVertexArray(_layout);
  glDrawElements(GL_TRIANGLES, end - first, GL_UNSIGNED_INT,
                 reinterpret_cast<const void*>(std::size_t(first) * sizeof(int)));
}

void WorldModel::Draw(std::size_t part) const {
  const std::vector<Piece>& pieces = _parts[part].Pieces;
  if (!pieces.empty()) drawCorners(pieces.front().First, pieces.back().First + pieces.back().Count);
}

void WorldModel::Draw(std::size_t part, bool inShade, const Frustum& seen) const {
  // To draw so many corners too many costs less than another call.
  constexpr int few = 90;
  const auto& [pieces, sunny] = _parts[part];
  int first = 0, end = 0;
  for (std::size_t i = inShade ? sunny : 0; i < (inShade ? pieces.size() : sunny); ++i) {
    const Piece& piece = pieces[i];
    if (!seen.Reaches(piece.Around)) continue;
    // With a run ending at 300, a piece starting at 360 joins it and the 60 corners between are
    // drawn too; one at 420 starts a new run. Without the test for 0, shaded pieces near the front
    // would be drawn from corner 0, sunny ones included.
    if (piece.First > end + few || end == 0) {
      drawCorners(first, end);
      first = piece.First;
    }
    end = piece.First + piece.Count;
  }
  drawCorners(first, end);
}
