#pragma once

#include <cstddef>

#include "engine/Bytes.hpp"

// What stands around the compressed data. The numbers are zlib's.
enum class DeflateFormat : int { Raw = -15, ZLib = 15, GZip = 31 };

inline constexpr std::size_t MaxInflated = 256 << 20;

Bytes Deflate(ByteView bytes, DeflateFormat format);
// Throws std::runtime_error for data that is damaged or cut off, and when there is more of it than `most`.
Bytes Inflate(ByteView bytes, DeflateFormat format, std::size_t most = MaxInflated);
