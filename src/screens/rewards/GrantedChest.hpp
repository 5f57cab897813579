#pragma once

#include <cstdint>
#include <vector>

#include "protocol/Reward.hpp"
#include "protocol/common/Items.hpp"

// A chest that comes as the reward of something else: a mission, a mail, an event.
namespace GrantedChest {

// Hands a chest to the reward display. True when it is the first one with clubs in it: the player is then led to his
// bag, so the caller's screen has to close.
bool Show(const Maybe<PinewickCommon::ChestItem>& chest, const Reward& reward, std::int32_t leagueGrade);

// Puts gold or gems on top of the goods in a chest.
template <class Goods>
void Add(Maybe<std::vector<Maybe<Goods>>>& goods, std::int32_t amount) {
  if (!goods) goods = std::vector<Maybe<Goods>>();
  if (goods->empty()) goods->emplace_back();
  if (!goods->front()) goods->front() = Goods();
  goods->front()->Amount += amount;
}

}  // namespace GrantedChest
