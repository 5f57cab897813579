#pragma once

#include <vector>

#include "engine/Component.hpp"
#include "engine/Maybe.hpp"
#include "engine/maths/Vector.hpp"
#include "protocol/Reward.hpp"

struct ShopData;
namespace PinewickCommon {
struct ChestItem;
}

// Shows what a purchase has brought, wherever in the lobby it was made: single goods fly to the place where they are
// counted, and packages are opened like a chest.
class BoughtGoods : public Component {
 public:
  using ChestItems = std::vector<Maybe<PinewickCommon::ChestItem>>;

  // Where the goods of a package stood when the player bought it: each of them flies from there.
  struct Place {
    Reward Goods;
    Vector3 Position;
  };
  static void Remember(std::int32_t shopIndex, std::vector<Place> places);

  void OnWake() override;

 private:
  void flyAll(const ShopData& bundle) const;
  void fly(const PinewickCommon::ChestItem& goods) const;
  void openPackage(std::int32_t shopIndex, const ChestItems& goods);
};
