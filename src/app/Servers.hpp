#pragma once

#include "app/GolferProcess.hpp"
#include "app/LocalStore.hpp"
#include "app/Rival.hpp"
#include "engine/host/Host.hpp"
#include "peers/AccountServer.hpp"
#include "peers/BattleServer.hpp"
#include "peers/CommunityServer.hpp"
#include "peers/FileServer.hpp"
#include "peers/PlayerServer.hpp"

// Runs everything outside that the game asks on its way home, in this very process. Accounts, purchases and players are
// kept between two runs.
class Servers {
 public:
  explicit Servers(int pace);
  ~Servers();

  // Address of the gate, which tells the way to all other servers.
  std::string GateUrl() const { return _accounts.GateUrl(); }
  // The next answers of the common or of the game server get lost.
  void Silence(bool common, int answers);
  // From now on every answer of the common and the game server takes so much longer.
  void BeLate(TimeSpan delay);
  // The names of the requests that the game server got since the last call.
  std::string Asked();
  // Starts the rival ahead, so that he is there when somebody wants to play.
  void WakeRival() { _rival.Wake(GateUrl()); }
  bool IsRivalHome() { return _rival.IsHome(); }

 private:
  BattleWorld matches(int pace);

  Ptr<PinewickGame::Protocol> _told;       // the last request that Asked has named
  PinewickRTNetClass::ZRPlayerInfo _host;  // who has asked for the rival; only for the thread that holds the matches
  Rival _rival;  // stands before the servers, which ask for the rival, golfers and patches until they end
  GolferProcess _golfers;
  FileServer _patches;
  BattleServer _battles;
  CommunityServer _community;
  PlayerServer _game;
  AccountServer _accounts;
  LocalStore _store;
  UseHost<InAppBilling> _useStore{_store};
};
