#pragma once

#include <filesystem>
#include <memory>
#include <string_view>

#include "engine/Bytes.hpp"

// Whether a name that comes from outside keeps to the folder that it is joined to.
bool StaysInside(std::string_view name);

// All throw std::system_error when the file can't be read or written.

Bytes ReadFile(const std::filesystem::path& path);

// Writes beside the file and renames: whatever happens meanwhile, the file holds the old bytes or the new ones.
void WriteFile(const std::filesystem::path& path, ByteView bytes);

// The bytes of a file without a copy of them in memory.
std::shared_ptr<const ByteView> MapFile(const std::filesystem::path& path);
