#include <benchmark/benchmark.h>
#include <malloc.h>

#include "match/MatchClient.hpp"
#include "peers/BattleServer.hpp"

// A hundred whole matches, one after the other in one process and at many times their speed. Each of them must come to
// its end, every packet must have been dealt with, and no match may leave memory behind. A thousand:
//
//   build/play/bench_match --benchmark_repetitions=10 2>/dev/null

namespace {

BattleWorld quickWorld() {
  BattleWorld world = BattleWorldOf("content");
  world.Patience = TimeSpan::FromMilliseconds(10);
  world.Pause = TimeSpan::FromMilliseconds(10);
  return world;
}

void play(benchmark::State& state, PinewickCommon::ZRGameMode mode) {
  BattleServer server(quickWorld());
  MatchClient client(101, server.Port());
  int received = 0, processed = 0;
  const Subscription in = golf::PacketProxy::Instance()->Received.Subscribe([&](const auto&) { ++received; });
  const Subscription out = MatchManager::Instance().WhenRecivecPacket.Subscribe([&](const auto&) { ++processed; });

  const auto match = [&] {
    client.LookForMatch(mode);
    const auto isQuiet = [] { return MatchManager::Instance().IsPacketEmpty(); };  // the answer to a ping may wait
    const bool isOver = client.PlayToTheEnd() && client.GoHome() && client.PlayUntil(isQuiet);
    if (!isOver) state.SkipWithError(client.Waiting().c_str());
    client.Story.clear();
    return isOver;
  };
  constexpr int untilAllIsThere = 3;  // what is kept for good
  for (int i = 0; i < untilAllIsThere; ++i) {
    if (!match()) return;
  }
  const std::size_t before = mallinfo2().uordblks;
  for (auto _ : state) {
    if (!match()) break;
  }
  state.counters["bytes left by each"] =
      double(std::int64_t(mallinfo2().uordblks - before)) / double(std::max<std::int64_t>(1, state.iterations()));
  state.counters["packets lost"] = received - processed;
}

BENCHMARK_CAPTURE(play, oneOnOne, PinewickCommon::ZRGameMode::ONE_VS_ONE)
    ->Iterations(100)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(play, againstTheClock, PinewickCommon::ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME)
    ->Iterations(100)
    ->Unit(benchmark::kMillisecond);

}  // namespace
