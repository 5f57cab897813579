#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <vector>

#include "peers/game/ActivePlayer.hpp"
#include "protocol/common/Social.hpp"

class ClanBook;
class Players;
namespace PinewickGame {
struct AliveRes;
}

// Great shots, of which a player's friends hear, and their congratulations. All this is known for as long as the server
// runs.
class News {
 public:
  News(ActivePlayer& player, Players& players, ClanBook& book) : _player(player), _players(players), _book(book) {}
  void Answer(GameRules& rules);

  void Tell(PinewickGame::AliveRes& answer, const std::vector<std::int64_t>& inHisMatch);
  void Brag(std::int64_t player, std::int32_t score, std::int32_t hole);

 private:
  void gossip(const std::vector<std::int64_t>& inHisMatch);

  struct Feat {
    PinewickCommon::SocialCongratulation News;
    std::set<std::int64_t> Told, Congratulators;
  };

  ActivePlayer& _player;
  Players& _players;
  ClanBook& _book;
  const GameTables& _tables = _player.Tables;
  std::vector<Feat> _brags;
  std::map<std::int64_t, std::vector<std::int64_t>> _applause;  // for each player: who has congratulated him
};
