#include <benchmark/benchmark.h>
#include <malloc.h>

#include "match/MatchClient.hpp"
#include "peers/BattleServer.hpp"

// Whole matches, one after the other in one process and at many times their speed. Each of them must come to its end,
// every packet must have been dealt with, and no match may leave memory behind:
//
//   build/play/bench_match --benchmark_min_time=1000x 2>/dev/null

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
    if (!client.PlayToTheEnd() || !client.GoHome()) state.SkipWithError(client.Waiting());
    client.Story.clear();
  };
  for (int i = 0; i < 3; ++i) match();  // what is kept for good is there now
  const std::size_t before = mallinfo2().uordblks;
  for (auto _ : state) match();
  state.counters["bytes left by each"] =
      double(std::int64_t(mallinfo2().uordblks - before)) / double(std::max<std::int64_t>(1, state.iterations()));
  state.counters["packets lost"] = received - processed;
}

BENCHMARK_CAPTURE(play, oneOnOne, PinewickCommon::ZRGameMode::ONE_VS_ONE)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(play, againstTheClock, PinewickCommon::ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME)
    ->Unit(benchmark::kMillisecond);

}  // namespace
