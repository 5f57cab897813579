#pragma once

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <utility>
#include <vector>

#include "peers/PlayerServer.hpp"
#include "peers/game/Calendar.hpp"

// What the features have in common that still are in PlayerServer….cpp.

template <class Request, class Answer, class Rule>
void PlayerServer::on(Rule rule) {
  rules().On<Request, Answer>(rule);
}
