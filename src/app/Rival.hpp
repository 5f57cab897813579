#pragma once

#include <cstdint>
#include <string>

#include "app/Show.hpp"

// Another client on this machine, for players who find nobody else. It starts with the first invitation, and waits at
// home between its matches.
class Rival {
 public:
  explicit Rival(int pace) : _pace(pace) {}
  ~Rival();
  Rival(const Rival&) = delete;

  // On any thread, but one at a time.
  void Invite(std::int32_t mode, std::int32_t tour, const std::string& gateUrl);

  // --- In the other process
  // It plays as fast as whoever looks at it, and hurries to its matches.
  static Subscription KeepPace(Show& show);
  // From home on, until the program that has started it ends.
  static void Play(Show& show);

 private:
  void start(const std::string& gateUrl);

  int _pace;
  int _process = 0;
  int _orders = -1;  // a line for each invitation
};
