#pragma once

#include <string>
#include <string_view>

// What kind a character is, in every script that players write.
bool IsWhiteSpace(char32_t character);
// A letter, a digit, a mark that belongs to a letter, or a low line.
bool IsWordCharacter(char32_t character);

// By which a list of words is sorted: as in dictionaries, Ö stands beside O.
std::string OrderOf(std::string_view text);

// Whether nothing can be seen of a text.
bool IsBlank(std::string_view text);
