#pragma once

#include <string>

#include "battle/PacketQueue.hpp"
#include "engine/Signal.hpp"
#include "foundation/Singleton.hpp"

// The match that is being prepared or played.
class MatchManager : public Singleton<MatchManager> {
 public:
  // Steps on the way into a match, for the matching screen: a text key and what follows its translation.
  Signal<std::string, std::string> onChangeMatchingMessage;
  void ChangeMatchingUiMessage(const std::string& mainText, const std::string& subText) {
    onChangeMatchingMessage.Raise(mainText, subText);
  }

  // Received packets wait here to be processed.
  void RecievePacket(const golf::PacketQueue::Packet& packet) { _packets.Enqueue(packet); }
  bool IsPacketEmpty() const { return _packets.Count() == 0; }
  void ClearPrefGamePacketQueue() { _packets.Clear(); }

 private:
  golf::PacketQueue _packets;
};
