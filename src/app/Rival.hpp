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

  // These functions can be called on any thread.
  void Wake(const std::string& gateUrl);  // the rival needs a while to come home
  bool IsHome();                          // whether the rival has ever come home; he may be in a match by now
  bool Is(std::int64_t player);           // known once the rival has come home
  // Calls the rival into a match. False when he has never come home yet: nobody can wait for that.
  bool Invite(std::int32_t mode, std::int32_t tour, const std::string& gateUrl);

  // --- In the other process
  // It plays as fast as whoever looks at it, hurries to its matches, and rests between them.
  static Subscription KeepPace(Show& show);
  // Plays as the rival, from the home screen on.
  static void Play(Show& show);

 private:
  void wake(const std::string& gateUrl);
  bool isKnown();  // whether the rival's account is known

  int _pace;
  std::mutex _lock;
  std::optional<OtherProcess> _process;
  std::int64_t _player = 0;  // the rival's account; 0 while it isn't known
};
