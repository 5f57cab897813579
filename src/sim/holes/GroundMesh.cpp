/*
 * Builds the ground of a hole as triangles that are small near the borders of surfaces and large
 * elsewhere, with one mesh for each surface. The constructor lays a coarse grid, refine halves
 * sides until none is too long, and cut divides the triangles along the borders and sorts them
 * into _surfaces. Triangles refer to the shared _corners by number, and _between remembers the
 * corner made on each line, so neighbours use the same one and no gap opens. Normals come last,
 * when the triangles are final.
 */
#include "sim/holes/GroundMesh.hpp"

#include <algorithm>

#include "engine/maths/Math.hpp"

namespace {

// How long the side of a triangle may be on the border of each surface and in its middle. In metres.
struct Detail {
  float OnBorder, Inside;
};
// In the order of HoleGround's borders, since isTooLong uses one index for both.
constexpr std::array<Detail, HoleGround::BorderCount> Details{{
    {2.8f, 14},  // water
    {1.3f, 4},   // tee
    {1.5f, 3},   // green
    {1.5f, 2},   // bunker
    {1.8f, 4},   // fringe
    {4, 9},      // fairway
    {6, 12},     // light rough
    {12, 18},    // heavy rough
}};
// Holds where no border asks for less. The diagonal of a first square is about 45 m, so it is
// always parted.
constexpr float LongestBeyond = 40;
constexpr float FirstSquare = 32;

// One more than there are borders: the last is for ground outside them all. Terrain's table of
// names has a row for each but the empty one.
constexpr const char* Names[] = {"",        "TEE",        "GREEN",       "BUNKER",        "EDGE",
                                 "FAIRWAY", "ROUGH_SEMI", "ROUGH_HEAVY", "OB_ROUGH_HEAVY"};

std::uint64_t lineOf(int a, int b) {
  // Sorted, so that the line from 3 to 7 and the line from 7 to 3 have one key.
  const auto [low, high] = std::minmax(a, b);
  return static_cast<std::uint64_t>(low) << 32 | static_cast<std::uint32_t>(high);
}

}  // namespace

GroundMesh::GroundMesh(const HoleGround& ground) : _ground(ground) {
  const HoleGround::Extent around = ground.Around();
  // Rounded up to cover the whole extent: 100 m take 4 columns and reach 128 m.
  const int columns = Math::CeilToInt((around.Right - around.Left) / FirstSquare);
  const int rows = Math::CeilToInt((around.Front - around.Back) / FirstSquare);
  for (int row = 0; row <= rows; ++row) {
    for (int column = 0; column <= columns; ++column) {
      cornerAt(around.Left + static_cast<float>(column) * FirstSquare,
               around.Back + static_cast<float>(row) * FirstSquare);
    }
  }
  for (int row = 0; row < rows; ++row) {
    for (int column = 0; column < columns; ++column) {
      // Relies on the corners having been added row by row. With 4 columns, row 1 and column 2
      // give 7, and 12 in the next row. Both triangles run round the same way, which makes their
      // normals point up; refine and cut keep that direction.
      const int near = row * (columns + 1) + column, far = near + columns + 1;
      refine({near, far, near + 1});
      refine({near + 1, far, far + 1});
    }
  }
  addNormals();
}

int GroundMesh::cornerAt(float x, float z) {
  const HoleGround::Place place = _ground.At(x, z);
  _corners.push_back({{x, place.Height, z}, {}, place.WaterLevel, place.Borders});
  return static_cast<int>(_corners.size()) - 1;
}

// Decided by the line alone, so that the triangles on both sides agree.
bool GroundMesh::isTooLong(int a, int b) const {
  const Corner &from = _corners[a], &to = _corners[b];
  const Vector3 way = to.Position - from.Position;
  const float length = std::sqrt(way.x * way.x + way.z * way.z);
  float longest = LongestBeyond;
  for (std::size_t i = 0; i < Details.size(); ++i) {
    const float x = from.Borders[i], y = to.Borders[i];
    // Borders are distances, so this is how near the line may come to one.
    const float away = std::max(std::min(std::abs(x), std::abs(y)) - length * 0.5f, 0.0f);
    longest = std::min(longest, Details[i].OnBorder + away * 0.8f);
    if (std::min(x, y) < 0) longest = std::min(longest, Details[i].Inside);
  }
  return length > longest;
}

int GroundMesh::middleOf(int a, int b) {
  const auto [place, isNew] = _between.try_emplace(lineOf(a, b), 0);
  if (isNew) {
    const Vector3 middle = (_corners[a].Position + _corners[b].Position) * 0.5f;
    // Asks the ground again instead of averaging the ends, so halving adds true heights and
    // borders.
    place->second = cornerAt(middle.x, middle.z);
  }
  return place->second;
}

// Parts the longest of the sides that are too long, until none is.
void GroundMesh::refine(Triangle corners) {
  int longest = -1;
  float most = 0;
  for (int i = 0; i < 3; ++i) {
    const int a = corners[i], b = corners[(i + 1) % 3];
    const Vector3 way = _corners[b].Position - _corners[a].Position;
    const float length = way.x * way.x + way.z * way.z;
    // Compares squared lengths, as just their order matters here.
    if (length <= most || !isTooLong(a, b)) continue;
    longest = i;
    most = length;
  }
  if (longest < 0) return cut(corners, 0);
  const int a = corners[longest], b = corners[(longest + 1) % 3], c = corners[(longest + 2) % 3];
  const int middle = middleOf(a, b);
  refine({a, middle, c});
  refine({middle, b, c});
}

