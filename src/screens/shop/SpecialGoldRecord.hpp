#pragma once

#include <cstdint>
#include <vector>

// What the device keeps of a player's last lost match, and of the gold that was offered for it. No offer depends on it.
namespace SpecialGoldRecord {

using Tours = std::vector<std::int32_t>;  // all tours that have such an offer

void Begin(std::int64_t player, const Tours& tours);  // forgets what another player has left
void KeepLoss(std::int32_t tour, const Tours& tours);
void KeepWin(const Tours& tours);
void KeepPopup();
void KeepPurchase();

}  // namespace SpecialGoldRecord
