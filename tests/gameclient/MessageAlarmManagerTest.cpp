/*
 * Checks how messages polled from the server reach a listener, and when the next poll goes out.
 * The fixture subscribes, sends the first request and lets the lobby receive it; a test then
 * answers or refuses that request and moves the stage's clock on. The ids shown gather in one
 * string and asked() reads the id in the waiting request, so delivery and polling can both be
 * compared as text.
 */
#include <gtest/gtest.h>

#include "gameclient/MessageAlarmManager.hpp"
#include "protocol/common/ServerMessages.hpp"
#include "protocol/game/Connection.hpp"
#include "protocol/game/Result.hpp"
#include "support/Lobby.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;

namespace {

struct MessageAlarmManagerTest : testing::Test {
  MessageAlarmManagerTest() {
    listening = alarms.WhenNewAllMessage.Subscribe([this](const auto& one) { shown += *one->MessageId; });
    alarms.SendMessageAlarmReq();
    lobby.stage.Frames();
  }

  // The id of the last message that the client knows, as it asks for new ones.
  std::string asked() const { return lobby.IsAsked() ? *lobby.Sent<MessageAlarmReq>().MessageId : "nothing"; }
  template <class Message>
  static Ptr<GolfBaseMessage> message(const std::string& id) {
    const auto made = Ptr<Message>::Make();
    made->MessageId = id;
    return made;
  }

  Lobby lobby;
  MessageAlarmManager& alarms = MessageAlarmManager::Instance();
  std::string shown;
  // Declared after shown, which its handler writes to, and so destroyed before it.
  Subscription listening;
};

}  // namespace

TEST_F(MessageAlarmManagerTest, HandsMessagesOutOneAfterTheOther) {
  EXPECT_EQ(asked(), "");
  lobby.Answer<MessageAlarmRes>([&](auto& answer) {
    answer.Messages = {message<GolfExpiredMessage>("a"), message<GolfTourRouletteJackpotMessage>("b"),
                       message<GolfTourRouletteJackpotMessage>("c")};
  });
  // The expired a has been passed over by now and b is out; c stays back until CompleteMessage is
  // called.
  lobby.stage.Seconds(8);
  EXPECT_EQ(shown, "b");
  EXPECT_EQ(asked(), "nothing");  // nothing is asked while a message waits
  alarms.CompleteMessage(1);
  lobby.stage.Seconds(2);
  EXPECT_EQ(shown, "bc");
  lobby.stage.Seconds(7);
  EXPECT_EQ(asked(), "b");
  // The request named b as the last known id, so c comes a second time here. It must not be shown
  // again.
  lobby.Answer<MessageAlarmRes>(
      [&](auto& answer) { answer.Messages = {message<GolfTourRouletteJackpotMessage>("c")}; });
  alarms.CompleteMessage(1);
  lobby.stage.Seconds(2);
  EXPECT_EQ(shown, "bc");
}

TEST_F(MessageAlarmManagerTest, AsksNothingAfterAFailureUntilTheNextLogin) {
  lobby.Answer(Result::SystemBusy);
  lobby.stage.Seconds(7.1f);
  EXPECT_EQ(asked(), "");
  // After the Answer above, the same request came back within 7.1 seconds. This refusal ends the
  // polling until SendMessageAlarmReq is called.
  lobby.Refuse(Result::SystemBusy);
  lobby.stage.Seconds(15);
  EXPECT_EQ(asked(), "nothing");
  alarms.SendMessageAlarmReq();
  lobby.stage.Frames();
  EXPECT_EQ(asked(), "");
}

TEST_F(MessageAlarmManagerTest, WaitsForNobodyWhileNoScreenShowsThem) {
  // With no listener left, nobody would call CompleteMessage, so a must not hold the polling up.
  listening.End();
  lobby.Answer<MessageAlarmRes>(
      [&](auto& answer) { answer.Messages = {message<GolfTourRouletteJackpotMessage>("a")}; });
  lobby.stage.Seconds(14.5f);
  EXPECT_EQ(asked(), "a");
}
