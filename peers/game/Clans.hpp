/*
 * Declares the class that answers requests about clans for one player. Answer registers its
 * handlers, while Tell and Invitations supply what other replies say of clans. The class holds
 * references only, so what it is built from must outlive it, and the handlers capture the object,
 * which has to live as long as they can be called.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "peers/game/ActivePlayer.hpp"
#include "protocol/common/Clans.hpp"

class Bags;
class Players;
class Tournaments;
namespace PinewickGame {
struct AliveRes;
}

// Clans: who may join them and lead them, and what their members say.
class Clans {
 public:
  Clans(ActivePlayer& player, Players& players, ClanBook& book, Tournaments& tournaments, Bags& bags)
      : _player(player), _players(players), _book(book), _tournaments(tournaments), _bags(bags) {}
  void Answer(GameRules& rules);

  void Tell(PinewickGame::AliveRes& answer);
  std::vector<PinewickCommon::ClanInvite> Invitations();  // of the player
  std::vector<PinewickCommon::CompatibleClanMember> MembersOf(const KeptClan& clan);

 private:
  void answerSearch(GameRules& rules);
  void answerJoining(GameRules& rules);
  void answerInvitations(GameRules& rules);
  void answerMembers(GameRules& rules);
  void answerOptions(GameRules& rules);
  KeptClan* ledClan();
  template <class Reply>
  void tell(Reply& answer, KeptClan& clan);
  template <class Reply>
  void tellChat(Reply& answer, std::int64_t after);
  void enter(KeptClan& clan, std::int64_t player, PinewickCommon::eClanMemberGrade grade);
  void leave(KeptClan& clan, std::int64_t player, PinewickCommon::eClanMessageType how);
  void setGrade(KeptClan& clan, KeptMember& member, PinewickCommon::eClanMemberGrade grade);
  PinewickGame::Result canEnter(const KeptClan& clan, std::int64_t player);
  PinewickGame::Result invite(std::int64_t player);
  void answerRequests();

  ActivePlayer& _player;
  Players& _players;
  ClanBook& _book;
  Tournaments& _tournaments;
  Bags& _bags;
  // Taken from _player, so it has to stay declared after it: members are set up in the order of
  // their declaration.
  const GameTables& _tables = _player.Tables;
};
