/*
 * Reads tables of looks and finds in them what belongs to a name. A LookTable parses its text
 * once. Find goes through the entries from the top and returns the first with a fitting pattern,
 * and set() writes the lines of that entry into one member of a record. Names of colours are
 * looked up in a table of their own, which is loaded at first use.
 */
#include "window/Looks.hpp"

#include "engine/PerRuntime.hpp"
#include "engine/assets/Assets.hpp"
#include "engine/host/Log.hpp"
#include "engine/text/Text.hpp"

namespace {

Outline readTable(std::string_view file) {
  const Maybe<Bytes> text = Host<Assets>().LoadResource(file, ".txt");
  if (!text) Log::Error("the content has no " + std::string(file) + ".txt");
  // A missing table is logged and then acts as an empty one, in which no name is found.
  return text ? Outline::Parse(AsText(*text)) : Outline();
}

using Colors = std::map<std::string, std::string, std::less<>>;

const Colors& colors() {
  static PerRuntime<Colors> known;
  if (known->empty()) {
    // The parsed table lives only as long as this loop, so keys and values are copied. Of two
    // lines with the same key the later one counts.
    for (const Outline& line : readTable("Look/colours").Parts) {
      (*known)[std::string(line.Key())] = std::string(line.Value());
    }
  }
  return *known;
}

}  // namespace

Color NamedColor(std::string_view name) {
  // Pink, so that nobody can overlook a missing colour.
  Color color{1, 0, 1, 1};
  const auto found = colors().find(name);
  if (found == colors().end() || !ReadMember(found->second, color)) Log::Error("no colour " + std::string(name));
  return color;
}

Color ColorOf(std::string_view word) {
  Color color;
  // Digits are tried first; only a word that can't be read as a colour is looked up as a name.
  return ReadMember(word, color) ? color : NamedColor(word);
}

// Whether a name has this word in it: "Go" and "home" are words of goHomeButton; "go" is none of CategoryToggle.
static bool hasWord(std::string_view name, std::string_view word) {
  const auto isLower = [](char c) { return c >= 'a' && c <= 'z'; };
  const auto isLetter = [&](char c) { return isLower(c) || (c >= 'A' && c <= 'Z'); };
  for (std::size_t at = 0; at + word.size() <= name.size(); ++at) {
    const std::size_t end = at + word.size();
    // A word begins at the start, after a sign that isn't a letter, or where a capital follows a
    // small letter. In CategoryToggle the "go" follows an "e" and is small itself, so it doesn't
    // count.
    const bool begins = at == 0 || !isLetter(name[at - 1]) || (isLower(name[at - 1]) && !isLower(name[at]));
    const bool ends = end == name.size() || !isLower(name[end]);
    if (begins && ends && EqualIgnoringCase(name.substr(at, word.size()), word)) return true;
  }
  return false;
}

bool FollowsPattern(std::string_view name, std::string_view pattern) {
  if (pattern.starts_with('=')) return hasWord(name, pattern.substr(1));
  const std::size_t star = pattern.find('*');
  if (star == pattern.npos) return EqualIgnoringCase(name, pattern);
  if (name.size() < star || !EqualIgnoringCase(name.substr(0, star), pattern.substr(0, star))) return false;
  pattern.remove_prefix(star + 1);
  // Lets the star swallow ever more of the name, and none at first. For "*flag" and "CupFlag" the
  // fourth try compares "Flag" and fits. The end of the name is tried as well, so a last star may
  // stand for nothing.
  for (std::size_t at = star; at <= name.size(); ++at) {
    if (FollowsPattern(name.substr(at), pattern)) return true;
  }
  return false;
}

LookTable::LookTable(std::string_view file) : _file(file), _table(readTable(file)) {}

const Outline* LookTable::Find(std::string_view name) const {
  for (const Outline& entry : _table.Parts) {
    std::string_view patterns = entry.Text;
    while (!patterns.empty()) {
      const std::size_t end = std::min(patterns.find(' '), patterns.size());
      // An end of 0 comes from doubled spaces, and such an empty pattern is skipped. The result
      // points into the table and lives no longer than it.
      if (end > 0 && FollowsPattern(name, patterns.substr(0, end))) return &entry;
      patterns.remove_prefix(std::min(end + 1, patterns.size()));
    }
  }
  return nullptr;
}

void LookTable::set(const Member& member, const Outline& entry) const {
  for (const Outline& line : entry.Parts) {
    // Lines that fit no member are passed over silently.
    if (!EqualIgnoringCase(line.Key(), member.Name)) continue;
    const auto color = colors().find(line.Value());
    const std::string_view value = color != colors().end() ? color->second : line.Value();
    if (!member.Type->Read(member.Data, value)) {
      Log::Error(_file + ".txt:" + std::to_string(line.Line) + ": not a value of " + member.Name);
    }
  }
}
