#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string_view>

#include "engine/Enum.hpp"
#include "foundation/XXTea.hpp"

namespace G::Util {

ENUM(KeyIndex, std::int32_t, None, Common, Remote, Group1, Group2, Max)

// The ciphers of one connection. Each packet names the slot that it is enciphered with.
class KeyChain {
 public:
  const Maybe<XXTea>& Get(KeyIndex index) const;  // nothing for an index outside the chain, too
  Maybe<KeyWords> GetKey(KeyIndex index) const { return Get(index) ? Get(index)->Key() : Maybe<KeyWords>(); }

  // All of these throw std::out_of_range for an index outside the chain.
  void Set(KeyIndex index, XXTea cipher) { slot(index) = std::move(cipher); }
  void Set(KeyIndex index) { Set(index, XXTea()); }
  void Set(KeyIndex index, std::span<const std::uint32_t> words) { Set(index, XXTea(words)); }
  void Set(KeyIndex index, std::string_view base62Key) { Set(index, XXTea(base62Key)); }
  void Reset(KeyIndex index) { slot(index).Reset(); }

  // Nothing when the slot is empty.
  Maybe<Bytes> Encrypt(KeyIndex index, ByteView bytes, std::int64_t offset, std::int64_t count) const;
  Maybe<Bytes> Decrypt(KeyIndex index, ByteView bytes, std::int64_t offset, std::int64_t count) const;

 private:
  Maybe<XXTea>& slot(KeyIndex index) { return _ciphers.at(std::size_t(index)); }

  std::array<Maybe<XXTea>, std::size_t(KeyIndex::Max)> _ciphers;
};

}  // namespace G::Util
