#pragma once

#include "serialization/Codec.hpp"
#include "sim/Util.hpp"

// A file of one record: the length of what follows, as four bytes with the lowest first, and the record. Whatever is
// behind it is left from an older file.
namespace PacketFile {
// Paths are below the app's data folder. Write makes the folders; false when it fails.
bool Write(std::string_view path, ByteView record);
// Empty when the file holds no whole record; throws std::system_error when there is no file.
Bytes Read(std::string_view path);
}  // namespace PacketFile

template <class T>
int Util::SavePacket(std::string_view path, const T& packet) {
  const Bytes record = Encode(packet);
  return !record.empty() && PacketFile::Write(path, record) ? static_cast<int>(record.size()) : -1;
}

template <class T>
Maybe<T> Util::LoadPacket(std::string_view path) {
  const Bytes record = PacketFile::Read(path);
  if (record.empty()) return {};
  return Decode<T>(record);
}
