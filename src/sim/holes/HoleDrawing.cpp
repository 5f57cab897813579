/*
 * Writes a hole seen from above as lines of text, which describe boxes with round corners and a
 * few spots. DrawHole first gathers a Frame around way, tees and greens, and Drawing derives from
 * it the one scale and centre that map metres to the picture. Shapes are then added from the
 * lowest layer to the topmost, since their order in the text is the order of drawing. DrawHoles
 * does this for the holes in the table that have both a plan and a picture name.
 */
#include "sim/holes/HoleDrawing.hpp"

#include <algorithm>
#include <cmath>

#include "engine/maths/Math.hpp"
#include "engine/maths/Vector.hpp"
#include "engine/text/Text.hpp"
#include "sim/holes/CheckHoles.hpp"
#include "sim/holes/HoleGround.hpp"
#include "tables/rows/Tours.hpp"
#include "tables/text/ContentTable.hpp"

namespace {

constexpr float Width = 200, Height = 320, Margin = 16;
// Comes to 2, so a box 7 wide is written as 3.5.
constexpr float Unit = Width / 100;  // boxes are measured in hundredths of the smaller side

constexpr const char* Rough = "#5E9F4C";
constexpr const char* LightRough = "#78B85A";
constexpr const char* Fairway = "#9AD26B";
constexpr const char* Fringe = "#A9DC78";
constexpr const char* Green = "#C8F08A";
constexpr const char* Sand = "#F3DFA2";
constexpr const char* Shore = "#8FD0EA";
constexpr const char* Water = "#4FA9DC";
constexpr const char* Pine = "#2F7440";
constexpr const char* Oak = "#4A8F3C";

struct Frame {
  // Starts inside out, so the first point added sets all four sides.
  float Left = 1e9f, Right = -1e9f, Back = 1e9f, Front = -1e9f;

  void Add(float x, float z, float around) {
    Left = std::min(Left, x - around);
    Right = std::max(Right, x + around);
    Back = std::min(Back, z - around);
    Front = std::max(Front, z + around);
  }
};

class Drawing {
 public:
  // The tighter direction sets the scale for both, so nothing is distorted. A frame 60 by 360
  // would allow 168 / 60 = 2.8 across but 288 / 360 = 0.8 along, and gets 0.8.
  explicit Drawing(const Frame& frame)
      : _middle{(frame.Left + frame.Right) / 2, (frame.Back + frame.Front) / 2},
        _scale(std::min((Width - 2 * Margin) / (frame.Right - frame.Left),
                        (Height - 2 * Margin) / (frame.Front - frame.Back))) {
    _text = FormatText("picture {0} {1}\n", Width, Height);
    box({}, {0, Height}, 0, 0, Rough);
  }

  void Spot(float x, float z) {
    const Vector2 place = at(x, z);
    // Spots are fractions of the picture, unlike boxes, which are measured from its middle: the
    // middle itself is 0.5 0.5.
    _text += FormatText("spot {0:F3} {1:F3}\n", place.x / Width + 0.5f, place.y / Height + 0.5f);
  }
  void Disc(float x, float z, float radius, const char* color) {
    // A disc is a box whose corners are rounded by half its width. Tiny ones are kept at least 2
    // wide, so they don't vanish.
    const float wide = 2 * std::max(radius * _scale, 1.0f);
    box(at(x, z), {wide, wide}, 0, wide / 2, color);
  }
  void Discs(const std::vector<HolePlan::Area>& areas, float more, const char* color) {
    for (const HolePlan::Area& area : areas) {
      for (const HolePlan::Circle& circle : area.Circles) Disc(circle.X, circle.Z, circle.Radius + more, color);
    }
  }
  // A strip with round ends.
  void Strip(const HolePlan::Bend& from, const HolePlan::Bend& to, float wide, const char* color) {
    const Vector2 a = at(from.X, from.Z), b = at(to.X, to.Z), way = b - a;
    wide *= _scale;
    // Longer than the way by one width, so the round ends are centred on the two points and strips
    // in a row join without a notch. Points 10 apart with a width of 4 give a box 4 by 14 at scale
    // 1.
    box((a + b) * 0.5f, {wide, way.Magnitude() + wide}, Math::Atan2(way.x, way.y) / Math::ToRadians, wide / 2, color);
  }
  // Tees and flags have a fixed size in the picture, whatever the scale, so they stay legible on a
  // long hole.
  void Tee(float x, float z) { box(at(x, z), {7, 7}, 0, 1.5f, Green); }
  void Flag(float x, float z) {
    const Vector2 cup = at(x, z);
    box(cup + Vector2{0, 9}, {2, 20}, 0, 1, "#FFFFFF");
    box(cup + Vector2{6, 15}, {12, 8}, 0, 1, "#E0463A");
  }
  // As many as there is room for, always at the same places.
  void Trees(const std::vector<HolePlan::Area>& areas, const char* color) {
    for (const HolePlan::Area& area : areas) {
      for (int tree = 0; tree < std::min(int(area.Amount), 14); ++tree) {
        const HolePlan::Circle& circle = area.Circles[std::size_t(tree) % area.Circles.size()];
        // Fixed steps take the place of chance. The distance runs through seven values, from 0.27
        // to 0.96 of the radius, and the root spaces them for an even spread.
        const float turn = float(tree) * 2.4f, away = circle.Radius * std::sqrt((float(tree % 7) + 0.5f) / 7);
        Disc(circle.X + away * Math::Cos(turn), circle.Z + away * Math::Sin(turn), 4, color);
      }
    }
  }
  // Gives the text away, so this has to be the last call.
  std::string Text() { return std::move(_text); }

