#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "engine/assets/Zip.hpp"

// The text files of a content folder as the asset bundles that the client reads.
struct ContentPack {
  // Takes in content/bundles/…, where a file has the path of its asset. Tables and texts become what the client reads;
  // everything else is taken as it is. With `isWhole` the game is to be played with it, so nothing may be missing.
  // `made` are files that nobody wrote; each becomes a bundle of its own.
  explicit ContentPack(const std::filesystem::path& content, bool isWhole = true, std::vector<ZipFile> made = {});

  // The bundles by name, among them "default", which lists the others.
  std::vector<ZipFile> Bundles;
  // What is wrong with the content, with file, line and column. Such values are left out.
  std::vector<std::string> Problems;
};
