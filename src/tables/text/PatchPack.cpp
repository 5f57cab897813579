/*
 * Builds the full set of files for a patch server out of a content folder. ContentPack supplies
 * the bundles for everybody, and coursesIn packs the courses that are downloaded apart from them.
 * All of these go into Files, followed by one patch list for each tour, which leads from the tour
 * through its courses to their bundles. On the way the scene of each hole is looked up, and one
 * that is found nowhere is added to Problems.
 */
#include "tables/text/PatchPack.hpp"

#include <algorithm>
#include <map>

#include "engine/assets/AssetBundle.hpp"
#include "engine/host/Files.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Text.hpp"
#include "foundation/bundles/PatchList.hpp"
#include "foundation/config/ProjectSettings.hpp"
#include "tables/lookups/TbCourseEx.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "tables/text/ContentPack.hpp"
#include "tables/text/ContentTable.hpp"
#include "tables/text/TableText.hpp"

namespace fs = std::filesystem;

namespace {

// The scenes of one course folder, and the manifest that lists them.
struct Course {
  std::vector<ZipFile> Bundles;
  ZipFile Manifest;
};

std::map<std::string, Course> coursesIn(const fs::path& folder) {
  std::map<std::string, Course> courses;
  // Content without downloaded courses is allowed; the iterator would throw on a missing folder.
  if (!fs::exists(folder)) return courses;
  for (const auto& scene : fs::recursive_directory_iterator(folder)) {
    if (!scene.is_regular_file()) continue;
    const ZipFile file{scene.path().filename(), ReadFile(scene.path())};
    // The folder that directly holds the file names the course, however deep it lies.
    courses[scene.path().parent_path().filename()].Bundles.push_back(
        {AssetNameOf(file.Name), AssetBundle::Pack(std::span(&file, 1))});
  }
  for (auto& [name, course] : courses) {
    // The iterator's order is unspecified; sorting first gives the manifest a steady order.
    std::ranges::sort(course.Bundles, {}, &ZipFile::Name);
    course.Manifest = BundleManifest::PackFor(course.Bundles, name);
  }
  return courses;
}

}  // namespace

PatchPack::PatchPack(const fs::path& content, std::vector<ZipFile> made) {
  ContentPack everybody(content, true, std::move(made));
  Problems = std::move(everybody.Problems);
  const auto key = G::Util::ConvertEx::ToKey(Host<Norvik::ProjectSettings>().patchListKey);
  const std::span<const ZipFile> all = everybody.Bundles;
  // Copied, not moved: the span above still looks at everybody.Bundles in the next step.
  Files = everybody.Bundles;
  // Relies on ContentPack putting its manifest last: of four bundles, the first three are content
  // and the fourth is the manifest.
  Files.push_back({"Patch.bin", G::Network::MakePatchList(all.first(all.size() - 1), all.last(1), key)});

  const auto courses = coursesIn(content / "courses");
  for (const auto& [name, course] : courses) {
    Files.insert(Files.end(), course.Bundles.begin(), course.Bundles.end());
    Files.push_back(course.Manifest);
  }
  const auto courseRows = ContentTable<golf::TbCourse>(content);
  const auto holes = ContentTable<golf::TbHole>(content);
  for (const auto& [number, hole] : holes) {
    const std::string scene = hole->HoleSceneFileName.OrEmpty();
    // "C02H05" gives "C02". Without an H, find returns npos and the whole name is taken.
    const std::string course = scene.substr(0, scene.find('H'));
    const bool isBuiltIn = fs::exists(content / "resources" / "Scenes" / (scene + ".scene"));
    if (isBuiltIn || fs::exists(content / "courses" / course / (scene + ".scene"))) continue;
    Problems.push_back("tb_Hole.txt: hole " + std::to_string(number) + ": there is no scene \"" + scene + "\"");
  }
  for (const auto& [number, tour] : ContentTable<golf::TbTour>(content)) {
    std::vector<ZipFile> bundles, manifests;
    for (const std::int32_t index : TbTourEx::GetCoursesIndex(*tour)) {
      const Ptr<golf::TbCourse> row = FindRow(courseRows, index);
      // A course number without a row adds nothing here; ContentPack has reported it through
      // CheckKeys.
      for (const std::string& name : row ? TbCourseEx::GetCourseNames(*row, holes) : std::vector<std::string>()) {
        const auto course = courses.find(name);
        if (course == courses.end()) continue;  // built in
        bundles.insert(bundles.end(), course->second.Bundles.begin(), course->second.Bundles.end());
        manifests.push_back(course->second.Manifest);
      }
    }
    Files.push_back({G::Network::TourPatchListName(number), G::Network::MakePatchList(bundles, manifests, key)});
  }
}
