/*
 * Picks the pictures and text patterns for a timed bonus and writes its remaining time on a label.
 * The looks are static, so the references that Of returns stay valid, and a type without a look
 * gets empty strings.
 */
#include "screens/progress/RushBuffLook.hpp"

#include <algorithm>

#include "engine/ui/Label.hpp"

const RushBuffLook& RushBuffLook::Of(PinewickCommon::BuffType type) {
  static const RushBuffLook none, gold{"GOLD", "prize", "reward_coin", "+ {1}"},
      star{"STAR", "star", "rush_star_icon", "+ {0}"};
  switch (type) {
    case PinewickCommon::BuffType::GoldBuff:
      return gold;
    case PinewickCommon::BuffType::StarBuff:
      return star;
    default:
      return none;
  }
}

void RushBuffLook::ShowTime(Label& label, std::int64_t seconds) {
  // Negative seconds count as zero. 5400 seconds read 01:30 in white, 1800 read 00:30 in red.
  const TimeSpan left{std::max<std::int64_t>(seconds, 0) * TimeSpan::TicksPerSecond};
  label.SetText(
      FormatText("<sprite=\"coin_gem\" name=\"timer\"> {0:D2}:{1:D2}", left.Hours(), std::max(left.Minutes(), 1)));
  const bool isShort = left.Hours() == 0 && left.Minutes() < 31;
  label.Color = isShort ? Color{1, 0, 0, 1} : Color{1, 1, 1, 1};
}
