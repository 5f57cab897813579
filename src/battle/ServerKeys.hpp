#pragma once

#include <cstdint>
#include <string>

// Secrets that this installation shares with its servers: Host<ServerKeys>(). The app fills them in from its settings;
// never log them.
struct ServerKeys {
  std::uint32_t Battle = 0;  // only its lowest byte counts
  std::string Community;     // 22 characters of Base62; without it everything travels in the clear
};
