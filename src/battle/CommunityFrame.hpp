#pragma once

#include <cstddef>

#include "engine/Bytes.hpp"
#include "engine/Ptr.hpp"
#include "foundation/KeyChain.hpp"
#include "protocol/community/Messages.hpp"

// A community message on the wire: the length of it all in two bytes, the number of the key that it is enciphered with,
// the message. Messages up to the sign-in use the common key, all others travel in the clear.
namespace NorvikCommonNetwork {

constexpr std::size_t FrameHeaderSize = 3;
constexpr std::size_t MaxFrameSize = FrameHeaderSize + 4'096;

// Keys with the common one of this installation, if it has one.
G::Util::KeyChain FrameKeys();

Bytes EncodeFrame(const Ptr<PinewickCommon::Communication::Protocol>& message, const G::Util::KeyChain& keys);

// How long the first frame is; 0 when that can't be told yet. Throws DecodeError when no frame can be like this.
std::size_t FrameSize(ByteView bytes);

// Nothing for a message that this client doesn't know; throws DecodeError when it is damaged.
Ptr<PinewickCommon::Communication::Protocol> DecodeFrame(ByteView frame, const G::Util::KeyChain& keys);

}  // namespace NorvikCommonNetwork
