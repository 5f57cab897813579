#pragma once

#include "protocol/CommonEnums.hpp"

// What modes of play have in common. Ask these, not the single modes; call them without a qualifier: IsFriends(mode).
namespace PinewickCommon {

bool IsFourBalls(ZRGameMode mode);       // four players, turn by turn
bool IsOneVsOne(ZRGameMode mode);        // two players
bool IsSelectTurnMode(ZRGameMode mode);  // a board shows who begins
bool IsFreeForAll(ZRGameMode mode);      // all at once, without a time limit
bool IsMaxTime(ZRGameMode mode);         // against the clock
bool IsAllAtOnce(ZRGameMode mode);       // one of the last two: nobody waits for his turn
bool IsFriends(ZRGameMode mode);         // in a friends' room
bool IsTournament(ZRGameMode mode);
bool IsTutorial(ZRGameMode mode);
bool IsSingleMode(ZRGameMode mode);  // without a battle server
bool IsPractice(ZRGameMode mode);
bool IsNearPinChallenge(ZRGameMode mode);
bool IsClassicOneHolePlay(ZRGameMode mode);

bool IsUseObservingUi(ZRGameMode mode);  // other players' shots are shown in a view of their own
bool IsMultyPlayer(ZRGameMode mode);
bool IsNeedEntryFee(ZRGameMode mode);
bool IsNoTrophy(ZRGameMode mode);     // players neither win nor lose trophies
bool IsSpecialGold(ZRGameMode mode);  // the end of a match counts for the special-gold offer
bool IsSaveLastTour(ZRGameMode mode);

// The first match counts and pays like the mode that it teaches.
ZRGameMode TaughtMode(ZRGameMode mode);

}  // namespace PinewickCommon
