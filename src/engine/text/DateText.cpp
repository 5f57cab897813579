/*
 * Writes dates and lengths of time by a pattern and reads dates back. The three public functions
 * share walk, which splits a pattern into runs of equal letters and literal characters; writing
 * appends something for each piece, while reading takes each piece off the front of the text. A
 * length of time borrows the clock of DateTime for its hours, minutes, seconds and fractions, and
 * counts its days itself. When a writer returns false, what it appended before that stays in the
 * string.
 */
#include "engine/text/DateText.hpp"

#include <algorithm>
#include <charconv>
#include <map>

#include "engine/text/Text.hpp"

namespace {

constexpr std::string_view MonthNames[] = {"January", "February", "March",     "April",   "May",      "June",
                                           "July",    "August",   "September", "October", "November", "December"};
constexpr std::string_view DayNames[] = {"Sunday", "Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday"};

std::string padded(std::int64_t value, int width) {
  const std::string text = std::to_string(value);
  return std::string(std::max(width - int(text.size()), 0), '0') + text;
}

// Calls part(letter, count) for each run of one of the letters and literal(character) for everything else; false as
// soon as one of them says so.
template <class Part, class Literal>
bool walk(std::string_view pattern, std::string_view letters, Part part, Literal literal) {
  for (std::size_t i = 0; i < pattern.size();) {
    const char c = pattern[i];
    if (letters.find(c) != std::string_view::npos) {
      const std::size_t end = std::min(pattern.find_first_not_of(c, i), pattern.size());
      if (!part(c, int(end - i))) return false;
      i = end;
    } else if (c == '\'' || c == '"') {
      const std::size_t end = pattern.find(c, i + 1);
      if (end == std::string_view::npos) return false;
      for (++i; i < end; ++i) {
        if (!literal(pattern[i])) return false;
      }
      ++i;
    } else {
      // The character after a backslash is literal even if it is a letter of the pattern; a
      // backslash with nothing behind it fails.
      if (c == '\\' && ++i == pattern.size()) return false;
      if (!literal(pattern[i++])) return false;
    }
  }
  return true;
}

constexpr std::string_view DateLetters = "yMdHhmsft", SpanLetters = "dhmsf";

std::string clockPart(DateTime time, char letter, int count) {
  switch (letter) {
    case 'm':
      return padded(time.Minute(), count);
    case 's':
      return padded(time.Second(), count);
    case 'f':
      // Padded to seven digits first, then cut and not rounded: 500000 ticks are 0500000, and fff
      // shows 050.
      return padded(time.Ticks % TimeSpan::TicksPerSecond, 7).substr(0, count);
    default:
      return padded(time.Hour(), count);
  }
}

std::string datePart(DateTime date, char letter, int count) {
  const auto name = [&](std::string_view text) { return std::string(count == 3 ? text.substr(0, 3) : text); };
  switch (letter) {
    case 'y':
      return padded(count > 2 ? date.Year() : date.Year() % 100, count);
    case 'M':
      return count > 2 ? name(MonthNames[date.Month() - 1]) : padded(date.Month(), count);
    case 'd':
      return count > 2 ? name(DayNames[date.DayOfWeek()]) : padded(date.Day(), count);
    case 'h':
      // Hour 0 becomes 12 and 13 becomes 1.
      return padded((date.Hour() + 11) % 12 + 1, count);
    case 't':
      return std::string(date.Hour() < 12 ? "AM" : "PM").substr(0, count);
    default:
      return clockPart(date, letter, count);
  }
}

}  // namespace

bool WriteDate(std::string& to, DateTime date, std::string_view pattern) {
  if (pattern.empty()) pattern = "MM/dd/yyyy HH:mm:ss";
  return walk(
      pattern, DateLetters, [&](char letter, int count) { return to += datePart(date, letter, count), true; },
      [&](char c) { return to += c, true; });
}

bool WriteSpan(std::string& to, TimeSpan span, std::string_view pattern) {
  const DateTime length{span.Ticks < 0 ? -span.Ticks : span.Ticks};
  if (pattern.empty()) {
    // Minus one day, 2 hours, 3 minutes and 4.5 seconds comes out as -1.02:03:04.5000000. The sign
    // is written here, because the patterns below work on the length without its sign.
    if (span.Ticks < 0) to += '-';
    if (span.Days() != 0) WriteSpan(to, span, "d\\.");
    WriteSpan(to, span, "hh\\:mm\\:ss");
    return length.Ticks % TimeSpan::TicksPerSecond == 0 || WriteSpan(to, span, "\\.fffffff");
  }
  return walk(
      pattern, SpanLetters,
      [&](char letter, int count) {
        to += letter == 'd' ? padded(length.Ticks / TimeSpan::TicksPerDay, count) : clockPart(length, letter, count);
        return true;
      },
      [&](char c) { return to += c, true; });
}

Maybe<DateTime> ParseDate(std::string_view text, std::string_view pattern) {
  // A pattern without a date reads a time on the first of January of year 1; letters not listed
  // here start at 0.
  std::map<char, int> parts{{'y', 1}, {'M', 1}, {'d', 1}};
  const bool matches = walk(
      pattern, DateLetters,
      [&](char letter, int count) {
        // Exactly count digits are taken: d against 15 reads the 1 and leaves the 5 for the rest
        // of the pattern.
        if (int(text.size()) < count ||
            !std::all_of(text.begin(), text.begin() + count, [](char c) { return c >= '0' && c <= '9'; })) {
          return false;
        }
        std::from_chars(text.data(), text.data() + count, parts[letter]);
        if (letter == 'f') {
          // A short fraction is scaled to three digits: 5 read by f becomes 500.
          for (int digits = count; digits < 3; ++digits) parts['f'] *= 10;
        }
        text.remove_prefix(count);
        return true;
      },
      [&](char c) {
        if (text.empty() || text[0] != c) return false;
        text.remove_prefix(1);
        return true;
      });
  const int year = parts['y'], month = parts['M'], day = parts['d'];
  // The order matters: DaysInMonth is asked only after year and month are known to be in range.
  if (!matches || !text.empty() || year < 1 || year > 9999 || month < 1 || month > 12 || day < 1 ||
      day > DaysInMonth(year, month) || parts['H'] > 23 || parts['m'] > 59 || parts['s'] > 59) {
    return {};
  }
  return DateTime::FromDate(year, month, day, parts['H'], parts['m'], parts['s'], parts['f']);
}
