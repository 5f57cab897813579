#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "engine/assets/Zip.hpp"

// What a patch server hands out for a content folder: bundles, the manifests that list them, and for each patch the
// list of its files.
struct PatchPack {
  // Besides the bundles of ContentPack, content/courses/C02/… becomes the course C02 with a bundle for each scene. It
  // comes with the patches of the tours that are played there. `made` are more files for everybody.
  explicit PatchPack(const std::filesystem::path& content, std::vector<ZipFile> made = {});

  std::vector<ZipFile> Files;
  std::vector<std::string> Problems;  // those of the ContentPack, and courses with holes that have no scene
};
