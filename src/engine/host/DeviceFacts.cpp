#include "engine/host/DeviceFacts.hpp"

#include <openssl/rand.h>

#include <array>
#include <cstdio>
#include <cstdlib>
#include <stdexcept>

#include "engine/host/Files.hpp"

namespace {

std::filesystem::path folder(const char* variable, const char* belowHome) {
  const char* const set = std::getenv(variable);
  if (set != nullptr && *set == '/') return std::filesystem::path(set) / "golf";
  const char* const home = std::getenv("HOME");
  return std::filesystem::path(home != nullptr && *home == '/' ? home : "/tmp") / belowHome / "golf";
}

std::string randomHex() {
  std::array<std::uint8_t, 16> bytes;
  if (RAND_bytes(bytes.data(), int(bytes.size())) != 1) throw std::runtime_error("no random bytes");
  std::string text;
  for (const std::uint8_t byte : bytes) {
    char digits[3];
    std::snprintf(digits, sizeof digits, "%02x", byte);
    text += digits;
  }
  return text;
}

}  // namespace

DataFolders DataFolders::OfUser() {
  return {folder("XDG_DATA_HOME", ".local/share"), folder("XDG_CACHE_HOME", ".cache"), "content"};
}

std::string DataFolders::DeviceId() const {
  const std::filesystem::path file = Persistent / "device-id";
  if (std::filesystem::exists(file)) {
    const Bytes stored = ReadFile(file);
    if (!stored.empty()) return std::string(AsText(stored));
  }
  std::filesystem::create_directories(Persistent);
  const std::string fresh = randomHex();
  WriteFile(file, AsBytes(fresh));
  return fresh;
}
