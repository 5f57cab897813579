/*
 * Finds the cipher in a slot and lets it do the work, with an empty result where there is none.
 */
#include "foundation/KeyChain.hpp"

namespace G::Util {

const Maybe<XXTea>& KeyChain::Get(KeyIndex index) const {
  static const Maybe<XXTea> none;
  // A negative index turns into a huge number here, so one comparison covers both ends.
  const auto place = std::size_t(index);
  return place < _ciphers.size() ? _ciphers[place] : none;
}

Maybe<Bytes> KeyChain::Encrypt(KeyIndex index, ByteView bytes, std::int64_t offset, std::int64_t count) const {
  const Maybe<XXTea>& cipher = Get(index);
  return cipher ? cipher->Encrypt(bytes, offset, count) : Maybe<Bytes>();
}

Maybe<Bytes> KeyChain::Decrypt(KeyIndex index, ByteView bytes, std::int64_t offset, std::int64_t count) const {
  const Maybe<XXTea>& cipher = Get(index);
  return cipher ? cipher->Decrypt(bytes, offset, count) : Maybe<Bytes>();
}

}  // namespace G::Util
