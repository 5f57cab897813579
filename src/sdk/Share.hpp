#pragma once

#include <filesystem>
#include <string>

#include "engine/Ptr.hpp"
#include "engine/host/Host.hpp"
#include "engine/ui/Texture.hpp"

// The system's way of sending something to others: a text, and with it a picture or a file if there is one.
class ShareSheet {
 public:
  virtual ~ShareSheet() = default;
  virtual void Open(const std::string& /*title*/, const std::string& /*text*/, const Ptr<Texture>& /*picture*/) {}
  virtual void OpenFile(const std::string& /*title*/, const std::string& /*text*/,
                        const std::filesystem::path& /*file*/, const std::string& /*type*/) {}
};

namespace Norvik::Share {

inline void OpenShareDialog(const std::string& title, const std::string& text, const Ptr<Texture>& picture = {}) {
  Host<ShareSheet>().Open(title, text, picture);
}

// `type` says what is in the file: "image/png".
inline void OpenShareDialog(const std::string& title, const std::string& text, const std::filesystem::path& file,
                            const std::string& type) {
  Host<ShareSheet>().OpenFile(title, text, file, type);
}

}  // namespace Norvik::Share
