#pragma once

#include <filesystem>

#include "engine/Bytes.hpp"

// Both throw std::system_error when the file can't be read or written.

Bytes ReadFile(const std::filesystem::path& path);

// Writes beside the file and renames: whatever happens meanwhile, the file holds the old bytes or the new ones.
void WriteFile(const std::filesystem::path& path, ByteView bytes);
