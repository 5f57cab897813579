/*
 * Packs and unpacks GZip data between strings, streams and files. The input is taken whole, not
 * piece by piece, so large data needs the memory for it. The stream forms go through the string
 * forms, while the file forms call the deflate functions directly.
 */
#include "foundation/GCompressor.hpp"

#include <istream>
#include <iterator>
#include <ostream>

#include "engine/assets/Deflate.hpp"
#include "engine/host/Files.hpp"

namespace G::Util::GCompressor {

namespace {

std::string readAll(std::istream& stream) { return {std::istreambuf_iterator<char>(stream), {}}; }

void write(std::ostream& stream, std::string_view bytes) {
  // The flush brings a failure of buffered output to light before the check below.
  stream.write(bytes.data(), std::streamsize(bytes.size())).flush();
  if (!stream) throw std::ios_base::failure("the compressed stream can't be written");
}

void writeInFolder(const std::filesystem::path& path, ByteView bytes) {
  if (path.has_parent_path()) std::filesystem::create_directories(path.parent_path());
  WriteFile(path, bytes);
}

}  // namespace

Bytes Compress(std::string_view text) { return Deflate(AsBytes(text), DeflateFormat::GZip); }

std::string Extract(ByteView compressedBuffer) {
  return std::string(AsText(Inflate(compressedBuffer, DeflateFormat::GZip)));
}

void Compress(std::istream& inStream, std::ostream& outStream) {
  write(outStream, AsText(Compress(readAll(inStream))));
}

void Extract(std::istream& inStream, std::ostream& outStream) { write(outStream, Extract(AsBytes(readAll(inStream)))); }

void Compress(const std::filesystem::path& inPath, const std::filesystem::path& outPath) {
  writeInFolder(outPath, Deflate(ReadFile(inPath), DeflateFormat::GZip));
}

void Extract(const std::filesystem::path& inPath, const std::filesystem::path& outPath) {
  // The input is read and inflated before the folder is made, so an exception there leaves the
  // target untouched.
  writeInFolder(outPath, Inflate(ReadFile(inPath), DeflateFormat::GZip));
}

}  // namespace G::Util::GCompressor
