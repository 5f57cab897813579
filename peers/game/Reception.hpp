#pragma once

#include <cstdint>

#include "peers/game/ActivePlayer.hpp"

class ClanBook;
struct GameFeatures;
class Matches;
class Players;

// Takes players in: tells a client everything that is kept of its player, and from then on what is new for him.
class Reception {
 public:
  Reception(ActivePlayer& player, Players& players, ClanBook& book, GameFeatures& features, Matches& matches,
            std::uint16_t communityPort)
      : _player(player),
        _players(players),
        _book(book),
        _features(features),
        _matches(matches),
        _communityPort(communityPort) {}
  void Answer(GameRules& rules);

 private:
  void answerChanges(GameRules& rules);
  PinewickCommon::UserSocialDetail detail();

  ActivePlayer& _player;
  Players& _players;
  ClanBook& _book;
  GameFeatures& _features;
  Matches& _matches;
  const std::uint16_t _communityPort;
  const GameTables& _tables = _player.Tables;
};
