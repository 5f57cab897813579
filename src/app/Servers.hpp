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

// Everything outside that the game asks on its way home, in this very process. Accounts, purchases and players are kept
// between two runs.
class Servers {
 public:
  explicit Servers(int pace);
  ~Servers();

  // Tells the way to all the others.
  std::string GateUrl() const { return _accounts.GateUrl(); }
  // The next answers of the common or of the game server get lost.
  void Silence(bool common, int answers);
  // From now on every answer of both takes so much longer.
  void BeLate(TimeSpan delay);
  // The names of the last requests to the game server that nobody has been told of.
  std::string Asked();
  // So that he is there when somebody wants to play.
  void WakeRival() { _rival.Wake(GateUrl()); }
  bool IsRivalHome() { return _rival.IsHome(); }

 private:
  BattleWorld matches(int pace);

  Ptr<PinewickGame::Protocol> _told;       // the last of those requests
  PinewickRTNetClass::ZRPlayerInfo _host;  // who has asked for the rival; of the thread that holds the matches
  Rival _rival;                            // first: the servers ask for these until they end
  GolferProcess _golfers;
  FileServer _patches;
  BattleServer _battles;
  CommunityServer _community;
  PlayerServer _game;
  AccountServer _accounts;
  LocalStore _store;
  UseHost<InAppBilling> _useStore{_store};
};
