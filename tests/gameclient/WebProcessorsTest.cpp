/*
 * Checks what the processors of the different scenes make of failed requests and of the player's
 * data: keep quiet, show a popup, restart the game or send the request again. Most tests hand a
 * processor a request paired with an answer, or one that got none, then read the popup and look at
 * the host's calls and the request waiting in the lobby. The tests at the end go through the
 * network manager itself and follow the screen mask, repeated requests and the handshake.
 */
#include <gtest/gtest.h>

#include "battle/BattleClient.hpp"
#include "gameclient/GolfWebClient.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/WebProcessors.hpp"
#include "protocol/game/BattleConnect.hpp"
#include "protocol/game/Connection.hpp"
#include "protocol/game/Friends.hpp"
#include "protocol/game/Mail.hpp"
#include "protocol/game/ProtocolId.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "support/Lobby.hpp"
#include "support/PopupsAtHand.hpp"

using namespace PinewickGame;
using namespace golf;

namespace {

struct WebProcessorsTest : testing::Test {
  // Returns an empty text if no popup was shown. The frames come after the reading, so that a
  // relaunch or a repeated request that follows the popup has arrived when the caller looks for
  // it.
  std::string read() {
    const std::string message = popups.Read();
    lobby.stage.Frames();
    return message;
  }
  // Pairs a request with its answer by hand, so a processor can be tried without sending anything
  // through the network.
  Ptr<Pinewick::ReqAndRes> exchange(const Protocol& request, Ptr<ProtocolRes> answer) {
    const auto made = Ptr<Pinewick::ReqAndRes>::Make(77, request, 3);
    made->Res = std::move(answer);
    return made;
  }

  Lobby lobby;
  PopupsAtHand popups;
  PersonalUserData& user = TheUser();
};

// Ends with a space because the number of the failed request follows in brackets, such as (1301)
// for MailListReq.
constexpr auto NoServer = "The server has refused, or it cannot be reached. ";
constexpr auto Lost = "The connection to your match was lost. Tap OK to go on.";
constexpr auto AskAgain = "The server does not answer. Try again? ";

}  // namespace

TEST_F(WebProcessorsTest, TellThePlayerWhatFailed) {
  WebProcessorOutGame out;
  WebProcessorHome home;
  WebProcessorGameScene match;
  WebProcessorGameSceneReconnect back;
  WebProcessorResultScene result;
  const MailListReq mails;
  const UserDataLoadReq player;
  const BattleConnectReq connect;
  const MessageAlarmReq poll;
  const AliveReq alive;

  const struct {
    ISceneWebProcessor& Scene;
    const Protocol& Request;
    Maybe<Result> Error;  // absent when the server stayed silent
    std::string Message;
    // What comes after the popup: the first call to the host, or the name of the request that is
    // sent again. Empty if the failure is passed over.
    std::string Then;
  } cases[] = {
      {out, mails, Result::SystemBusy, std::string(NoServer) + "(1301)", "relaunch"},
      {out, connect, Result::SystemBusy, Lost, ""},
      {out, alive, Result::SystemBusy, "", ""},
      {out, poll, Result::SystemMaintenance, "", ""},
      {out, mails, std::nullopt, std::string(AskAgain) + "(1301)", "MailList"},
      {out, poll, std::nullopt, "", ""},
      {home, mails, Result::SystemBusy, std::string(NoServer) + "(1301)", "relaunch"},
      {match, mails, Result::AuthenticationExpired, "", ""},
      {match, connect, Result::SystemBusy, std::string(NoServer) + "(601)", "relaunch"},
      {match, connect, std::nullopt, "", ""},
      {back, player, Result::SystemBusy, std::string(NoServer) + "(701)", "relaunch"},
      {back, poll, std::nullopt, std::string(AskAgain) + "(202)", "MessageAlarm"},
      {result, mails, Result::AuthenticationExpired, std::string(NoServer) + "(1301)", "relaunch"},
      {result, alive, Result::SystemBusy, "", ""},
      {result, mails, std::nullopt, "", ""},
      {result, connect, std::nullopt, std::string(AskAgain) + "(601)", "BattleConnect"},
      {out, mails, Result::AuthenticationExpired, "This account is being played on another device.", "relaunch"},
  };
  for (const auto& one : cases) {
    // The distance between the two addresses is the index of the case, so a failed check names its
    // row.
    SCOPED_TRACE(testing::Message() << "case " << &one - cases);
    lobby.host.Calls.clear();
    if (one.Error) {
      one.Scene.WebPacketProcess(exchange(one.Request, Ptr<ErrorRes>::Make(*one.Error)));
    } else {
      // A silent server has its own way in. WebRetryFail takes a request by pointer, so the
      // constant one from the table is copied.
      one.Scene.WebRetryFail(Protocol::Members().Copy(one.Request));
    }
    EXPECT_EQ(read(), one.Message);
    std::string then = lobby.host.Calls.empty() ? "" : lobby.host.Calls.front();
    if (lobby.IsAsked()) {
      then += EnumName(lobby.Waiting()->ProtocolId);
      // Takes the request out of the lobby; otherwise the next case would find it and count it as
      // its own.
      lobby.Refuse(Result::OK);
    }
    EXPECT_EQ(then, one.Then);
  }
}

