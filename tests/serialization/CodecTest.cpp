/*
 * Checks the binary form of records byte by byte in both directions. The small types at the top
 * stand for what the encoder has to tell apart: optional members, gaps in the keys, records keyed
 * by name and classes chosen by a union key. The tests compare hex text: encoded() gives it,
 * decoded() turns it back into a value, and fails() reports whether that ended in a DecodeError.
 * Further tests feed in oversized counts and deep nesting, compare the bytes with what msgpack
 * itself packs, and send decimals through as text.
 */
#define MSGPACK_NO_BOOST
#include <gtest/gtest.h>

#include <cstdint>
#include <limits>
#include <msgpack.hpp>
#include <sstream>
#include <string>
#include <vector>

#include "engine/Enum.hpp"
#include "serialization/Decimal.hpp"
#include "serialization/RecordFormat.hpp"
#include "serialization/Union.hpp"
#include "support/Encoded.hpp"
#include "support/Hex.hpp"

namespace {

ENUM(Grade, std::int16_t, None, Gold)

struct Card {
  std::int32_t Uid = 7;
  Maybe<std::string> Name;
  std::int32_t Held = 9;  // a member without a key
  // Gap keeps the place of a key that Card doesn't have. It is written as nil and whatever stands
  // there is skipped on reading, so Name stays the third item.
  FIELDS(Uid, Gap, Name)
};

struct Bag {
  Maybe<Card> First;
  Maybe<std::vector<Maybe<Card>>> Cards;
  Maybe<OrderedMap<std::int32_t, std::int64_t>> Prices;
  Grade Level{};
  FIELDS(First, Cards, Prices, Level)
};

struct Shape {
  virtual ~Shape() = default;
  static const Union<Shape>& Members();
  std::int32_t Id = 0;
  FIELDS(Id)
};
struct Circle : Shape {
  static constexpr int UnionKey = 300;
  float Radius = 1;
  FIELDS_OF(Shape, Radius)
};
// Ring inherits the UnionKey of Circle but isn't listed in Members(), so a pointer to one is
// written as nil and not as a Circle.
struct Ring : Circle {};
struct Box : Shape {
  static constexpr int UnionKey = 5;
  Ptr<Shape> Inside;
  FIELDS_OF(Shape, Inside)
};
const Union<Shape>& Shape::Members() {
  static const Union<Shape> members("Test.Shape", {MembersOf<Shape, Box, Circle>()});
  return members;
}

struct Constants {
  static constexpr bool KeyedByName = true;
  float RATE = 0;
  std::int32_t COUNT = 0;
  Maybe<std::vector<float>> CURVE;
  FIELDS(RATE, COUNT, CURVE)
};

template <class T>
T decoded(std::string_view hex) {
  return Decode<T>(FromHex(hex));
}
template <class T>
bool fails(std::string_view hex) {
  try {
    decoded<T>(hex);
    return false;
  } catch (const DecodeError&) {
    return true;
  }
}

}  // namespace

TEST(Codec, WritesIntegersInTheShortestFormAndReadsEveryFormThatFits) {
  const struct {
    std::int64_t value;
    const char* bytes;
  } cases[] = {
      {0, "00"},
      {127, "7f"},
      {128, "cc 80"},
      {256, "cd 01 00"},
      {70000, "ce 00 01 11 70"},
      {4294967296, "cf 00 00 00 01 00 00 00 00"},
      {-1, "ff"},
      {-32, "e0"},
      {-33, "d0 df"},
      {-129, "d1 ff 7f"},
      {-32769, "d2 ff ff 7f ff"},
      {-2147483649, "d3 ff ff ff ff 7f ff ff ff"},
  };
  for (const auto& [value, bytes] : cases) {
    EXPECT_EQ(encoded(value), bytes);
    EXPECT_EQ(decoded<std::int64_t>(bytes), value);
    EXPECT_EQ(decoded<float>(bytes), float(value));
  }
  // The value decides and not the width it came in: four bytes holding 255 fit a uint8_t, while
  // 256 is refused below.
  EXPECT_EQ(decoded<std::uint8_t>("d2 00 00 00 ff"), 255);
  EXPECT_EQ(decoded<std::uint64_t>("cf ff ff ff ff ff ff ff ff"), std::numeric_limits<std::uint64_t>::max());
  EXPECT_EQ(decoded<Grade>("cd 03 e7"), Grade(999));

  // Refused in turn: 256 and -1 for a uint8_t, 128 for an int8_t, 2^63 for an int64_t, a float, a
  // nil, a number cut off after its first byte, and an integer for a bool.
  EXPECT_TRUE(fails<std::uint8_t>("cd 01 00"));
  EXPECT_TRUE(fails<std::uint8_t>("ff"));
  EXPECT_TRUE(fails<std::int8_t>("cc 80"));
  EXPECT_TRUE(fails<std::int64_t>("cf 80 00 00 00 00 00 00 00"));
  EXPECT_TRUE(fails<std::int32_t>("ca 00 00 00 00"));
  EXPECT_TRUE(fails<std::int32_t>("c0"));
  EXPECT_TRUE(fails<std::int32_t>("cd 01"));
  EXPECT_TRUE(fails<bool>("01"));
}

