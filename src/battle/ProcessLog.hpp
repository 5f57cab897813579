#pragma once

#include <string_view>

#include "battle/PacketProxy.hpp"
#include "engine/text/Text.hpp"
#include "protocol/battle/PacketId.hpp"

// For the report on a match that doesn't end. While no report is due this costs nothing.
template <class... Args>
void ProcessLog(std::string_view pattern, const Args&... args) {
  if (golf::PacketProxy::IsProcessLogOn()) golf::PacketProxy::ProcessLog(FormatText(pattern, args...));
}

// Whether a packet may go, by the rules of `judge`, and what they have said.
template <class Rules>
bool Traced(std::string_view judge, const PinewickRTNetClass::GolfDataBase& packet, Rules rules) {
  const bool answer = rules();
  ProcessLog("{0}: {1} of {2}, seq {3}, may go: {4}", judge, packet.mID, packet.PlayerUID(), packet.mRcvSequence,
             answer);
  return answer;
}
