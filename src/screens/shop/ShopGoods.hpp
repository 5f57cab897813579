#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/Ptr.hpp"
#include "engine/ui/Sprite.hpp"
#include "protocol/Reward.hpp"
#include "tables/rows/Shop.hpp"

struct ShopData;
namespace golf {
struct TbChest;
}

// The rows of the shop, and how their goods are shown.
namespace ShopGoods {

// Null for an index that no row has.
Ptr<ShopData> Find(std::int32_t shopIndex);
// What a row grants; none for one without a package.
std::vector<Reward> Of(const ShopData& item);

// What an offer is known by: its tour, the tournament, or the picture of its kind.
Sprite Cover(const ShopData& item);
// What the card of one thing stands on: clubs by their grade, others by where they are sold.
Sprite CardOf(const golf::TbShop& row, const Reward& reward);
// The ground that it is shown on.
Sprite Ground(const ShopData& item);

Sprite Icon(const Reward& reward);         // on a card of the shop; the more gold or gems, the richer
Sprite Picture(const Reward& reward);      // the same where there is more room
std::string Name(const Reward& reward);    // in the player's language, on one line
std::string Kind(const Reward& reward);    // "Driver", "Balls"; empty for what is called so anyway
std::string Amount(const Reward& reward);  // "1,000", "x 3"; of a chest the tour that it is from
std::string Bonus(const Reward& money);    // gold or gems on top of an offer, with their sign

// What comes of a subscription, and when; empty for other items.
std::string Subscription(const ShopData& item);
// The same as gems now and gems each day, with the words for their number.
std::vector<std::pair<Reward, std::string>> SubscribedGems(const ShopData& item);
// Opens a popup that tells more of what can be had.
void Preview(const Reward& reward);

// Which chest a reward stands for, on the tours that the player has reached; null for other goods.
Ptr<golf::TbChest> Chest(const Reward& reward);

// A text of the tables in one line.
std::string RemoveWordWrap(std::string text);

}  // namespace ShopGoods
