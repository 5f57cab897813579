/*
 * Searches the text for each listed word, both in lower case; while the word table can't be read,
 * no text counts as bad.
 */
#include "tables/BadWordChecker.hpp"

#include <algorithm>

#include "engine/text/Text.hpp"
#include "tables/TableManager.hpp"

bool BadWordChecker::Contains(std::string_view text) {
  const auto words = TheTables().BadWords();
  if (!words) return false;
  const std::string lower = ToLower(text);
  return std::any_of(words->begin(), words->end(),
                     [&](const std::string& word) { return lower.find(ToLower(word)) != std::string::npos; });
}
