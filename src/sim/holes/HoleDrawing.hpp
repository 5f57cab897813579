#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "engine/assets/Zip.hpp"
#include "sim/holes/HolePlan.hpp"

// A hole from above, as the text of a DrawnPicture. Its spots are the tees.
std::string DrawHole(const HolePlan& plan);

// The pictures that tb_Hole names. Holes whose scene has no plan are left out.
std::vector<ZipFile> DrawHoles(const std::filesystem::path& content);