int GroundMesh::crossing(int a, int b, int border) {
  // Enters the number that the new corner will get, so no other corner may be added before the
  // push_back below. A line with a middle never comes here: refine has parted it already.
  const auto [place, isNew] = _between.try_emplace(lineOf(a, b), static_cast<int>(_corners.size()));
  if (!isNew) return place->second;
  const Corner &from = _corners[std::min(a, b)], &to = _corners[std::max(a, b)];
  // The ends must lie on opposite sides of the border, else this could divide by 0. Borders of -1
  // and 3 give 0.25.
  const float t = from.Borders[border] / (from.Borders[border] - to.Borders[border]);
  Corner made{Lerp(from.Position, to.Position, t), {}, from.WaterLevel, {}};
  for (std::size_t i = 0; i < made.Borders.size(); ++i) {
    made.Borders[i] = from.Borders[i] + t * (to.Borders[i] - from.Borders[i]);
  }
  // Exactly 0 instead of a rounding rest, because cut adds up the borders to find the side.
  made.Borders[border] = 0;
  // Brings the shore to the water's level, so that land and water meet there.
  if (border == HoleGround::Water) made.Position.y = made.WaterLevel;
  _corners.push_back(made);
  return place->second;
}

// Cuts a triangle along a border, also where another surface covers it: else a neighbour could have corners that this
// one lacks.
void GroundMesh::cut(Triangle corners, int border) {
  if (border == HoleGround::BorderCount) {
    int surface = 0;
    const auto inside = [&](int i) {
      // After the cuts no border runs through the triangle, so the sign of the sum tells its side.
      // The first surface that contains it wins, which makes the order of the borders their
      // precedence.
      return _corners[corners[0]].Borders[i] + _corners[corners[1]].Borders[i] + _corners[corners[2]].Borders[i] < 0;
    };
    while (surface < HoleGround::BorderCount && !inside(surface)) ++surface;
    _surfaces[surface].push_back(corners);
    return;
  }
  // Turned until the first corner is alone on its side of the border.
  const auto side = [&](int i) {
    const float away = _corners[corners[i]].Borders[border];
    return away < 0 ? -1 : away > 0 ? 1 : 0;
  };
  for (int turn = 0; turn < 3; ++turn) {
    const int a = corners[0], b = corners[1], c = corners[2];
    if (side(0) * side(1) < 0 && side(0) * side(2) < 0) {
      // One corner is cut off, and the four-sided rest becomes two triangles. With borders -1, 2
      // and 3 the cuts lie a third and a quarter of the way from the first corner.
      const int ab = crossing(a, b, border), ac = crossing(a, c, border);
      cut({a, ab, ac}, border + 1);
      cut({ab, b, c}, border + 1);
      return cut({ab, c, ac}, border + 1);
    }
    // The border runs through a corner and the opposite side, so two triangles are enough.
    if (side(0) == 0 && side(1) * side(2) < 0) {
      const int bc = crossing(b, c, border);
      cut({a, b, bc}, border + 1);
      return cut({a, bc, c}, border + 1);
    }
    corners = {b, c, a};
  }
  cut(corners, border + 1);
}

void GroundMesh::addNormals() {
  for (const auto& triangles : _surfaces) {
    for (const auto& [a, b, c] : triangles) {
      const Vector3 from = _corners[a].Position;
      const Vector3 normal = Cross(_corners[b].Position - from, _corners[c].Position - from);  // as long as it is large
      // Corners are shared across surfaces, so the shading runs on smoothly from one mesh to the
      // next.
      for (const int corner : {a, b, c}) _corners[corner].Normal += normal;
    }
  }
  for (Corner& corner : _corners) corner.Normal = corner.Normal.Normalized();
}

Ptr<Mesh> GroundMesh::meshOf(int surface, std::string name, bool atWaterLevel) const {
  if (_surfaces[surface].empty()) return nullptr;
  auto mesh = Ptr<Mesh>::Make();
  mesh->Name = std::move(name);
  std::vector<int>& triangles = mesh->SubMeshes.emplace_back();
  // Translates shared corner numbers into the mesh's own, -1 meaning not used yet. Corners 40, 7,
  // 40 become vertices 0, 1, 0, so the mesh holds just the corners it needs.
  std::vector<int> numbers(_corners.size(), -1);
  const auto numberOf = [&](int index) {
    if (numbers[index] >= 0) return numbers[index];
    const Corner& corner = _corners[index];
    const Vector3 place = corner.Position;
    mesh->Vertices.push_back(atWaterLevel ? Vector3{place.x, corner.WaterLevel, place.z} : place);
    mesh->Normals.push_back(atWaterLevel ? Vector3::Up() : corner.Normal);
    return numbers[index] = static_cast<int>(mesh->Vertices.size()) - 1;
  };
  for (const Triangle& triangle : _surfaces[surface]) {
    for (const int corner : triangle) triangles.push_back(numberOf(corner));
  }
  return mesh;
}

std::vector<Ptr<Mesh>> GroundMesh::Surfaces() const {
  std::vector<Ptr<Mesh>> meshes;
  // Starts behind water, and passes over surfaces without triangles, for which meshOf returns
  // null.
  for (int surface = HoleGround::Tee; surface <= HoleGround::BorderCount; ++surface) {
    if (Ptr<Mesh> mesh = meshOf(surface, Names[surface])) meshes.push_back(std::move(mesh));
  }
  return meshes;
}
