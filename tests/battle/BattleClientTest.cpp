/*
 * Plays a battle server against the client and checks its whole life on the line: connecting,
 * login, the request for a room, the heartbeat, the end and the return. Nothing runs by itself:
 * the stage moves time frame by frame, and the hand of the server opens or breaks lines, speaks
 * packets and collects what it heard. The fixture records lost connections, rejections, packets
 * passed on and messages to the player, and most tests compare these records after a stretch of
 * time.
 */
#include <gtest/gtest.h>

#include "battle/BattleClient.hpp"
#include "battle/BattleServerHand.hpp"
#include "battle/RecordingMatch.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/HolePackets.hpp"
#include "protocol/battle/LoginPackets.hpp"
#include "protocol/battle/RoomPackets.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "support/Hex.hpp"
#include "support/Stage.hpp"

using namespace PinewickRTNetClass;
using PinewickCommon::ZRGameMode;

namespace {

class BattleClientTest : public testing::Test {
 protected:
  BattleClientTest() {
    // The handlers capture the fixture, so it keeps their subscriptions itself and they end with
    // it.
    subscriptions += client.Disconnected.Subscribe([this] { ++losses; });
    subscriptions += client.AuthErrorReceived.Subscribe([this](ClientErrorMessage error) { rejection = error; });
    subscriptions +=
        client.Processed.Subscribe([this](const Ptr<GolfDataBase>& packet) { passedOn.push_back(packet); });
  }

  bool match(ZRGameMode mode = ZRGameMode::ONE_VS_ONE) {
    // The 77 comes back as the user's id in the login and the 99 as its ticket.
    return client.Match("battle.example", 7000, 3, 12, 3, Number(mode), 77, 99, 1, 5);
  }
  // Leads the client up to its request for a room.
  void enter(ZRGameMode mode = ZRGameMode::ONE_VS_ONE) {
    match(mode);
    // The waits are a little longer than the half second before the first attempt and give the
    // client time to send its login. Both answers are then handled within one frame.
    stage.Seconds(0.6f);
    server.Last().Open();
    stage.Seconds(0.6f);
    server.Say<RsLoginGameServer>();
    server.Say<RsEnterGameServer>();
    stage.Frames(1);
  }

  Stage stage;
  BattleServerHand server;
  BattleClient& client = BattleClient::Instance();
  Subscriptions subscriptions;
  RecordingMatch room;
  // Another name for the steps that the recording match collects, so clearing one clears the
  // other.
  std::vector<std::string>& messages = room.Steps;
  std::vector<Ptr<GolfDataBase>> passedOn;
  ClientErrorMessage rejection{};
  int losses = 0;
};

}  // namespace

TEST_F(BattleClientTest, LogsInAndAsksForARoom) {
  client.SetPhysicsVersion(PHSYSICS_VERSION::TERRAIN, 42);
  // The list has ten places, 0 to 9, so a kind of 10 is outside and must be ignored. TERRAIN is
  // place 2, where the 42 is found below.
  client.SetPhysicsVersion(PHSYSICS_VERSION(10), 1);
  EXPECT_TRUE(match());
  stage.Frames(25);
  EXPECT_TRUE(server.Lines.empty()) << "the first attempt comes after half a second";
  stage.Frames(1);
  EXPECT_EQ(server.Last().Address.Host, "battle.example");
  server.Last().Open();
  stage.Seconds(0.6f);
  // Heard hands out what has come since the last call and empties it, which is why the next
  // request is at 0 again.
  const auto login = PacketAs<RqLoginGameServer>(server.Heard().at(0));
  EXPECT_EQ(login->UserUID, 77);
  EXPECT_EQ(login->authTicket, 99);

  server.Say<RsLoginGameServer>();
  stage.Frames(1);
  EXPECT_EQ(*PacketAs<RqUserInfo>(server.Heard().at(0))->Physics,
            (std::vector<std::int32_t>{0, 0, 42, 0, 0, 0, 0, 0, 0, 0}));
  server.Say<RsEnterGameServer>();
  stage.Frames(1);
  const auto room = PacketAs<RqQuickJoinGameRoom>(server.Heard().at(0));
  // The items are filled up with zeros to ten.
  EXPECT_EQ(*room->consumableItems, (std::vector<std::int32_t>{12, 3, 1, 3, 5, 0, 0, 0, 0, 0}));

  stage.Seconds(3.2f);
  // Packet 146 goes out about once a second while the client waits, so three are heard in 3.2
  // seconds.
  EXPECT_EQ(server.HeardIds(), "146 146 146");
  // The answers of the login are the client's own affair and don't reach the subscribers.
  EXPECT_TRUE(passedOn.empty());
  EXPECT_EQ(messages, (std::vector<std::string>{"SERVER_RESPONSE_MESSAGE01| ...", "SERVER_RESPONSE_MESSAGE04| (0)",
                                                "SERVER_RESPONSE_MESSAGE04| (1)", "SERVER_RESPONSE_MESSAGE04| (3)",
                                                "SERVER_RESPONSE_MESSAGE04| (6)", "MATCHING_SEARCHING_PLAYERS|"}));
}

