#pragma once

#include <cstddef>
#include <cstdint>

#include "engine/Bytes.hpp"
#include "engine/Ptr.hpp"
#include "protocol/battle/GolfData.hpp"

// A battle packet on the wire: a header of 14 bytes, little-endian, and the encoded packet.
namespace PinewickRTNetClass {

namespace PacketConstant {
constexpr std::uint16_t PACKET_OPTION_NONE = 0;
constexpr std::uint16_t PACKET_OPTION_DATA_CRC = 1;
// Compression and the last two options are known but change nothing.
constexpr std::uint16_t PACKET_OPTION_COMPRESS = 2;
constexpr std::uint16_t PACKET_OPTION_ENCRYPTION = 4;
constexpr std::uint16_t PACKET_OPTION_CRC_DEFAULT = 8;
constexpr std::uint16_t PACKET_OPTION_CRC_MD5 = 16;
constexpr std::uint16_t PACKET_CRYPT_OPTION = PACKET_OPTION_DATA_CRC | PACKET_OPTION_ENCRYPTION;
constexpr std::int32_t PACKET_COMPRESS_LIMIT = 4096;  // bytes; nothing is compressed, however long
}  // namespace PacketConstant

struct C2SPacketHeader {
  static constexpr std::size_t Size = 14;

  std::int32_t mCode = 0;  // the packet's id; the packet itself says what it is
  std::uint16_t mOption = 0;
  std::uint32_t mCRC = 0;  // of the packet's body as it travels
  std::int32_t mBodySize = 0;

  void Write(std::uint8_t* bytes) const;
  static C2SPacketHeader Read(const std::uint8_t* bytes);
};

// The client sends everything with a checksum and in the clear. The server may scramble.
Bytes EncodeFrame(const Ptr<GolfDataBase>& packet, std::uint16_t option = PacketConstant::PACKET_CRYPT_OPTION &
                                                                          ~PacketConstant::PACKET_OPTION_ENCRYPTION);

// Nothing for a packet that this client doesn't know; throws DecodeError when the frame is damaged.
Ptr<GolfDataBase> DecodeFrame(ByteView frame);

// CRC-32 with the polynomial 04C11DB7, from 0, nothing reflected or inverted.
std::uint32_t FrameChecksum(ByteView bytes);

}  // namespace PinewickRTNetClass
