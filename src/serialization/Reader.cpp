/*
 * Decodes MessagePack by reading a mark byte and then as many big-endian bytes as it calls for.
 * All methods move the one position _at, so values must be asked for in the order they lie in the
 * message. Bytes behind a mark go through take, which checks what is left before it moves on, and
 * a mismatch ends in fail, which throws. A caller that doesn't want a value must still pass over
 * it with Skip.
 */
#include "serialization/Reader.hpp"

#include <array>
#include <bit>

#include "serialization/DecodeError.hpp"

void Reader::fail(const char* what) { throw DecodeError(what); }

template <class T>
T Reader::number() {
  const std::uint8_t* bytes = take(sizeof(T));
  T value = 0;
  for (std::size_t i = 0; i < sizeof(T); ++i) value = T(value << 8 | bytes[i]);
  return value;
}
// Has to stand before the first use in Bool, since a template can't be specialized once it has
// been instantiated.
template <>
std::uint8_t Reader::number() {
  return *take(1);
}

bool Reader::Bool() {
  const auto mark = number<std::uint8_t>();
  if (mark != 0xc2 && mark != 0xc3) fail("true or false was expected");
  return mark == 0xc3;
}

std::int64_t Reader::signedInteger() {
  const auto mark = number<std::uint8_t>();
  // These marks are the number itself: 0x05 is 5, 0xe0 is -32 and 0xff is -1.
  if (mark < 0x80 || mark >= 0xe0) return std::int8_t(mark);
  switch (mark) {
    case 0xcc:
      return number<std::uint8_t>();
    case 0xcd:
      return number<std::uint16_t>();
    case 0xce:
      return number<std::uint32_t>();
    case 0xd0:
      // The cast to the signed type of the same width comes before the widening, so that the sign
      // is kept: the byte 0x80 becomes -128, not 128.
      return std::int8_t(number<std::uint8_t>());
    case 0xd1:
      return std::int16_t(number<std::uint16_t>());
    case 0xd2:
      return std::int32_t(number<std::uint32_t>());
    case 0xd3:
      return std::int64_t(number<std::uint64_t>());
    case 0xcf:
      break;
    default:
      fail("an integer was expected");
  }
  const auto value = number<std::uint64_t>();
  // Only the eight-byte unsigned form can exceed an int64; unsignedInteger takes that form itself
  // and never gets here with it.
  if (!std::in_range<std::int64_t>(value)) fail("a number is too large for its member");
  return std::int64_t(value);
}

std::uint64_t Reader::unsignedInteger() {
  if (_at != _end && *_at == 0xcf) return ++_at, number<std::uint64_t>();
  const std::int64_t value = signedInteger();
  if (value < 0) fail("a number below 0 doesn't fit its member");
  return std::uint64_t(value);
}

template <class T>
T Reader::floating() {
  if (_at == _end) fail("the message ends early");
  if (*_at == 0xca) return ++_at, T(std::bit_cast<float>(number<std::uint32_t>()));
  if (*_at == 0xcb) return ++_at, T(std::bit_cast<double>(number<std::uint64_t>()));
  // Integers are accepted too, because a writer may send a whole number in a shorter form. 0xcf
  // goes the unsigned way, or values from 2^63 up would be refused.
  return *_at == 0xcf ? T(unsignedInteger()) : T(signedInteger());
}
float Reader::Float() { return floating<float>(); }
double Reader::Double() { return floating<double>(); }

// Reads the count behind a mark with one, two or four bytes; mark8 is 0 where there is no form with one.
std::uint32_t Reader::sized(std::uint8_t mark, std::uint8_t mark8, std::uint8_t mark16, const char* expected) {
  // Without the test for 0, the mark 0x00, which is the integer 0, would pass as the header of a
  // list or map.
  if (mark8 && mark == mark8) return number<std::uint8_t>();
  if (mark == mark16) return number<std::uint16_t>();
  if (mark == mark16 + 1) return number<std::uint32_t>();
  fail(expected);
}

std::string_view Reader::Text() {
  const auto mark = number<std::uint8_t>();
  // Texts below 32 bytes have their size in the low five bits of the mark: 0xa3 is followed by
  // three bytes.
  const std::uint32_t size = (mark & 0xe0) == 0xa0 ? mark & 0x1f : sized(mark, 0xd9, 0xda, "a text was expected");
  return AsText({take(size), size});
}

ByteView Reader::Binary() {
  const std::uint32_t size = sized(number<std::uint8_t>(), 0xc4, 0xc5, "bytes were expected");
  return {take(size), size};
}

std::uint32_t Reader::elements(std::uint32_t count, std::size_t bytesEach) {
  // Refuses an impossible count before a caller makes room for it. With 9 bytes left a map can
  // have 4 pairs at most, as each pair needs a byte for its key and one for its value.
  if (count > Left() / bytesEach) fail("the message ends early");
  return count;
}

