#pragma once

#include <cstdint>
#include <vector>

#include "peers/game/ActivePlayer.hpp"
#include "protocol/common/Clans.hpp"

class Bags;
class Clans;
namespace PinewickRTNetClass {
struct ZRGameResult;
}

// The league of clans, with a season for each week. What a league gives the members of a clan is in its row of the
// tables, see ClanBook::BonusOf.
class ClanLeague {
 public:
  ClanLeague(ActivePlayer& player, ClanBook& book, Clans& clans, Bags& bags)
      : _player(player), _book(book), _clans(clans), _bags(bags) {}
  void Answer(GameRules& rules);

  void TurnSeason();
  std::int32_t EndMatch(const PinewickRTNetClass::ZRGameResult& result);  // brings the points for the player's clan

 private:
  // The clans, the best first, by the points of this season or the last one.
  std::vector<PinewickCommon::ClanRank> ranksBy(std::int32_t PinewickCommon::tblClan::*points);
  const PinewickCommon::ClanRank& ownRank(const std::vector<PinewickCommon::ClanRank>& ranks);
  std::vector<PinewickCommon::CompatibleClanMember> membersOfLastSeason(KeptClan& clan);  // with points of that season

  ActivePlayer& _player;
  ClanBook& _book;
  Clans& _clans;
  Bags& _bags;
  const GameTables& _tables = _player.Tables;
};