TEST_F(WebProcessorsTest, AskOnceHoweverMuchHasFailed) {
  WebProcessorOutGame out;
  out.WebRetryFail(Ptr<MailListReq>::Make());
  // This failure joins the question that is already open, so the popup carries only the number of
  // the first request. The one reply to it sends both again, in the order in which they failed.
  out.WebRetryFail(Ptr<ShortUserDataLoadReq>::Make());
  EXPECT_EQ(read(), std::string(AskAgain) + "(1301)");
  EXPECT_EQ(lobby.Waiting()->ProtocolId, ProtocolId::MailList);
  lobby.Refuse(Result::OK);
  EXPECT_EQ(lobby.Waiting()->ProtocolId, ProtocolId::ShortUserDataLoad);
}

TEST_F(WebProcessorsTest, LetAPlayerAnswerWhoseMatchIsGone) {
  bool isCovered = false;
  const auto cover = lobby.network.WhenPacketSend.Subscribe([&](auto) { isCovered = true; });
  const auto uncover = lobby.network.WhenRetryFailed.Subscribe([&](auto) { isCovered = false; });
  lobby.network.MaskForcedOnOff(true);  // the game does that while a player comes back into a match
  // Reconnect isn't set in this answer, so there is no match to return to. The processor must lift
  // the forced mask before the player can deal with the popup.
  WebProcessorGameSceneReconnect().WebPacketProcess(exchange(UserDataLoadReq(), Ptr<UserDataLoadRes>::Make()));
  EXPECT_FALSE(isCovered);
  EXPECT_EQ(read(), Lost);
}

TEST_F(WebProcessorsTest, LeadOnlyThoseBackIntoAMatchWhoseLineIsGone) {
  const auto answer = Ptr<UserDataLoadRes>::Make();
  answer->Reconnect = true;
  BattleClient& battle = BattleClient::Instance();
  battle.Match("127.0.0.1", 1, 1, 0, 0, 1, 77, 0, -1, 0);
  // Hands in the same answer at each call and takes a request in the lobby as the sign that the
  // player is being led back.
  const auto isLedBack = [&] {
    WebProcessorOutGame().WebPacketProcess(exchange(UserDataLoadReq(), answer));
    lobby.stage.Frames();
    return lobby.IsAsked();
  };
  EXPECT_FALSE(isLedBack()) << "he is on his way into it";
  // Stands for the lost line: from here on the unchanged answer has to set off a request.
  battle.SetEnabled(false);
  EXPECT_TRUE(isLedBack());
}

