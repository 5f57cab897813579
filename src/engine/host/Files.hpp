#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <string_view>
#include <system_error>

#include "engine/Bytes.hpp"

// Whether a name that comes from outside keeps to the folder that it is joined to.
bool StaysInside(std::string_view name);

// All throw std::system_error when the file can't be read or written.

Bytes ReadFile(const std::filesystem::path& path);

// Writes beside the file and renames: whatever happens meanwhile, the file holds the old bytes or the new ones.
void WriteFile(const std::filesystem::path& path, ByteView bytes);

// Hands over what the game has kept in a small file of its own; false where there is none. A file that can't be read,
// or of which `take` makes no sense and so throws, is set aside, and somebody can mend it. The game goes on with the
// one before it, if WriteKept has kept that, or without any.
bool ReadKept(const std::filesystem::path& path, const std::function<void(ByteView)>& take);
void WriteKept(const std::filesystem::path& path, ByteView bytes);
bool IsSetAside(const std::filesystem::path& path);

// Makes the folder for a file of the game's own. A folder in its place, or a file in place of a folder, is set aside.
std::error_code MakePlaceFor(const std::filesystem::path& path);

// The bytes of a file without a copy of them in memory.
std::shared_ptr<const ByteView> MapFile(const std::filesystem::path& path);
