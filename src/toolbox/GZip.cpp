/*
 * Packs and unpacks gzip data wholly in memory. The text, stream and file forms all end in the two
 * functions that work on a ByteView.
 */
#include "toolbox/GZip.hpp"

#include <istream>
#include <iterator>

#include "engine/assets/Deflate.hpp"
#include "engine/host/Files.hpp"
#include "engine/host/Log.hpp"
#include "engine/text/Text.hpp"

namespace G::Util::GZip {

Bytes Compress(ByteView bytes) {
  Bytes compressed = Deflate(bytes, DeflateFormat::GZip);
  Log::Info(FormatText("!ClientLog! GZip.Compress outStrwamSize = {0}", compressed.size()));
  return compressed;
}

Bytes Extract(ByteView bytes) { return Inflate(bytes, DeflateFormat::GZip); }

// The stream is read to its end before unpacking starts.
Bytes Extract(std::istream& stream) {
  const std::string all(std::istreambuf_iterator<char>(stream), {});
  return Extract(AsBytes(all));
}

// The task holds only a reference, so the stream must outlive it and stay untouched until the
// future is ready. An error in the task comes out of the future's get().
std::future<Bytes> ExtractAsync(std::istream& stream) {
  return std::async(std::launch::async, [&stream] { return Extract(stream); });
}

Bytes CompressString(std::string_view text) { return Compress(AsBytes(text)); }
std::string ExtractString(ByteView bytes) { return std::string(AsText(Extract(bytes))); }
std::string ExtractString(std::istream& stream) { return std::string(AsText(Extract(stream))); }

std::future<std::string> ExtractStringAsync(std::istream& stream) {
  return std::async(std::launch::async, [&stream] { return ExtractString(stream); });
}

// Input and result are each held in memory whole.
void CompressFile(const std::filesystem::path& inPath, const std::filesystem::path& outPath) {
  WriteFile(outPath, Compress(ReadFile(inPath)));
}

void ExtractFile(const std::filesystem::path& inPath, const std::filesystem::path& outPath) {
  WriteFile(outPath, Extract(ReadFile(inPath)));
}

}  // namespace G::Util::GZip
