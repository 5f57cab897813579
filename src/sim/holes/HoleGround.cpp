#include "sim/holes/HoleGround.hpp"

#include <algorithm>
#include <limits>

#include "engine/maths/Math.hpp"

namespace {

using Area = HolePlan::Area;
using Bend = HolePlan::Bend;

constexpr float Far = std::numeric_limits<float>::max();
constexpr float TeeSize = 4.5f, FringeWidth = 1.8f, LightRoughWidth = 6;
constexpr float Shore = 7;         // where the ground begins to fall toward water
constexpr float LandBeyond = 260;  // out of bounds: no ball flies farther

// From 0 to 1 with level ends.
float smooth(float t) {
  t = Math::Clamp01(t);
  return t * t * (3 - 2 * t);
}

// The smaller one, rounded where both are about equal.
float blend(float a, float b, float width) {
  const float h = std::max(width - std::abs(a - b), 0.0f) / width;
  return std::min(a, b) - h * h * width * 0.25f;
}

float distance(float x, float z) { return std::sqrt(x * x + z * z); }

// The distance to the border of circles that flow into each other; the border wanders by `uneven` metres.
float borderOf(const Area& area, float x, float z, float uneven) {
  float border = Far;
  for (const HolePlan::Circle& circle : area.Circles) {
    const float toCircle = distance(x - circle.X, z - circle.Z) - circle.Radius;
    border = border == Far ? toCircle : blend(border, toCircle, circle.Radius * 0.8f);
  }
  if (std::abs(border) > 30) return border;
  return border + uneven * (Math::Sin(x * 0.43f + z * 0.21f) + Math::Sin(z * 0.37f - x * 0.26f + 1));
}

float nearest(const std::vector<Area>& areas, float x, float z, float uneven) {
  float border = Far;
  for (const Area& area : areas) border = std::min(border, borderOf(area, x, z, uneven));
  return border;
}

// A square with round corners.
float teeBorder(const HolePlan::Spot& tee, float x, float z) {
  constexpr float round = 1.6f;
  const float right = std::abs(x - tee.X) - TeeSize + round, ahead = std::abs(z - tee.Z) - TeeSize + round;
  return distance(std::max(right, 0.0f), std::max(ahead, 0.0f)) + std::min(std::max(right, ahead), 0.0f) - round;
}

// The value at t between b and c of a curve through all four.
float curve(float a, float b, float c, float d, float t) {
  return b + 0.5f * t * ((c - a) + t * ((2 * a - 5 * b + 4 * c - d) + t * (3 * (b - c) + d - a)));
}

std::vector<Bend> smoothed(const std::vector<Bend>& way) {
  constexpr float step = 9;
  std::vector<Bend> points;
  for (std::size_t i = 0; i + 1 < way.size(); ++i) {
    const Bend &b = way[i], &c = way[i + 1], &a = way[i > 0 ? i - 1 : 0], &d = way[std::min(i + 2, way.size() - 1)];
    const int count = std::max(Math::CeilToInt(distance(c.X - b.X, c.Z - b.Z) / step), 1);
    for (int k = 0; k < count; ++k) {
      const float t = static_cast<float>(k) / static_cast<float>(count), s = smooth(t);
      // The fairway begins and ends at a point that has a width.
      const bool rough = b.Width == 0 || (c.Width == 0 && k > 0);
      points.push_back({curve(a.X, b.X, c.X, d.X, t), curve(a.Z, b.Z, c.Z, d.Z, t),
                        rough ? 0 : b.Width + s * (c.Width - b.Width), b.Height + s * (c.Height - b.Height)});
    }
  }
  if (!way.empty()) points.push_back(way.back());
  return points;
}

}  // namespace

HoleGround::Border HoleGround::Place::Surface() const {
  return static_cast<Border>(std::ranges::find_if(Borders, [](float border) { return border < 0; }) - Borders.begin());
}

