#pragma once

#include <filesystem>
#include <iosfwd>
#include <string>
#include <string_view>

#include "engine/Bytes.hpp"

// The same format as GZip, for payloads that are texts and for copying from one place to another.
namespace G::Util::GCompressor {

Bytes Compress(std::string_view text);
std::string Extract(ByteView compressedBuffer);

void Compress(std::istream& inStream, std::ostream& outStream);
void Extract(std::istream& inStream, std::ostream& outStream);

// Creates the folder that the result goes to.
void Compress(const std::filesystem::path& inPath, const std::filesystem::path& outPath);
void Extract(const std::filesystem::path& inPath, const std::filesystem::path& outPath);

}  // namespace G::Util::GCompressor
