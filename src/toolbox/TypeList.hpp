#pragma once

#include <span>
#include <typeinfo>

#include "serialization/Union.hpp"
#include "toolbox/PinewickResolver.hpp"

namespace Pinewick::Resolvers {

struct Entry {
  const std::type_info* Type;
  const Formatter* How;
};
using Entries = std::span<const Entry* const>;

template <class T>
constexpr Entry entryOf = {&typeid(T), &formatterOf<T>};

template <class... Types>
struct TypeList {
  static constexpr const Entry* All[] = {&entryOf<Types>...};
};

// The enumerations, records and lists that messages are made of; the messages themselves stand in their unions. Each
// family compiles in a source file of its own.
Entries CommonTypes();
Entries BattleTypes();
Entries NorvikTypes();
Entries GameRecordTypes();

}  // namespace Pinewick::Resolvers
