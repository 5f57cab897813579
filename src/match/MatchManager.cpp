#include "match/MatchManager.hpp"

Ptr<Player> MatchManager::GetPlayerByUID(std::int64_t uid) const {
  for (const Ptr<Player>& player : Players) {
    if (player->UserUID == uid) return player;
  }
  return nullptr;
}

Vector3 MatchManager::CurPlayerPos(std::int64_t uid) const {
  const Ptr<Player> player = GetPlayerByUID(uid);
  return player ? player->CurPos : Vector3{};
}