TEST(Codec, WritesDatesInTheSmallestOfThreeForms) {
  const DateTime epoch{DateTime::UnixEpochTicks, DateKind::Utc};
  // A tick is 100 ns. 15'000'000 ticks are 1.5 s: the eight-byte form holds 500'000'000 ns shifted
  // left by two bits, 77 35 94 00, and then the second 1. One tick before the epoch is second -1
  // plus 999'999'900 ns (3b 9a c9 9c), which takes twelve bytes.
  const struct {
    DateTime date;
    const char* bytes;
  } cases[] = {
      {epoch, "d6 ff 00 00 00 00"},
      {epoch + TimeSpan{15'000'000}, "d7 ff 77 35 94 00 00 00 00 01"},
      {epoch - TimeSpan{1}, "c7 0c ff 3b 9a c9 9c ff ff ff ff ff ff ff ff"},
      {DateTime{}, "c7 0c ff 00 00 00 00 ff ff ff f1 88 6e 09 00"},
  };
  for (const auto& [date, bytes] : cases) {
    EXPECT_EQ(encoded(date), bytes);
    EXPECT_EQ(decoded<DateTime>(bytes), date);
    EXPECT_EQ(decoded<DateTime>(bytes).Kind, DateKind::Utc);
  }
  EXPECT_TRUE(fails<DateTime>("c0"));
  EXPECT_TRUE(fails<DateTime>("d6 01 00 00 00 00"));
  EXPECT_TRUE(fails<DateTime>("c7 05 ff 00 00 00 00 00"));
  EXPECT_TRUE(fails<DateTime>("c7 0c ff 00 00 00 00 7f ff ff ff ff ff ff ff"));
}

TEST(Codec, TellsAbsentFromEmpty) {
  Bag bag;
  EXPECT_EQ(encoded(bag), "94 c0 c0 c0 00");
  bag.First.Emplace().Name = "";
  bag.Cards.Emplace().resize(1);
  bag.Prices.Emplace();
  bag.Level = Grade::Gold;
  EXPECT_EQ(encoded(bag), "94 93 07 c0 a0 91 c0 80 01");

  const auto same = decoded<Bag>("94 93 07 c0 a0 91 c0 80 01");
  EXPECT_EQ(same.First->Name, "");
  ASSERT_EQ(same.Cards->size(), 1u);
  EXPECT_FALSE((*same.Cards)[0]);
  EXPECT_TRUE(same.Prices->empty());

  // A vector of bytes is a list of numbers, so 200 takes cc c8; Bytes is one binary block that
  // holds the raw c8.
  EXPECT_EQ(encoded(std::vector<std::uint8_t>{1, 200}), "92 01 cc c8");
  EXPECT_EQ(encoded(Bytes{1, 200}), "c4 02 01 c8");
}

TEST(Codec, ReadsRecordsOfOtherVersions) {
  // 90 is an empty list. Fields that the bytes don't reach are zeroed, while Held isn't in FIELDS
  // and keeps its initial value.
  const auto shorter = decoded<Card>("90");
  EXPECT_EQ(shorter.Uid, 0);  // 0, and not the constructor's 7
  EXPECT_EQ(shorter.Held, 9);

  // The first record has five items. The fourth, a list with a map and an extension value, and the
  // fifth, a float, have no field in Card. They must be skipped to their exact end, or the second
  // record would start in the wrong place.
  const auto longer =
      decoded<std::vector<Maybe<Card>>>("92 95 05 a1 78 a1 79 92 81 01 c4 01 00 c7 02 05 00 00 ca 00 00 00 00 91 06");
  EXPECT_EQ(longer[0]->Uid, 5);
  EXPECT_EQ(longer[0]->Name, "y");
  EXPECT_EQ(longer[1]->Uid, 6);
}

