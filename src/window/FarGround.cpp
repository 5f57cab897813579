#include "window/FarGround.hpp"

#include <algorithm>
#include <cmath>
#include <map>
#include <numeric>
#include <tuple>

namespace {

// Twice the area of a triangle on the map; above 0 if the corners run clockwise.
float areaOf(Vector3 a, Vector3 b, Vector3 c) { return (b.z - a.z) * (c.x - a.x) - (b.x - a.x) * (c.z - a.z); }

// Leaves out corners of the ground, one after the other, as long as the difference stays below a limit.
class Thinning {
 public:
  struct Corner {
    Vector3 Place, Normal;
    float Moved = 0;             // how far a border next to it has moved so far
    std::vector<int> Triangles;  // the triangles that have this corner
  };
  struct Triangle {
    std::array<int, 3> Corners;
    std::size_t Surface;
    // They are kept so that later merges are measured against the original ground, not against
    // ground that was already thinned.
    std::vector<int> Lost;  // corners that were left out and lay on this triangle
  };

  std::vector<Corner> Corners;
  std::vector<Triangle> Triangles;
  std::vector<int> StandsFor;  // for each corner the one that is drawn in its place

  void Thin(float error) {
    // One merge changes the triangles around it and may allow or forbid others, so the rounds go
    // on until one leaves out nothing.
    for (bool isDone = false; !isDone;) {
      isDone = true;
      for (int corner = 0; corner < int(Corners.size()); ++corner) {
        if (StandsFor[std::size_t(corner)] == corner && leaveOut(corner, error)) isDone = false;
      }
    }
    for (int& corner : StandsFor) {
      while (StandsFor[std::size_t(corner)] != corner) corner = StandsFor[std::size_t(corner)];
    }
  }

 private:
  Corner& at(int corner) { return Corners[std::size_t(corner)]; }
  Triangle& triangle(int number) { return Triangles[std::size_t(number)]; }

  // Finds the lines from a corner, each with the triangles on its two sides; false at the edge of the ground.
  bool look(int corner) {
    _around.clear();
    for (const int number : at(corner).Triangles) {
      const Triangle& one = triangle(number);
      const auto here = std::size_t(std::ranges::find(one.Corners, corner) - one.Corners.begin());
      _around.push_back({one.Corners[(here + 1) % 3], one.Corners[(here + 2) % 3], one.Surface});
    }
    // Puts the sides in order, so that each begins where the one before it ends. If no side fits,
    // the triangles don't close around the corner.
    for (std::size_t i = 0; i + 1 < _around.size(); ++i) {
      const auto next = std::find_if(_around.begin() + std::ptrdiff_t(i) + 1, _around.end(),
                                     [&](const Side& side) { return side.From == _around[i].To; });
      if (next == _around.end()) return false;
      std::swap(_around[i + 1], *next);
    }
    // The size is tested first, as `back` and `front` need a side to look at.
    return _around.size() > 2 && _around.back().To == _around.front().From;
  }

  // An inner corner may merge into any neighbour, the nearest first. One on a border between two
  // surfaces may only move along that border, and one where more borders meet stays.
  bool leaveOut(int corner, float error) {
    if (!look(corner)) return false;
    std::vector<int> ends;  // far ends of the borders that meet at the corner
    for (std::size_t i = 0; i < _around.size(); ++i) {
      if (_around[i].Surface != _around[(i + 1) % _around.size()].Surface) ends.push_back(_around[i].To);
    }
    if (ends.empty()) {
      std::vector<int> others;
      for (const Side& side : _around) others.push_back(side.From);
      const Vector3 place = at(corner).Place;
      std::ranges::sort(others, {}, [&](int other) { return Distance(at(other).Place, place); });
      return std::ranges::any_of(others, [&](int other) { return moveTo(corner, other, error); });
    }
    if (ends.size() != 2) return false;
    const Vector3 place = at(corner).Place, from = at(ends[0]).Place, way = at(ends[1]).Place - from;
    // The place along the straight line between both ends: 0 at the first, 1 at the second. The
    // lower limit avoids a division by zero.
    const float t = Dot(place - from, way) / std::max(Dot(way, way), 1e-6f);
    // Shifts of a border add up: after 0.02 m, another 0.02 m makes 0.04 m, too much for the error
    // 0.03 but not for 0.08.
    const float moved = at(corner).Moved + Distance(place, from + way * t);
    if (moved > error || t < 0 || t > 1) return false;
    if (!moveTo(corner, ends[0], error) && !moveTo(corner, ends[1], error)) return false;
    // Both ends inherit the shift, so that leaving out one of them next can't start again from 0.
    for (const int end : ends) at(end).Moved = std::max(at(end).Moved, moved);
    return true;
  }

