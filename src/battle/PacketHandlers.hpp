#pragma once

#include <functional>
#include <type_traits>
#include <unordered_map>

#include "engine/Ptr.hpp"
#include "protocol/battle/GolfData.hpp"

namespace PinewickRTNetClass {

void LogPacketMismatch(const GolfDataBase& packet);

// Whether the packet's id is that of its class.
bool IsWhatItSays(const GolfDataBase& packet);

// The packet as a T, when both its id and its class say that it is one: the peer chooses the two separately.
template <class T>
Ptr<T> PacketAs(const Ptr<GolfDataBase>& packet) {
  if (!packet || packet->mID != T::Id) return nullptr;
  Ptr<T> same = packet.As<T>();
  if (!same) LogPacketMismatch(*packet);
  return same;
}

// What to do with packets, by their kind:
//
//   _handlers.On<NtSetupShot>([this](const NtSetupShot& packet) { … });
//   _handlers.On<NtEndGame>([this](const Ptr<NtEndGame>& packet) { _result = packet; });  // to keep it
//   _handlers.Handle(packet);
class PacketHandlers {
 public:
  template <class T, class Handler>
  void On(Handler handler) {
    _byId[T::Id] = [handler = std::move(handler)](const Ptr<GolfDataBase>& packet) {
      const Ptr<T> same = PacketAs<T>(packet);
      if (!same) return false;
      if constexpr (std::is_invocable_v<const Handler&, T&>) {
        handler(*same);
      } else {
        handler(same);
      }
      return true;
    };
  }

  // False when nobody asked for this kind, or when id and class disagree.
  bool Handle(const Ptr<GolfDataBase>& packet) const {
    const auto handler = packet ? _byId.find(packet->mID) : _byId.end();
    return handler != _byId.end() && handler->second(packet);
  }

 private:
  std::unordered_map<GOLF_DATA_ID, std::function<bool(const Ptr<GolfDataBase>&)>> _byId;
};

}  // namespace PinewickRTNetClass
