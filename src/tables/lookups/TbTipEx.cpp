/*
 * Groups the tips by type once and then draws one at random for a scene and game mode. GetTipText
 * reduces scene and mode to a type, and GetRandomTipString draws from the tips of that type
 * together with the common ones.
 */
#include "tables/lookups/TbTipEx.hpp"

#include "foundation/ThreadSafeRandom.hpp"
#include "tables/lookups/tblStringEx.hpp"

using PinewickCommon::ZRGameMode;

TbTipEx::TbTipEx(const Table<golf::TbTip>& rows)
    : _tips(GroupRows(rows, [](const auto& row) { return TipType(row.TipType); })) {}

Maybe<std::string> TbTipEx::GetRandomTipString(TipType type) const {
  Rows<golf::TbTip> tips;
  const auto add = [&](TipType one) {
    if (const auto* more = _tips.Find(one)) tips.insert(tips.end(), more->begin(), more->end());
  };
  // Common tips are added below in any case; without this test they would be in the pool twice.
  if (type != TipType::Common) add(type);
  add(TipType::Common);
  if (tips.empty()) return {};
  // The draw is over single tips, not over types: 2 tips of the type and 8 common ones make a pool
  // of 10.
  const auto pick = ThreadSafeRandom::ThisThreadsRandom().Range(0, std::int32_t(tips.size()));
  return GameText(tips[std::size_t(pick)]->TipName.OrEmpty());
}

Maybe<std::string> TbTipEx::GetTipText(SCENE_TYPE scene, ZRGameMode mode, bool isNearPin) const {
  return GetRandomTipString(TipTypeOf(scene, mode, isNearPin));
}

// The order of the tests matters. The mode counts only in the GAME scene, and there near-pin play
// overrides it. Modes that aren't listed get the common tips.
TbTipEx::TipType TbTipEx::TipTypeOf(SCENE_TYPE scene, ZRGameMode mode, bool isNearPin) {
  if (scene == SCENE_TYPE::HOME) return TipType::Title;
  if (scene != SCENE_TYPE::GAME) return TipType::Common;
  if (isNearPin) return TipType::NearPin;
  switch (mode) {
    case ZRGameMode::ONE_VS_ONE:
      return TipType::OneVeOne;
    case ZRGameMode::FOUR_BATTLE:
    case ZRGameMode::FREE_FOR_ALL_BATTLE:
    case ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME:
    case ZRGameMode::CLASSIC_ONE_HOLE_PLAY:
      return TipType::Four;
    case ZRGameMode::FRIEND_ONE_VS_ONE:
    case ZRGameMode::FRIEND_FOUR_BATTLE:
    case ZRGameMode::FRIEND_FREE_FOR_ALL_BATTLE:
      return TipType::Friend;
    case ZRGameMode::CHALLENGE:
      return TipType::Challenge;
    case ZRGameMode::TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME:
      return TipType::Tournament;
    default:
      return TipType::Common;
  }
}
