/*
 * Drives the connecting mask by raising the network manager's events by hand, with no server
 * behind them, and reads the active flag of the mask's object after each step. Sends put the mask
 * up. Answers, ended requests, the disable event and the forced switch change it again, so each
 * test is one ordered script of events.
 */
#include <gtest/gtest.h>

#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/GolfWebClient.hpp"
#include "protocol/game/Mail.hpp"
#include "protocol/game/ProtocolId.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "support/Stage.hpp"
#include "ui/ServerConnectingMask.hpp"

namespace {

using PinewickGame::ProtocolId;

struct ServerConnectingMaskTest : testing::Test {
  Stage stage;
  ServerConnectingMask& mask = stage.Make<ServerConnectingMask>();
  ClientNetworkManager& network = TheNetwork();

  bool shown() { return mask.maskObjects->IsActive(); }
  // Pairs the request with its response in one exchange, because the mask is told of an answer
  // through that exchange and not through the response alone.
  void answer(const PinewickGame::Protocol& request, Ptr<PinewickGame::ProtocolRes> res) {
    const auto exchange = Ptr<Pinewick::ReqAndRes>::Make(1, request, 3);
    exchange->Res = std::move(res);
    network.WhenProcessPacketRAR.Raise(exchange);
  }
};

}  // namespace

TEST_F(ServerConnectingMaskTest, ShowsUntilTheLastMaskedRequestIsAnswered) {
  const PinewickGame::UserDataLoadReq request;
  EXPECT_FALSE(shown());
  network.WhenPacketSend.Raise(ProtocolId::UserDataLoad);
  network.WhenPacketSend.Raise(ProtocolId::UserDataLoad);
  // Two loads are open here. The answer to the short request belongs to neither, so after the next
  // line one is still open. An ErrorRes closes it as well as a proper response would.
  answer(PinewickGame::ShortUserDataLoadReq(), Ptr<PinewickGame::ShortUserDataLoadRes>::Make());
  answer(request, Ptr<PinewickGame::UserDataLoadRes>::Make());
  EXPECT_TRUE(shown());
  answer(request, Ptr<PinewickGame::ErrorRes>::Make());
  EXPECT_FALSE(shown());
}

TEST_F(ServerConnectingMaskTest, GoesWithFailuresWithTheForcedMaskAndWithTheLine) {
  network.WhenPacketSend.Raise(ProtocolId::MailList);
  network.WhenPacketSend.Raise(ProtocolId::None);
  network.WhenPacketSend.Raise(ProtocolId::None);
  // None is sent twice and fails once, yet ending the mail request alone clears the mask, so None
  // leaves nothing open.
  network.WhenRetryFailed.Raise(ProtocolId::None);
  EXPECT_TRUE(shown());
  network.WhenRequestEnded.Raise({Ptr<PinewickGame::MailListReq>::Make(), nullptr});
  EXPECT_FALSE(shown());
  network.WhenPacketSend.Raise(ProtocolId::MailList);
  network.WhenDisable.Raise();
  EXPECT_FALSE(shown());
  network.MaskForcedOnOff(true);
  EXPECT_TRUE(shown());
}
