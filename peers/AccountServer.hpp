#pragma once

#include <atomic>
#include <filesystem>
#include <functional>
#include <map>
#include <mutex>
#include <string>

#include "engine/host/Preferences.hpp"
#include "peers/WebServer.hpp"

// The common server of this machine, with the gate before it: knows the way to the other servers, takes everybody in,
// and recognises them the next time. Accounts are kept in a file, if there is one.
class AccountServer {
 public:
  // What the gate says of the service and its servers.
  struct Service {
    std::string GameUrl;
    std::string PatchUrl;
    std::string LogUrl;
    Maybe<std::string> Maintenance;  // what players are told during maintenance
    // Called when a product of the store was paid for: the game server may hand out the goods. It hears of an order
    // again when the program has ended meanwhile. Runs on the server's thread.
    std::function<void(std::int64_t suid, const std::string& productId, const std::string& order)> Paid;
  };

  explicit AccountServer(const std::filesystem::path& file = {}, std::uint16_t port = 0);

  std::string GateUrl() const { return _server.Url() + "Gate"; }
  std::string Url() const { return _server.Url(); }
  void Announce(Service service);
  // Whether this is the last login that the server has given to this player since it runs. Who signs in on another
  // device ends the one before.
  bool IsSignedIn(std::int64_t suid, std::uint32_t hash) const;
  // The server itself, for a test that wants other answers.
  CommonServer& Server() { return _server; }

 private:
  Service service() const;
  Ptr<NorvikGame::ProtocolRes> signIn(std::string accountId);
  void answerGate();
  void answerAccounts();
  void answerTerms();
  void answerReceipts();
  void answerRest();

  mutable std::mutex _lock;  // guards the service and the logins
  Service _service;
  std::map<std::int64_t, std::uint32_t> _logins;  // by player
  std::atomic<bool> _speaksGerman = false;        // the language of the player who came last
  Preferences _accounts;
  CommonServer _server;  // last: its thread uses everything above
};
