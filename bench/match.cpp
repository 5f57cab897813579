#include <benchmark/benchmark.h>
#include <malloc.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "round/TwoClients.hpp"

// Whole matches of two robots, one after the other in one process and at many times their speed. Each of them must
// come to its end, every packet must have been dealt with, and no match may leave memory behind:
//
//   build/play/bench_match 2>/dev/null

namespace {

using PinewickCommon::ZRGameMode;

class Robot {
 public:
  Robot(std::int64_t id, std::uint16_t port) : _client(id, port) {}

  bool Play(ZRGameMode mode) {
    _client.LookForMatch(mode);
    const auto isQuiet = [] { return TheMatch().IsPacketEmpty(); };  // the answer to a ping may wait
    const bool isOver = _client.PlayToTheEnd() && _client.GoHome() && _client.PlayUntil(isQuiet);
    _client.Story.clear();
    return isOver;
  }
  std::string Waiting() const { return _client.Waiting(); }

 private:
  MatchClient _client;
};

// Plays in a process of its own, since a program has one runtime.
class Opponent {
 public:
  Opponent(std::uint16_t port, ZRGameMode mode) : _process(fork()) {
    if (_process != 0) return;
    Robot robot(102, port);
    while (robot.Play(mode)) {
    }
    std::_Exit(1);
  }
  ~Opponent() {
    kill(_process, SIGKILL);
    waitpid(_process, nullptr, 0);
  }
  Opponent(const Opponent&) = delete;

 private:
  const pid_t _process;
};

void play(benchmark::State& state, ZRGameMode mode) {
  BattleServer server(RoomsForTwo(0.01, 1));
  const Opponent opponent(server.Port(), mode);
  Robot robot(101, server.Port());
  int received = 0, processed = 0;
  const Subscription in = golf::PacketProxy::Instance()->Received.Subscribe([&](const auto&) { ++received; });
  const Subscription out = TheMatch().WhenRecivecPacket.Subscribe([&](const auto&) { ++processed; });

  constexpr int untilAllIsThere = 10;  // what is kept for good
  for (int i = 0; i < untilAllIsThere; ++i) robot.Play(mode);
  const std::size_t before = mallinfo2().uordblks;
  for (auto _ : state) {
    if (robot.Play(mode)) continue;
    state.SkipWithError(robot.Waiting().c_str());
    break;
  }
  state.counters["bytes left by each"] =
      double(std::int64_t(mallinfo2().uordblks - before)) / double(std::max<std::int64_t>(1, state.iterations()));
  state.counters["packets"] = received;
  state.counters["packets lost"] = received - processed;
}

BENCHMARK_CAPTURE(play, oneOnOne, ZRGameMode::ONE_VS_ONE)->Iterations(1000)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(play, againstTheClock, ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME)
    ->Iterations(1000)
    ->Unit(benchmark::kMillisecond);

}  // namespace
