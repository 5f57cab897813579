/*
 * Keeps packets in order and uses their sequence numbers to tell whether another packet came
 * before them.
 */
#include "battle/PacketQueue.hpp"

#include "battle/ProcessLog.hpp"

namespace golf {

void PacketQueue::Enqueue(const Packet& packet) {
  // Only neighbours are compared: A, A, B, A becomes A, B, A.
  if (_keepLastDuplicated && !_packets.empty() && _packets.back()->mID == packet->mID) _packets.pop_back();
  _packets.push_back(packet);
}

PacketQueue::Packet PacketQueue::Dequeue() {
  const Packet first = Peek();
  if (first) _packets.pop_front();
  return first;
}

bool PacketQueue::CanProcess(const Packet& packet) const {
  ProcessLog("PacketQueue CanProcess start");
  // The front is the oldest, so comparing with it is enough. With 7 in front, 6 passes and 7
  // doesn't; an empty queue lets everything pass.
  if (!_packets.empty() && packet->mRcvSequence >= _packets.front()->mRcvSequence) {
    ProcessLog("PacketQueue CanProcess fail first.mRcvSequence:{0} packet.mRcvSequence:{1}",
               _packets.front()->mRcvSequence, packet->mRcvSequence);
    return false;
  }
  ProcessLog("PacketQueue CanProcess success");
  return true;
}

std::string PacketQueue::Log() const {
  std::string text = "ID:[";
  for (const Packet& packet : _packets) text += EnumName(packet->mID) + ":" + std::to_string(packet->mRcvSequence);
  return text + "]";
}

}  // namespace golf
