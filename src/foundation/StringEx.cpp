/*
 * Splits and parses texts, draws ruler lines and rewrites identifiers. For an identifier,
 * ArrageCase first tames known abbreviations, then SplitToCamelPascal cuts at separators and at
 * changes between upper case, lower case and other characters. ToCamelPascalString joins the words
 * again with new capitals.
 */
#include "foundation/StringEx.hpp"

#include <algorithm>
#include <stdexcept>

namespace G::Util::StringEx {

namespace {

enum class Sort { None, Upper, Lower, Other };

// Identifiers are ASCII.
Sort sortOf(char c) {
  if (c >= 'A' && c <= 'Z') return Sort::Upper;
  if (c >= 'a' && c <= 'z') return Sort::Lower;
  return Sort::Other;
}

// A capital followed by small letters is one word, so "Hole18Par" gives "Hole", "18" and "Par". A
// run of capitals swallows the word behind it: "IDList" stays whole.
bool continues(Sort before, Sort now) { return before == now || (before == Sort::Upper && now == Sort::Lower); }

void appendWords(std::vector<std::string>& words, std::string_view part) {
  // No character is of this sort, so the first one opens a word and words.back() is there to
  // append to.
  Sort before = Sort::None;
  for (const char c : part) {
    const Sort now = sortOf(c);
    if (!continues(before, now)) words.emplace_back();
    words.back() += c;
    before = now;
  }
}

}  // namespace

// The pieces point into the caller's text, which must outlive them. "a,,b" gives "a", "" and "b";
// an empty text gives one empty piece.
std::vector<std::string_view> Split(char separator, std::string_view text) {
  std::vector<std::string_view> pieces;
  for (std::size_t end; (end = text.find(separator)) != std::string_view::npos; text.remove_prefix(end + 1)) {
    pieces.push_back(text.substr(0, end));
  }
  pieces.push_back(text);
  return pieces;
}

bool ParseBool(std::string_view text) {
  const std::string word = ToLower(Trim(text));
  if (word != "true" && word != "false") throw std::invalid_argument("neither true nor false: " + std::string(text));
  return word == "true";
}

std::string LineText(char ch, int length, std::string_view title) {
  const int rest = length - int(TextLength(title));
  if (title.empty()) return std::string(std::size_t(std::max(0, length)), ch);
  // With one place left only the space would fit, so the title stands alone, and a longer title
  // isn't cut. "Hole" in a length of 10 leaves 6: a space and five ruler characters.
  if (rest <= 1) return std::string(title);
  return std::string(title) + ' ' + std::string(std::size_t(rest - 1), ch);
}

// Makes abbreviations splittable: "userIDList" becomes "userIdList", which is cut into "user",
// "Id" and "List".
std::string ArrageCase(std::string text) {
  static constexpr std::pair<std::string_view, std::string_view> changes[] = {
      {"ID", "Id"}, {"SN", "Sn"}, {"NO", "No"},   {"LV", "Lv"},   {"MIN", "Min"},  {"MAX", "Max"},
      {"HP", "Hp"}, {"MP", "Mp"}, {"BGM", "Bgm"}, {"EXP", "Exp"}, {"NAME", "Name"}};
  for (const auto& [from, to] : changes) {
    for (auto at = text.find(from); at != std::string::npos; at = text.find(from, at + to.size())) {
      text.replace(at, from.size(), to);
    }
  }
  return text;
}

std::vector<std::string> SplitToCamelPascal(std::string_view text) {
  // An empty text gives one empty word, but a text of separators alone gives no words.
  if (text.empty()) return {""};
  std::vector<std::string> words;
  while (!text.empty()) {
    const auto end = std::min(text.find_first_of("_- \t"), text.size());
    appendWords(words, text.substr(0, end));
    // Skips the separator as well; the last piece has none, and removing more than is left would
    // be undefined.
    text.remove_prefix(std::min(end + 1, text.size()));
  }
  std::erase_if(words, [](const std::string& word) { return Trim(word).empty(); });
  return words;
}

std::string ToUpperFirstCharacter(std::string_view text) {
  const auto first = CutText(text, 0, 1);
  return ToUpper(first) + std::string(text.substr(first.size()));
}

std::string ToLowerFirstCharacter(std::string_view text) {
  const auto first = CutText(text, 0, 1);
  return ToLower(first) + std::string(text.substr(first.size()));
}

std::string ToCamelPascalString(std::string_view text, bool isPascal) {
  std::string result;
  for (const std::string& word : SplitToCamelPascal(ArrageCase(std::string(text)))) {
    // Only the first word of the camel form stays small: "MAX_hole" gives "maxHole", or "MaxHole"
    // as Pascal.
    const bool upper = isPascal || !result.empty();
    result += upper ? ToUpperFirstCharacter(ToLower(word)) : ToLower(word);
  }
  return result;
}

}  // namespace G::Util::StringEx
