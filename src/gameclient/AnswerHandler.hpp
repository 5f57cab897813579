#pragma once

#include <functional>

#include "protocol/game/Protocol.hpp"

// What the client does with an answer of the game server before any screen hears of it. Each kind of answer has one
// handler, in the source of its feature:
//
//   static const AnswerHandler<PinewickGame::ChoiceBallRes> choiceBall([](const auto& answer, const auto& request) { …
//   });
class AnswerHandlers {
 public:
  using Handler =
      std::function<void(const Ptr<PinewickGame::ProtocolRes>& answer, const Ptr<PinewickGame::Protocol>& request)>;

  // None for a kind that has no handler.
  static const Handler* Find(PinewickGame::ProtocolId id);

 protected:
  static void add(PinewickGame::ProtocolId id, Handler handler);
};

template <class Answer>
class AnswerHandler : AnswerHandlers {
 public:
  template <class Function>
  explicit AnswerHandler(Function function) {
    add(Answer::Id, [function](const auto& answer, const auto& request) {
      if (const Ptr<Answer> message = answer.template As<Answer>()) function(message, request);
    });
  }
};
