#pragma once

#include <cstdint>
#include <functional>
#include <utility>
#include <vector>

#include "peers/WebServer.hpp"

// Where the features of the game server put their rules, one for each request:
//
//   rules.On<ChoiceBallReq, ChoiceBallRes>([this](const auto& asked, auto& answer) { … });
class GameRules {
 public:
  // Lets a rule apply to the player who asks, and keeps what it has changed.
  using Carry = std::function<void(std::int64_t player, const std::function<void()>& rule)>;
  GameRules(GameServer& server, Carry carryOut) : _server(server), _carryOut(std::move(carryOut)) {}

  // Adds the rule for a request. The rule fills in the answer, and may leave a result that refuses.
  template <class Request, class Answer, class Rule>
  void On(Rule rule) {
    _server.On<Request>([carryOut = _carryOut, rule](const Request& request, std::int64_t player) {
      const auto answer = Ptr<Answer>::Make();
      carryOut(player, [&] { rule(request, *answer); });
      return answer;
    });
  }

 private:
  GameServer& _server;
  const Carry _carryOut;
};

// What rules put into answers.

template <class T>
Maybe<std::vector<Maybe<T>>> listOf(const std::vector<T>& list) {
  return std::vector<Maybe<T>>(list.begin(), list.end());
}

template <class T>
Maybe<OrderedMap<std::int32_t, Maybe<T>>> mapOf(const std::vector<T>& list, std::int32_t T::*key) {
  OrderedMap<std::int32_t, Maybe<T>> map;
  for (const T& one : list) map.Add(one.*key, one);
  return map;
}

template <class T>
void add(Maybe<std::vector<Maybe<T>>>& list, T one) {
  if (!list) list.Emplace();
  list->push_back(std::move(one));
}

// A part of an amount, rounded up: a player who is promised more gets more.
inline std::int32_t percentOf(std::int32_t amount, std::int32_t percent) { return (amount * percent + 99) / 100; }
