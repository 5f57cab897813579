#include <gtest/gtest.h>

#include "gameclient/GolfClient.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Bag.hpp"
#include "support/Lobby.hpp"
#include "ui/ServerConnectingMask.hpp"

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

TEST(Replies, ComeWhateverHappensAndLiftTheMask) {
  Lobby lobby;
  const ServerConnectingMask& mask = lobby.stage.Make<ServerConnectingMask>();
  std::string heard;
  const Subscription broken = Replies<ChoiceBallRes>().Subscribe([](const auto&) { throw std::runtime_error("mine"); });
  const Subscription listening = Replies<ChoiceBallRes>().Subscribe(
      [&](const auto& reply) { heard += reply.Result ? EnumName(*reply.Result) : "nothing"; });

  const struct {
    std::string_view Heard;
    std::function<void()> Happens;
  } cases[] = {
      {"OK", [&] { lobby.Answer<ChoiceBallRes>(); }},
      {"LackGem", [&] { lobby.Answer<ChoiceBallRes>([](auto& answer) { answer.Result = Result::LackGem; }); }},
      {"SystemMaintenance", [&] { lobby.Refuse(Result::SystemMaintenance); }},
      {"nothing", [&] { lobby.StaySilent(); }},
      {"nothing", [&] { lobby.Babble(); }},
      {"nothing", [&] { lobby.network.Enable(false); }},
      {"nothing", [&] { lobby.stage.Frames(); }},  // the line is still switched off
  };
  for (const auto& one : cases) {
    heard.clear();
    lobby.network.RequestProtocolToGameServer(ChoiceBallReq());
    lobby.stage.Frames();
    one.Happens();
    EXPECT_EQ(heard, one.Heard);
    EXPECT_FALSE(mask.maskObjects->IsActive());
  }
}