  // Merges a corner into a neighbour: triangles that have both vanish, the others get the
  // neighbour instead. All tests come before the first change, so after false everything is as it
  // was.
  bool moveTo(int corner, int other, float error) {
    // The longest side of a new triangle in metres: 16.5 for the error 0.03, and 42 for 0.2.
    const float longest = 12 + 150 * error;
    std::vector<int> changed, lost{corner};
    for (const int number : at(corner).Triangles) {
      const Triangle& one = triangle(number);
      lost.insert(lost.end(), one.Lost.begin(), one.Lost.end());
      if (std::ranges::find(one.Corners, other) == one.Corners.end()) changed.push_back(number);
    }
    std::vector<std::array<int, 3>> made;
    for (const int number : changed) {
      std::array<int, 3> corners = triangle(number).Corners;
      std::ranges::replace(corners, corner, other);
      const auto [a, b, c] = corners;
      const float across = std::max(
          {Distance(at(a).Place, at(b).Place), Distance(at(b).Place, at(c).Place), Distance(at(c).Place, at(a).Place)});
      // Twice the area divided by the longest side is the height above it, so on level ground
      // triangles lower than 0.05 m are refused. Those turned over have an area below 0 and fail
      // too.
      if (across > longest || areaOf(at(a).Place, at(b).Place, at(c).Place) < 0.05f * across) return false;
      made.push_back(corners);
    }
    // Two triangles with the same corners would be a fold.
    for (const int number : at(other).Triangles) {
      if (std::ranges::any_of(
              made, [&](const auto& one) { return std::ranges::is_permutation(one, triangle(number).Corners); })) {
        return false;
      }
    }
    // For each lost point the index of its new triangle in `made`, which has the same order as
    // `changed`.
    std::vector<std::size_t> owners;
    for (const int one : lost) {
      const auto owner = std::ranges::find_if(made, [&](const auto& corners) { return lies(one, corners); });
      if (owner == made.end()) {
        owners.push_back(made.size());  // none: the point lies beside a border that has moved
        continue;
      }
      if (!isLike(one, *owner, error)) return false;
      owners.push_back(std::size_t(owner - made.begin()));
    }
    // The corner's own list is being walked here, so only the lists of the other corners are
    // changed; its own is cleared at the end.
    for (const int number : at(corner).Triangles) {
      if (std::ranges::find(changed, number) != changed.end()) continue;
      for (const int end : triangle(number).Corners) {
        if (end != corner) std::erase(at(end).Triangles, number);
      }
      // The entry stays, as removing it would shift the numbers of all later triangles.
      triangle(number).Corners = {-1, -1, -1};
    }
    for (std::size_t i = 0; i < changed.size(); ++i) {
      triangle(changed[i]).Corners = made[i];
      triangle(changed[i]).Lost.clear();
      at(other).Triangles.push_back(changed[i]);
    }
    for (std::size_t i = 0; i < lost.size(); ++i) {
      if (owners[i] < made.size()) triangle(changed[owners[i]]).Lost.push_back(lost[i]);
    }
    at(corner).Triangles.clear();
    StandsFor[std::size_t(corner)] = other;
    return true;
  }

  // How much each corner counts at a point on the map. Halfway between the first two it is 0.5,
  // 0.5 and 0; outside the triangle at least one share is negative.
  std::array<float, 3> sharesOf(int point, const std::array<int, 3>& corners) {
    const Vector3 p = at(point).Place, a = at(corners[0]).Place, b = at(corners[1]).Place, c = at(corners[2]).Place;
    const float all = areaOf(a, b, c);
    return {areaOf(p, b, c) / all, areaOf(a, p, c) / all, areaOf(a, b, p) / all};
  }
  bool lies(int point, const std::array<int, 3>& corners) {
    // A little below 0 is allowed, so that rounding doesn't lose points on a side.
    return std::ranges::min(sharesOf(point, corners)) >= -0.001f;
  }
  // Whether a point differs little from the triangle that replaces it, in height and in light.
  bool isLike(int point, const std::array<int, 3>& corners, float error) {
    const auto shares = sharesOf(point, corners);
    Vector3 place, normal;
    for (std::size_t i = 0; i < 3; ++i) {
      place += at(corners[i]).Place * shares[i];
      normal += at(corners[i]).Normal * shares[i];
    }
    // The light may differ by 0.021 at the error 0.03 and by 0.055 at 0.2.
    return std::abs(place.y - at(point).Place.y) <= error &&
           Distance(normal, at(point).Normal) <= 0.015f + 0.2f * error;
  }

