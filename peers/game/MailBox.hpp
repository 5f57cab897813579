#pragma once

#include "peers/game/ActivePlayer.hpp"

class Clans;
class DailyPackages;
class Leagues;
class Missions;
class PremiumPass;

// The player's mails. Features write them by ActivePlayer::Mail; here they are read, and what is in them is taken.
class MailBox {
 public:
  MailBox(ActivePlayer& player, Missions& missions, PremiumPass& pass, DailyPackages& packages, Leagues& leagues,
          Clans& clans)
      : _player(player), _missions(missions), _pass(pass), _dailyPackages(packages), _leagues(leagues), _clans(clans) {}
  void Answer(GameRules& rules);

 private:
  ActivePlayer& _player;
  Missions& _missions;
  PremiumPass& _pass;
  DailyPackages& _dailyPackages;
  Leagues& _leagues;
  Clans& _clans;
};
