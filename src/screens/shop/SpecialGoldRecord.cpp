/*
 * Stores a few flags and the time of a purchase as text in the encrypted preferences, on behalf of
 * one player. Begin() must run first: it compares the stored owner with the player and resets the
 * rest only when they differ.
 */
#include "screens/shop/SpecialGoldRecord.hpp"

#include "engine/Time.hpp"
#include "engine/text/Text.hpp"
#include "foundation/EncryptedPrefEx.hpp"

using EncryptedPrefEx::GetString;
using EncryptedPrefEx::SetString;

static constexpr const char* IsPopupOpened = "IsPopupOpend";  // spelt as it is stored
static constexpr const char* SpecialGoldBuyTime = "SpecialGoldBuyTime";

static void clearStreaks(const SpecialGoldRecord::Tours& tours) {
  for (const std::int32_t tour : tours) {
    const std::string key = FormatText("LosingStreak{0}", tour);
    // A tour that was never stored reads as "0", so it costs no write.
    if (GetString(key, "0") != "0") SetString(key, "0");
  }
}

void SpecialGoldRecord::Begin(std::int64_t player, const Tours& tours) {
  const std::string owner = std::to_string(player);
  if (GetString("LosingStreakUID", "") == owner) return;
  SetString("LosingStreakUID", owner);
  KeepWin(tours);
  SetString("LastLosingTour", "0");
  SetString(SpecialGoldBuyTime, "");
}

void SpecialGoldRecord::KeepLoss(std::int32_t tour, const Tours& tours) {
  // Clears all the tours first, so that among them just the tour lost last holds "1".
  clearStreaks(tours);
  SetString(FormatText("LosingStreak{0}", tour), "1");
}

void SpecialGoldRecord::KeepWin(const Tours& tours) {
  clearStreaks(tours);
  SetString(IsPopupOpened, "0");
}

void SpecialGoldRecord::KeepPopup() { SetString(IsPopupOpened, "1"); }

void SpecialGoldRecord::KeepPurchase() {
  SetString(SpecialGoldBuyTime, FormatText("{0:yyyy-MM-dd-HH-mm-ss}", Time::LocalNow()));
}
