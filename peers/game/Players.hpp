#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "peers/KeptPlayer.hpp"
#include "peers/game/ActivePlayer.hpp"
#include "peers/game/Storage.hpp"
#include "protocol/common/Social.hpp"
#include "protocol/game/PlayState.hpp"

// Everybody of whom the game server knows: the players of this machine, and the neighbours.
class Players {
 public:
  Players(Storage& storage, ActivePlayer& player, ClanBook& book);

  void Load();                         // reads all players, as all stand in the rankings
  void Activate(std::int64_t player);  // makes this the player to whom the rules apply
  // Finds a player, also another one who has been here; null for anybody else.
  KeptPlayer* Find(std::int64_t player);
  bool IsKnown(std::int64_t player);
  void Save(std::int64_t player);  // another one, who was changed
  std::vector<const KeptPlayer*> Everybody() const;
  PinewickCommon::UserSocialDetail CardOf(std::int64_t player);

  void Hear(PinewickGame::PlayState state);         // where the player is now
  std::int32_t StateOf(std::int64_t player) const;  // a number of PlayState

  std::int64_t Begun() const;         // start of the calendar for all competitions
  std::int32_t WeeklySeason() const;  // of leagues and near the pin

 private:
  struct Sign {
    PinewickGame::PlayState State{};
    std::int64_t Time = 0;
  };

  Storage& _storage;
  ActivePlayer& _player;
  ClanBook& _book;
  std::map<std::int64_t, KeptPlayer> _others;
  std::map<std::int64_t, Sign> _signs;  // of life, by player
};