TEST_F(BattleClientTest, AsksForTheRoomThatTheModeNeeds) {
  const struct {
    ZRGameMode Mode;
    int Request;
    const char* Message;
  } cases[] = {{ZRGameMode::FRIEND_FREE_FOR_ALL_BATTLE, 155, "MATCHING_WAIT_FRIENDS| (2)"},
               {ZRGameMode::PRACTICE, 154, "MATCHING_SEARCHING_PLAYERS| (1)"},
               {ZRGameMode::CLASSIC_ONE_HOLE_PLAY, 154, "MATCHING_SEARCHING_PLAYERS|"}};
  for (const auto& one : cases) {
    enter(one.Mode);
    EXPECT_EQ(int(server.Heard().back()->mID), one.Request);
    EXPECT_EQ(messages.back(), one.Message);
    // Ends the connection, so that the next mode starts with a login of its own.
    client.SetEnabled(false);
  }
  // The number of the room doesn't fit into 32 bits, so it shows whether it is cut off on the way.
  client.FriendJoinMatch("battle.example", 7000, 77, 0, 1234567890123);
  stage.Seconds(0.6f);
  server.Last().Open();
  stage.Seconds(0.6f);
  server.Say<RsEnterGameServer>();
  stage.Frames(1);
  const auto join = PacketAs<RqJoinGameRoom>(server.Heard().back());
  EXPECT_EQ(join->roomId, 1234567890123u);
  EXPECT_EQ(join->TourId, 0);
}

TEST_F(BattleClientTest, TriesAnUnknownNameSixTimes) {
  match();
  int readable = 0;  // frames in which the notice can be read
  for (int i = 0; i < 200; ++i) {
    stage.Frames(1);
    readable += !messages.empty() && messages.back() == "SERVER_RESPONSE_MESSAGE02|";
    // Breaks a line as soon as it tries to connect, so that each attempt fails for the same
    // reason. Once the client has given up, no new line appears in the remaining frames.
    if (!server.Lines.empty() && server.Last().State == TcpState::Connecting) server.Last().Break(TcpEnd::NameNotFound);
  }
  EXPECT_EQ(server.Lines.size(), 6u);
  EXPECT_EQ(messages.size(), 13u);
  EXPECT_EQ(messages[1], "SERVER_RESPONSE_MESSAGE02|");
  EXPECT_GT(readable, 100);
  EXPECT_EQ(messages.back(), "SERVER_RESPONSE_MESSAGE02| (1)");
  // The reason is set and the loss reported once, after the last attempt and not after each.
  EXPECT_EQ(client.DisConnectReason, "SERVER_RESPONSE_MESSAGE09");
  EXPECT_EQ(losses, 1);
}

TEST_F(BattleClientTest, GivesUpAtOnceWhenRefusedButReplacesAHangingAttempt) {
  match();
  stage.Seconds(7.4f);
  EXPECT_EQ(server.Lines.size(), 1u);
  // The hanging attempt is replaced somewhere between 7.4 and 8.2 seconds, and the client closes
  // the old line itself.
  stage.Seconds(0.8f);
  EXPECT_EQ(server.Lines.size(), 2u);
  EXPECT_EQ(server.Lines[0]->End, TcpEnd::ByUs);
  // Unlike an unknown name, a refused connection isn't tried again: no third line follows in 2
  // seconds.
  server.Last().Break(TcpEnd::ConnectFailed);
  stage.Seconds(2);
  EXPECT_EQ(server.Lines.size(), 2u);
  EXPECT_EQ(losses, 1);
}

