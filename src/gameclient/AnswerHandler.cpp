/*
 * Keeps the one table that leads from the id of an answer to its handler. Handlers enter it as
 * their static objects are constructed, and Find looks them up when an answer arrives.
 */
#include "gameclient/AnswerHandler.hpp"

#include <map>
#include <stdexcept>

static std::map<PinewickGame::ProtocolId, AnswerHandlers::Handler>& all() {
  // Made by the first call. The order in which statics of different sources are constructed isn't
  // fixed, so a plain global could still be unmade when a handler registers.
  static std::map<PinewickGame::ProtocolId, AnswerHandlers::Handler> handlers;
  return handlers;
}

// The pointer stays good while others are added, as a std::map doesn't move its entries.
const AnswerHandlers::Handler* AnswerHandlers::Find(PinewickGame::ProtocolId id) {
  const auto found = all().find(id);
  return found == all().end() ? nullptr : &found->second;
}

void AnswerHandlers::add(PinewickGame::ProtocolId id, Handler handler) {
  // emplace leaves an existing entry alone, so a second handler is reported and doesn't replace
  // the first. Thrown while statics are constructed, this ends the program at its start.
  if (!all().emplace(id, std::move(handler)).second) {
    throw std::logic_error("two handlers for the answer " + EnumName(id));
  }
}
