#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "sim/holes/HolePlan.hpp"

// The sound plans of a content folder by their scenes.
std::map<std::string, HolePlan> HolePlans(const std::filesystem::path& content);

// What is wrong with the holes of a content folder, with file and line: words of a scene that can't be read, places
// where nobody could play, and rows of tb_Hole with another par than the scene.
std::vector<std::string> CheckHoles(const std::filesystem::path& content);
