#pragma once

#include <cstdint>
#include <mutex>
#include <optional>
#include <string>

#include "app/OtherProcess.hpp"
#include "engine/Signal.hpp"

class Show;

// Another client on this machine, for players who find nobody else. It waits at home between its matches.
class Rival {
 public:
  explicit Rival(int pace) : _pace(pace) {}
  Rival(const Rival&) = delete;

  // On any thread.
  void Wake(const std::string& gateUrl);  // needs a while to come home
  bool IsHome();                          // or has been: between his matches, and in one
  bool Is(std::int64_t player);           // once he has come home
  // False when he has never come home yet: nobody can wait for that.
  bool Invite(std::int32_t mode, std::int32_t tour, const std::string& gateUrl);

  // --- In the other process
  // It plays as fast as whoever looks at it, hurries to its matches, and rests between them.
  static Subscription KeepPace(Show& show);
  // From home on.
  static void Play(Show& show);

 private:
  void wake(const std::string& gateUrl);
  bool isKnown();  // his account

  int _pace;
  std::mutex _lock;
  std::optional<OtherProcess> _process;
  std::int64_t _player = 0;  // his account
};