  // The side of a triangle that lies opposite the corner in question.
  struct Side {
    int From, To;
    std::size_t Surface;
  };
  std::vector<Side> _around;
};

}  // namespace

FarGround::FarGround(std::vector<Ptr<const Mesh>> surfaces) : _surfaces(std::move(surfaces)) {
  Thinning all;
  std::map<std::tuple<float, float, float>, int> known;
  for (const Ptr<const Mesh>& mesh : _surfaces) {
    Links& surface = _links.emplace_back();
    for (std::size_t i = 0; i < mesh->Vertices.size(); ++i) {
      const Vector3 place = mesh->Vertices[i];
      // Only exactly equal places become one corner. Its normal comes from the first vertex found
      // there, even if another surface has a different one.
      const auto [corner, isNew] = known.try_emplace({place.x, place.y, place.z}, int(_corners.size()));
      if (isNew) {
        _corners.push_back(place);
        all.Corners.push_back({place, i < mesh->Normals.size() ? mesh->Normals[i] : Vector3::Up(), 0, {}});
      }
      surface.Corners.push_back(corner->second);
    }
    for (const std::vector<int>& part : mesh->SubMeshes) {
      for (std::size_t i = 0; i + 2 < part.size(); i += 3) {
        std::array<int, 3> corners;
        for (std::size_t j = 0; j < 3; ++j) {
          corners[j] = surface.Corners[std::size_t(part[i + j])];
          all.Corners[std::size_t(corners[j])].Triangles.push_back(int(all.Triangles.size()));
        }
        // Surfaces count from 1 here, as the links were added already; the numbers are only
        // compared with each other.
        all.Triangles.push_back({corners, _links.size(), {}});
      }
    }
  }
  for (Links& surface : _links) {
    // This has to wait until all surfaces are read, as only then the number of corners is known.
    // If several vertices share a corner, the last one is used.
    surface.Vertices.assign(_corners.size(), -1);
    for (std::size_t i = 0; i < surface.Corners.size(); ++i) {
      surface.Vertices[std::size_t(surface.Corners[i])] = int(i);
    }
  }
  all.StandsFor.resize(_corners.size());
  std::iota(all.StandsFor.begin(), all.StandsFor.end(), 0);
  // Each step goes on from the ground of the one before, so the errors must grow. What is left out
  // once stays out.
  for (std::size_t step = 0; step < Errors.size(); ++step) {
    all.Thin(Errors[step]);
    _steps[step] = all.StandsFor;
  }
}

std::vector<int> FarGround::Seen(const Ptr<const Mesh>& mesh, Vector3 eye, float pixels) const {
  // The mesh must be one of the surfaces, as `Has` tells; otherwise the index lies behind the last
  // link.
  const Links& surface = _links[std::size_t(std::ranges::find(_surfaces, mesh) - _surfaces.begin())];
  std::vector<int> drawn(surface.Corners.size());
  for (std::size_t i = 0; i < drawn.size(); ++i) {
    int corner = surface.Corners[i];
    const float away = Distance(_corners[std::size_t(corner)], eye);
    std::size_t step = 0;
    while (step < Errors.size() && Errors[step] * pixels < away) ++step;
    // Takes the coarsest step whose error looks smaller than a pixel. With 1000 pixels the limits
    // are 30, 80 and 200 m: at 50 m step is 1, which means the first table. Step 0 keeps the
    // corner.
    if (step > 0) corner = _steps[step - 1][std::size_t(corner)];
    drawn[i] = surface.Vertices[std::size_t(corner)];
  }
  std::vector<int> triangles;
  for (const std::vector<int>& part : mesh->SubMeshes) {
    for (std::size_t i = 0; i + 2 < part.size(); i += 3) {
      const int a = drawn[std::size_t(part[i])], b = drawn[std::size_t(part[i + 1])],
                c = drawn[std::size_t(part[i + 2])];
      // Triangles with two corners in the same place have no area left. The others keep their
      // order of corners and use the mesh's own vertex numbers.
      if (a != b && b != c && c != a) triangles.insert(triangles.end(), {a, b, c});
    }
  }
  return triangles;
}