TEST_F(BattleClientTest, LeavesASilentServerUnlessItPlaysAlone) {
  enter(ZRGameMode::STANDALONE);
  stage.Seconds(60);
  EXPECT_EQ(losses, 0);
  client.SetEnabled(false);
  // The second half counts from zero, whatever switching off has added.
  losses = 0;

  enter();
  // The silence must be measured in the time the client was running. With the clock or the time
  // asleep counted in, an hour would seem to have passed and the line would be dropped at once.
  Time::SetUtc(Time::UtcNow() + TimeSpan::FromSeconds(3600));  // the player sets the clock
  stage.runtime.Sleep(TimeSpan::FromSeconds(3600));            // and lets his machine sleep, with the line intact
  // No loss after 39.9 seconds of silence but one after 42.2, so the limit lies between them.
  stage.Seconds(39.9f);
  EXPECT_EQ(losses, 0);
  stage.Seconds(2.3f);
  EXPECT_EQ(losses, 1);
}

TEST_F(BattleClientTest, AnswersTheRoomByItself) {
  enter();
  // Throws away the login and the request for a room, so that the replies below stand alone.
  server.Heard();
  server.Say<RsGameRoomInfo>([](auto& room) { room.RoomState = ZRGameRoomState::WAIT; });
  server.Say<RsGameRoomInfo>([](auto& room) { room.RoomState = ZRGameRoomState::WAIT_COUNTDOWN; });
  server.Say<NtAllLoadDone>();
  stage.Frames(1);
  // The client replies by itself, and the three packets are passed on to the subscribers as well.
  EXPECT_EQ(server.HeardIds(), "158 158 160 160");
  EXPECT_EQ(passedOn.size(), 3u);

  server.Say<NtMoveWaitRoom>();
  stage.Frames(2);
  // The client closes the line on purpose here, so it doesn't count as a loss.
  EXPECT_EQ(server.Last().End, TcpEnd::ByUs);
  EXPECT_EQ(passedOn.size(), 4u);
  EXPECT_EQ(losses, 0);
}

TEST_F(BattleClientTest, GoesNoFurtherOnceCancelled) {
  match();
  EXPECT_TRUE(client.CancelMatch()) << "nothing could be sent yet";
  stage.Seconds(0.6f);
  server.Last().Open();
  stage.Seconds(0.6f);
  server.Say<RsLoginGameServer>();
  stage.Frames(1);
  server.Say<RsEnterGameServer>();
  stage.Frames(1);
  // The line still opens and the server speaks, but not even the login is sent any more. A second
  // cancelling has nothing left to stop and returns false.
  EXPECT_EQ(server.HeardIds(), "");
  EXPECT_EQ(messages.back(), "MATCHING_BUTTON_CANCEL| (2)");
  EXPECT_FALSE(client.CancelMatch());
}

TEST_F(BattleClientTest, ReportsARejection) {
  match();
  stage.Seconds(0.6f);
  server.Last().Open();
  stage.Seconds(0.6f);
  server.Say<RsLoginGameServer>([](auto& answer) { answer.retCode = 105; });
  stage.Frames(1);
  EXPECT_EQ(rejection, ClientErrorMessage::LOGIN_FULL_GAMESERVER);
  // The login is all that was sent: after the rejection the client doesn't go on to the user's
  // data.
  EXPECT_EQ(server.HeardIds(), "148");
}

TEST_F(BattleClientTest, ComesBackAsTheSamePlayer) {
  enter();
  server.Last().Break();
  stage.Frames(2);
  EXPECT_EQ(losses, 1);
  EXPECT_EQ(client.Suid, 0);

  // Cleared so that the last check can show that coming back gives the player no messages.
  messages.clear();
  EXPECT_TRUE(client.ReconnectMatch());
  stage.Seconds(0.6f);
  server.Last().Open();
  stage.Seconds(0.6f);
  // The id given to the first match is used again as the ticket, although Suid is 0 after the
  // loss.
  EXPECT_EQ(PacketAs<RqReLoginGameServer>(server.Heard().at(0))->AuthTicket, 77u);
  server.Say<RsReLoginGameServer>([](auto& answer) { answer.Result = 5; });
  stage.Frames(1);
  EXPECT_EQ(rejection, ClientErrorMessage::USER_RELOGIN_FAIL);
  EXPECT_EQ(passedOn.size(), 1u);
  // A failed answer doesn't end the line: a good one after it still brings the client back, and
  // its heartbeat starts.
  server.Say<RsReLoginGameServer>();
  stage.Seconds(1.1f);
  EXPECT_EQ(server.HeardIds(), "146");
  EXPECT_TRUE(messages.empty());
}

