/*
 * OK alone is success; every other Result counts as an error.
 */
#pragma once

#include "protocol/game/Result.hpp"

namespace PinewickGame {

inline bool IsOk(Result result) { return result == Result::OK; }
inline bool IsError(Result result) { return !IsOk(result); }

}  // namespace PinewickGame
