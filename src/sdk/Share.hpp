#pragma once

#include <string>

#include "engine/Ptr.hpp"
#include "engine/host/Host.hpp"
#include "engine/ui/Texture.hpp"

// The system's way of sending something to others: a text, and a picture if there is one.
class ShareSheet {
 public:
  virtual ~ShareSheet() = default;
  virtual void Open(const std::string& /*title*/, const std::string& /*text*/, const Ptr<Texture>& /*picture*/) {}
};

namespace Norvik::Share {

inline void OpenShareDialog(const std::string& title, const std::string& text, const Ptr<Texture>& picture = {}) {
  Host<ShareSheet>().Open(title, text, picture);
}

}  // namespace Norvik::Share
