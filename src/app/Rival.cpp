#include "app/Rival.hpp"

#include <fcntl.h>
#include <poll.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <array>
#include <cstdio>
#include <ctime>
#include <sstream>
#include <stdexcept>
#include <vector>

#include "app/Hands.hpp"
#include "engine/Runtime.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "startup/SceneControler.hpp"

extern char** environ;

Rival::~Rival() {
  if (_process == 0) return;
  ::close(_orders);  // which it takes for the end
  ::waitpid(_process, nullptr, 0);
}

void Rival::Invite(std::int32_t mode, std::int32_t tour, const std::string& gateUrl) {
  if (_process == 0 || ::waitpid(_process, nullptr, WNOHANG) != 0) start(gateUrl);
  const std::string order =
      std::to_string(mode) + " " + std::to_string(tour) + " " + std::to_string(std::time(nullptr)) + "\n";
  if (::write(_orders, order.data(), order.size()) < 0) std::perror("The other player can't be invited");
}

void Rival::start(const std::string& gateUrl) {
  if (_orders >= 0) ::close(_orders);
  std::array<int, 2> pipe{};
  if (::pipe2(pipe.data(), O_CLOEXEC) != 0) throw std::runtime_error("no pipe to another player");
  posix_spawn_file_actions_t files;
  posix_spawn_file_actions_init(&files);
  posix_spawn_file_actions_adddup2(&files, pipe[0], STDIN_FILENO);
  const std::string output = Host<DataFolders>().Persistent / "rival.txt";
  posix_spawn_file_actions_addopen(&files, STDOUT_FILENO, output.c_str(), O_CREAT | O_WRONLY | O_TRUNC, 0600);
  posix_spawn_file_actions_adddup2(&files, STDOUT_FILENO, STDERR_FILENO);
  posix_spawn_file_actions_addclosefrom_np(&files, STDERR_FILENO + 1);  // lines and ports end with their owner
  std::vector<std::string> words{"golf", "--rival", "--server", gateUrl, "--pace", std::to_string(_pace)};
  std::vector<char*> pointers;
  for (std::string& word : words) pointers.push_back(word.data());
  pointers.push_back(nullptr);
  const int problem = ::posix_spawn(&_process, "/proc/self/exe", &files, nullptr, pointers.data(), environ);
  posix_spawn_file_actions_destroy(&files);
  ::close(pipe[0]);
  _orders = pipe[1];
  if (problem != 0) throw std::runtime_error("another player can't be started");
}

// --- In the other process

namespace {

// The lines that come in, without waiting for them.
class Orders {
 public:
  bool HaveEnded() {
    take();
    return _ended;
  }
  bool Next(std::string& line) {
    take();
    const std::size_t end = _text.find('\n');
    if (end == _text.npos) return false;
    line = _text.substr(0, end);
    _text.erase(0, end + 1);
    return true;
  }

 private:
  void take() {
    pollfd input{STDIN_FILENO, POLLIN, 0};
    std::array<char, 64> bytes{};
    while (!_ended && ::poll(&input, 1, 0) > 0) {
      const auto count = ::read(STDIN_FILENO, bytes.data(), bytes.size());
      _ended = count <= 0;
      if (!_ended) _text.append(bytes.data(), std::size_t(count));
    }
  }

  std::string _text;
  bool _ended = false;
};

}  // namespace

Subscription Rival::KeepPace(Show& show) {
  constexpr int fast = 10;
  return Runtime::Current().Input.Subscribe([&show, pace = show.Pace()] {
    const auto& scenes = SceneControler::Instance();
    const bool isSeen = scenes && scenes->curScene() == SCENE_TYPE::GAME;
    show.SetPace(isSeen ? pace : fast);
  });
}

void Rival::Play(Show& show) {
  constexpr const char* name = "Robin";
  constexpr float longestSearch = 60, longestMatch = 3600;
  constexpr std::time_t longestWait = 15;  // of whoever has invited us, in seconds
  ClientNetworkManager& network = ClientNetworkManager::Instance();
  PersonalUserData& user = PersonalUserData::Instance();
  Hands hands(show);
  hands.PlayUntil([&] { return bool(user.GolfBag); }, longestSearch);  // home asks for it
  if (user.Nickname().OrEmpty() != name) ClientNetworkManager::SendChangeNickName(name);
  Orders orders;
  std::string order;
  while (!orders.HaveEnded()) {
    if (!orders.Next(order)) {
      show.NextFrame();
      continue;
    }
    std::int32_t mode = 0, tour = 0;
    std::time_t sent = 0;
    std::istringstream(order) >> mode >> tour >> sent;
    if (std::time(nullptr) - sent > longestWait) continue;  // they play without us
    network.gameMode = PinewickCommon::ZRGameMode(mode);
    network.RequestBattleServerConnect(tour);
    hands.PlayUntil([&] { return orders.HaveEnded() || !hands.IsAtHome(); }, longestSearch);
    hands.PlayUntil(
        [&] {
          hands.Tap("yesButton");      // to a course that has to be downloaded
          hands.Tap("goHomeButton");   // at the end
          hands.Tap("confirmButton");  // of the rules, which are told once and lie over the shot
          return orders.HaveEnded() || hands.IsAtHome();
        },
        longestMatch);
  }
}
