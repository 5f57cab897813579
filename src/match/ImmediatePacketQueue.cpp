/*
 * Holds the less simple half of two packet stores: replacing a packet in its place, and emptying
 * both queues while one packet survives.
 */
#include "match/ImmediatePacketQueue.hpp"

#include <algorithm>
#include <vector>

#include "engine/text/Text.hpp"

void ReconnectQueue::Enqueue(const Packet& packet) {
  const std::vector<Packet> before(begin(), end());
  const auto isSame = [&](const Packet& one) {
    return one->mID == packet->mID && one->PlayerUID() == packet->PlayerUID();
  };
  const auto known = std::ranges::find_if(before, isSame);
  if (known == before.end()) return PacketQueue::Enqueue(packet);
  // The queue is rebuilt from the copy so that the new packet takes the old one's place: with A1
  // B1 waiting, A2 gives A2 B1, not B1 A2.
  PacketQueue::Clear();
  for (auto one = before.begin(); one != before.end(); ++one) PacketQueue::Enqueue(one == known ? packet : *one);
}

void ImmediatePacketQueue::Clear(PinewickRTNetClass::GOLF_DATA_ID excludeID) {
  Packet kept;
  for (const Packet& packet : _immediateQueue) {
    // Each match overwrites the one before, so the last one is put back after both queues are
    // emptied.
    if (packet->mID == excludeID) kept = packet;
  }
  _immediateQueue.Clear();
  _packetQueue.Clear();
  if (kept) _immediateQueue.Enqueue(kept);
}

std::string ImmediatePacketQueue::Log() const {
  return FormatText("mImmediateQueue Count:{0} mPacketQueue Count:{1} mImmediateQueue ", _immediateQueue.Count(),
                    _packetQueue.Count()) +
         _immediateQueue.Log() + " mPacketQueue " + _packetQueue.Log();
}
