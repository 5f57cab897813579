/*
 * Holds camera packets back so that a newer one can take the place of an older one. Merge takes a
 * packet in or refuses it with false. Clear hands over what is held and notes the time from which
 * both measure their intervals.
 */
#include "battle/PacketMerger.hpp"

#include <algorithm>
#include <utility>

#include "engine/Time.hpp"
#include "protocol/battle/PacketId.hpp"

namespace golf {

using enum PinewickRTNetClass::GOLF_DATA_ID;

namespace {

constexpr float MIN_CLEAR_INTERVAL = 0.3f;
constexpr float MIN_MERGE_INTERVAL = 0.15f;

bool isAlwaysMerged(PinewickRTNetClass::GOLF_DATA_ID id) {
  return id == CAMERA_SYNC || id == CAMERA_AIM_DRAG_UPDATE || id == SPIN_CONTROL;
}

bool isDrag(PinewickRTNetClass::GOLF_DATA_ID id) {
  return id == CAMERA_AIM_SECOND_DRAG || id == CAMERA_AIM_SECOND_PINCH || id == CAMERA_AIM_SECOND_ROTATE ||
         id == CAMERA_IMPACT_DRAG || id == CAMERA_PUTTING_DRAG;
}

// Whether fewer seconds have passed. Loading a scene sets this clock back; then they count as over.
bool isWithin(float start, float seconds) {
  const float passed = Time::SinceSceneLoad() - start;
  return passed >= 0 && passed < seconds;
}

}  // namespace

bool PacketMerger::Merge(const Packet& packet) {
  if (isAlwaysMerged(packet->mID)) {
    const auto same = std::ranges::find(_held, packet->mID, [](const Packet& held) { return held->mID; });
    // The newer packet takes the older one's place, so the order of the ids stays.
    same == _held.end() ? _held.push_back(packet) : void(*same = packet);
    return true;
  }
  if (!isDrag(packet->mID) || (!_held.empty() && _held.front()->mID != packet->mID)) return false;
  // A drag is held only shortly after a Clear: with one at 10.0 s, a drag at 10.1 is held and one
  // at 10.2 refused.
  if (!isWithin(_lastClearTime, MIN_MERGE_INTERVAL)) return false;
  _held = {packet};
  return true;
}

std::vector<PacketMerger::Packet> PacketMerger::Clear(bool checkTime) {
  // Too early: the answer is empty, but the packets stay held.
  if (checkTime && isWithin(_lastClearTime, MIN_CLEAR_INTERVAL)) return {};
  _lastClearTime = Time::SinceSceneLoad();
  return std::exchange(_held, {});
}

bool PacketMerger::IgnorePacket(PinewickRTNetClass::GOLF_DATA_ID id) {
  return id == CMD_PacketCSNtShotLimitCountdown || id == CMD_PacketCSNtRetireLimitCountdown;
}

}  // namespace golf
