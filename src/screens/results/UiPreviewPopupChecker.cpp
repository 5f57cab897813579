/*
 * Checks the conditions for asking after a match, and if all hold, starts a delayed popup and
 * stores the time at once. That time keeps the following matches from asking again until the
 * cooldown is over. Where a check needs the balance table and it is missing, the player isn't
 * asked.
 */
#include "screens/results/UiPreviewPopupChecker.hpp"

#include <algorithm>
#include <limits>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/Tasks.hpp"
#include "engine/Time.hpp"
#include "engine/text/ParseText.hpp"
#include "engine/ui/Button.hpp"
#include "foundation/PlayerPrefEx.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "match/MatchManager.hpp"
#include "protocol/ServerBitMaskFlagType.hpp"
#include "screens/progress/ChestOpenTutorialManager.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/BalanceEx.hpp"
#include "tables/rows/Balance.hpp"
#include "ui/PopupManager.hpp"

COMPONENT(UiPreviewPopupChecker)

using PinewickCommon::ZRGameMode;

// How a moment is stored: in universal ticks, with the highest bit for one that is meant as a local time.
static constexpr std::int64_t LocalTime = std::numeric_limits<std::int64_t>::min();
// Keeps the lower 62 bits, so the mark for local time falls away when a stored value is read.
static constexpr std::int64_t AllTicks = 0x3FFF'FFFF'FFFF'FFFF;

void UiPreviewPopupChecker::Initialize(const Results& results, bool reward) {
  if (!results || ChestOpenTutorialManager::nowPlayingtutorial || !reward || HasFlag() || !IsWin(results) ||
      RemainDelay() || !RequireTourOpened()) {
    return;
  }
  StartRoutine(ask());
  // Stored now and not when the popup opens, so the cooldown also runs if the popup never gets
  // shown.
  SetDelay();
}

// Asks the player to rate the game.
Routine UiPreviewPopupChecker::ask() {
  co_await Seconds(delay);
  if (const auto& popups = PopupManager::Instance()) popups->ShowReviewRequestPopup();
}

bool UiPreviewPopupChecker::HasFlag() { return TheUser().HasBitMaskFlag(ServerBitMaskFlagType::REVIEWPOPUP); }

bool UiPreviewPopupChecker::IsWin(const Results& results) {
  const auto& all = results.OrEmpty();
  const auto mine =
      std::ranges::find_if(all, [](const auto& result) { return result && TheUser().IsMyID(result->UID); });
  if (mine == all.end()) return false;
  const std::int32_t rank = (*mine)->rank;
  const MatchManager& match = TheMatch();
  const ZRGameMode mode = match.GetGameMode();
  // Stands before the general test for near pin mode, which could otherwise accept a first place
  // in this mode.
  if (mode == ZRGameMode::NEARPIN_CHALLENGE) return false;
  if (match.isNearPinMode()) return rank == 1;
  if (mode == ZRGameMode::ONE_VS_ONE) return rank == 1;
  const auto balance = TheTables().TbBalance();
  return balance && BalanceEx::IsReviewWin(*balance, mode, rank);
}

// Whether the last question is too recent. A time that can't be read counts as that.
bool UiPreviewPopupChecker::RemainDelay() {
  if (!PlayerPrefEx::HasPersonalKey(timeKey)) return false;
  const auto stored = TryParseNumber<std::int64_t>(PlayerPrefEx::GetPersonalString(timeKey, ""));
  const auto balance = TheTables().TbBalance();
  if (!stored || !balance) return true;
  const TimeSpan passed = Time::UtcNow() - DateTime{*stored & AllTicks};
  // With a cooldown of 24, 23.5 hours since the last question still block the next one, and
  // exactly 24 no longer do.
  return passed.TotalHours() < balance->REVIEW_POPUP_COOLTIME;
}

bool UiPreviewPopupChecker::RequireTourOpened() {
  const auto balance = TheTables().TbBalance();
  return balance && TheUser().GetMaxUnLockTour() >= balance->REVIEW_POPUP_CONDITION_TOUR_IDX;
}

void UiPreviewPopupChecker::SetDelay() {
  // The highest bit makes the number negative: 5 ticks are stored as -9223372036854775803, and the
  // mask in RemainDelay gives 5 again.
  PlayerPrefEx::SetPersonalString(timeKey, std::to_string(Time::UtcNow().Ticks | LocalTime));
}
