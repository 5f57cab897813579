#pragma once

#include <cstdint>
#include <filesystem>
#include <string_view>

#include "engine/Bytes.hpp"

namespace G::Util {

// The CRC-32 of zip and gzip, over bytes that may come in pieces.
class Crc {
 public:
  void Reset() { _crc = 0; }
  void Update(ByteView bytes);
  std::uint32_t GetCRC() const { return _crc; }

  static std::uint32_t GetCRC(ByteView bytes);
  static std::uint32_t GetCRC(std::string_view text) { return GetCRC(AsBytes(text)); }
  static std::uint32_t GetCRC(const char* text) { return GetCRC(std::string_view(text)); }  // no path
  static std::uint32_t GetCRC(const std::filesystem::path& file);

 private:
  std::uint32_t _crc = 0;
};

}  // namespace G::Util
