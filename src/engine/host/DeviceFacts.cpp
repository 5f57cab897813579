#include "engine/host/DeviceFacts.hpp"

#include <openssl/rand.h>

#include <cstdlib>
#include <stdexcept>

#include "engine/assets/Hash128.hpp"
#include "engine/host/Files.hpp"

namespace {

std::filesystem::path folder(const char* variable, const char* belowHome) {
  const char* const set = std::getenv(variable);
  if (set != nullptr && *set == '/') return std::filesystem::path(set) / "golf";
  const char* const home = std::getenv("HOME");
  return std::filesystem::path(home != nullptr && *home == '/' ? home : "/tmp") / belowHome / "golf";
}

std::string randomHex() {
  Hash128 random;
  if (RAND_bytes(random.Value.data(), int(random.Value.size())) != 1) throw std::runtime_error("no random bytes");
  return random.Text();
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