TEST_F(WebProcessorsTest, TakeOnlyPlayerDataThatTheServerVouchesFor) {
  WebProcessorOutGame out;
  WebProcessorGameScene match;
  WebProcessorResultScene result;
  for (ISceneWebProcessor* scene : std::initializer_list<ISceneWebProcessor*>{&out, &match, &result}) {
    const auto answer = Ptr<UserDataLoadRes>::Make();
    answer->Gold = 300;
    scene->WebPacketProcess(exchange(UserDataLoadReq(), answer));
    EXPECT_EQ(user.Gold, 300);
    // The failed answer carries 0 gold on purpose. A processor that took the data before looking
    // at the result would overwrite the 300.
    answer->Result = Result::SystemBusy;
    answer->Gold = 0;
    scene->WebPacketProcess(exchange(UserDataLoadReq(), answer));
    EXPECT_EQ(user.Gold, 300);
    EXPECT_EQ(read(), "Something went wrong. The game will restart. 701 -18");
  }
}

// Each request that covers the screen uncovers it again.
TEST(ConnectingMask, CoversTheScreenForEachRequestUntilItEnds) {
  Lobby lobby;
  // Counts the masks over the screen: one up for a packet sent, one down for a request ended.
  // Anything but 0 at the end would leave the screen covered or uncover it too early.
  int held = 0;
  const auto cover = lobby.network.WhenPacketSend.Subscribe([&](auto) { ++held; });
  const auto uncover = lobby.network.WhenRequestEnded.Subscribe([&](const auto&) { --held; });
  // The client repeats the handshake when the first one has failed.
  lobby.network.RequestProtocolToGameServer(HandshakeReq(), true, true);
  lobby.stage.Frames();
  EXPECT_EQ(held, 1);
  lobby.Answer(Result::OK);
  EXPECT_EQ(held, 0);

  // The signs of life would be counted as well, so they are stopped and one that still waits is
  // answered. Only then is held set back, since that answer may have changed it.
  lobby.network.StopAlivePing();
  if (lobby.IsAsked()) lobby.Answer(Result::OK);  // this answers a sign of life
  held = 0;
  const FriendListReq friends;
  lobby.network.RequestProtocolToGameServer(friends);
  // The same request a second time must count on its own: held goes to 2, and only the second
  // answer brings it back to 0.
  lobby.network.RequestProtocolToGameServer(friends);
  lobby.stage.Frames();
  EXPECT_EQ(held, 2);
  lobby.Answer(Result::OK);
  lobby.Answer(Result::OK);
  EXPECT_EQ(held, 0);
}

TEST(ClientNetworkManager, LoadsThePlayerOnceAfterAllThatWasSentAgain) {
  Lobby lobby;
  struct : PopupsAtHand {
    SCENE_TYPE Scene() override { return SCENE_TYPE::HOME; }
  } home;
  // The first round sends both requests and leaves them unanswered; the second sends them again,
  // marked as retries.
  for (const bool isRetry : {false, true}) {
    lobby.network.RequestProtocolToGameServer(MailListReq(), true, isRetry);
    lobby.network.RequestProtocolToGameServer(FriendListReq(), true, isRetry);
    if (!isRetry) lobby.StaySilent(), lobby.StaySilent();
  }
  lobby.stage.Frames();
  std::string asked;
  // An answer can bring about the next request, so the loop runs until the lobby has none left.
  // UserDataLoad must come last and once, although two requests were repeated.
  while (lobby.IsAsked()) {
    asked += EnumName(lobby.Waiting()->ProtocolId) + " ";
    lobby.Answer(Result::OK);
  }
  EXPECT_EQ(asked, "MailList FriendList UserDataLoad ");
}

TEST(Handshake, ToldThePlayerWhenItIsRefused) {
  Lobby lobby;
  PopupsAtHand popups;
  lobby.network.InitializeGameServer({});
  lobby.stage.Frames();
  // The refusal arrives as a regular HandshakeRes with a bad Result rather than as an ErrorRes,
  // and must lead to the same popup.
  lobby.Answer<HandshakeRes>([](auto& answer) { answer.Result = Result::SystemMaintenance; });
  EXPECT_EQ(popups.Read(), std::string(NoServer) + "(101)");
}