TEST(Codec, KeepsTheOrderOfMapsAndRefusesARepeatedKey) {
  using Prices = OrderedMap<std::int32_t, std::int32_t>;
  const auto prices = decoded<Prices>("83 09 01 02 03 05 04");
  EXPECT_EQ(encoded(prices), "83 09 01 02 03 05 04");
  EXPECT_EQ(prices.At(2), 3);
  EXPECT_FALSE(prices.Contains(3));
  EXPECT_TRUE(fails<Prices>("83 09 01 02 03 09 04"));
  EXPECT_TRUE(fails<Prices>("81 c0 01"));
}

TEST(Codec, ReadsVectorsOfAnyLength) {
  EXPECT_EQ(encoded(Vector3{1.5f, -2, 3}), "93 ca 3f c0 00 00 ca c0 00 00 00 ca 40 40 00 00");
  const auto vector = decoded<Vector3>("94 ca 3f c0 00 00 fe 03 92 01 02");
  EXPECT_EQ(vector.y, -2);
  EXPECT_EQ(decoded<Vector3>("91 01").z, 0);
  EXPECT_TRUE(fails<Vector3>("c0"));
}

TEST(Codec, ReadsRecordsKeyedByName) {
  EXPECT_EQ(encoded(Constants{.RATE = 1.5f}),
            "83 a4 52 41 54 45 ca 3f c0 00 00 a5 43 4f 55 4e 54 00 a5 43 55 52 56 45 c0");
  // The bytes have COUNT twice, an unknown "rate", and a nil key.
  const auto read = decoded<Constants>("84 a5 43 4f 55 4e 54 01 a4 72 61 74 65 81 01 90 c0 07 a5 43 4f 55 4e 54 02");
  EXPECT_EQ(read.COUNT, 2);
  EXPECT_EQ(read.RATE, 0);
  EXPECT_TRUE(fails<Constants>("81 01 02"));
}

TEST(Union, ChoosesTheClassByKey) {
  // The key is written as a four-byte integer although 300 fits into two, and the short form cd 01
  // 2c is read as well. The base's Id comes before Radius.
  EXPECT_EQ(encoded(Ptr<Shape>(Ptr<Circle>::Make())), "92 d2 00 00 01 2c 92 00 ca 3f 80 00 00");
  EXPECT_EQ(encoded(Ptr<Shape>(Ptr<Ring>::Make())), "c0");
  EXPECT_EQ(encoded(Ptr<Shape>()), "c0");

  const auto circle = decoded<Ptr<Shape>>("92 cd 01 2c 92 05 02").As<Circle>();
  ASSERT_TRUE(circle);
  EXPECT_EQ(circle->Id, 5);
  EXPECT_EQ(circle->Radius, 2);
  EXPECT_FALSE(decoded<Ptr<Shape>>("92 05 c0"));

  // Key 6 belongs to no member of the union. Its body is skipped whole and the pointer stays null,
  // so the two items after it are still read.
  const auto shapes = decoded<std::vector<Ptr<Shape>>>("93 92 06 92 01 81 02 03 c0 92 05 91 04");
  EXPECT_FALSE(shapes[0]);
  EXPECT_FALSE(shapes[1]);
  EXPECT_EQ(shapes[2]->Id, 4);
}

TEST(Union, SaysWhatIsWrongWithItsShape) {
  for (const char* bytes : {"91 05", "93 05 90 00"}) {
    try {
      decoded<Ptr<Shape>>(bytes);
      FAIL();
    } catch (const DecodeError& error) {
      EXPECT_STREQ(error.what(), "Invalid Union data was detected. Type:global::Test.Shape");
    }
  }
}

