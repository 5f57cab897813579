#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "protocol/common/Clans.hpp"
#include "protocol/common/Social.hpp"

// Another player of whom the game server of this machine tells. The neighbours are always the same, and none of them is
// a real player.
struct Neighbour {
  std::int64_t Id = 0;
  std::string Name;
  const char* Nation = "";
  std::int32_t Picture = 0;        // row of the table of pictures
  std::int32_t FirstTrophies = 0;  // when the game began
  std::int32_t League = 1;
  std::int64_t Clan = 0;  // 0 for none
  std::int32_t PlayState = 0;
  std::int32_t Progress = 0;  // trophies that he wins in a week

  std::int32_t Trophies() const;  // by now
  PinewickCommon::UserSocialDetail Card() const;

  static const std::vector<Neighbour>& All();
  static const std::vector<Neighbour>& Rivals();    // all neighbours and many more, for rankings
  static const std::vector<Neighbour>& Entrants();  // all rivals and many more, a hundred for each tournament
  static const Neighbour* Find(std::int64_t id);    // null for an id that isn't a neighbour's
};

struct NeighbourClan {
  static const std::vector<PinewickCommon::tblClan>& All();
  static const PinewickCommon::tblClan* Find(std::int64_t id);
  static std::vector<PinewickCommon::CompatibleClanMember> MembersOf(std::int64_t clan);  // the best members first
};
