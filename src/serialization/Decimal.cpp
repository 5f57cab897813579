/*
 * Turns decimal text into a sign, a 96-bit whole number and a count of places, and back. Parse
 * feeds append from the front, while ToText pulls digits off the end with takeLast and reverses
 * them. Each value has just one stored form, which the member-by-member equality relies on.
 */
#include "serialization/Decimal.hpp"

#include <algorithm>

#include "serialization/Codec.hpp"

namespace {

using Digits = std::array<std::uint32_t, 3>;

// Appends a digit. False when there is no room for it.
bool append(Digits& digits, std::uint32_t digit) {
  // Works on a copy, so digits stays unchanged when a carry out of the third part shows that 96
  // bits are too few.
  Digits longer = digits;
  std::uint64_t carry = digit;
  for (std::uint32_t& part : longer) {
    carry += std::uint64_t{part} * 10;
    part = std::uint32_t(carry);
    carry >>= 32;
  }
  if (carry == 0) digits = longer;
  return carry == 0;
}

std::uint32_t takeLast(Digits& digits) {
  std::uint64_t rest = 0;
  for (auto part = digits.rbegin(); part != digits.rend(); ++part) {
    rest = rest << 32 | *part;
    *part = std::uint32_t(rest / 10);
    rest %= 10;
  }
  return std::uint32_t(rest);
}

}  // namespace

Decimal::Decimal(std::int64_t whole) : _isNegative(whole < 0) {
  // Negating after the cast gives the lowest int64 its size of 2^63; negating whole itself would
  // overflow.
  const std::uint64_t size = whole < 0 ? -std::uint64_t(whole) : std::uint64_t(whole);
  _digits = {std::uint32_t(size), std::uint32_t(size >> 32), 0};
}

Maybe<Decimal> Decimal::Parse(std::string_view text) {
  Decimal number;
  if (text.starts_with('-')) {
    number._isNegative = true;
    text.remove_prefix(1);
  }
  const std::size_t point = std::min(text.find('.'), text.size());
  if (point == 0 || point + 1 == text.size()) return {};
  // For "1.500" last is 3: the two closing zeros are still checked as digits, but neither stored
  // nor counted as places.
  const std::size_t last = point == text.size() ? text.size() : text.find_last_not_of('0') + 1;
  for (std::size_t i = 0; i < text.size(); ++i) {
    if (i == point) continue;
    if (text[i] < '0' || text[i] > '9') return {};
    if (i > point && i >= last) continue;
    if (i > point && ++number._places > MostPlaces) return {};
    if (!append(number._digits, std::uint32_t(text[i] - '0'))) return {};
  }
  // Drops the sign of "-0.0", which would otherwise differ from 0.
  if (number._digits == Digits{}) return Decimal();
  return number;
}

std::string Decimal::ToText() const {
  std::string text;
  Digits rest = _digits;
  // 5 with two places yields 5, 0, the point and 0, reversed to 0.05.
  for (int place = 0; place <= _places || rest != Digits{}; ++place) {
    if (place == _places && place > 0) text += '.';
    text += char('0' + takeLast(rest));
  }
  if (_isNegative) text += '-';
  std::ranges::reverse(text);
  return text;
}

void Format<Decimal>::Write(Writer& out, const Decimal& value) { out.Text(value.ToText()); }

void Format<Decimal>::Read(Reader& in, Decimal& value) {
  const Maybe<Decimal> number = Decimal::Parse(in.Text());
  if (!number) throw DecodeError("a text that is no decimal number");
  value = *number;
}
