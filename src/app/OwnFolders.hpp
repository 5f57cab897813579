#pragma once

#include <string>

#include "engine/host/DeviceFacts.hpp"

// Folders that only this program uses. A user's first game has his own; one that is started beside it gets others, and
// so plays as somebody else.
class OwnFolders {
 public:
  // Takes the folders of this name, or the first that are free.
  explicit OwnFolders(const std::string& name = {});
  ~OwnFolders();
  OwnFolders(const OwnFolders&) = delete;

  DataFolders Folders;

  // Address of the servers. The first game has them on this machine, and the others find them through it: waits a
  // moment for an address. Empty for the first game.
  std::string GateUrl() const;
  void TellGateUrl(const std::string& url) const;

 private:
  bool take(const std::string& name);

  int _lock = -1;
};
