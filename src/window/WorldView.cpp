/*
 * Turns a camera and a picture size into a matrix and the measures that go with it, and sorts out
 * boxes that lie outside such a matrix's view.
 */
#include "window/WorldView.hpp"

#include <algorithm>
#include <cmath>

#include "engine/SceneObject.hpp"
#include "engine/maths/Math.hpp"

static Vector2 halfView(const Camera& camera, Vector2 size) {
  // Without a given size, half the picture's height is taken, which makes one metre one pixel.
  const float up = camera.IsOrthographic ? (camera.OrthographicSize > 0 ? camera.OrthographicSize : size.y * 0.5f)
                                         : Math::Tan(camera.FieldOfView * 0.5f * Math::ToRadians);
  return {up * size.x / size.y, up};
}

// Aside and Pixels are worked out from Half, so Half must stay declared before them.
WorldView::WorldView(const Camera& camera, Vector2 size)
    : Eye(camera.Object().Position()),
      Turn(camera.Object().Rotation()),
      Half(halfView(camera, size)),
      Aside{Half.x * camera.Oblique.x, Half.y * camera.Oblique.y},
      Pixels(size.y * 0.5f / Half.y),
      Mask(camera.Mask),
      UsesAllLights(camera.UsesAllLights) {
  const auto make = camera.IsOrthographic ? &Matrix::Parallel : &Matrix::Perspective;
  ToClip = make(Eye, Turn, Half, camera.NearClip, camera.FarClip);
  if (camera.Oblique != Vector2{}) ToClip = Matrix::Aside(camera.Oblique) * ToClip;
  if (camera.DrawsOver) ToClip = Matrix::InFront() * ToClip;
}

float WorldView::DepthOf(float metres) const {
  const Vector3 place = Eye + Turn * Vector3::Forward() * metres;
  const auto& values = ToClip.Values;
  // The fourth row gives w, the divisor for perspective. Places before the near side would fall
  // below 0 and are held there.
  const float shrinks = Dot({values[3], values[7], values[11]}, place) + values[15];
  return std::max((ToClip.At(place).z / shrinks + 1) / 2, 0.0f);
}

Frustum::Frustum(const Matrix& toClip) {
  const auto at = [&](std::size_t row, std::size_t column) { return toClip.Values[column * 4 + row]; };
  constexpr struct {
    std::size_t Row;
    float Sign;
  } sides[] = {{0, 1}, {0, -1}, {1, 1}, {1, -1}, {2, 1}};
  for (std::size_t i = 0; i < _sides.size(); ++i) {
    const auto [row, sign] = sides[i];
    // A point is inside while -w <= x <= w, so w + x and w - x mustn't be negative; likewise for y
    // and the near side.
    const auto sum = [&](std::size_t column) { return at(3, column) + sign * at(row, column); };
    _sides[i] = {{sum(0), sum(1), sum(2)}, sum(3)};
  }
}

bool Frustum::Reaches(const Bounds& box) const {
  return std::ranges::all_of(_sides, [&](const Side& side) {
    const auto& [x, y, z] = side.Inwards;
    // How far the box extends towards the inside. Only a box that is wholly behind one side is
    // dropped, so some unseen ones near the edges pass.
    const float reach = std::abs(x) * box.Extents.x + std::abs(y) * box.Extents.y + std::abs(z) * box.Extents.z;
    return Dot(side.Inwards, box.Center) + side.Away + reach >= 0;
  });
}
