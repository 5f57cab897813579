/*
 * Starts this program a second time and talks with it over a pair of connected sockets. The child
 * has its end at the number Line, the owner keeps the other in _line. The line also ties their
 * lives together: the destructor hangs up, and a child that has called EndWithOwner then leaves.
 */
#include "app/OtherProcess.hpp"

#include <fcntl.h>
#include <poll.h>
#include <signal.h>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <array>
#include <cerrno>
#include <chrono>
#include <cstdlib>
#include <stdexcept>
#include <thread>

#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Files.hpp"
#include "engine/host/Host.hpp"

extern char** environ;

OtherProcess::OtherProcess(std::vector<std::string> words, const std::string& output) {
  std::array<int, 2> line{};
  if (::socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, line.data()) != 0)
    throw std::runtime_error("no line to another process");
  posix_spawn_file_actions_t files;
  posix_spawn_file_actions_init(&files);
  // The actions run in this order. Line must not lie above STDERR_FILENO, or the last one would
  // close it. The copy loses the close-on-exec flag and so survives the start.
  posix_spawn_file_actions_adddup2(&files, line[1], Line);
  const std::string file = Host<DataFolders>().Persistent / output;
  MakePlaceFor(file);
  posix_spawn_file_actions_addopen(&files, STDOUT_FILENO, file.c_str(), O_CREAT | O_WRONLY | O_TRUNC, 0600);
  posix_spawn_file_actions_adddup2(&files, STDOUT_FILENO, STDERR_FILENO);
  // The other process gets no open files or ports: these must end with their owner.
  posix_spawn_file_actions_addclosefrom_np(&files, STDERR_FILENO + 1);
  words.insert(words.begin(), "golf");
  // These point into words, which must not change until the process has started.
  std::vector<char*> pointers;
  for (std::string& word : words) pointers.push_back(word.data());
  pointers.push_back(nullptr);
  const int problem = ::posix_spawn(&_process, "/proc/self/exe", &files, nullptr, pointers.data(), environ);
  posix_spawn_file_actions_destroy(&files);
  ::close(line[1]);
  _line = line[0];
  if (problem == 0) return;
  ::close(_line);
  throw std::runtime_error("another process can't be started");
}

OtherProcess::~OtherProcess() {
  constexpr int moments = 30;
  HangUp();
  // Gives the child up to 30 times 10 milliseconds to leave by itself before it is killed.
  for (int i = 0; i < moments && IsRunning(); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(10));
  if (IsRunning()) {
    ::kill(_process, SIGKILL);
    ::waitpid(_process, nullptr, 0);
  }
  ::close(_line);
}

bool OtherProcess::IsRunning() {
  // Zero means still running. Otherwise the child has been collected, and its number is forgotten,
  // since the system may give it to another process.
  if (_process != 0 && ::waitpid(_process, nullptr, WNOHANG) != 0) _process = 0;
  return _process != 0;
}

// Ends both directions but keeps the descriptor, which the destructor closes.
void OtherProcess::HangUp() const { ::shutdown(_line, SHUT_RDWR); }
bool OtherProcess::Send(const void* bytes, std::size_t count) const { return SendAll(_line, bytes, count); }
bool OtherProcess::Receive(void* bytes, std::size_t count) const { return ReceiveAll(_line, bytes, count); }

bool OtherProcess::HasSaid() const {
  pollfd input{_line, POLLIN, 0};
  return ::poll(&input, 1, 0) > 0 && (input.revents & POLLIN) != 0;
}

void OtherProcess::EndWithOwner() {
  std::thread([] {
    pollfd input{Line, POLLRDHUP, 0};
    while (::poll(&input, 1, -1) < 0 && errno == EINTR) {
    }
    // Leaves at once, without running destructors under other threads.
    std::_Exit(0);
  }).detach();
}

bool SendAll(int line, const void* bytes, std::size_t count) {
  const char* next = static_cast<const char*>(bytes);
  while (count > 0) {
    // May take fewer bytes than asked, hence the loop. The flag turns a broken line into an error
    // instead of a signal that ends the program.
    const auto sent = ::send(line, next, count, MSG_NOSIGNAL);
    if (sent <= 0) return false;
    next += sent;
    count -= std::size_t(sent);
  }
  return true;
}

bool ReceiveAll(int line, void* bytes, std::size_t count) {
  char* next = static_cast<char*>(bytes);
  while (count > 0) {
    const auto received = ::recv(line, next, count, 0);
    // Zero means that the other side has hung up.
    if (received <= 0) return false;
    next += received;
    count -= std::size_t(received);
  }
  return true;
}
