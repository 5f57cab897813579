#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/Ptr.hpp"
#include "engine/ui/Sprite.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/Reward.hpp"
#include "tables/Table.hpp"
#include "tables/rows/Shop.hpp"

struct ShopData;
namespace golf {
struct TbChest;
}

// The rows of the shop, and how their goods are shown.
namespace ShopGoods {

// The row of an index; null when there is none.
Ptr<ShopData> Find(std::int32_t shopIndex);
Rows<ShopData> OnSale(PinewickCommon::ShopCategory category);
// The goods that a row grants; none for a row without a package.
std::vector<Reward> Of(const ShopData& item);

// The name of an offer. Some have the tour or the club in them that the offer is for.
std::string Title(const ShopData& item);
// The picture by which an offer is known: that of its tour, of the tournament, or of its kind.
Sprite Cover(const ShopData& item);
// The card below one thing: for clubs by their grade, for others by where they are sold.
Sprite CardOf(const golf::TbShop& row, const Reward& reward);
// The ground on which an offer is shown.
Sprite Ground(const ShopData& item);

Sprite Icon(const Reward& reward);         // for a card of the shop; the more gold or gems, the richer
Sprite Picture(const Reward& reward);      // the same where there is more room
std::string Name(const Reward& reward);    // in the player's language, on one line
std::string Kind(const Reward& reward);    // "Driver", "Balls"; empty when the name says it already
std::string Amount(const Reward& reward);  // "1,000", "x 3"; for a chest the tour that it is from
// The name where no picture shows the kind, as in "Screws: Rare".
std::string NameAlone(const Reward& reward);
// An amount of gold or gems with its sign and its colour, to be written on a dark ground.
std::string Money(const Reward& money, std::string_view goldColor = "#FFDF0A");
std::string Bonus(const Reward& money);  // the same on top of an offer

// What comes of a subscription, and when; empty for other items.
std::string Subscription(const ShopData& item);
// The gems of a subscription: those that come now and those of each day, with a text for their number.
std::vector<std::pair<Reward, std::string>> SubscribedGems(const ShopData& item);
// Opens a popup that tells more of a reward.
void Preview(const Reward& reward);

// Which chest a reward stands for, on the tours that the player has reached; null for other goods.
Ptr<golf::TbChest> Chest(const Reward& reward);

// A text of the tables in one line.
std::string RemoveWordWrap(std::string text);

}  // namespace ShopGoods
