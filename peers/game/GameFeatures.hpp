#pragma once

#include "peers/game/Bags.hpp"
#include "peers/game/Challenges.hpp"
#include "peers/game/Chests.hpp"
#include "peers/game/ClanLeague.hpp"
#include "peers/game/Clans.hpp"
#include "peers/game/DailyPackages.hpp"
#include "peers/game/Events.hpp"
#include "peers/game/Friends.hpp"
#include "peers/game/Gifts.hpp"
#include "peers/game/Leagues.hpp"
#include "peers/game/MailBox.hpp"
#include "peers/game/Missions.hpp"
#include "peers/game/NearPin.hpp"
#include "peers/game/News.hpp"
#include "peers/game/PiggyBanks.hpp"
#include "peers/game/PremiumPass.hpp"
#include "peers/game/Profiles.hpp"
#include "peers/game/Shop.hpp"
#include "peers/game/Tournaments.hpp"
#include "peers/game/Wheels.hpp"

// What the game server has for its players besides matches. Each feature is handed those on which it leans, so the
// order says who stands on whom.
struct GameFeatures {
  GameFeatures(ActivePlayer& player, Players& players, ClanBook& book, std::uint16_t battlePort)
      : Tournaments(player, players, book),
        Leagues(player, players),
        Challenges(player, players),
        NearPin(player, players),
        PremiumPass(player, players),
        Missions(player, PremiumPass, Leagues),
        Bags(player, book, Missions),
        Clans(player, players, book, Tournaments, Bags),
        ClanLeague(player, book, Clans, Bags),
        Chests(player, Missions, Leagues),
        Gifts(player, PremiumPass),
        Wheels(player),
        PiggyBanks(player),
        Events(player),
        Shop(player, Bags, PiggyBanks, Tournaments),
        DailyPackages(player, Shop),
        Friends(player, players, Leagues, battlePort),
        News(player, players, book),
        Profiles(player, players, Leagues, Tournaments),
        MailBox(player, Missions, PremiumPass, DailyPackages, Leagues, Clans) {}

  void Answer(GameRules& rules) {
    const auto answer = [&rules](auto&... features) { (features.Answer(rules), ...); };
    answer(Tournaments, Leagues, Challenges, NearPin, PremiumPass, Missions, Bags, Clans, ClanLeague, Chests, Gifts,
           Wheels, Events, Shop, DailyPackages, Friends, News, Profiles, MailBox);
  }

  ::Tournaments Tournaments;
  ::Leagues Leagues;
  ::Challenges Challenges;
  ::NearPin NearPin;
  ::PremiumPass PremiumPass;
  ::Missions Missions;
  ::Bags Bags;
  ::Clans Clans;
  ::ClanLeague ClanLeague;
  ::Chests Chests;
  ::Gifts Gifts;
  ::Wheels Wheels;
  ::PiggyBanks PiggyBanks;
  ::Events Events;
  ::Shop Shop;
  ::DailyPackages DailyPackages;
  ::Friends Friends;
  ::News News;
  ::Profiles Profiles;
  ::MailBox MailBox;
};
