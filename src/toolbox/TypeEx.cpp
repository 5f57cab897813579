/*
 * Translates between types and the names that generated source uses for them, and tells which are
 * numbers or unsigned. Everything is answered from one table, made on first use and searched from
 * the top. A value type has two rows, the plain one and the one that may be absent. The names
 * handed out are views into that table, so it must not change once it is made.
 */
#include "toolbox/TypeEx.hpp"

#include <cstdint>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/Bytes.hpp"
#include "engine/DateTime.hpp"
#include "engine/TypeName.hpp"

namespace G::Util::TypeEx {

namespace {

struct Row {
  std::type_index Type;
  std::string Name;
  bool IsNumeric = false;
  bool IsUnsigned = false;
  // Empty in the rows of values that may be absent, which are therefore not found by this name.
  std::string_view OwnName;
};

template <class T>
void addValue(std::vector<Row>& rows, std::string name) {
  // To the language bool and char16_t are arithmetic too, so they are taken out by hand, and
  // isUnsigned follows.
  constexpr bool isNumeric = std::is_arithmetic_v<T> && !std::is_same_v<T, bool> && !std::is_same_v<T, char16_t>;
  constexpr bool isUnsigned = isNumeric && std::is_unsigned_v<T>;
  rows.push_back({typeid(T), name, isNumeric, isUnsigned, TypeName<T>()});
  // Unsigned carries over but numeric doesn't: std::uint16_t gives "ushort", numeric and unsigned,
  // and "ushort?", unsigned only.
  rows.push_back({typeid(Maybe<T>), name + '?', false, isUnsigned});
}

const std::vector<Row>& table() {
  static const std::vector<Row> rows = [] {
    std::vector<Row> made{{typeid(std::string), "string", false, false, "string"},
                          {typeid(Bytes), "byte[]", false, false, "Bytes"},
                          {typeid(void), "void", false, false, "void"},
                          {typeid(IntPtr), "IntPtr", false, false, "IntPtr"},
                          {typeid(UIntPtr), "UIntPtr", false, true, "UIntPtr"}};
    addValue<std::uint8_t>(made, "byte");
    addValue<std::int8_t>(made, "sbyte");
    addValue<std::int16_t>(made, "short");
    addValue<std::uint16_t>(made, "ushort");
    addValue<std::int32_t>(made, "int");
    addValue<std::uint32_t>(made, "uint");
    addValue<std::int64_t>(made, "long");
    addValue<std::uint64_t>(made, "ulong");
    addValue<float>(made, "float");
    addValue<double>(made, "double");
    addValue<bool>(made, "bool");
    addValue<char16_t>(made, "char");
    addValue<DateTime>(made, "DateTime");
    addValue<TimeSpan>(made, "TimeSpan");
    addValue<Decimal>(made, "decimal");
    // This must come right after the decimal was added: its two rows are the last ones then, and
    // size() - 2 is the plain one.
    made[made.size() - 2].IsNumeric = true;  // a plain decimal counts as a number, one that may be absent doesn't
    addValue<Guid>(made, "Guid");
    addValue<DateTimeOffset>(made, "DateTimeOffset");
    return made;
  }();
  return rows;
}

const Row* find(std::type_index type) {
  for (const Row& row : table()) {
    if (row.Type == type) return &row;
  }
  return nullptr;
}

}  // namespace

Maybe<std::string_view> ToCsType(std::type_index type) {
  const Row* row = find(type);
  return row ? std::string_view(row->Name) : Maybe<std::string_view>();
}

Maybe<std::string_view> ToCsType(std::string_view typeName) {
  for (const Row& row : table()) {
    // Without the check for empty, an empty name would match the first row that has no OwnName,
    // and the answer would be "byte?".
    if (!typeName.empty() && row.OwnName == typeName) return std::string_view(row.Name);
  }
  return {};
}

Maybe<std::type_index> GetType(std::string_view name) {
  for (const Row& row : table()) {
    if (row.Name == name) return row.Type;
  }
  return {};
}

bool IsUnsigned(std::type_index type) {
  const Row* row = find(type);
  return row && row->IsUnsigned;
}

bool IsNumeric(std::type_index type) {
  const Row* row = find(type);
  return row && row->IsNumeric;
}

}  // namespace G::Util::TypeEx
