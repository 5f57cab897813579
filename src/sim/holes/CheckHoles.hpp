#pragma once

#include <filesystem>
#include <string>
#include <vector>

// What is wrong with the holes of a content folder, with file and line: words of a scene that can't be read, places
// where nobody could play, and rows of tb_Hole with another par than the scene.
std::vector<std::string> CheckHoles(const std::filesystem::path& content);
