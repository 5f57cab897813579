#pragma once

#include <deque>
#include <string>

#include "engine/Ptr.hpp"
#include "protocol/battle/GolfData.hpp"

namespace golf {

// Packets in order of arrival.
class PacketQueue {
 public:
  using Packet = Ptr<PinewickRTNetClass::GolfDataBase>;

  // With `keepLastDuplicated` a packet replaces the last one when both are of one kind.
  explicit PacketQueue(bool keepLastDuplicated = false) : _keepLastDuplicated(keepLastDuplicated) {}

  void Enqueue(const Packet& packet);
  // All three answer an empty packet when the queue is empty.
  Packet Dequeue();
  Packet Peek() const { return _packets.empty() ? nullptr : _packets.front(); }
  Packet GetLast() const { return _packets.empty() ? nullptr : _packets.back(); }

  int Count() const { return int(_packets.size()); }
  void Clear() { _packets.clear(); }
  auto begin() const { return _packets.begin(); }
  auto end() const { return _packets.end(); }

  // Whether the packet arrived before everything in this queue.
  bool CanProcess(const Packet& packet) const;
  std::string Log() const;

 private:
  bool _keepLastDuplicated;
  std::deque<Packet> _packets;
};

}  // namespace golf