std::uint32_t Reader::Array() {
  const auto mark = number<std::uint8_t>();
  return elements((mark & 0xf0) == 0x90 ? mark & 0xf : sized(mark, 0, 0xdc, "a list was expected"), 1);
}

std::uint32_t Reader::Map() {
  const auto mark = number<std::uint8_t>();
  return elements((mark & 0xf0) == 0x80 ? mark & 0xf : sized(mark, 0, 0xde, "a map was expected"), 2);
}

// A date is the extension -1 with four, eight or twelve bytes: seconds since 1970 and nanoseconds.
DateTime Reader::Date() {
  const auto mark = number<std::uint8_t>();
  const std::uint32_t size = mark == 0xd6 ? 4 : mark == 0xd7 ? 8 : sized(mark, 0xc7, 0xc8, "a date was expected");
  // 0xff is the extension type -1 as a byte; it follows the size and isn't counted in it.
  if (number<std::uint8_t>() != 0xff) fail("a date was expected");

  std::uint64_t nanoseconds = 0;
  std::int64_t seconds = 0;
  if (size == 4) {
    seconds = number<std::uint32_t>();
  } else if (size == 8) {
    const auto data = number<std::uint64_t>();
    // The upper 30 bits are nanoseconds, the lower 34 seconds.
    nanoseconds = data >> 34;
    seconds = std::int64_t(data & 0x3'ffff'ffff);
  } else if (size == 12) {
    nanoseconds = number<std::uint32_t>();
    seconds = std::int64_t(number<std::uint64_t>());
  } else {
    fail("a date has no such length");
  }

  constexpr std::int64_t first = -DateTime::UnixEpochTicks / TimeSpan::TicksPerSecond;
  constexpr std::int64_t last = (DateTime::MaxTicks - DateTime::UnixEpochTicks) / TimeSpan::TicksPerSecond;
  // Checked before the multiplication below, which could overflow with the seconds of the
  // twelve-byte form.
  if (seconds < first || seconds > last) fail("a date lies outside the calendar");
  const std::int64_t ticks =
      DateTime::UnixEpochTicks + seconds * TimeSpan::TicksPerSecond + std::int64_t(nanoseconds / 100);
  // The nanoseconds can still push the last second past the end of the calendar.
  if (ticks > DateTime::MaxTicks) fail("a date lies outside the calendar");
  return {ticks, DateKind::Utc};
}

void Reader::Skip() {
  // What follows the marks 0xc0 to 0xdf: that many bytes, or a count of so many bytes and what it counts.
  enum Kind : std::uint8_t { Fixed, Counted, Extension, List, Pairs, Invalid };
  struct Form {
    Kind kind;
    std::uint8_t bytes;
  };
  // Indexed by the mark less 0xc0. The sizes 2, 3, 5, 9 and 17 are extensions of 1 to 16 bytes
  // with their type byte included.
  static constexpr std::array<Form, 32> forms = {{
      {Fixed, 0},     {Invalid, 0},   {Fixed, 0},     {Fixed, 0},  {Counted, 1}, {Counted, 2}, {Counted, 4},
      {Extension, 1}, {Extension, 2}, {Extension, 4}, {Fixed, 4},  {Fixed, 8},   {Fixed, 1},   {Fixed, 2},
      {Fixed, 4},     {Fixed, 8},     {Fixed, 1},     {Fixed, 2},  {Fixed, 4},   {Fixed, 8},   {Fixed, 2},
      {Fixed, 3},     {Fixed, 5},     {Fixed, 9},     {Fixed, 17}, {Counted, 1}, {Counted, 2}, {Counted, 4},
      {List, 2},      {List, 4},      {Pairs, 2},     {Pairs, 4},
  }};

  // owed is the number of values still to pass, so nesting takes no recursion. For 0x92 0x01 0xc0
  // it goes from 1 to 3 at the list, then to 2, 1 and 0. A huge count can't run on, since every
  // round takes a byte or throws.
  for (std::uint64_t owed = 1; owed > 0; --owed) {
    const auto mark = number<std::uint8_t>();
    if (mark < 0x80 || mark >= 0xe0) continue;
    if (mark < 0xc0) {
      const std::uint8_t low = mark & 0xf;
      mark < 0x90 ? void(owed += 2 * low) : mark < 0xa0 ? void(owed += low) : void(take(mark & 0x1f));
      continue;
    }
    const auto [kind, bytes] = forms[mark - 0xc0];
    if (kind == Invalid) fail("a byte that no value starts with");
    if (kind == Fixed) {
      take(bytes);
      continue;
    }
    std::uint64_t count = 0;
    for (int i = 0; i < bytes; ++i) count = count << 8 | number<std::uint8_t>();
    if (kind == List) {
      owed += count;
    } else if (kind == Pairs) {
      owed += 2 * count;
    } else {
      // An extension has a type byte between its size and its data.
      take(count + (kind == Extension));
    }
  }
}
