/*
 * Turns the lines that describe a hole into a HolePlan, by way of a table of words. Read gives
 * each line to take, which looks up its first piece, checks the numbers after it and only then
 * lets the word's function write to the plan. So a bad line changes nothing and costs one Problem.
 * What the hole as a whole must have is checked after the last line.
 */
#include "sim/holes/HolePlan.hpp"

#include <algorithm>
#include <cmath>

#include "engine/text/ParseText.hpp"

namespace {

using Numbers = std::span<const float>;

struct Word {
  std::string_view Name;
  std::size_t Numbers;  // how many stand before the circles
  bool HasCircles;
  // The field Numbers hides the type of that name in here, so the type needs its leading colons.
  void (*Take)(HolePlan& plan, ::Numbers numbers, int line);
};

template <std::vector<HolePlan::Spot> HolePlan::*List>
void takeSpot(HolePlan& plan, Numbers n, int line) {
  (plan.*List).push_back({n[0], n[1], line});
}

template <std::vector<HolePlan::Area> HolePlan::*List, bool HasAmount = true>
void takeArea(HolePlan& plan, Numbers n, int) {
  // Each line adds an area of its own. HasAmount is also the index of the first circle: "bunker 2
  // 10 200 6" has Amount 2 and its circle starts at 1, while that of a green starts at 0.
  HolePlan::Area& area = (plan.*List).emplace_back();
  if (HasAmount) area.Amount = n[0];
  for (std::size_t i = HasAmount; i + 2 < n.size(); i += 3) area.Circles.push_back({n[i], n[i + 1], n[i + 2]});
}

template <float HolePlan::*Member>
void takeNumber(HolePlan& plan, Numbers n, int) {
  plan.*Member = n[0];
}

constexpr Word words[] = {
    {"par", 1, false, [](HolePlan& plan, Numbers n, int) { plan.Par = static_cast<int>(n[0]); }},
    {"tee", 2, false, takeSpot<&HolePlan::Tees>},
    {"pin", 2, false, takeSpot<&HolePlan::Pins>},
    {"aim", 2, false, takeSpot<&HolePlan::Aims>},
    {"way", 4, false,
     [](HolePlan& plan, Numbers n, int) {
       plan.Way.push_back({n[0], n[1], n[2], n[3]});
     }},
    {"green", 0, true, takeArea<&HolePlan::Greens, false>},
    {"slope", 2, false, [](HolePlan& plan, Numbers n, int) { plan.Slope = n[0], plan.SlopeTo = n[1]; }},
    {"bunker", 1, true, takeArea<&HolePlan::Bunkers>},
    {"water", 0, true, takeArea<&HolePlan::Waters, false>},
    {"hill", 1, true, takeArea<&HolePlan::Hills>},
    {"pines", 1, true, takeArea<&HolePlan::Pines>},
    {"oaks", 1, true, takeArea<&HolePlan::Oaks>},
    {"forest", 2, false, [](HolePlan& plan, Numbers n, int) { plan.PineForest = n[0], plan.OakForest = n[1]; }},
    {"bounds", 1, false, takeNumber<&HolePlan::Bounds>},
    {"sides", 1, false, takeNumber<&HolePlan::Sides>},
    {"waves", 1, false, takeNumber<&HolePlan::Waves>},
};

// The blank-separated pieces of a line.
std::vector<std::string_view> split(std::string_view text) {
  std::vector<std::string_view> pieces;
  // Trimming on each turn skips runs of blanks, so no piece is empty. The pieces point into the
  // text and last no longer than it.
  for (text = Trim(text); !text.empty(); text = Trim(text)) {
    const std::size_t end = std::min(text.find_first_of(" \t"), text.size());
    pieces.push_back(text.substr(0, end));
    text.remove_prefix(end);
  }
  return pieces;
}

// What is wrong with the line; empty when it was taken.
std::string take(HolePlan& plan, const Outline& line) {
  const std::vector<std::string_view> pieces = split(line.Text);
  const std::string name(pieces.empty() ? "" : pieces.front());
  const auto word = std::ranges::find(words, name, &Word::Name);
  if (word == std::end(words)) return name + ": there is no such word";

  std::vector<float> numbers;
  for (const std::string_view piece : std::span(pieces).subspan(1)) {
    const Maybe<float> number = TryParseNumber<float>(piece);
    constexpr float most = 2000;  // larger than any hole
    // Put this way round so that a NaN fails too.
    if (!number || !(std::abs(*number) <= most))
      return name + ": \"" + std::string(piece) + "\" is no number that fits here";
    numbers.push_back(*number);
  }
  if (!word->HasCircles && numbers.size() != word->Numbers) {
    return name + ": needs " + std::to_string(word->Numbers) + " numbers";
  }
  // The minimum keeps the unsigned difference from wrapping when there are too few numbers.
  // "bunker 2 10 200 6" leaves 4 - 1 = 3, one circle.
  const std::size_t rest = numbers.size() - std::min(word->Numbers, numbers.size());
  if (word->HasCircles && (rest == 0 || rest % 3 != 0)) return name + ": each circle needs x, z and a radius";
  for (std::size_t i = word->Numbers + 2; word->HasCircles && i < numbers.size(); i += 3) {
    if (!(numbers[i] > 0)) return name + ": a radius must be above 0";
  }
  // The functions in the table index the numbers without a check of their own and rely on the
  // counts tested above.
  word->Take(plan, numbers, line.Line);
  return {};
}

}  // namespace

HolePlan HolePlan::Read(std::span<const Outline> lines, std::vector<Problem>& problems) {
  HolePlan plan;
  for (const Outline& line : lines) {
    std::string problem = take(plan, line);
    if (!problem.empty()) problems.push_back({line.Line, std::move(problem)});
  }
  const int last = lines.empty() ? 0 : lines.back().Line;
  const auto need = [&](bool there, const char* what) {
    if (!there) problems.push_back({last, std::string("the hole has no ") + what});
  };
  // Par is cut to a whole number, so "par 4.9" counts as 4; without a par line it stays 0 and
  // fails.
  need(plan.Par >= 3 && plan.Par <= 5, "par of 3, 4 or 5");
  need(!plan.Tees.empty(), "tee");
  need(!plan.Greens.empty(), "green");
  need(!plan.Pins.empty(), "pin");
  need(plan.Way.size() >= 2, "way of two points or more");
  need(plan.Bounds >= 20, "20 m or more from its way to out of bounds");
  return plan;
}
