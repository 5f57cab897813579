#pragma once

#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "protocol/battle/PlayerInfo.hpp"
#include "tables/lookups/ClubStatusDatas.hpp"

// Lets a player enter the match, with nothing but the ball that everybody has.
inline Ptr<Player> EnterPlayer(std::int64_t uid) {
  PinewickRTNetClass::ZRPlayerInfo record;
  record.UserUID = uid;
  TheMatch().OnReceivedEnterPlayer(record);
  return TheMatch().GetPlayerByUID(uid);
}

// The club of that type in the player's bag, for a test to change. A new one when there is none.
inline golf::TbClubStatus& ClubOf(Player& player, Player::CLUB_TYPE type) {
  if (!player.TryGetClubStatus(type)) {
    const std::int64_t uid = 1000 + Number(type);
    player.equipModel.SetEquipIndex(1);
    player.equipModel.Equips[0][type] = uid;
    player.invenModel.clubs.Add(uid, Ptr<TbClubStatusEx>::Make(golf::TbClubStatus()));
  }
  return *player.TryGetClubStatus(type);
}
