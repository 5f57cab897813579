/*
 * Checks the shared client for one address: how it is found, how it opens the line, how it keeps
 * it alive and how it passes answers on. Calls are answered by hand and then need frames to
 * arrive. A handshake that succeeds is followed at once by a sign of life, so tests that start
 * with one count from two calls.
 */
#include <gtest/gtest.h>

#include "engine/SceneObject.hpp"
#include "foundation/XXTea.hpp"
#include "gameclient/GolfClient.hpp"
#include "protocol/game/Connection.hpp"
#include "protocol/game/ProtocolId.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "serialization/Union.hpp"
#include "support/HandDrivenHttp.hpp"
#include "support/RecordingHost.hpp"
#include "support/Stage.hpp"

using namespace PinewickGame;
using Pinewick::GolfClient;

namespace {

class GolfClientTest : public testing::Test {
 protected:
  // The stage and the HTTP layer are declared before client, so both are in place when the
  // instance is fetched. The subscription is owned by the client.
  GolfClientTest() : client(*GolfClient::GetInstance("http://game/", true)) {
    client.Own(client.Processing.Subscribe(
        [this](const Ptr<Pinewick::ReqAndRes>& exchange) { answers.push_back(exchange->Res->ProtocolId); }));
  }

  void answer(const Ptr<ProtocolRes>& message) {
    http.Last().AnswerInTheClear(Encode(message));
    // The answer only reaches listeners once frames have passed.
    stage.Frames(2);
  }
  void handshake(Result result = Result::OK) {
    client.RequestHandshake({1, 0, 0, 0}, {2, 1, 0, 0}, {}, [this](GolfClient::ErrorCode error, const auto& options) {
      outcome = EnumName(error) + (options ? " with options" : "");
    });
    // Sends the request, without which there would be no call to answer.
    stage.Frames();
    const auto message = Ptr<HandshakeRes>::Make();
    message->Result = result;
    message->Options.Emplace();
    answer(message);
  }

  Stage stage;
  HandDrivenHttp http;
  GolfClient& client;
  std::string outcome;
  std::vector<ProtocolId> answers;
};

}  // namespace

TEST_F(GolfClientTest, IsTheOnlyOneForItsAddress) {
  EXPECT_EQ(client.Name(), "PinewickWebClientaHR0cDovL2dhbWUv");
  EXPECT_EQ(GolfClient::GetInstance("http://game/", false).Get(), &client);
  // An empty address finds the client that already exists.
  EXPECT_EQ(GolfClient::GetInstance("", true).Get(), &client);
  // The Base64 text of this address has a slash in it.
  const Ref<GolfClient> other = GolfClient::GetInstance("http://???", false);
  EXPECT_NE(other.Get(), &client);
  EXPECT_EQ(GolfClient::GetInstance("http://???", false), other);
}

TEST_F(GolfClientTest, OpensTheLineAndKeepsItAlive) {
  client.playState = PlayState::Lobby;
  handshake();
  EXPECT_EQ(outcome, "SUCCESS with options");
  // The answer to the handshake goes to its own callback and not to the general listeners.
  EXPECT_TRUE(answers.empty());
  EXPECT_EQ(http.Calls.size(), 2u);                             // the second call is the first sign of life
  const G::Util::XXTea cipher{std::array<std::uint32_t, 4>{}};  // the key after a handshake that names none
  // The encrypted part begins after five bytes of header.
  const auto sign = Decode<ProtocolReq>(*cipher.Decrypt(ByteView(http.Last().Request.Body).subspan(5)));
  EXPECT_EQ(sign.Protocol.As<AliveReq>()->PlayState, PlayState::Lobby);
  // Game time stands still from here, yet two more signs of life must follow, so they may not
  // depend on the time scale.
  Time::SetScale(0);
  stage.Seconds(10.5f);
  EXPECT_EQ(http.Calls.size(), 4u);
  Time::SetScale(1);
  client.StopAlivePing();
  stage.Seconds(10);
  EXPECT_EQ(http.Calls.size(), 4u);
}

TEST_F(GolfClientTest, ReportsARefusedHandshake) {
  handshake(Result(-19));
  EXPECT_EQ(outcome, "NETWORK_ERROR");
  stage.Seconds(10);
  // A refused handshake starts no signs of life, so its own call stays the only one.
  EXPECT_EQ(http.Calls.size(), 1u);
}

TEST_F(GolfClientTest, IsSilentWhileSwitchedOff) {
  handshake();
  client.Request(UserDataLoadReq());
  client.SetEnabled(false);
  // The call in progress is the first sign of life, and it is cut off. The request for user data
  // was still waiting behind it and is dropped unsent.
  EXPECT_TRUE(http.Last().IsAborted);
  client.Request(UserDataLoadReq());
  stage.Seconds(10);
  EXPECT_EQ(http.Calls.size(), 2u);
  client.SetEnabled(true);
  stage.Frames();
  EXPECT_EQ(http.Calls.size(), 3u);  // the third call is a sign of life, and nothing else was sent
  // Four seconds are too short for another sign of life, so a dropped request would show here if
  // it came back.
  stage.Seconds(4);
  EXPECT_EQ(http.Calls.size(), 3u);
}

TEST_F(GolfClientTest, HandsOnOtherAnswersAndSurvivesTheirListeners) {
  std::int32_t error = 0;
  client.Own(client.ErrorOccurred.Subscribe([&](std::int32_t code) { error = code; }));
  client.Request(UserDataLoadReq());
  stage.Frames();
  answer(Ptr<ErrorRes>::Make(Result::UnknownError));
  EXPECT_EQ(answers, std::vector<ProtocolId>{ProtocolId::Error});

  // A listener that throws must not break the frame loop. The exception is caught and reported as
  // error -10005.
  client.Own(client.Processing.Subscribe([](const auto&) { throw std::runtime_error("on purpose"); }));
  client.Request(UserDataLoadReq());
  stage.Frames();
  answer(Ptr<ErrorRes>::Make(Result::UnknownError));
  stage.Frames();
  EXPECT_EQ(error, -10005);
}
