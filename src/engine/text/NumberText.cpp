/*
 * Writes numbers as text from a common decimal form: FromInteger and FromFloating make a
 * DecimalNumber, and WriteNumber sends it to the plain form, to a standard format of one letter or
 * to a picture. A picture is walked twice, first by Picture to count its places, then by fill to
 * put the digits into them, with scaling and rounding in between. Changes to the digits end in
 * trim, because the rest relies on an empty string for 0. The signs that SetNumberSigns sets count
 * for later calls.
 */
#include "engine/text/NumberText.hpp"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdio>
#include <cstdlib>

#include "engine/PerRuntime.hpp"

namespace {

struct Signs {
  char Group = ',', Point = '.';
};
PerRuntime<Signs> signs;

void trim(DecimalNumber& number) {
  std::string& digits = number.Digits;
  digits.erase(digits.find_last_not_of('0') + 1);
  const std::size_t zeros = std::min(digits.find_first_not_of('0'), digits.size());
  digits.erase(0, zeros);
  number.Point -= int(zeros);
  // Zero has no sign, so -0.001 rounded to two decimals is written as 0.00.
  if (digits.empty()) number.Negative = false, number.Point = 0;
}

// The digits before the point, at least as many as asked for.
std::string wholePart(const DecimalNumber& number, int atLeast) {
  // Digits 12 with Point 4 are 1200, and with Point 1 they are 1.
  std::string text = number.Digits.substr(0, std::max(number.Point, 0));
  text.append(std::max(number.Point, 0) - text.size(), '0');
  if (int(text.size()) < atLeast) text.insert(0, atLeast - text.size(), '0');
  return text;
}

std::string decimalPart(const DecimalNumber& number, int atLeast) {
  // A negative Point stands for zeros right after the decimal point: 5 with Point -2 is .005. The
  // check below keeps substr from starting beyond the digits.
  std::string text(std::max(-number.Point, 0), '0');
  if (int(number.Digits.size()) > number.Point) text += number.Digits.substr(std::max(number.Point, 0));
  if (int(text.size()) < atLeast) text.append(atLeast - text.size(), '0');
  return text;
}

std::string group(std::string text) {
  // From right to left, so that an inserted sign doesn't shift the places still to come: 1234567
  // becomes 1234,567 and then 1,234,567.
  for (int place = int(text.size()) - 3; place > 0; place -= 3) text.insert(place, 1, signs->Group);
  return text;
}

std::string fixedPoint(DecimalNumber number, int decimals, bool grouped) {
  number.Round(decimals);
  const std::string whole = wholePart(number, 1);
  const std::string rest = decimalPart(number, decimals);
  const char point = grouped ? signs->Point : '.';
  return (number.Negative ? "-" : "") + (grouped ? group(whole) : whole) + (rest.empty() ? "" : point + rest);
}

// Plain, or with an exponent where plain would need more digits than the type has.
std::string shortest(const DecimalNumber& number) {
  const int exponent = number.Point - 1;
  const int digits = int(number.Digits.size());
  // With a Precision of 7, 1234567 stays plain and 10000000 becomes 1E+07; 0.0001 stays plain and
  // 0.00001 becomes 1E-05.
  if (digits == 0 || (exponent > -5 && exponent < number.Precision)) {
    return fixedPoint(number, std::max(digits - number.Point, 0), false);
  }
  char tail[16];
  std::snprintf(tail, sizeof tail, "E%c%02d", exponent < 0 ? '-' : '+', std::abs(exponent));
  return (number.Negative ? "-" : "") + number.Digits.substr(0, 1) + (digits > 1 ? "." : "") + number.Digits.substr(1) +
         tail;
}

// Calls visit(character, isLiteral) for each character of a picture; quotes and backslashes make literals.
template <class Visit>
void walkPicture(std::string_view picture, Visit visit) {
  char quote = 0;
  for (std::size_t i = 0; i < picture.size(); ++i) {
    const char c = picture[i];
    if (quote != 0) {
      if (c == quote) {
        quote = 0;
      } else {
        visit(c, true);
      }
    } else if (c == '\'' || c == '"') {
      quote = c;
    } else if (c == '\\' && i + 1 < picture.size()) {
      visit(picture[++i], true);
    } else {
      visit(c, false);
    }
  }
}

enum Section { ForAll, ForNegative, ForZero };

// "all;negative;zero": a section that is missing or empty gives way to the first.
std::string_view findSection(std::string_view format, Section& wanted) {
  std::string_view sections[3];
  for (std::string_view& section : sections) {
    std::size_t end = 0;
    char quote = 0;
    for (; end < format.size() && (quote != 0 || format[end] != ';'); ++end) {
      const char c = format[end];
      if (quote == 0 && c == '\\') {
        // This can put end past the format; substr and min below allow for it.
        ++end;
      } else if (c == '\'' || c == '"') {
        quote = quote == 0 ? c : quote == c ? 0 : quote;
      }
    }
    section = format.substr(0, end);
    format.remove_prefix(std::min(end + 1, format.size()));
  }
  // The caller learns through wanted which section it got, and so whether it must write the minus
  // itself.
  if (sections[wanted].empty()) wanted = ForAll;
  return sections[wanted];
}

struct Picture {
  int Whole = 0, Decimals = 0;        // places before and after the point
  int MinWhole = 0, MinDecimals = 0;  // how many of them show a digit in any case
  int Thousands = 0;                  // how often the number is divided by 1000: commas right before the point
  int Percents = 0;
  bool Grouped = false;

