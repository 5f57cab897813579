#pragma once

#include <cstdint>

#include "engine/Maybe.hpp"
#include "protocol/CommonEnums.hpp"

namespace golf {
struct tb_Balance;
}

// What screens work out from the constants of the game.
namespace BalanceEx {

// Gems for another try at a challenge; nothing before the first one.
Maybe<std::int32_t> ChallengeTicketPrice(const golf::tb_Balance& balance, std::int32_t retries);
// Gems for new special deals, after this many of such resets.
std::int32_t SpecialDealResetPrice(const golf::tb_Balance& balance, std::int32_t resets);

// Until the next key. `factor` is what the player's pass leaves of the time.
std::int32_t KeySeconds(const golf::tb_Balance& balance, float factor);
// Until all keys are back, for who has none and waits for the first one.
std::int32_t FullKeysSeconds(const golf::tb_Balance& balance, float factor, std::int32_t untilNextKey);

// How full the pin chest is, from 0.
float PinChestGauge(const golf::tb_Balance& balance, std::int32_t pins);
// Gems for opening the pin chest this long before its time.
std::int32_t PinChestResetPrice(const golf::tb_Balance& balance, std::int32_t secondsLeft);

// How bad the connection looks after this many silent seconds, from 0 to 3.
std::int32_t NetworkStep(const golf::tb_Balance& balance, double silence);

// Shots over par: after which a hole ends, and which count for a hole that wasn't finished. Nothing in modes without
// a limit.
Maybe<std::int32_t> ShotLimit(const golf::tb_Balance& balance, PinewickCommon::ZRGameMode mode);
Maybe<std::int32_t> OverShotPenalty(const golf::tb_Balance& balance, PinewickCommon::ZRGameMode mode);

// The league that opens tournaments of this grade; nothing for a grade without any.
Maybe<std::int32_t> TournamentLeague(const golf::tb_Balance& balance, PinewickCommon::TournamentGradeType grade);
// A result that is good enough to ask the player for a review, in a mode that ranks everybody.
bool IsReviewWin(const golf::tb_Balance& balance, PinewickCommon::ZRGameMode mode, std::int32_t rank);

}  // namespace BalanceEx
