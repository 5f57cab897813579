#pragma once

#include <array>
#include <cstdint>
#include <string_view>
#include <typeindex>

#include "engine/DateTime.hpp"
#include "engine/Maybe.hpp"

// The names that generated source code uses for value types: "int" for a std::int32_t, "int?" for a Maybe of one.
namespace G::Util::TypeEx {

// Types that only the tools know.
struct Decimal {
  std::array<std::int32_t, 4> Parts{};
};
struct Guid {
  std::array<std::uint8_t, 16> Bytes{};
};
struct DateTimeOffset {
  DateTime Time;
  TimeSpan Offset;
};
struct IntPtr {
  std::intptr_t Value = 0;
};
struct UIntPtr {
  std::uintptr_t Value = 0;
};

Maybe<std::string_view> ToCsType(std::type_index type);
// By the type's name in this program: "short", "DateTime".
Maybe<std::string_view> ToCsType(std::string_view typeName);
Maybe<std::type_index> GetType(std::string_view name);
bool IsUnsigned(std::type_index type);  // also for a value that may be absent
bool IsNumeric(std::type_index type);   // not for a value that may be absent

}  // namespace G::Util::TypeEx
