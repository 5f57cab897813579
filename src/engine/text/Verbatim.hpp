#pragma once

#include <string>
#include <string_view>

// What somebody else wrote, for a label: its tags are shown and not obeyed.
std::string Verbatim(std::string_view text);

// Where a label's text can be cut next, behind the character or tag that begins at `start`.
std::size_t EndOfCharacter(std::string_view text, std::size_t start);

// The same for a terminal: control characters, which could steer it, become question marks. Line breaks stay.
std::string Printable(std::string_view text);
