#pragma once

#include <string>
#include <vector>

#include "battle/PacketFrame.hpp"
#include "support/HandDrivenTcp.hpp"

// A battle server that the test plays by hand.
class BattleServerHand : public HandDrivenTcp {
 public:
  using GolfDataBase = PinewickRTNetClass::GolfDataBase;

  template <class T, class Fill>
  void Say(Fill fill) {
    const auto packet = Ptr<T>::Make();
    fill(*packet);
    Last().Deliver(EncodeFrame(packet));
  }
  template <class T>
  void Say() {
    Say<T>([](T&) {});
  }

  // Takes what the client has sent since the last call.
  std::vector<Ptr<GolfDataBase>> Heard() {
    std::vector<Ptr<GolfDataBase>> packets;
    Bytes bytes = std::exchange(Last().Sent, {});
    for (std::size_t at = 0; at < bytes.size();) {
      const auto header = PinewickRTNetClass::C2SPacketHeader::Read(&bytes[at]);
      const std::size_t size = header.Size + std::size_t(header.mBodySize);
      packets.push_back(PinewickRTNetClass::DecodeFrame(ByteView(bytes).subspan(at, size)));
      at += size;
    }
    return packets;
  }
  // The ids of those packets: "148 153".
  std::string HeardIds() {
    std::string ids;
    for (const auto& packet : Heard()) ids += (ids.empty() ? "" : " ") + std::to_string(int(packet->mID));
    return ids;
  }
};
