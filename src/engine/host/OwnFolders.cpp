#include "engine/host/OwnFolders.hpp"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <cstdlib>
#include <stdexcept>
#include <thread>
#include <utility>

#include "engine/Guard.hpp"
#include "engine/host/Files.hpp"

namespace {

constexpr const char* Before = "GOLF_FOLDERS";  // tells a program that Relaunch starts which folders it had

std::filesystem::path gateFile() { return DataFolders::OfUser().Persistent / "gate"; }

// False while another program has the lock, which ends with that. What can't be locked is taken as it is.
bool lock(int& file, const std::filesystem::path& path) {
  file = ::open(path.c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600);
  if (::flock(file, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return true;
  ::close(std::exchange(file, -1));
  return false;
}

}  // namespace

OwnFolders::OwnFolders(const std::string& name) {
  const char* const before = std::getenv(Before);
  const bool isKnown = !name.empty() || before != nullptr;
  std::string player = name.empty() && before != nullptr ? before : name;
  for (int number = 2; !take(player); ++number) {
    if (isKnown || number == 100) throw std::runtime_error("another game uses the folders of this one");
    player = "player " + std::to_string(number);
  }
  if (name.empty()) ::setenv(Before, player.c_str(), 1);
}

OwnFolders::~OwnFolders() {
  ::close(_servers);
  ::close(_player);
}

// Takes the folders of this name. False while another program has them.
bool OwnFolders::take(const std::string& name) {
  Folders = DataFolders::OfUser();
  if (!name.empty()) Folders.Persistent /= name, Folders.Cache /= name;
  for (const std::filesystem::path& folder : {Folders.Persistent, Folders.Cache}) {
    std::filesystem::create_directories(folder);
    std::error_code ignored;  // the folder may belong to somebody else
    std::filesystem::permissions(folder, std::filesystem::perms::owner_all, ignored);
  }
  return lock(_player, Folders.Persistent / "lock");
}

std::string OwnFolders::GateUrl() {
  constexpr int tries = 50;
  for (int i = 0; i < tries; ++i) {
    if (lock(_servers, DataFolders::OfUser().Persistent / "servers")) {
      MakePlaceFor(gateFile());
      std::filesystem::remove(gateFile());  // left by an earlier game
      return {};
    }
    std::string url;
    ReadKept(gateFile(), [&](ByteView stored) { url = AsText(stored); });
    if (!url.empty()) return url;
    std::this_thread::sleep_for(std::chrono::milliseconds(100));
  }
  throw std::runtime_error("another game has the servers and doesn't tell where");
}

// Only other games need that, so this one goes on when the disk is full.
void OwnFolders::TellGateUrl(const std::string& url) const {
  Guarded("gate", [&] { WriteFile(gateFile(), AsBytes(url)); });
}
