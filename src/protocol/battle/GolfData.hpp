#pragma once

#include <cstdint>
#include <string>

#include "engine/Fields.hpp"

template <class Base>
class Union;

namespace PinewickRTNetClass {

// Packets know their numbers alone, so that a new one compiles little; PacketId.hpp has the names.
enum class GOLF_DATA_ID : std::int32_t;
std::string EnumName(GOLF_DATA_ID id);

// What the client and the battle server say to each other.
struct GolfDataBase {
  static const Union<GolfDataBase>& Members();

  virtual ~GolfDataBase() = default;

  // The player whom the packet is about, or 0.
  virtual std::int64_t PlayerUID() const { return 0; }

  GOLF_DATA_ID mID{};
  float mSendTime = 0;  // whole ms since the hole began; 0 for packets that don't go through the hub

  // Not on the wire.
  std::uint32_t mRcvSequence = 0;  // counts arrivals
  float mReceiveTime = 0;          // s since the scene was loaded, when the packet is processed

  FIELDS(mID, mSendTime)
};

// What a player does with camera, gauges and equipment.
struct GolfData : GolfDataBase {
  std::int64_t PlayerUID() const override { return UID; }

  std::int64_t UID = 0;
  std::int32_t mSequence = 0;

  FIELDS_OF(GolfDataBase, UID, mSequence)
};

template <int Key, class Parent = GolfDataBase>
struct PacketOf : Parent {
  static constexpr GOLF_DATA_ID Id{Key};
  static constexpr int UnionKey = Key;
  PacketOf() { this->mID = Id; }
};

}  // namespace PinewickRTNetClass
