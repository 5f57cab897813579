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

// What the game server has for its players besides matches:
//
//   GameFeatures features{player, players, book, battlePort};
//
// Each feature is handed those on which it leans, so the order says who stands on whom. `Answer` adds its rules for
// requests. With `Tell` it fills in its part of an answer that others give, with `Describe` that of a match or profile.
struct GameFeatures {
  ActivePlayer& Player;
  ::Players& Players;
  ClanBook& Book;
  const std::uint16_t BattlePort;

  ::Tournaments Tournaments{Player, Players, Book};
  ::Leagues Leagues{Player, Players};
  ::Challenges Challenges{Player, Players};
  ::NearPin NearPin{Player, Players};
  ::PremiumPass PremiumPass{Player, Players};
  ::Missions Missions{Player, PremiumPass, Leagues};
  ::Bags Bags{Player, Book, Missions};
  ::Clans Clans{Player, Players, Book, Tournaments, Bags};
  ::ClanLeague ClanLeague{Player, Book, Clans, Bags};
  ::Chests Chests{Player, Missions, Leagues};
  ::Gifts Gifts{Player, PremiumPass};
  ::Wheels Wheels{Player};
  ::PiggyBanks PiggyBanks{Player};
  ::Events Events{Player};
  ::Shop Shop{Player, Bags, PiggyBanks, Tournaments};
  ::DailyPackages DailyPackages{Player, Shop};
  ::Friends Friends{Player, Players, Leagues, BattlePort};
  ::News News{Player, Players, Book};
  ::Profiles Profiles{Player, Players, Leagues, Tournaments};
  ::MailBox MailBox{Player, Missions, PremiumPass, DailyPackages, Leagues, Clans};

  void Answer(GameRules& rules) {
    const auto answer = [&rules](auto&... features) { (features.Answer(rules), ...); };
    answer(Tournaments, Leagues, Challenges, NearPin, PremiumPass, Missions, Bags, Clans, ClanLeague, Chests, Gifts,
           Wheels, Events, Shop, DailyPackages, Friends, News, Profiles, MailBox);
  }
};