TEST_F(BattleClientTest, HandlesPacketsHoweverTheBytesArrive) {
  enter();
  constexpr int count = 25'000;  // a megabyte of packets
  const auto setup = Ptr<NtSetupShot>::Make();
  Bytes stream;
  for (int i = 0; i < count; ++i) {
    // The number tells the packets apart, so a lost, doubled or swapped one is noticed at the end.
    // The one packet can be reused because it is encoded before the next number is set.
    setup->CurrentCount = i;
    const Bytes frame = EncodeFrame(setup);
    stream.insert(stream.end(), frame.begin(), frame.end());
  }
  // The pieces grow threefold, 1, 3, 9 and so on to 177147, and then wrap: 531441 leaves 131435.
  // They cut frames at odd places and also hold many at once. As 3 doesn't divide 200003, the size
  // can't become 0 and the loop moves on.
  for (std::size_t at = 0, size = 1; at < stream.size(); at += size, size = size * 3 % 200'003) {
    server.Last().Deliver(ByteView(stream).subspan(at, std::min(size, stream.size() - at)));
    stage.Frames(1);
  }
  ASSERT_EQ(int(passedOn.size()), count);
  for (int i = 0; i < count; ++i) ASSERT_EQ(PacketAs<NtSetupShot>(passedOn[std::size_t(i)])->CurrentCount, i);
  EXPECT_EQ(losses, 0);
}

TEST_F(BattleClientTest, SkipsUnknownPacketsAndLeavesAServerThatSendsDamagedOnes) {
  const struct {
    std::string_view What, Bytes;
    bool IsFine;
  } cases[] = {
      {"a packet of a newer server", "6a 00 00 00 00 00 00 00 00 00 03 00 00 00 92 6a c0", true},
      {"no checksum wanted", "6d 00 00 00 00 00 12 34 56 78 06 00 00 00 92 6d 92 6d 00 c0", true},
      {"no id", "00 00 00 00 00 00 00 00 00 00 01 00 00 00 c0", false},
      {"a negative size", "6d 00 00 00 00 00 00 00 00 00 ff ff ff ff", false},
      {"a size beyond the limit", "6d 00 00 00 00 00 00 00 00 00 f3 17 00 00", false},
      {"a wrong checksum", "6d 00 00 00 01 00 12 34 56 78 05 00 00 00 92 6d 92 6d 00", false},
      {"an empty body", "6d 00 00 00 00 00 00 00 00 00 00 00 00 00", false},
      {"a login answer that is none", "95 00 00 00 00 00 00 00 00 00 06 00 00 00 92 6d 92 cc 95 00", false},
  };
  // Each case gets a fresh connection, so bytes left over from one can't spoil the next. Damage
  // has to end the line with exactly one loss, whereas a merely unknown packet is skipped.
  for (const auto& one : cases) {
    losses = 0;
    enter();
    server.Last().Deliver(FromHex(one.Bytes));
    stage.Frames(2);
    EXPECT_EQ(losses, one.IsFine ? 0 : 1) << one.What;
    client.SetEnabled(false);
  }
}

TEST_F(BattleClientTest, ShortensAGuideThatIsTooLongForAFrame) {
  enter();
  server.Heard();
  const auto aim = Ptr<CameraStateAimDragUpdate>::Make();
  aim->Data = Ptr<SwingInfo>::Make();
  aim->Points = std::vector<Vector3>(300);
  EXPECT_TRUE(client.Send(aim));
  stage.Frames(1);
  // As many points are sent as fit: the frame stays within 2048 bytes but comes within 32 of it.
  // The caller's packet keeps all 300 points.
  EXPECT_LE(server.Last().Sent.size(), 2048u);
  EXPECT_GT(server.Last().Sent.size(), 2048u - 32);
  EXPECT_EQ(aim->Points->size(), 300u);

  const auto rooms = Ptr<RqCreateGameRoom>::Make();
  // A list of friends can't be shortened without changing its meaning, and 2100 ids don't fit into
  // a frame. Send returns false and the connection ends.
  rooms->FriendSuidList = std::vector<std::int64_t>(2100);
  EXPECT_FALSE(client.Send(rooms));
  stage.Frames(1);
  EXPECT_EQ(losses, 1);
}

TEST_F(BattleClientTest, LastsForADay) {
  enter();
  server.Heard();
  for (int second = 0; second < 24 * 3600; ++second) {
    if (second % 30 == 0) server.Say<RsPing>();
    // Just over a second a frame, so one heartbeat is due in each. The server's ping every 30
    // frames, about 30.3 seconds apart, comes well before the client would give up on a silent
    // server.
    stage.runtime.Frame(TimeSpan::FromSeconds(1.01));
    ASSERT_EQ(server.HeardIds(), "146") << second;
  }
  EXPECT_EQ(losses, 0);
  EXPECT_LT(client.LastPacketRecvSecond(), 31);
}
