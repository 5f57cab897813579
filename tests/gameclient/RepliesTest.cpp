#include <gtest/gtest.h>

#include "gameclient/GolfClient.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Bag.hpp"
#include "support/Lobby.hpp"

using namespace PinewickGame;

// The shortest way from a screen to the game server and back; docs/extending.md shows it.
TEST(Replies, BringAnAnswerToWhoeverAsked) {
  Lobby lobby;
  std::int32_t ball = 0;
  const Subscription listening = Replies<ChoiceBallRes>().Subscribe([&](const auto& reply) {
    if (reply.IsOk()) ball = reply.Message->BallIdx;
  });
  ChoiceBallReq request;
  request.BallIdx = 1003;
  lobby.network.RequestProtocolToGameServer(request);
  lobby.stage.Frames();
  EXPECT_EQ(lobby.Sent<ChoiceBallReq>().BallIdx, 1003);
  lobby.Answer<ChoiceBallRes>([](auto& answer) { answer.BallIdx = 1003; });
  EXPECT_EQ(ball, 1003);
}
