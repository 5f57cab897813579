#pragma once

#include <cstdint>
#include <string>

// What this installation shares with its servers: Host<ServerKeys>(). The app fills it in from its settings; never log
// it.
struct ServerKeys {
  std::uint32_t Battle = 0;  // only its lowest byte counts
  std::string Community;     // 22 characters of Base62; without it everything travels in the clear
};