TEST(Codec, IsNotHurtByHostileBytes) {
  // Counts that the bytes can't hold are refused before memory is reserved.
  EXPECT_TRUE(fails<std::vector<std::int32_t>>("dd ff ff ff ff 01"));
  EXPECT_TRUE((fails<OrderedMap<std::int32_t, std::int32_t>>("df 80 00 00 00 01")));
  EXPECT_TRUE(fails<std::string>("db ff ff ff ff 61"));
  // c1 is no valid MessagePack byte. It stands in a surplus fourth item, so skipping has to check
  // what it skips.
  EXPECT_TRUE(fails<Card>("94 00 c0 c0 c1"));

  // Here an absent record takes a byte, but much more in memory.
  Bytes absent = FromHex("dd 00 0f 42 40");
  // The header announces 0x0f4240 = 1'000'000 records, and as many nil bytes follow its five. The
  // count is true, so comparing it with the length can't refuse it.
  absent.resize(1'000'005, 0xc0);
  EXPECT_THROW(Decode<std::vector<Maybe<Bag>>>(absent), DecodeError);

  // Lists in lists are skipped however deep they are, boxes in boxes are not followed for ever.
  Bytes deep = FromHex("94 00 c0 c0");
  // The lists stand in a fourth item that Card has no field for. Skipping them with one nested
  // call per level would use up the stack.
  deep.insert(deep.end(), 2'000'000, 0x91);
  deep.push_back(0);
  EXPECT_EQ(Decode<Card>(deep).Uid, 0);

  Bytes boxes;
  for (int i = 0; i < 100'000; ++i) {
    // Each round opens a Box with Id 0 whose Inside is the next Box. The nil at the end completes
    // the innermost one, so it is the depth that is refused.
    const Bytes box = FromHex("92 05 92 00");
    boxes.insert(boxes.end(), box.begin(), box.end());
  }
  boxes.push_back(0xc0);
  EXPECT_THROW(Decode<Ptr<Shape>>(boxes), DecodeError);
}

TEST(Codec, IsReadByTheGeneralLibraryAndReadsIt) {
  Bag bag;
  bag.First.Emplace() = {.Uid = -70000, .Name = std::string(300, 'x')};
  bag.Cards = {Card{.Uid = 1, .Name = "é"}, Maybe<Card>()};
  bag.Prices = {{5, std::numeric_limits<std::int64_t>::min()}, {-5, std::numeric_limits<std::int64_t>::max()}};
  bag.Level = Grade::Gold;
  const Bytes bytes = Encode(bag);

  const auto read = msgpack::unpack(reinterpret_cast<const char*>(bytes.data()), bytes.size());
  std::stringstream json;
  json << read.get();
  EXPECT_EQ(json.str(), "[[-70000,null,\"" + std::string(300, 'x') +
                            "\"],[[1,null,\"é\"],null],{5:-9223372036854775808,-5:9223372036854775807},1]");

  // Packing the parsed values again must give the same bytes, so the encoder has to choose the
  // same forms as the library. Bag has no union, whose key has a fixed width.
  msgpack::sbuffer written;
  msgpack::pack(written, read.get());
  EXPECT_EQ(AsText(bytes), std::string_view(written.data(), written.size()));
}

TEST(Codec, DecimalNumbersTravelAsTheirText) {
  // The fourth number is 2^96 - 1, and the last of the refused texts below is one more. The fifth
  // has 23 digits, more than a double can keep.
  for (const char* text : {"0", "-4.99", "0.05", "79228162514264337593543950335", "1234567890123.0000000001"}) {
    const auto number = Decimal::Parse(text);
    ASSERT_TRUE(number) << text;
    EXPECT_EQ(number->ToText(), text);
    EXPECT_EQ(Decode<Decimal>(Encode(*number)), *number);
  }
  EXPECT_EQ(Decimal::Parse("12.500")->ToText(), "12.5");
  EXPECT_EQ(Decimal::Parse("-0.0"), Decimal());
  EXPECT_EQ(Decimal(-7).ToText(), "-7");
  for (const char* text : {"", "-", ".5", "5.", "1e3", " 1", "1,5", "1.2.3", "79228162514264337593543950336"}) {
    EXPECT_FALSE(Decimal::Parse(text)) << text;
  }
  EXPECT_THROW(Decode<Decimal>(Encode(std::string("free"))), DecodeError);
  EXPECT_THROW(Decode<Decimal>(Encode(1)), DecodeError);
}
