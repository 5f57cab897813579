#pragma once

#include <filesystem>
#include <future>
#include <iosfwd>
#include <string>
#include <string_view>

#include "engine/Bytes.hpp"

// The gzip form of bytes, texts and files. Data that is damaged, cut off or no gzip at all throws std::runtime_error.
namespace G::Util::GZip {

Bytes Compress(ByteView bytes);
Bytes Extract(ByteView bytes);
Bytes Extract(std::istream& stream);  // from the stream's position to its end
std::future<Bytes> ExtractAsync(std::istream& stream);

Bytes CompressString(std::string_view text);
std::string ExtractString(ByteView bytes);
std::string ExtractString(std::istream& stream);
std::future<std::string> ExtractStringAsync(std::istream& stream);

void CompressFile(const std::filesystem::path& inPath, const std::filesystem::path& outPath);
void ExtractFile(const std::filesystem::path& inPath, const std::filesystem::path& outPath);

}  // namespace G::Util::GZip