HoleGround::HoleGround(const HolePlan& plan) : _plan(plan), _way(smoothed(plan.Way)) {
  for (const Area& water : _plan.Waters) {
    // The water's level is below the lowest point of its shore.
    float level = Far;
    for (const HolePlan::Circle& circle : water.Circles) {
      for (int i = 0; i < 16; ++i) {
        const float turn = static_cast<float>(i) * (Math::Pi / 8), reach = circle.Radius + 4;
        const float x = circle.X + reach * Math::Sin(turn), z = circle.Z + reach * Math::Cos(turn);
        if (borderOf(water, x, z, 0) > 1) level = std::min(level, natural(x, z));
      }
    }
    _waterLevels.push_back((level == Far ? 0 : level) - 0.6f);
  }
  const auto dryHeight = [&](float x, float z) {
    float height = natural(x, z);
    for (std::size_t i = 0; i < _plan.Waters.size(); ++i) {
      if (borderOf(_plan.Waters[i], x, z, 0) < 20) height = std::max(height, _waterLevels[i] + 1.2f);
    }
    return height;
  };
  for (const HolePlan::Spot& tee : _plan.Tees) _teeHeights.push_back(dryHeight(tee.X, tee.Z) + 0.4f);
  for (const Area& green : _plan.Greens) {
    _greenHeights.push_back(dryHeight(green.Circles.front().X, green.Circles.front().Z) + 0.3f);
  }
}

HoleGround::Near HoleGround::near(float x, float z) const {
  Near found{Far, Far, 0};
  float weights = 0;
  for (std::size_t i = 0; i < _way.size(); ++i) {
    const Bend& a = _way[i];
    const Bend& b = _way[std::min(i + 1, _way.size() - 1)];
    const float alongX = b.X - a.X, alongZ = b.Z - a.Z, toX = x - a.X, toZ = z - a.Z;
    const float length = alongX * alongX + alongZ * alongZ;
    const float t = length > 0 ? Math::Clamp01((toX * alongX + toZ * alongZ) / length) : 0;
    const float away = distance(toX - t * alongX, toZ - t * alongZ);
    found.Distance = std::min(found.Distance, away);
    if (a.Width > 0 && b.Width > 0) {
      found.Fairway = std::min(found.Fairway, away - (a.Width + t * (b.Width - a.Width)) * 0.5f);
    }
    // All of the way has a say, near parts most: that leaves no crease on the inside of a bend.
    const float nearness = 1 / (toX * toX + toZ * toZ + 150), weight = nearness * nearness;
    found.Height += weight * a.Height;
    weights += weight;
  }
  if (weights > 0) found.Height /= weights;
  return found;
}

// The height before anybody built greens, tees, bunkers and ponds.
float HoleGround::natural(float x, float z, const Near& way) const {
  const float aside = Math::Clamp01(way.Distance / _plan.Bounds), beyond = (way.Distance - _plan.Bounds) / 130;
  float height = way.Height + _plan.Sides * smooth(aside) + 9 * smooth(beyond);
  const float waves =
      Math::Sin(x * 0.061f + 0.8f) * Math::Sin(z * 0.047f + x * 0.013f) + 0.5f * Math::Sin(z * 0.093f - x * 0.071f + 2);
  height += _plan.Waves * waves * (0.35f + 0.65f * aside);
  for (const Area& hill : _plan.Hills) {
    for (const HolePlan::Circle& circle : hill.Circles) {
      height += hill.Amount * smooth(1 - distance(x - circle.X, z - circle.Z) / circle.Radius);
    }
  }
  return height;
}

