#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "engine/Bytes.hpp"

// The texts of one language as they are shipped: in the order of TextManager::StringTag, and enciphered.
namespace Norvik::TextFile {

Bytes Write(const std::vector<std::string>& texts);
// Throws when the file is damaged; the texts before the damage have been added by then.
void Read(ByteView file, std::vector<std::string>& texts);

// Puts the texts of content/sdk_texts.txt among the resources, with a file for each language. Tells what is wrong with
// them.
std::vector<std::string> BuildIn(const std::filesystem::path& content);

}  // namespace Norvik::TextFile
