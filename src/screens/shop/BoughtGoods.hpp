#pragma once

#include <vector>

#include "engine/Component.hpp"
#include "engine/Maybe.hpp"

namespace PinewickCommon {
struct ChestItem;
}

// Shows what a purchase has brought, wherever in the lobby it was made: single goods fly to the place where they are
// counted, and packages are opened like a chest.
class BoughtGoods : public Component {
 public:
  using ChestItems = std::vector<Maybe<PinewickCommon::ChestItem>>;

  void OnWake() override;

 private:
  void fly(const PinewickCommon::ChestItem& goods) const;
  void openPackage(std::int32_t shopIndex, const ChestItems& goods) const;
};
