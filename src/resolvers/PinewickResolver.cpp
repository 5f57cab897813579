/*
 * Finds the Formatter for a run-time type in a hash map that the first lookup fills from six
 * families.
 */
#include "resolvers/PinewickResolver.hpp"

#include <unordered_map>

#include "resolvers/TypeList.hpp"

namespace Pinewick::Resolvers {

const Formatter* PinewickResolver::GetFormatter(std::type_index type) {
  static const auto formatters = [] {
    std::unordered_map<std::type_index, const Formatter*> map;
    for (const auto family :
         {&CommonTypes, &BattleTypes, &NorvikTypes, &GameRequestTypes, &GameAnswerTypes, &GameRecordTypes}) {
      // For a type named twice, emplace keeps the first entry. The stored addresses last, as
      // entries are static.
      for (const Entry* entry : family()) map.emplace(*entry->Type, &entry->How);
    }
    return map;
  }();
  const auto found = formatters.find(type);
  return found == formatters.end() ? nullptr : found->second;
}

}  // namespace Pinewick::Resolvers
