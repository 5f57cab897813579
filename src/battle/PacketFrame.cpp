/*
 * Turns a battle packet into the bytes of a frame and back. Encoding serializes the packet,
 * scrambles it if the option asks, takes the checksum of the result and puts the header in front.
 * Decoding goes the other way, so the checksum is compared on the body as it travelled, before
 * anything is unscrambled or parsed.
 */
#include "battle/PacketFrame.hpp"

#include <array>
#include <string>

#include "battle/ServerKeys.hpp"
#include "engine/host/Host.hpp"
#include "serialization/Union.hpp"

namespace PinewickRTNetClass {

namespace {

using namespace PacketConstant;

// Entry 1 is 0x04C11DB7 itself: its bit reaches the top after seven shifts and is replaced by the
// polynomial at the eighth.
constexpr std::array<std::uint32_t, 256> crcTable = [] {
  std::array<std::uint32_t, 256> table{};
  for (std::uint32_t i = 0; i < table.size(); ++i) {
    table[i] = i << 24;
    for (int bit = 0; bit < 8; ++bit) table[i] = (table[i] << 1) ^ (table[i] >> 31 ? 0x04C11DB7 : 0);
  }
  return table;
}();

template <class T>
void put(std::uint8_t* bytes, T value) {
  for (std::size_t i = 0; i < sizeof(T); ++i) bytes[i] = std::uint8_t(value >> 8 * i);
}

template <class T>
T get(const std::uint8_t* bytes) {
  T value = 0;
  // Widened to T before the shift, since as an int a fourth byte of 0x80 or more would run into
  // the sign bit.
  for (std::size_t i = 0; i < sizeof(T); ++i) value = T(value | T(bytes[i]) << 8 * i);
  return value;
}

// Changes every fourth byte, and none of what is left after the last whole four. Doing it twice gives the body back.
void scramble(Bytes& body) {
  const auto key = std::uint8_t(Host<ServerKeys>().Battle);
  // Of 10 bytes those at 0 and 4 change, and 8 and 9 are the rest.
  for (std::size_t i = 0; i + 4 <= body.size(); i += 4) body[i] ^= key;
}

}  // namespace

// Field by field at fixed offsets, because the struct in memory may have padding after mOption.
void C2SPacketHeader::Write(std::uint8_t* bytes) const {
  put(bytes, std::uint32_t(mCode));
  put(bytes + 4, mOption);
  put(bytes + 6, mCRC);
  put(bytes + 10, std::uint32_t(mBodySize));
}

C2SPacketHeader C2SPacketHeader::Read(const std::uint8_t* bytes) {
  return {std::int32_t(get<std::uint32_t>(bytes)), get<std::uint16_t>(bytes + 4), get<std::uint32_t>(bytes + 6),
          std::int32_t(get<std::uint32_t>(bytes + 10))};
}

Bytes EncodeFrame(const Ptr<GolfDataBase>& packet, std::uint16_t option) {
  Bytes frame = Encode(packet);
  if (option & PACKET_OPTION_ENCRYPTION) scramble(frame);
  const std::uint32_t crc = option & PACKET_OPTION_DATA_CRC ? FrameChecksum(frame) : 0;
  // The size is taken before the header is inserted, so it counts the body alone.
  const C2SPacketHeader header{std::int32_t(packet->mID), option, crc, std::int32_t(frame.size())};
  frame.insert(frame.begin(), C2SPacketHeader::Size, 0);
  header.Write(frame.data());
  return frame;
}

Ptr<GolfDataBase> DecodeFrame(ByteView frame) {
  // Must come first: Read takes 14 bytes without knowing the length.
  if (frame.size() < C2SPacketHeader::Size) throw DecodeError("a battle frame without its header");
  const C2SPacketHeader header = C2SPacketHeader::Read(frame.data());
  const ByteView body = frame.subspan(C2SPacketHeader::Size);
  if (header.mOption & PACKET_OPTION_DATA_CRC && FrameChecksum(body) != header.mCRC) {
    throw DecodeError("Incorrect CRC Data cmd " + std::to_string(header.mCode));
  }
  if (!(header.mOption & PACKET_OPTION_ENCRYPTION)) return Decode<Ptr<GolfDataBase>>(body);
  Bytes plain(body);
  scramble(plain);
  return Decode<Ptr<GolfDataBase>>(plain);
}

std::uint32_t FrameChecksum(ByteView bytes) {
  std::uint32_t crc = 0;
  // From 0, the single byte 1 gives entry 1, and an empty body gives 0.
  for (std::uint8_t byte : bytes) crc = crcTable[(crc >> 24) ^ byte] ^ (crc << 8);
  return crc;
}

}  // namespace PinewickRTNetClass
