/*
 * Sends requests from a lobby and lets them meet good, bad and missing answers. The first test
 * runs through the registered kinds of request and counts how often the end is announced; the
 * second follows one kind to the subscribers of its reply. Both then look at the mask that blocks
 * touches while a request is open.
 */
#include <gtest/gtest.h>

#include "gameclient/GolfClient.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Bag.hpp"
#include "protocol/game/ProtocolId.hpp"
#include "protocol/game/Result.hpp"
#include "support/Lobby.hpp"
#include "ui/ServerConnectingMask.hpp"

using namespace PinewickGame;

// Whatever happens to a request, its sender is told of one end, the player can touch the screen again, and the same
// request can be sent once more.
TEST(EveryRequest, HasOneEnd) {
  Lobby lobby;
  const ServerConnectingMask& mask = lobby.stage.Make<ServerConnectingMask>();
  const struct {
    std::string_view Name;
    std::function<void(const Protocol&)> Happens;
  } fates[] = {
      {"success", [&](const Protocol&) { lobby.Answer(Result::OK); }},
      {"failure", [&](const Protocol&) { lobby.Answer(Result::SystemBusy); }},
      {"error", [&](const Protocol&) { lobby.Refuse(Result::UnknownError); }},
      {"silence", [&](const Protocol&) { lobby.StaySilent(); }},
      {"babble", [&](const Protocol&) { lobby.Babble(); }},
      {"switched off", [&](const Protocol&) { lobby.network.Enable(false), lobby.network.Enable(true); }},
      {"a new login", [&](const Protocol&) { lobby.SignIn(); }},
  };
  for (const auto& kind : Protocol::Members().All()) {
    const Ptr<Protocol> request(std::shared_ptr<Protocol>(kind.New()));
    // Handshake and Alive are left out of the rule.
    if (request->ProtocolId == ProtocolId::Handshake || request->ProtocolId == ProtocolId::Alive) continue;
    for (const auto& fate : fates) {
      SCOPED_TRACE(EnumName(request->ProtocolId) + ", " + std::string(fate.Name));
      int ends = 0;
      const Subscription listening = lobby.network.WhenRequestEnded.Subscribe(
          [&](const RequestEnd& end) { ends += end.Request->ProtocolId == request->ProtocolId; });
      // Sent twice on purpose: the second call must not add a second end.
      lobby.network.RequestOnce(*request);
      lobby.network.RequestOnce(*request);
      lobby.stage.Frames();
      ASSERT_EQ(lobby.Waiting()->ProtocolId, request->ProtocolId);
      fate.Happens(*request);
      EXPECT_EQ(ends, 1);
      // These are requests that the client sent because of the answer.
      while (lobby.IsAsked()) lobby.Refuse(Result::UnknownError);
      EXPECT_FALSE(mask.maskObjects->IsActive());
    }
  }
}

TEST(Replies, ComeWhateverHappensAndLiftTheMask) {
  Lobby lobby;
  const ServerConnectingMask& mask = lobby.stage.Make<ServerConnectingMask>();
  std::string heard;
  // Subscribed first, so its exception would keep the reply from the listener below, or leave the
  // mask up, if it were not contained.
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
      {"nothing", [&] { lobby.stage.Frames(); }},  // the connection is still switched off
  };
  // The order of the cases matters: the last one relies on the network that the case before it
  // switched off.
  for (const auto& one : cases) {
    heard.clear();
    lobby.network.RequestProtocolToGameServer(ChoiceBallReq());
    lobby.stage.Frames();
    one.Happens();
    // The text is appended, so a reply that came twice would read "OKOK" and fail.
    EXPECT_EQ(heard, one.Heard);
    EXPECT_FALSE(mask.maskObjects->IsActive());
  }
}
