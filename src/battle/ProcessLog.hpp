#pragma once

#include <string_view>

#include "battle/PacketProxy.hpp"
#include "engine/text/Text.hpp"

// For the report on a match that doesn't end. While no report is due this costs nothing.
template <class... Args>
void ProcessLog(std::string_view pattern, const Args&... args) {
  if (golf::PacketProxy::IsProcessLogOn()) golf::PacketProxy::ProcessLog(FormatText(pattern, args...));
}
