#include "battle/PacketQueue.hpp"

namespace golf {

void PacketQueue::Enqueue(const Packet& packet) {
  if (_keepLastDuplicated && !_packets.empty() && _packets.back()->mID == packet->mID) _packets.pop_back();
  _packets.push_back(packet);
}

PacketQueue::Packet PacketQueue::Dequeue() {
  const Packet first = Peek();
  if (first) _packets.pop_front();
  return first;
}

bool PacketQueue::CanProcess(const Packet& packet) const {
  return _packets.empty() || packet->mRcvSequence < _packets.front()->mRcvSequence;
}

std::string PacketQueue::Log() const {
  std::string text = "ID:[";
  for (const Packet& packet : _packets) text += EnumName(packet->mID) + ":" + std::to_string(packet->mRcvSequence);
  return text + "]";
}

}  // namespace golf
