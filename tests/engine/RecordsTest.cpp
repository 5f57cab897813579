/*
 * Tests the field lists, named enums and optional values that records are built from. A small
 * parent and child type are visited by KeyPrinter, which counts keys as a serializer would; enums
 * are turned into text and back; reading an absent Maybe or a null Ptr must throw Missing.
 */
#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "engine/Enum.hpp"
#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"
#include "engine/Ptr.hpp"

namespace {

struct Parent {
  int Id = 0;
  FIELDS(Id)
};

struct Child : Parent {
  int Club = 0;
  std::string Name;
  // Id keeps key 0 from the parent, Club gets 10, Gap uses up 11 without naming a member, and Name
  // gets 12.
  FIELDS_OF(Parent, KEYS_FROM(10), Club, Gap, Name)
};

struct KeyPrinter {
  std::string Text;
  int Next = 0;
  template <class T>
  void operator()(std::string_view name, T&) {
    Text += std::string(name) + "=" + std::to_string(Next++) + " ";
  }
  // The visitor has to follow jumps in the numbering itself, since its call operator is handed a
  // name and a value but no key.
  void SkipKeys(int count) { Next += count; }
  void KeysFrom(int key) { Next = key; }
};

ENUM(Price, std::int16_t, None = -1, Cash, Gem = 5, Last = Gem, Mask = 0x10)

}  // namespace

TEST(Fields, GiveNamesMembersAndKeysInOrder) {
  Child child;
  KeyPrinter printer;
  VisitFields(child, printer);
  EXPECT_EQ(printer.Text, "Id=0 Club=10 Name=12 ");
  // A plain lambda has neither SkipKeys nor KeysFrom, so visiting must compile without them, and
  // for a const object too.
  VisitFields(std::as_const(child), [](std::string_view, const auto&) {});
}

TEST(Enum, KnowsItsEnumeratorsByNameAndNumber) {
  EXPECT_EQ(EnumName(Price::Cash), "Cash");
  // Last shares the number 5 with Gem, and the name listed first wins.
  EXPECT_EQ(EnumName(Price::Last), "Gem");
  // A number without a name is written as digits.
  EXPECT_EQ(EnumName(Price(77)), "77");
  Price price = Price::None;
  EXPECT_TRUE(TryParseEnum("Mask", price));
  EXPECT_EQ(price, Price::Mask);
  EXPECT_FALSE(TryParseEnum("mask", price));
}

TEST(Maybe, TellsAbsentFromEmptyAndThrowsWhenRead) {
  const Maybe<std::string> absent;
  const Maybe<std::string> empty = "";
  EXPECT_NE(absent, empty);
  EXPECT_EQ(absent.OrEmpty(), *empty);
  EXPECT_THROW(absent->size(), Missing);
  EXPECT_THROW(Ptr<Child>()->Id, Missing);
}
