#pragma once

#include <string>
#include <string_view>

#include "engine/text/Base64.hpp"

// The place where texts and files would pass to other devices. Nothing is behind it: whatever is sent counts as sent,
// and nothing ever comes.
class PinewickFtp {
 public:
  static bool Upload(const std::string& /*name*/, const Bytes& /*data*/) { return true; }
  static bool Send(const std::string& /*text*/) { return true; }
  static std::string Recv() { return {}; }
  // Throws for a text that isn't Base64.
  static Bytes BytesFromBase64String(std::string_view source) { return FromBase64(source); }
};
