#pragma once

#include <string>
#include <string_view>

#include "engine/DateTime.hpp"

// Append a date or a length of time in a pattern such as "yyyy-MM-dd HH:mm:ss" or "mm\:ss"; false when the pattern
// asks for something that the value doesn't have. An empty pattern gives the plain text.
bool WriteDate(std::string& to, DateTime date, std::string_view pattern);
bool WriteSpan(std::string& to, TimeSpan span, std::string_view pattern);
