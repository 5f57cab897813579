/*
 * Joins numbers and a closing letter into one escape sequence on standard output: {3, 7} with "H"
 * gives ESC[3;7H.
 */
#include "toolbox/Terminal.hpp"

#include <cstdio>
#include <string>

#include "foundation/StringEx.hpp"

namespace G::Util::Terminal {

void Write(std::initializer_list<int> numbers, std::string_view letter) {
  const std::string sequence = "\x1B[" + StringEx::ToStringWithSeparator(';', numbers) + std::string(letter);
  std::fputs(sequence.c_str(), stdout);
}

}  // namespace G::Util::Terminal
