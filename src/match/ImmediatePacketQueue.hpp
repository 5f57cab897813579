#pragma once

#include "battle/PacketQueue.hpp"

// Keeps one packet of each kind and player: the last one, in the place of the first.
class ReconnectQueue : public golf::PacketQueue {
 public:
  void Enqueue(const Packet& packet);
};

// Packets that wait for the match. Some go before all others.
class ImmediatePacketQueue {
 public:
  using Packet = golf::PacketQueue::Packet;

  void ImmediateEnqueue(const Packet& packet) { _immediateQueue.Enqueue(packet); }
  void Enqueue(const Packet& packet) { _packetQueue.Enqueue(packet); }
  // Both give nothing when no packet waits.
  Packet Peek() const { return next().Peek(); }
  Packet Dequeue() { return next().Dequeue(); }
  bool IsEmpty() const { return !Peek(); }
  // Drops all packets but the last immediate one of this kind.
  void Clear(PinewickRTNetClass::GOLF_DATA_ID excludeID);
  std::string Log() const;

 private:
  const golf::PacketQueue& next() const { return _immediateQueue.Count() > 0 ? _immediateQueue : _packetQueue; }
  golf::PacketQueue& next() { return _immediateQueue.Count() > 0 ? _immediateQueue : _packetQueue; }

  golf::PacketQueue _immediateQueue;
  golf::PacketQueue _packetQueue;
};
