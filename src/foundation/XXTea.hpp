#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "engine/Bytes.hpp"
#include "engine/Maybe.hpp"
#include "foundation/ConvertEx.hpp"

namespace G::Util {

// Enciphers bytes with a key of four words. A block is whole 32-bit words, least significant byte first: the number of
// plain bytes, the bytes, and zeros up to a whole word. Whatever can't be enciphered or deciphered gives nothing.
class XXTea {
 public:
  XXTea() { SetKey(); }
  explicit XXTea(std::span<const std::uint32_t> words) { SetKey(words); }
  explicit XXTea(std::string_view base62Key) { SetKey(base62Key); }  // no key when the text is none

  void SetKey();  // a random one
  void SetKey(std::span<const std::uint32_t> words);
  bool SetKey(std::string_view base62Key);  // false and no change when the text is no key
  const Maybe<KeyWords>& Key() const { return _key; }

  Maybe<Bytes> Encrypt(ByteView bytes) const;
  Maybe<Bytes> Encrypt(ByteView bytes, std::int64_t offset, std::int64_t count) const;
  Maybe<Bytes> Encrypt(std::string_view text) const { return Encrypt(AsBytes(text)); }
  Maybe<Bytes> Decrypt(ByteView bytes) const;
  Maybe<Bytes> Decrypt(ByteView bytes, std::int64_t offset, std::int64_t count) const;

  // Base64 of the block.
  Maybe<std::string> EncryptString(std::string_view text) const;
  Maybe<std::string> DecryptString(std::string_view text) const;  // throws for a text that is not Base64

  void EncryptToFile(const std::string& path, ByteView bytes) const;  // throws when there is no key
  Maybe<Bytes> DecryptFromFile(const std::string& path) const;

  // The bare transform. A single word stays as it is.
  static void Encipher(std::span<std::uint32_t> words, const KeyWords& key);
  static void Decipher(std::span<std::uint32_t> words, const KeyWords& key);

 private:
  Maybe<KeyWords> _key;
};

}  // namespace G::Util
