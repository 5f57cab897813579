#pragma once

#include <array>
#include <string>

#include "engine/Enum.hpp"
#include "engine/Ptr.hpp"
#include "engine/maths/Vector.hpp"
#include "engine/ui/Sprite.hpp"
#include "protocol/Reward.hpp"

class ItemClub;

// How a reward is shown: its picture, its name, its amount.
namespace RewardLook {

// The grades of clubs, as the names of card backs and bursts say them.
ENUM(CLUBTYPE, std::int32_t, Common = 1, Rare, epic)

Sprite Picture(const Reward& reward);
Sprite Frame(const Reward& reward);
// A text key. Empty for a club or ball that the tables don't know.
std::string NameTerm(const Reward& reward);
std::string AmountText(const Reward& reward);  // "1,500" gold, "x3" of anything else
bool IsChest(REWARD_TYPE type);                // of any kind
constexpr Color AmountColor(REWARD_TYPE type) {
  return type == REWARD_TYPE::GOLD ? Color{1, 0.92156863f, 0.015686275f, 1} : Color{1, 1, 1, 1};
}
// The player's club with the cards that came, also before the inventory has named it. None for what isn't a club.
Ptr<ItemClub> ClubWith(const Reward& reward);
std::int32_t ClubGrade(const Reward& reward);  // 0 for what isn't a club
// Tiles of home that have nothing yet but a time to wait are grey.
constexpr Color TileColor(bool isWaiting) { return isWaiting ? Color{0.8f, 0.8f, 0.8f, 1} : Color{1, 1, 1, 1}; }
constexpr Color PictureColor(bool isWaiting) { return isWaiting ? Color{0.55f, 0.55f, 0.55f, 1} : Color{1, 1, 1, 1}; }
// Of texts about the premium pass: without one, with the gold one, with the platinum one.
inline constexpr std::array PassColors{Color{0.114f, 0.314f, 0.722f}, Color{0.682f, 0.337f, 0},
                                       Color{0.475f, 0.031f, 0.875f}};
// The light that surrounds the reward.
Color Light(const Reward& reward);
// The first sprite with a word in its name, in any case.
Sprite FindByWord(const std::vector<Sprite>& sprites, std::string_view word);

}  // namespace RewardLook
