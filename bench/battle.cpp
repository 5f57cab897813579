/*
 * Times how battle packets are turned into frames and back, for a camera drag and for a shot. Each
 * run builds its packet before the timed loop, and receive also encodes the frame there, so its
 * loop holds nothing but DecodeFrame.
 */
#include <benchmark/benchmark.h>

#include "battle/PacketFrame.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/ShotPackets.hpp"

using namespace PinewickRTNetClass;

namespace {

Ptr<GolfDataBase> drag() {
  const auto packet = Ptr<CameraStateImpactDrag>::Make();
  packet->UID = 123'456'789;
  packet->mPower = 0.8f;
  return packet;
}

Ptr<GolfDataBase> shot() {
  const auto packet = Ptr<NtTakeShotComplete>::Make();
  packet->UID = 123'456'789;
  packet->Data = Ptr<SwingInfo>::Make(CLUB_TYPE::TYPE_7I);
  packet->Data->posCount = 500;
  return packet;
}

void receive(benchmark::State& state, const Ptr<GolfDataBase>& packet) {
  const Bytes frame = EncodeFrame(packet);
  for (auto _ : state) benchmark::DoNotOptimize(DecodeFrame(frame));
  // Frame size times rounds, from which the library works out a rate in bytes per second.
  state.SetBytesProcessed(std::int64_t(frame.size() * state.iterations()));
}

void send(benchmark::State& state, const Ptr<GolfDataBase>& packet) {
  for (auto _ : state) benchmark::DoNotOptimize(EncodeFrame(packet));
}

BENCHMARK_CAPTURE(receive, drag, drag());
BENCHMARK_CAPTURE(receive, shot, shot());
BENCHMARK_CAPTURE(send, drag, drag());
BENCHMARK_CAPTURE(send, shot, shot());

}  // namespace
