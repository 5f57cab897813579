/*
 * Enciphers blocks of bytes with XXTEA. Encrypt puts the length in front, packs the bytes into
 * words and runs Encipher over them; Decrypt goes the other way and checks the block by the length
 * it recovers. The versions for ranges, strings and files wrap these two, and they depend on the
 * key that a SetKey method has stored.
 */
#include "foundation/XXTea.hpp"

#include <algorithm>
#include <stdexcept>
#include <vector>

#include "engine/host/Files.hpp"
#include "engine/host/RandomBytes.hpp"
#include "engine/text/Base64.hpp"

namespace G::Util {

namespace {

constexpr std::uint32_t DELTA = 0x9E3779B9;

using Words = std::vector<std::uint32_t>;

std::uint32_t mix(std::uint32_t before, std::uint32_t after, std::uint32_t sum, std::uint32_t key) {
  return ((before >> 5 ^ after << 2) + (after >> 3 ^ before << 4)) ^ ((sum ^ after) + (key ^ before));
}

// Short blocks get more rounds: 2 words give 6 + 26 = 32, 52 words give 7, and longer ones 6. The
// size is the divisor, so the words must not be empty.
std::uint32_t roundsOf(std::span<const std::uint32_t> words) { return 6 + std::uint32_t(52 / words.size()); }

void putBytes(Words& words, std::size_t first, ByteView bytes) {
  // The bytes are ORed in, so the words have to be zero beforehand. The bytes 01 02 become 0x0201.
  for (std::size_t i = 0; i < bytes.size(); ++i) words[first + i / 4] |= std::uint32_t(bytes[i]) << 8 * (i % 4);
}

Bytes takeBytes(const Words& words, std::size_t first, std::size_t count) {
  Bytes bytes(count);
  for (std::size_t i = 0; i < count; ++i) bytes[i] = std::uint8_t(words[first + i / 4] >> 8 * (i % 4));
  return bytes;
}

Maybe<ByteView> part(ByteView bytes, std::int64_t offset, std::int64_t count) {
  const auto size = std::int64_t(bytes.size());
  // Comparing with size - offset avoids the overflow that offset + count could have. An offset at
  // the very end is allowed with a count of 0.
  if (offset < 0 || count < 0 || offset > size || count > size - offset) return {};
  return bytes.subspan(std::size_t(offset), std::size_t(count));
}

}  // namespace

void XXTea::Encipher(std::span<std::uint32_t> words, const KeyWords& key) {
  const std::size_t count = words.size();
  if (count < 2) return;
  std::uint32_t sum = 0, before = words.back();
  for (std::uint32_t round = roundsOf(words); round > 0; --round) {
    sum += DELTA;
    for (std::size_t i = 0; i < count; ++i) {
      // The words form a ring: after the last comes the first, which this round has already
      // changed.
      const std::uint32_t after = words[i + 1 < count ? i + 1 : 0];
      before = words[i] += mix(before, after, sum, key[(i ^ sum >> 2) & 3]);
    }
  }
}

void XXTea::Decipher(std::span<std::uint32_t> words, const KeyWords& key) {
  const std::size_t count = words.size();
  if (count < 2) return;
  std::uint32_t after = words.front();
  // Begins with the sum at which Encipher ended and takes back one round for each DELTA. The
  // product may wrap, just as the sum does there; as DELTA is odd, so few rounds can't reach 0 too
  // early.
  for (std::uint32_t sum = roundsOf(words) * DELTA; sum != 0; sum -= DELTA) {
    // Runs from the back, because a word can be restored only with the neighbours it had when it
    // was enciphered.
    for (std::size_t i = count; i-- > 0;) {
      const std::uint32_t before = words[i > 0 ? i - 1 : count - 1];
      after = words[i] -= mix(before, after, sum, key[(i ^ sum >> 2) & 3]);
    }
  }
}

void XXTea::SetKey() {
  KeyWords words;
  FillWithRandomBytes({reinterpret_cast<std::uint8_t*>(words.data()), sizeof words});
  for (std::uint32_t& word : words) word %= INT32_MAX;  // not negative for a peer that counts with a sign
  _key = words;
}

void XXTea::SetKey(std::span<const std::uint32_t> words) {
  KeyWords key{};
  // Surplus words are ignored, and absent ones stay zero.
  std::copy_n(words.begin(), std::min(words.size(), key.size()), key.begin());
  _key = key;
}

bool XXTea::SetKey(std::string_view base62Key) {
  try {
    _key = ConvertEx::ToKey(base62Key);
    return true;
  } catch (const std::invalid_argument&) {
    return false;
  }
}

Maybe<Bytes> XXTea::Encrypt(ByteView bytes) const {
  if (!_key || bytes.size() > UINT32_MAX) return {};
  // One word for the length, then the bytes rounded up to whole words: 5 bytes take 1 + 2 words, a
  // block of 12 bytes.
  Words words(1 + (bytes.size() + 3) / 4);
  words[0] = std::uint32_t(bytes.size());
  putBytes(words, 1, bytes);
  Encipher(words, *_key);
  return takeBytes(words, 0, 4 * words.size());
}

Maybe<Bytes> XXTea::Decrypt(ByteView bytes) const {
  if (!_key || bytes.empty()) return {};
  Words words((bytes.size() + 3) / 4);
  putBytes(words, 0, bytes);
  Decipher(words, *_key);
  const std::int64_t length = words[0], room = 4 * std::int64_t(words.size()) - 4;
  // The length must fit and leave less than a word of padding. With 3 words the room is 8, so 5 to
  // 8 pass; a wrong key will most likely give a number outside that range.
  if (length > room || length <= room - 4) return {};
  return takeBytes(words, 1, std::size_t(length));
}

Maybe<Bytes> XXTea::Encrypt(ByteView bytes, std::int64_t offset, std::int64_t count) const {
  const auto range = part(bytes, offset, count);
  return range ? Encrypt(*range) : Maybe<Bytes>();
}

Maybe<Bytes> XXTea::Decrypt(ByteView bytes, std::int64_t offset, std::int64_t count) const {
  const auto range = part(bytes, offset, count);
  return range ? Decrypt(*range) : Maybe<Bytes>();
}

Maybe<std::string> XXTea::EncryptString(std::string_view text) const {
  const auto block = Encrypt(text);
  return block ? ToBase64(*block) : Maybe<std::string>();
}

Maybe<std::string> XXTea::DecryptString(std::string_view text) const {
  const auto bytes = Decrypt(FromBase64(text));
  return bytes ? std::string(AsText(*bytes)) : Maybe<std::string>();
}

void XXTea::EncryptToFile(const std::string& path, ByteView bytes) const { WriteFile(path, *Encrypt(bytes)); }

Maybe<Bytes> XXTea::DecryptFromFile(const std::string& path) const { return Decrypt(ReadFile(path)); }

}  // namespace G::Util
