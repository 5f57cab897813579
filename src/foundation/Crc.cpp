#include "foundation/Crc.hpp"

#include <zlib.h>

#include "engine/host/Files.hpp"

namespace G::Util {

void Crc::Update(ByteView bytes) {
  if (bytes.empty()) return;  // zlib takes "no bytes" as the wish to begin anew
  _crc = std::uint32_t(crc32_z(_crc, bytes.data(), bytes.size()));
}

std::uint32_t Crc::GetCRC(ByteView bytes) {
  Crc crc;
  crc.Update(bytes);
  return crc.GetCRC();
}

std::uint32_t Crc::GetCRC(const std::filesystem::path& file) { return GetCRC(*MapFile(file)); }

}  // namespace G::Util
