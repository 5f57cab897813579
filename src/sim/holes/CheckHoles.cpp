/*
 * Reads the hole plans out of the scene files, either to hand out the ones without problems or to
 * list what is wrong. Both entry points find the scenes with scenesIn and read them with
 * readScene. CheckHoles then tests the places of each plan that was read without problems, and
 * notes the par of each scene for the comparison with the table, which has to come last.
 */
#include "sim/holes/CheckHoles.hpp"

#include <algorithm>
#include <map>
#include <span>

#include "engine/host/Files.hpp"
#include "sim/holes/HoleGround.hpp"
#include "tables/text/TableText.hpp"

namespace fs = std::filesystem;

namespace {

using Problems = std::vector<HolePlan::Problem>;

// The lines that describe the hole of a scene. None when it has none.
std::span<const Outline> planIn(std::span<const Outline> scene) {
  for (const Outline& line : scene) {
    // Searches in depth and takes the first plan with lines in it; an empty one is passed over.
    // The result points into the outline, which must outlive it.
    const std::span<const Outline> plan = line.Key() == "plan" ? line.Parts : planIn(line.Parts);
    if (!plan.empty()) return plan;
  }
  return {};
}

void checkPlaces(const HolePlan& plan, Problems& problems) {
  const HoleGround ground(plan);
  const auto check = [&](const std::vector<HolePlan::Spot>& spots, const char* rule, auto holds) {
    for (const HolePlan::Spot& spot : spots) {
      // A border is negative inside its surface and positive outside, in metres. A pin with -2.5
      // for the green is 2.5 m from the edge and passes, one with -1.5 doesn't.
      if (!holds(ground.At(spot.X, spot.Z).Borders)) problems.push_back({spot.Line, rule});
    }
  };
  using Ground = HoleGround;
  check(plan.Pins, "pin: must be on the green, 2 m or more from its edge",
        [](const auto& away) { return away[Ground::Green] < -2; });
  check(plan.Tees, "tee: must be in bounds", [](const auto& away) { return away[Ground::HeavyRough] < 0; });
  check(plan.Aims, "aim: must be in bounds, and neither in water nor in sand", [](const auto& away) {
    return away[Ground::HeavyRough] < 0 && away[Ground::Water] > 0 && away[Ground::Bunker] > 0;
  });
}

// Nothing without a hole.
Maybe<HolePlan> readScene(const fs::path& file, Problems& problems) {
  // Kept in a variable because `lines` points into it until HolePlan::Read is done.
  const Outline scene = Outline::Parse(AsText(ReadFile(file)));
  const std::span<const Outline> lines = planIn(scene.Parts);
  return lines.empty() ? Maybe<HolePlan>() : HolePlan::Read(lines, problems);
}

std::vector<fs::path> scenesIn(const fs::path& content) {
  std::vector<fs::path> scenes;
  for (const fs::path& folder : {content / "resources" / "Scenes", content / "courses"}) {
    // Iterating over a folder that doesn't exist would throw.
    if (!fs::exists(folder)) continue;
    for (const auto& file : fs::recursive_directory_iterator(folder)) {
      if (file.path().extension() == ".scene") scenes.push_back(file.path());
    }
  }
  return scenes;
}

// `pars` are 0 for scenes without a plan.
void checkTable(const fs::path& file, const std::map<std::string, int>& pars, TableProblems& problems) {
  if (!fs::exists(file)) return;
  // What the table's reader reports is collected here and dropped.
  TableProblems known;  // to whoever packs the tables
  const TableText holes = ReadTableText(file.stem(), AsText(ReadFile(file)), false, known);
  const std::size_t scenes = holes.ColumnAt("HoleSceneFileName"), par = holes.ColumnAt("Par");
  if (std::max(scenes, par) >= holes.Columns.size()) return;
  for (const TableText::Row& row : holes.Rows) {
    const std::string& name = row[scenes].Text.OrEmpty();
    const auto scene = pars.find(name);
    // A row without a scene name is no problem; it is passed over below.
    if (scene == pars.end() && !name.empty()) {
      problems.Add(holes, row[scenes].Line, "HoleSceneFileName", "there is no scene " + name);
    }
    if (scene == pars.end() || scene->second == 0) continue;
    // Compared as text, so a par of 4 matches "4" but not "04".
    if (std::to_string(scene->second) == row[par].Text.OrEmpty()) continue;
    problems.Add(holes, row[par].Line, "Par", "is " + std::to_string(scene->second) + " in the scene " + scene->first);
  }
}

}  // namespace

std::map<std::string, HolePlan> HolePlans(const fs::path& content) {
  std::map<std::string, HolePlan> plans;
  for (const fs::path& file : scenesIn(content)) {
    Problems wrong;
    // Keyed by file name without folder: of two sound scenes with the same name, the one visited
    // last stays.
    if (Maybe<HolePlan> plan = readScene(file, wrong); plan && wrong.empty()) plans[file.stem()] = std::move(*plan);
  }
  return plans;
}

std::vector<std::string> CheckHoles(const fs::path& content) {
  TableProblems problems;
  std::map<std::string, int> pars;  // by scene
  for (const fs::path& file : scenesIn(content)) {
    Problems wrong;
    const Maybe<HolePlan> plan = readScene(file, wrong);
    // Scenes without a plan are entered too, or checkTable would report them as missing.
    pars[file.stem()] = plan ? plan->Par : 0;
    if (!plan) continue;
    if (wrong.empty()) checkPlaces(*plan, wrong);
    for (const auto& [line, what] : wrong) {
      problems.Lines.push_back(file.filename().string() + ":" + std::to_string(line) + ": " + what);
    }
  }
  // Needs the pars of all scenes, so it can't move into the loop.
  checkTable(content / "bundles" / "Default" / "data_bundle" / "tb_Hole.txt", pars, problems);
  // A member of a local isn't moved on return by itself.
  return std::move(problems.Lines);
}
