#pragma once

#include <string_view>
#include <typeindex>

#include "engine/Maybe.hpp"

// The names that generated source code uses for value types: "int" for a std::int32_t, "int?" for a Maybe of one.
namespace G::Util::TypeEx {

Maybe<std::string_view> ToCsType(std::type_index type);
Maybe<std::type_index> GetType(std::string_view name);
bool IsUnsigned(std::type_index type);  // also when it may be absent
bool IsNumeric(std::type_index type);   // not when it may be absent

}  // namespace G::Util::TypeEx
