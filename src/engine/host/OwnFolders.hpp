#pragma once

#include <string>

#include "engine/host/DeviceFacts.hpp"

// Folders that only this program uses. A user's first game has his own; one that is started beside it gets others, and
// so plays as somebody else. Whoever starts again by himself, as after a lost line, stays who he was.
class OwnFolders {
 public:
  // Takes the folders of this name. Without a name those that the program had before Relaunch, or the first free ones.
  explicit OwnFolders(const std::string& name = {});
  ~OwnFolders();
  OwnFolders(const OwnFolders&) = delete;

  DataFolders Folders;

  // Address of the servers. One game has them on this machine, and the others find them through it: waits a moment for
  // an address. Empty when no other game has them: from now on they are this one's, until it ends.
  std::string GateUrl();
  void TellGateUrl(const std::string& url) const;

 private:
  bool take(const std::string& name);

  int _player = -1, _servers = -1;  // locks
};
