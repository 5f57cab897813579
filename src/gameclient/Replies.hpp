#pragma once

#include <utility>

#include "engine/Maybe.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "protocol/game/Protocol.hpp"

// How one request to the game server has ended.
template <class Answer>
struct Reply {
  Ptr<::PinewickGame::Protocol> Request;  // as it was sent
  Ptr<Answer> Message;  // also one that refuses; none when the server only named an error, or was silent
  Maybe<::PinewickGame::Result> Result;  // empty when no answer came

  bool IsOk() const { return Message && *Result == ::PinewickGame::Result{}; }
};

// The end of every request that a kind of answer belongs to, whatever it is: an answer, an error, silence, or a line
// that is switched off. By then the player's state is up to date. So nothing that waits for a server can wait for ever:
//
//   buyButton->SetInteractable(false);
//   TheNetwork().RequestProtocolToGameServer(request);
//   …
//   Listen(Replies<PinewickGame::ShopProductBuyRes>(), [this](const auto& reply) {
//     buyButton->SetInteractable(true);
//     if (reply.IsOk()) Show(*reply.Message);
//   });
template <class Answer>
struct Replies {
  [[nodiscard]] Subscription Subscribe(std::function<void(const Reply<Answer>&)> handler) const {
    return TheNetwork().WhenRequestEnded.Subscribe([handler = std::move(handler)](const RequestEnd& end) {
      if (end.Request->ProtocolId != Answer::Id) return;
      handler({end.Request, end.Answer.As<Answer>(),
               end.Answer ? Maybe<PinewickGame::Result>(end.Answer->Result) : std::nullopt});
    });
  }
};
