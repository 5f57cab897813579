/*
 * Converts keys of four words to and from base 62, and versions of four numbers to and from text
 * with dots.
 */
#include "foundation/ConvertEx.hpp"

#include <algorithm>
#include <stdexcept>

#include "foundation/Base62.hpp"
#include "foundation/StringEx.hpp"

namespace G::Util::ConvertEx {

namespace {

constexpr std::size_t keySize = 4 * sizeof(std::uint32_t);

void expectKey(bool complete) {
  if (!complete) throw std::invalid_argument("Wrong Key Length");
}

}  // namespace

KeyWords ToKey(std::string_view base62) {
  const Bytes bytes = Base62::FromBase62(base62);
  // Bytes beyond the sixteenth are ignored, while fewer throw.
  expectKey(bytes.size() >= keySize);
  KeyWords words{};
  // The lowest byte of a word comes first, whatever the machine: 01 02 00 00 gives 0x0201.
  // ToBase62 has to keep the same order.
  for (std::size_t i = 0; i < keySize; ++i) words[i / 4] |= std::uint32_t(bytes[i]) << 8 * (i % 4);
  return words;
}

std::string ToBase62(std::span<const std::uint32_t> words) {
  expectKey(words.size() == 4);
  Bytes bytes(keySize);
  for (std::size_t i = 0; i < keySize; ++i) bytes[i] = std::uint8_t(words[i / 4] >> 8 * (i % 4));
  return Base62::ToBase62(bytes);
}

Version ToVersion(std::string_view text) {
  const auto parts = StringEx::FromStringWithDot<std::uint16_t>(text);
  Version version{};
  // Numbers that the text lacks stay 0, and those after the fourth are dropped.
  std::copy_n(parts.begin(), std::min(parts.size(), version.size()), version.begin());
  return version;
}

std::string FromVersion(std::span<const std::uint16_t> numbers) { return StringEx::ToStringWithDot(numbers); }

}  // namespace G::Util::ConvertEx
