/*
 * Draws bytes from OpenSSL's generator, which answers 1 only on success; anything else becomes an
 * exception.
 */
#include "engine/host/RandomBytes.hpp"

#include <openssl/rand.h>

#include <stdexcept>

#include "engine/assets/Hash128.hpp"

void FillWithRandomBytes(std::span<std::uint8_t> bytes) {
  if (RAND_bytes(bytes.data(), int(bytes.size())) != 1) throw std::runtime_error("no random bytes");
}

std::string RandomHex() {
  Hash128 random;
  FillWithRandomBytes(random.Value);
  return random.Text();
}