void HoleGround::measureBorders(float x, float z, const Near& way, Place& place) const {
  auto& borders = place.Borders;
  borders[Tee] = Far;
  for (const HolePlan::Spot& tee : _plan.Tees) borders[Tee] = std::min(borders[Tee], teeBorder(tee, x, z));
  borders[Green] = nearest(_plan.Greens, x, z, 0.3f);
  // Water and sand keep away from greens and tees: a green in the middle of a lake is an island.
  const auto keepOff = [&](float border, float green, float tee) {
    return std::max({border, green - borders[Green], tee - borders[Tee]});
  };
  borders[Water] = Far;
  for (std::size_t i = 0; i < _plan.Waters.size(); ++i) {
    const float border = borderOf(_plan.Waters[i], x, z, 0.8f);
    if (border >= borders[Water]) continue;
    borders[Water] = border;
    place.WaterLevel = _waterLevels[i];
  }
  borders[Water] = keepOff(borders[Water], Shore + 1, Shore);
  borders[Bunker] = keepOff(nearest(_plan.Bunkers, x, z, 0.35f), FringeWidth + 0.5f, 3);
  borders[Bunker] = std::max(borders[Bunker], 2 - borders[Water]);
  borders[Fringe] = borders[Green] - FringeWidth;
  borders[Fairway] = way.Fairway;
  borders[LightRough] = std::min(way.Fairway - LightRoughWidth, borders[Fringe] - LightRoughWidth);
  borders[HeavyRough] = way.Distance - _plan.Bounds;
}

// The height with greens and tees levelled into the ground around them.
float HoleGround::levelled(float x, float z, float height) const {
  for (std::size_t i = 0; i < _plan.Greens.size(); ++i) {
    const float border = borderOf(_plan.Greens[i], x, z, 0);
    if (border > 14) continue;
    const HolePlan::Circle& middle = _plan.Greens[i].Circles.front();
    const float to = _plan.SlopeTo * Math::ToRadians;
    const float down = (x - middle.X) * Math::Sin(to) + (z - middle.Z) * Math::Cos(to);
    const float ripple = 0.05f * std::min(_plan.Slope, 1.0f) * Math::Sin(x * 0.31f) * Math::Sin(z * 0.27f + 1);
    const float surface = _greenHeights[i] - down * _plan.Slope * 0.01f + ripple;
    height += (surface - height) * (1 - smooth((border - FringeWidth) / 12));
  }
  for (std::size_t i = 0; i < _plan.Tees.size(); ++i) {
    const float border = teeBorder(_plan.Tees[i], x, z);
    if (border < 6) height += (_teeHeights[i] - height) * (1 - smooth((border - 0.5f) / 5));
  }
  return height;
}

// A bunker is a bowl behind a low lip.
float HoleGround::dug(float x, float z, float height, float border) const {
  constexpr float lip = 0.2f, lipWidth = 1.5f, bank = 3;
  if (border > lipWidth) return height;
  if (border > 0) return height + lip * (1 - smooth(border / lipWidth));
  float depth = 0;
  for (const Area& bunker : _plan.Bunkers) {
    if (borderOf(bunker, x, z, 0) < 2) depth = bunker.Amount;
  }
  return height + lip - (depth + lip) * smooth(-border / bank);
}

// The ground falls to the water, ever more steeply, and goes on below it.
float HoleGround::flooded(float height, float border, float level) {
  constexpr float depth = 1.6f, least = 0.5f;  // above the water where the shore begins
  if (border > Shore) return height;
  if (border < 0) return level - depth * smooth(-border / 6);
  const float near = 1 - border / Shore;
  return level + (std::max(height, level + least) - level) * (1 - near * near);
}

HoleGround::Place HoleGround::At(float x, float z) const {
  const Near way = near(x, z);
  Place place;
  measureBorders(x, z, way, place);
  const float built = dug(x, z, levelled(x, z, natural(x, z, way)), place.Borders[Bunker]);
  place.Height = flooded(built, place.Borders[Water], place.WaterLevel);
  return place;
}

HoleGround::Extent HoleGround::Around() const {
  Extent all{Far, -Far, Far, -Far};
  for (const Bend& point : _way) {
    all = {std::min(all.Left, point.X), std::max(all.Right, point.X), std::min(all.Back, point.Z),
           std::max(all.Front, point.Z)};
  }
  const float beyond = _plan.Bounds + LandBeyond;
  return {all.Left - beyond, all.Right + beyond, all.Back - beyond, all.Front + beyond};
}
