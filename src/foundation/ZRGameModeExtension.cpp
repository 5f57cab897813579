/*
 * Sorts modes of play into groups by looking them up in fixed lists. A mode that a list doesn't
 * name is answered with false, so a new mode has to be entered in each list where it belongs. Some
 * questions pass on to others, so a change to one list can change several answers.
 */
#include "foundation/ZRGameModeExtension.hpp"

#include <algorithm>
#include <initializer_list>

namespace PinewickCommon {

namespace {

using enum ZRGameMode;

bool isOneOf(std::initializer_list<ZRGameMode> modes, ZRGameMode mode) {
  return std::find(modes.begin(), modes.end(), mode) != modes.end();
}

}  // namespace

bool IsFourBalls(ZRGameMode mode) { return isOneOf({FOUR_BATTLE, FRIEND_FOUR_BATTLE}, mode); }
bool IsOneVsOne(ZRGameMode mode) { return isOneOf({ONE_VS_ONE, TOURNAMENT, FRIEND_ONE_VS_ONE}, mode); }
// Follows the list of IsOneVsOne, tournaments and friends' matches included.
bool IsSelectTurnMode(ZRGameMode mode) { return IsOneVsOne(mode); }
// The modes whose names end in MAX_TIME are missing on purpose of the split: they belong to
// IsMaxTime, and no mode is in both lists.
bool IsFreeForAll(ZRGameMode mode) {
  return isOneOf({FREE_FOR_ALL_BATTLE, FRIEND_FREE_FOR_ALL_BATTLE, TUTORIAL_FREE_FOR_ALL_BATTLE}, mode);
}
// Two of these modes don't have the clock in their names: NEARPIN_CHALLENGE and
// CLASSIC_ONE_HOLE_PLAY.
bool IsMaxTime(ZRGameMode mode) {
  return isOneOf(
      {NEARPIN_CHALLENGE, FREE_FOR_ALL_BATTLE_MAX_TIME, FRIEND_FREE_FOR_ALL_BATTLE_MAX_TIME,
       TUTORIAL_FREE_FOR_ALL_BATTLE_MAX_TIME, TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME, CLASSIC_ONE_HOLE_PLAY},
      mode);
}
bool IsAllAtOnce(ZRGameMode mode) { return IsFreeForAll(mode) || IsMaxTime(mode); }
bool IsFriends(ZRGameMode mode) {
  return isOneOf(
      {FRIEND_ONE_VS_ONE, FRIEND_FOUR_BATTLE, FRIEND_FREE_FOR_ALL_BATTLE, FRIEND_FREE_FOR_ALL_BATTLE_MAX_TIME}, mode);
}
bool IsTournament(ZRGameMode mode) { return isOneOf({TOURNAMENT, TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME}, mode); }
bool IsTutorial(ZRGameMode mode) {
  return isOneOf({TUTORIAL_FREE_FOR_ALL_BATTLE, TUTORIAL_FREE_FOR_ALL_BATTLE_MAX_TIME}, mode);
}
bool IsSingleMode(ZRGameMode mode) { return isOneOf({STANDALONE, CHALLENGE, PRACTICE}, mode); }
bool IsPractice(ZRGameMode mode) { return mode == PRACTICE; }
bool IsNearPinChallenge(ZRGameMode mode) { return mode == NEARPIN_CHALLENGE; }
bool IsClassicOneHolePlay(ZRGameMode mode) { return mode == CLASSIC_ONE_HOLE_PLAY; }
// The same modes as IsFourBalls and IsAllAtOnce together, but written out, so a mode added to one
// of those must be added here too.
bool IsUseObservingUi(ZRGameMode mode) {
  return isOneOf(
      {FOUR_BATTLE, NEARPIN_CHALLENGE, FRIEND_FOUR_BATTLE, FREE_FOR_ALL_BATTLE, FRIEND_FREE_FOR_ALL_BATTLE,
       TUTORIAL_FREE_FOR_ALL_BATTLE, FREE_FOR_ALL_BATTLE_MAX_TIME, FRIEND_FREE_FOR_ALL_BATTLE_MAX_TIME,
       TUTORIAL_FREE_FOR_ALL_BATTLE_MAX_TIME, TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME, CLASSIC_ONE_HOLE_PLAY},
      mode);
}
// The modes of IsOneVsOne are not in that list, so they answer false here although two players
// take part.
bool IsMultyPlayer(ZRGameMode mode) { return IsUseObservingUi(mode); }
// The modes of IsOneVsOne and IsAllAtOnce together; the two four-ball modes are left out.
bool IsNeedEntryFee(ZRGameMode mode) {
  return isOneOf(
      {ONE_VS_ONE, TOURNAMENT, FRIEND_ONE_VS_ONE, NEARPIN_CHALLENGE, FREE_FOR_ALL_BATTLE, FRIEND_FREE_FOR_ALL_BATTLE,
       TUTORIAL_FREE_FOR_ALL_BATTLE, FREE_FOR_ALL_BATTLE_MAX_TIME, FRIEND_FREE_FOR_ALL_BATTLE_MAX_TIME,
       TUTORIAL_FREE_FOR_ALL_BATTLE_MAX_TIME, TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME, CLASSIC_ONE_HOLE_PLAY},
      mode);
}
// The modes of IsFriends and IsTournament together, and PRACTICE.
bool IsNoTrophy(ZRGameMode mode) {
  return isOneOf({TOURNAMENT, FRIEND_ONE_VS_ONE, FRIEND_FOUR_BATTLE, FRIEND_FREE_FOR_ALL_BATTLE,
                  FRIEND_FREE_FOR_ALL_BATTLE_MAX_TIME, TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME, PRACTICE},
                 mode);
}
bool IsSpecialGold(ZRGameMode mode) {
  return isOneOf({ONE_VS_ONE, FREE_FOR_ALL_BATTLE, FREE_FOR_ALL_BATTLE_MAX_TIME, CLASSIC_ONE_HOLE_PLAY}, mode);
}
// The modes of IsSpecialGold and FOUR_BATTLE besides.
bool IsSaveLastTour(ZRGameMode mode) {
  return isOneOf({ONE_VS_ONE, FOUR_BATTLE, FREE_FOR_ALL_BATTLE, FREE_FOR_ALL_BATTLE_MAX_TIME, CLASSIC_ONE_HOLE_PLAY},
                 mode);
}

// Modes other than the one named here come back unchanged, TUTORIAL_FREE_FOR_ALL_BATTLE among
// them.
ZRGameMode TaughtMode(ZRGameMode mode) {
  return mode == TUTORIAL_FREE_FOR_ALL_BATTLE_MAX_TIME ? FREE_FOR_ALL_BATTLE_MAX_TIME : mode;
}

}  // namespace PinewickCommon
