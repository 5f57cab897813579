#pragma once

#include "sdk/Share.hpp"

class Show;

// Shares by what every desktop has: a text goes into the clipboard, a picture or a file into a folder. The player reads
// where it is.
class LocalShare : public ShareSheet {
 public:
  explicit LocalShare(Show& show) : _show(show) {}

  void Open(const std::string& title, const std::string& text, const Ptr<Texture>& picture) override;
  void OpenFile(const std::string& title, const std::string& text, const std::filesystem::path& file,
                const std::string& type) override;

 private:
  Show& _show;
  UseHost<ShareSheet> _use{*this};
};
