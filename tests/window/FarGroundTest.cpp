#include <gtest/gtest.h>

#include <cmath>
#include <map>

#include "window/FarGround.hpp"

namespace {

constexpr int Side = 40;        // the ground has so many squares of 5 m on each side
constexpr float Pixels = 5000;  // with this value corners are left out from 150 m on

// A corner of ground that is hardly uneven. A border that is hardly bent divides it.
Vector3 cornerAt(int column, int row) {
  const auto x = float(column), z = float(row);
  return {x * 5 + 0.02f * std::sin(z), 0.02f * std::sin(x + z), z * 5};
}

Ptr<const Mesh> strip(int left, int right) {
  auto mesh = Ptr<Mesh>::Make();
  std::vector<int>& triangles = mesh->SubMeshes.emplace_back();
  const int across = right - left + 1;
  for (int row = 0; row <= Side; ++row) {
    for (int column = left; column <= right; ++column) {
      const int here = int(mesh->Vertices.size());
      mesh->Vertices.push_back(cornerAt(column, row));
      mesh->Normals.push_back(Vector3::Up());
      if (row == Side || column == right) continue;
      triangles.insert(triangles.end(), {here, here + across, here + 1, here + 1, here + across, here + across + 1});
    }
  }
  return mesh;
}

}  // namespace

TEST(FarGround, HasFewCornersInTheDistanceAndNoGaps) {
  const std::vector<Ptr<const Mesh>> surfaces{strip(0, 15), strip(15, Side)};
  const FarGround ground(surfaces);
  const auto countFrom = [&](Vector3 eye) {
    std::size_t count = 0;
    // For each line between two corners: how often triangles pass it in one direction more than in the other.
    std::map<std::pair<std::pair<float, float>, std::pair<float, float>>, int> open;
    for (const Ptr<const Mesh>& surface : surfaces) {
      const std::vector<int> corners = ground.Seen(surface, eye, Pixels);
      count += corners.size() / 3;
      for (std::size_t i = 0; i < corners.size(); ++i) {
        const Vector3 a = surface->Vertices.at(std::size_t(corners[i]));
        const Vector3 b = surface->Vertices.at(std::size_t(corners[i % 3 == 2 ? i - 2 : i + 1]));
        ++open[{{a.x, a.z}, {b.x, b.z}}];
        --open[{{b.x, b.z}, {a.x, a.z}}];
      }
    }
    const auto lines = std::ranges::count_if(open, [](const auto& line) { return line.second > 0; });
    EXPECT_EQ(lines, 4 * Side) << "only around all of it";
    return count;
  };
  constexpr std::size_t all = 2 * Side * Side;
  EXPECT_EQ(countFrom({100, 5, 100}), all) << "from its middle";
  const std::size_t beside = countFrom({100, 5, -20}), away = countFrom({100, 5, -1900});
  EXPECT_LT(away, all / 4);
  EXPECT_LT(beside, all);
  EXPECT_GT(beside, away) << "fine here and coarse there";
}
