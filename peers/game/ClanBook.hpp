#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "peers/KeptPlayer.hpp"
#include "peers/game/Storage.hpp"

struct GameTables;
struct Neighbour;
namespace golf {
struct TbClanLeague;
}

// Which clans there are, who is in which, and what that brings him: clans that players of this machine have founded,
// and those of the neighbours. Of the neighbours' clans only what players have changed is kept: which players are
// members, who asks to join, and the chat.
class ClanBook : public KeptClans {
 public:
  ClanBook(Storage& storage, const GameTables& tables);
  using KeptClans::operator=;
  void Keep();

  KeptClan* ClanOf(std::int64_t player);  // null for a player who is in no clan that is kept here
  // Null for a clan that there isn't. A neighbours' clan is kept from the first question on; that may move the others,
  // so hold none of them meanwhile.
  KeptClan* Find(std::int64_t id);
  std::int64_t IdOf(std::int64_t player);  // 0 for a player without a clan
  Maybe<PinewickCommon::ClanSimpleInfo> CardOf(std::int64_t player);
  PinewickCommon::tblClan Describe(const KeptClan& kept) const;
  std::vector<PinewickCommon::tblClan> DescribeAll();
  golf::TbClanLeague BonusOf(std::int64_t player);  // what the league of his clan gives its members

  std::int64_t NewId();
  void TakeFrom(KeptPlayer& player);
  void Earn(std::int64_t player, std::int32_t points);  // for his clan, if he has one
  void WriteChat(KeptClan& clan, PinewickCommon::eClanMessageType type, const std::string& message, std::int64_t who);

  // A season of the clan league is a week.
  static std::int32_t RunningSeason();
  static std::int64_t EndOfLastSeason();
  static std::int32_t PointsOf(const Neighbour& one, std::int64_t time);

 private:
  Storage& _storage;
  const GameTables& _tables;
};
