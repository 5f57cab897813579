#include "match/ImmediatePacketQueue.hpp"

#include "engine/text/Text.hpp"

void ImmediatePacketQueue::Clear(PinewickRTNetClass::GOLF_DATA_ID excludeID) {
  Packet kept;
  for (const Packet& packet : mImmediateQueue) {
    if (packet->mID == excludeID) kept = packet;
  }
  mImmediateQueue.Clear();
  mPacketQueue.Clear();
  if (kept) mImmediateQueue.Enqueue(kept);
}

std::string ImmediatePacketQueue::Log() const {
  return FormatText("mImmediateQueue Count:{0} mPacketQueue Count:{1} mImmediateQueue ", mImmediateQueue.Count(),
                    mPacketQueue.Count()) +
         mImmediateQueue.Log() + " mPacketQueue " + mPacketQueue.Log();
}
