/*
 * Stores one record in a file behind its length, which lets Read cut off leftovers and refuse a
 * truncated file.
 */
#include "sim/PacketFile.hpp"

#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Files.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Log.hpp"

namespace {

constexpr std::size_t Prefix = 4;

// Drops a leading slash, since joining an absolute path would replace the data folder.
std::filesystem::path placeOf(std::string_view path) {
  return Host<DataFolders>().Persistent / std::filesystem::path(path).relative_path();
}

}  // namespace

bool PacketFile::Write(std::string_view path, ByteView record) {
  Bytes file;
  // A record of 300 bytes starts with 44, 1, 0, 0.
  for (std::size_t i = 0; i < Prefix; ++i) file.push_back(static_cast<std::uint8_t>(record.size() >> (8 * i)));
  file.insert(file.end(), record.begin(), record.end());
  try {
    std::filesystem::create_directories(placeOf(path).parent_path());
    WriteFile(placeOf(path), file);
    return true;
  } catch (const std::exception& error) {
    Log::Error(error.what());
    return false;
  }
}

Bytes PacketFile::Read(std::string_view path) {
  const Bytes file = ReadFile(placeOf(path));
  if (file.size() < Prefix) return {};
  std::uint32_t length = 0;
  for (std::size_t i = 0; i < Prefix; ++i) length |= std::uint32_t{file[i]} << (8 * i);
  // The size check above keeps this subtraction from wrapping below zero.
  if (length > file.size() - Prefix) return {};
  return Bytes(ByteView(file).subspan(Prefix, length));
}