  explicit Picture(std::string_view text) {
    bool point = false;
    walkPicture(text, [&](char c, bool literal) {
      if (literal) return;
      if (c == '.') point = true;
      if (c == '%') ++Percents;
      // A comma counts as a division until another place follows, which turns it into grouping:
      // 0,, divides by a million, #,##0 groups.
      if (c == ',' && !point && Whole > 0) ++Thousands;
      if (c != '0' && c != '#') return;
      if (point) {
        ++Decimals;
        if (c == '0') MinDecimals = Decimals;
        return;
      }
      ++Whole;
      if (c == '0' || MinWhole > 0) ++MinWhole;
      if (Thousands > 0) Grouped = true;
      Thousands = 0;
    });
  }
};

std::string fill(std::string_view text, const Picture& picture, const DecimalNumber& number) {
  std::string result;
  const std::string whole = wholePart(number, picture.MinWhole), decimals = decimalPart(number, picture.MinDecimals);
  int left = int(whole.size()), place = picture.Whole;
  std::size_t decimal = 0;
  bool point = false;
  // The first place takes all digits that have none of their own.
  const auto writeWhole = [&](int downTo) {
    for (; left > downTo; --left) {
      result += whole[whole.size() - left];
      if (picture.Grouped && left > 1 && left % 3 == 1) result += signs->Group;
    }
  };
  walkPicture(text, [&](char c, bool literal) {
    if (literal) {
      result += c;
    } else if (c == '.') {
      if (point) return;
      writeWhole(0);
      if (!decimals.empty()) result += signs->Point;
      point = true;
    } else if (c == '0' || c == '#') {
      if (!point) {
        // Digits for the places further right are held back: 1234 in 0-00 gives 12 at the first
        // place, then 3 and 4, so 12-34.
        writeWhole(--place);
      } else if (decimal < decimals.size()) {
        result += decimals[decimal++];
      }
    } else if (c != ',') {
      result += c;
    }
  });
  return result;
}

std::string draw(const DecimalNumber& number, std::string_view format) {
  Section section = number.Digits.empty() ? ForZero : number.Negative ? ForNegative : ForAll;
  const std::string_view text = findSection(format, section);
  const Picture picture(text);
  DecimalNumber scaled = number;
  // Moving the point multiplies by 100 or divides by 1000 without touching the digits: 0.25 in 0%
  // is 25%.
  scaled.Point += 2 * picture.Percents - 3 * picture.Thousands;
  scaled.Round(picture.Decimals);
  // A number that rounds to zero is drawn again as zero: 0.01 in 0.0;-0.0;none gives none. The
  // second call can't come here again, because its number has no digits.
  if (scaled.Digits.empty() && !number.Digits.empty()) return draw({}, format);
  return (scaled.Negative && section == ForAll ? "-" : "") + fill(text, picture, scaled);
}

}  // namespace

DecimalNumber DecimalNumber::FromInteger(std::uint64_t magnitude, bool negative) {
  DecimalNumber number{negative, std::to_string(magnitude)};
  number.Point = int(number.Digits.size());
  // WriteNumber also knows integers by this 20 and takes D for them alone.
  number.Precision = 20;
  trim(number);
  return number;
}

DecimalNumber DecimalNumber::FromFloating(double value, int precision) {
  char text[40];
  // The offsets below count on this layout: one digit, the point, precision - 1 digits, e, and the
  // exponent from place precision + 2 on. So value must be finite and precision at least 2. An
  // exponent of 02 gives Point 3.
  std::snprintf(text, sizeof text, "%.*e", precision - 1, std::fabs(value));  // 1.234560e+02
  DecimalNumber number{std::signbit(value), text[0] + std::string(text + 2, precision - 1)};
  number.Point = std::atoi(text + precision + 2) + 1;
  number.Precision = precision;
  trim(number);
  return number;
}

void DecimalNumber::Round(int decimals) {
  const int keep = Point + decimals;
  if (keep >= int(Digits.size())) return;
  const bool up = keep >= 0 && Digits[keep] >= '5';
  Digits.resize(std::max(keep, 0));
  if (up) {
    // The extra 0 gives a carry somewhere to go: 99.9 without decimals goes from 99 to 099 to 100,
    // and trim leaves 1 with Point 3.
    Digits.insert(0, 1, '0');
    ++Point;
    std::size_t last = Digits.size() - 1;
    while (Digits[last] == '9') Digits[last--] = '0';
    ++Digits[last];
  }
  trim(*this);
}

void SetNumberSigns(char group, char point) { signs = Signs{group, point}; }

bool WriteNumber(std::string& to, const DecimalNumber& number, std::string_view format) {
  const std::string_view widthText = format.substr(std::min<std::size_t>(format.size(), 1));
  int width = -1;
  const auto [end, error] = std::from_chars(widthText.data(), widthText.data() + widthText.size(), width);
  // N2 is standard, while a letter with a longer tail, or one that is no number, is drawn as a
  // picture. Without a number width stays -1, and N and F take two decimals.
  const bool standard = !format.empty() && std::isalpha(static_cast<unsigned char>(format[0])) &&
                        widthText.size() <= 2 && end == widthText.data() + widthText.size();
  if (format.empty()) {
    to += shortest(number);
  } else if (!standard) {
    to += draw(number, format);
  } else if (format[0] == 'N' || format[0] == 'n') {
    to += fixedPoint(number, width < 0 ? 2 : width, true);
  } else if (format[0] == 'F' || format[0] == 'f') {
    to += fixedPoint(number, width < 0 ? 2 : width, false);
  } else if ((format[0] == 'D' || format[0] == 'd') && number.Precision == 20) {
    to += (number.Negative ? "-" : "") + wholePart(number, std::max(width, 1));
  } else {
    return false;
  }
  return true;
}
