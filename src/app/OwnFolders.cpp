#include "app/OwnFolders.hpp"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <chrono>
#include <stdexcept>
#include <thread>

#include "engine/Guard.hpp"
#include "engine/host/Files.hpp"

static std::filesystem::path gateFile() { return DataFolders::OfUser().Persistent / "gate"; }

OwnFolders::OwnFolders(const std::string& name) {
  if (take(name)) {
    if (!name.empty()) return;
    MakePlaceFor(gateFile());
    std::filesystem::remove(gateFile());  // left by an earlier game
    return;
  }
  for (int number = 2; name.empty() && number < 100; ++number) {
    if (take("player " + std::to_string(number))) return;
  }
  throw std::runtime_error("another game uses the folders of this one");
}

OwnFolders::~OwnFolders() { ::close(_lock); }

// Takes the folders of this name. False while another program has them. Folders that can't be locked are taken as they
// are.
bool OwnFolders::take(const std::string& name) {
  Folders = DataFolders::OfUser();
  if (!name.empty()) Folders.Persistent /= name, Folders.Cache /= name;
  for (const std::filesystem::path& folder : {Folders.Persistent, Folders.Cache}) {
    std::filesystem::create_directories(folder);
    std::error_code ignored;  // the folder may belong to somebody else
    std::filesystem::permissions(folder, std::filesystem::perms::owner_all, ignored);
  }
  _lock = ::open((Folders.Persistent / "lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600);
  if (::flock(_lock, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return true;
  ::close(_lock);
  return false;
}

std::string OwnFolders::GateUrl() const {
  if (Folders.Persistent == DataFolders::OfUser().Persistent) return {};
  constexpr int tries = 50;
  for (int i = 0; i < tries && !std::filesystem::exists(gateFile()); ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(100));
  }
  std::string url;
  ReadKept(gateFile(), [&](ByteView stored) { url = AsText(stored); });
  return url;
}

// Only a second game needs that, so the first one goes on when the disk is full.
void OwnFolders::TellGateUrl(const std::string& url) const {
  Guarded("gate", [&] { WriteFile(gateFile(), AsBytes(url)); });
}
