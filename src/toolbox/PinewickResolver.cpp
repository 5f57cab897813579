/*
 * Finds the formatter of a type in one map, filled from two sources: the type families and the
 * member lists of the message unions. The first request builds the map; later ones only read it.
 */
#include "toolbox/PinewickResolver.hpp"

#include <unordered_map>

#include "protocol/battle/GolfData.hpp"
#include "protocol/common/ServerMessages.hpp"
#include "protocol/community/Messages.hpp"
#include "protocol/game/Protocol.hpp"
#include "protocol/norvik/Protocol.hpp"
#include "toolbox/TypeList.hpp"

namespace Pinewick::Resolvers {

namespace {

using Formatters = std::unordered_map<std::type_index, const Formatter*>;

template <class Message>
void addMessages(Formatters& formatters) {
  // Adds the concrete messages of one union. A type that is in the map already keeps its
  // formatter, since emplace doesn't overwrite.
  for (const auto& member : Message::Members().All()) formatters.emplace(member.Class, member.How);
}

Formatters allFormatters() {
  Formatters formatters;
  for (const auto family : {&CommonTypes, &BattleTypes, &NorvikTypes, &GameRecordTypes}) {
    for (const Entry* entry : family()) formatters.emplace(*entry->Type, entry->How);
  }
  addMessages<PinewickRTNetClass::GolfDataBase>(formatters);
  addMessages<PinewickCommon::GolfBaseMessage>(formatters);
  addMessages<PinewickCommon::Communication::Protocol>(formatters);
  addMessages<PinewickGame::Protocol>(formatters);
  addMessages<PinewickGame::ProtocolRes>(formatters);
  addMessages<NorvikGame::Protocol>(formatters);
  addMessages<NorvikGame::ProtocolRes>(formatters);
  return formatters;
}

}  // namespace

// A local static is initialised once even when several threads ask at the same time, and the map
// is const afterwards, so lookups need no lock.
const Formatter* PinewickResolver::GetFormatter(std::type_index type) {
  static const Formatters formatters = allFormatters();
  const auto found = formatters.find(type);
  return found == formatters.end() ? nullptr : found->second;
}

}  // namespace Pinewick::Resolvers
