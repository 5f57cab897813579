#pragma once

#include <string_view>

#include "engine/Maybe.hpp"

std::string_view Trim(std::string_view text);

// The whole text as a number, written without thousands separators. White space around it and a sign are fine.
// For every integer width, float and double.
template <class T>
Maybe<T> TryParseNumber(std::string_view text);

// Throws std::invalid_argument for a text that is no number and std::out_of_range for a number that is too large.
template <class T>
T ParseNumber(std::string_view text);