 private:
  Vector2 at(float x, float z) const { return (Vector2{x, z} - _middle) * _scale; }
  void box(Vector2 middle, Vector2 size, float turn, float radius, const char* color) {
    _text += FormatText("box {0:F1} {1:F1} {2:F1} {3:F1} {4:F0} {5:F1} {6}\n", middle.x / Unit, middle.y / Unit,
                        size.x / Unit, size.y / Unit, turn, radius / Unit, color);
  }

  Vector2 _middle;
  float _scale;
  std::string _text;
};

}  // namespace

std::string DrawHole(const HolePlan& plan) {
  const std::vector<HolePlan::Bend> way = HoleGround(plan).Way();
  Frame frame;
  // The light rough reaches 7 metres beyond the fairway's edge, so 8 keep it in the frame.
  for (const HolePlan::Bend& bend : way) frame.Add(bend.X, bend.Z, bend.Width / 2 + 8);
  for (const HolePlan::Spot& tee : plan.Tees) frame.Add(tee.X, tee.Z, 6);
  for (const HolePlan::Area& green : plan.Greens) {
    for (const HolePlan::Circle& circle : green.Circles) frame.Add(circle.X, circle.Z, circle.Radius + 8);
  }

  Drawing drawing(frame);
  const auto alongTheWay = [&](float more, const char* color) {
    constexpr float step = 12;
    for (std::size_t from = 0, to = 1; to < way.size(); ++to) {
      const bool isLast = to + 1 == way.size();
      // Points closer than 12 metres are skipped to save boxes: of points 9 apart, every second
      // one is used. The last is taken in any case, or the strip would stop short.
      if (!isLast && std::hypot(way[to].X - way[from].X, way[to].Z - way[from].Z) < step) continue;
      const float wide = (way[from].Width + way[to].Width) / 2;
      // Stretches without fairway are left out. The test leaves out what is added to the width, so
      // light rough and fairway break off at the same points.
      if (wide > 6) drawing.Strip(way[from], way[to], wide + more, color);
      from = to;
    }
  };
  alongTheWay(14, LightRough);
  alongTheWay(0, Fairway);
  // Trees come before water, sand and greens, which therefore stay visible where they overlap.
  drawing.Trees(plan.Oaks, Oak);
  drawing.Trees(plan.Pines, Pine);
  drawing.Discs(plan.Waters, 3, Shore);
  drawing.Discs(plan.Waters, 0, Water);
  drawing.Discs(plan.Greens, 4, Fringe);
  drawing.Discs(plan.Bunkers, 0, Sand);
  drawing.Discs(plan.Greens, 0, Green);
  for (const HolePlan::Spot& tee : plan.Tees) drawing.Tee(tee.X, tee.Z);
  for (const HolePlan::Spot& tee : plan.Tees) drawing.Spot(tee.X, tee.Z);
  if (!plan.Pins.empty()) drawing.Flag(plan.Pins.front().X, plan.Pins.front().Z);
  return drawing.Text();
}

std::vector<ZipFile> DrawHoles(const std::filesystem::path& content) {
  const auto plans = HolePlans(content);
  std::vector<ZipFile> pictures;
  for (const auto& [number, hole] : ContentTable<golf::TbHole>(content)) {
    const auto plan = plans.find(hole->HoleSceneFileName.OrEmpty());
    const std::string name = hole->HolePreviewImageName.OrEmpty();
    // The plan is found by the name of the hole's scene.
    if (plan == plans.end() || name.empty()) continue;
    // The entry is named like an image but holds the text of the drawing.
    pictures.push_back({name + ".png", Bytes(DrawHole(plan->second))});
  }
  return pictures;
}
