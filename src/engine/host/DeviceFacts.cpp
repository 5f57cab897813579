/*
 * Finds the user's folders from the environment and keeps one random id in the persistent folder.
 */
#include "engine/host/DeviceFacts.hpp"

#include <cstdlib>

#include "engine/host/Files.hpp"
#include "engine/host/RandomBytes.hpp"

namespace {

std::filesystem::path folder(const char* variable, const char* belowHome) {
  const char* const set = std::getenv(variable);
  // A relative path doesn't count. With XDG_CACHE_HOME unset and HOME=/home/a, the cache is
  // /home/a/.cache/golf.
  if (set != nullptr && *set == '/') return std::filesystem::path(set) / "golf";
  const char* const home = std::getenv("HOME");
  return std::filesystem::path(home != nullptr && *home == '/' ? home : "/tmp") / belowHome / "golf";
}

}  // namespace

DeviceFacts::DeviceFacts() = default;
DeviceFacts::~DeviceFacts() = default;

DataFolders DataFolders::OfUser() {
  return {folder("XDG_DATA_HOME", ".local/share"), folder("XDG_CACHE_HOME", ".cache"), "content"};
}

std::string DataFolders::DeviceId() const {
  const std::filesystem::path file = Persistent / "device-id";
  std::string id;
  // When no stored id can be read, or it is empty, `id` stays empty and a new one is made.
  ReadKept(file, [&](ByteView stored) { id = AsText(stored); });
  if (!id.empty()) return id;
  MakePlaceFor(file);
  id = RandomHex();
  WriteFile(file, AsBytes(id));
  return id;
}
