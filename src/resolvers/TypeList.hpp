/*
 * Turns a list of types into a constant table that pairs each type with functions to write and
 * read it.
 */
#pragma once

#include <span>
#include <typeinfo>

#include "resolvers/PinewickResolver.hpp"
#include "serialization/Union.hpp"

namespace Pinewick::Resolvers {

struct Entry {
  const std::type_info* Type;
  Formatter How;
};
using Entries = std::span<const Entry* const>;

// The caller must pass the address of a real T, since the casts from void can't check it.
template <class T>
constexpr Entry entryOf = {
    &typeid(T),
    {[](Writer& out, const void* value) { Format<T>::Write(out, *static_cast<const T*>(value)); },
     [](Reader& in, void* value) { Format<T>::Read(in, *static_cast<T*>(value)); }}};

template <class... Types>
struct TypeList {
  static constexpr const Entry* All[] = {&entryOf<Types>...};
};

// Each family compiles in a source file of its own.
Entries CommonTypes();
Entries BattleTypes();
Entries NorvikTypes();
Entries GameRequestTypes();
Entries GameAnswerTypes();
Entries GameRecordTypes();

}  // namespace Pinewick::Resolvers
