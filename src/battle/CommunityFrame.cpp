/*
 * Packs community messages into frames and unpacks them again. Both directions choose the key by
 * the third byte, and use the bare message when the key chain yields nothing.
 */
#include "battle/CommunityFrame.hpp"

#include "battle/ServerKeys.hpp"
#include "engine/host/Host.hpp"
#include "serialization/Union.hpp"

namespace NorvikCommonNetwork {

using G::Util::KeyIndex;
using PinewickCommon::Communication::Protocol;
using PinewickCommon::Communication::ProtocolId;

G::Util::KeyChain FrameKeys() {
  G::Util::KeyChain keys;
  keys.Set(KeyIndex::Common, Host<ServerKeys>().Community);
  return keys;
}

Bytes EncodeFrame(const Ptr<Protocol>& message, const G::Util::KeyChain& keys) {
  const KeyIndex key = message->ProtocolId <= ProtocolId::AuthA ? KeyIndex::Common : KeyIndex::Remote;
  Bytes frame = Encode(message);
  if (auto enciphered = keys.Encrypt(key, frame, 0, std::int64_t(frame.size()))) frame = std::move(*enciphered);
  // The length counts the header too and goes out low byte first: a payload of 300 makes 303, sent
  // as 47 and 1.
  const std::size_t size = frame.size() + FrameHeaderSize;
  frame.insert(frame.begin(), {std::uint8_t(size), std::uint8_t(size >> 8), std::uint8_t(key)});
  return frame;
}

std::size_t FrameSize(ByteView bytes) {
  if (bytes.size() < FrameHeaderSize) return 0;
  const std::size_t size = bytes[0] | std::size_t(bytes[1]) << 8;
  // A size below the header's would be nonsense, and 0 already means that more bytes are needed.
  if (size < FrameHeaderSize || size > MaxFrameSize) throw DecodeError("a frame of an impossible size");
  return size;
}

Ptr<Protocol> DecodeFrame(ByteView frame, const G::Util::KeyChain& keys) {
  // Needs a whole frame that `FrameSize` has accepted, or the header might not be there.
  const ByteView payload = frame.subspan(FrameHeaderSize);
  // A frame that can't be deciphered was never enciphered.
  const Maybe<Bytes> plain = keys.Decrypt(KeyIndex(frame[2]), payload, 0, std::int64_t(payload.size()));
  return Decode<Ptr<Protocol>>(plain ? ByteView(*plain) : payload);
}

}  // namespace NorvikCommonNetwork
