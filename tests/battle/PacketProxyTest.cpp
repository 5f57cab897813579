/*
 * Checks how packets get from the battle client to the game and back, and the merger and queue
 * used for them. A test raises packets on the client's Processed event with arrive(), lets the
 * stage run some frames so that the proxy hands them on, and compares the ids that its subscriber
 * collected. RecordingMatch stands in for the game: its IsBusy holds packets back, and it keeps
 * the failures and delays that are reported to it.
 */
#include <gtest/gtest.h>

#include "battle/BattleClient.hpp"
#include "battle/BattleServerHand.hpp"
#include "battle/PacketMerger.hpp"
#include "battle/PacketProxy.hpp"
#include "battle/PacketQueue.hpp"
#include "battle/RecordingMatch.hpp"
#include "engine/host/Log.hpp"
#include "foundation/LocalPlayer.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/HolePackets.hpp"
#include "protocol/battle/LoginPackets.hpp"
#include "protocol/battle/PacketId.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "protocol/battle/RoomPackets.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "support/Stage.hpp"

using namespace PinewickRTNetClass;
using Packet = Ptr<GolfDataBase>;

namespace {

template <class T, class Fill>
Packet make(Fill fill) {
  const auto packet = Ptr<T>::Make();
  fill(*packet);
  return packet;
}
template <class T>
Packet make() {
  return Ptr<T>::Make();
}

template <class List>
std::string idsOf(const List& packets) {
  std::string ids;
  for (const Packet& packet : packets) ids += (ids.empty() ? "" : " ") + std::to_string(int(packet->mID));
  return ids;
}

class PacketProxyTest : public testing::Test {
 protected:
  // The UID is that of the local player, against which the tests below set packets for 77 and for
  // a stranger, 5.
  PacketProxyTest() {
    LocalPlayer::Instance().UID = 77;
    _received = hub.Received.Subscribe([this](const Packet& packet) { heard.push_back(packet); });
    stage.Frames(1);
  }
  // Skips the wire and the decoder, so a test can also send packets that no encoder would produce.
  void arrive(const Packet& packet) { BattleClient::Instance().Processed.Raise(packet); }
  // Empties heard as well, so each expectation covers just the packets since the last call.
  std::string heardIds() { return idsOf(std::exchange(heard, {})); }

  Stage stage;
  golf::PacketProxy& hub = stage.Add<golf::PacketProxy>();
  std::vector<Packet> heard;
  RecordingMatch match;

 private:
  // Declared last and therefore destroyed first, before the list that its callback fills.
  Subscription _received;
};

}  // namespace

TEST_F(PacketProxyTest, DropsWhatIsOfAnotherClassThanItSays) {
  // The packet is a CameraSync each time while its id names another class or none. The genuine
  // packet after the loop shows that the proxy still works.
  for (const GOLF_DATA_ID id : {SpinControl::Id, RsJoinGameRoom::Id, GOLF_DATA_ID::BASE}) {
    const Packet liar = make<CameraSync>();
    liar->mID = id;
    arrive(liar);
  }
  arrive(make<CameraStateAimDrag>());
  stage.Frames(1);
  EXPECT_EQ(heardIds(), "5");
}

TEST_F(PacketProxyTest, StampsWhatTheFiltersLetThrough) {
  BattleServerHand server;
  BattleClient::Instance().Match("10.0.0.1", 1, 1, 1, 1, 1, 77, 0, 1, 0);
  stage.Seconds(0.6f);
  server.Last().Open();
  stage.Seconds(0.6f);
  // Throws away what the client sent while logging in.
  server.Heard();

  std::string asked;
  bool isOpen = false;
  // The comma notes that the filter was asked and then returns its verdict. Filters are asked in
  // the order of registration, and the first refusal ends the round: with the gate shut, the
  // watcher adds no b.
  const Subscription gate = hub.RegisterSendFilter([&](const Packet&) { return asked += "a", isOpen; });
  const Subscription watcher = hub.RegisterSendFilter([&](const Packet&) { return asked += "b", true; });
  hub.SendPacket(make<NtLoadDone>());
  EXPECT_EQ(asked, "a");
  isOpen = true;
  hub.SendPacket(make<NtLoadDone>());
  arrive(make<NtPingState>([](auto& state) {
    // The list holds an empty entry and another player's time as well; the entry of UID 77 is the
    // one that counts.
    state.PingStateAndIngameTimeInfo = std::vector<Maybe<PlayerPingStateAndIngameTime>>{
        {}, PlayerPingStateAndIngameTime{5, 0, 0, 1}, PlayerPingStateAndIngameTime{77, 0, 0, 5000}};
  }));
  stage.Frames(1);
  // Setting the wall clock back an hour must not disturb the send time, which goes on from the
  // server's 5000 by the second that passes, to 6000. Before the first ping state it is 0.
  Time::SetUtc(Time::UtcNow() - TimeSpan::FromSeconds(3600));
  stage.Seconds(1);
  hub.SendPacket(make<NtLoadDone>());
  stage.Frames(1);
  const auto sent = server.Heard();
  ASSERT_EQ(idsOf(sent), "100 100");
  EXPECT_EQ(sent[0]->mSendTime, 0);
  EXPECT_EQ(sent[1]->mSendTime, 6000);
}

TEST_F(PacketProxyTest, HandsOverInOrderAndOneByOneWhileARoomIsJoined) {
  for (int i = 0; i < 3; ++i) arrive(make<NtEndTurn>());
  stage.Frames(1);
  // Numbers start at 0, so the third packet has 2. This has to be read before heardIds() empties
  // the list.
  EXPECT_EQ(heard.back()->mRcvSequence, 2u);
  EXPECT_EQ(heardIds(), "128 128 128");

  arrive(make<RsJoinGameRoom>());
  arrive(make<RsGameRoomInfo>());
  arrive(make<NtEnterRoomPlayer>());
  arrive(make<NtStartGame>());
  arrive(make<NtSetupShot>([](auto& setup) { setup.UID = 5; }));
  stage.Frames(3);
  EXPECT_EQ(heardIds(), "157") << "the match has to deal with the answer first";

  // Each packet now makes the match busy, so the next one waits until the test clears IsBusy.
  const Subscription busy = hub.Received.Subscribe([&](const Packet&) { match.IsBusy = true; });
  hub.StartBroadcastPacketRoutine();
  stage.Frames(3);
  EXPECT_EQ(heardIds(), "107");
  match.IsBusy = false;
  stage.Frames(3);
  EXPECT_EQ(heardIds(), "111");
  match.IsBusy = false;
  stage.Frames(1);
  // 108 makes the match busy again, yet 115 follows in the same frame.
  EXPECT_EQ(heardIds(), "108 115") << "the start of the game ends the single steps";
}

TEST_F(PacketProxyTest, HasNoPlaceForAPlayersPacketBeforeThereArePlayers) {
  arrive(make<RsJoinGameRoom>());
  stage.Frames(1);
  hub.StartBroadcastPacketRoutine();
  arrive(make<NtShotLimitCountdown>([](auto& clock) { clock.LimitTimeInfo = ShotCompleteLimitTimeInfo{5, 1, 1, 1}; }));
  arrive(make<RsGameRoomInfo>());
  stage.Frames(1);
  // The countdown for player 5 is dropped without a failure, and the room info behind it still
  // arrives.
  EXPECT_EQ(heardIds(), "157 107");
  EXPECT_FALSE(match.HasEnded);

  // A SpinControl for an unknown player is a failure that ends the match, unlike the countdown
  // above.
  arrive(make<SpinControl>([](auto& spin) { spin.UID = 5; }));
  stage.Frames(1);
  EXPECT_EQ(heardIds(), "");
  EXPECT_TRUE(match.HasEnded);

  hub.Clear();
  arrive(make<NtBallFlightSync>([](auto& rest) { rest.UID = 77; }));
  stage.Frames(1);
  EXPECT_EQ(heardIds(), "103") << "practice after a room that nobody entered";
}

TEST_F(PacketProxyTest, TellsOfALostConnectionUnlessThePlayerIsOut) {
  // The packet and the loss of the connection come before the same frame, and just one id is
  // heard. The player's own leaving, or an end with a reward, takes the place of 99; a stranger's
  // leaving or an end without a reward doesn't.
  const struct {
    Packet Last;
    std::string_view Heard;
  } cases[] = {
      {make<NtEndTurn>(), "99"},
      {make<NtLeaveRoomPlayer>([](auto& left) { left.UID = 5; }), "99"},
      {make<NtLeaveRoomPlayer>([](auto& left) { left.UID = 77; }), "112"},
      {make<NtLeaveRoomPlayerInGame>([](auto& left) { left.UID = 77; }), "113"},
      {make<RsLeaveGameRoom>(), "133"},
      {make<NtEndGame>(), "99"},
      {make<NtEndGame>([](auto& end) { end.bReward = true; }), "120"},
  };
  for (const auto& one : cases) {
    hub.Clear();
    arrive(one.Last);
    BattleClient::Instance().Disconnected.Raise();
    stage.Frames(1);
    EXPECT_EQ(heardIds(), one.Heard);
  }
}

TEST_F(PacketProxyTest, AsksOnceWhyTheEndOfAGameIsNotDealtWith) {
  const Subscription processing = hub.Process.Subscribe([] { golf::PacketProxy::ProcessLog("busy"); });
  arrive(make<NtEndTurn>());
  arrive(make<NtEndGame>());
  stage.Seconds(19.9f);
  EXPECT_TRUE(match.DelayedEnds.empty());
  stage.Seconds(60);
  // One report with one line, though the end stays undealt with for another minute.
  EXPECT_EQ(match.DelayedEnds, std::vector(1, std::vector<std::string>{"busy\n"}));
}

TEST(PacketMerger, KeepsTheNewestOfABurst) {
  Stage stage;
  golf::PacketMerger merger;
  const Packet last = make<CameraSync>();
  EXPECT_TRUE(merger.Merge(make<CameraSync>()));
  EXPECT_TRUE(merger.Merge(make<CameraStateAimDragUpdate>()));
  EXPECT_TRUE(merger.Merge(last));
  EXPECT_FALSE(merger.Merge(make<CameraStateAimDrag>())) << "held packets are of another kind";
  EXPECT_FALSE(merger.Merge(make<NtSetupShot>()));
  const auto held = merger.Clear(false);
  EXPECT_EQ(idsOf(held), "1 19");
  // A newer packet takes the place of the older one of its class, so the order is that of the
  // first arrivals.
  EXPECT_EQ(held[0], last);

  EXPECT_TRUE(merger.Merge(make<CameraStateAimDrag>()));
  EXPECT_TRUE(merger.Merge(make<CameraStateAimDrag>()));
  // The two limits differ: after 0.2 seconds Merge already refuses, while Clear(true) still holds
  // the packet back and gives it out by 0.4 seconds. Clear(false) above doesn't wait.
  stage.Seconds(0.2f);
  EXPECT_FALSE(merger.Merge(make<CameraStateAimDrag>())) << "too long since the last release";
  EXPECT_EQ(idsOf(merger.Clear(true)), "");
  stage.Seconds(0.2f);
  EXPECT_EQ(idsOf(merger.Clear(true)), "5");

  merger.Merge(make<CameraSync>());
  Time::MarkSceneLoad();
  EXPECT_EQ(idsOf(merger.Clear(true)), "1") << "a new scene's clock starts at 0";
}

TEST(PacketQueue, KnowsWhatArrivedBeforeIt) {
  Stage stage;
  golf::PacketQueue queue(true);
  for (const Packet& packet : {make<CameraSync>(), make<CameraSync>(), make<CameraStateAimEnter>()})
    queue.Enqueue(packet);
  // The second CameraSync in a row doesn't get a place of its own.
  EXPECT_EQ(idsOf(queue), "1 2");
  queue.Peek()->mRcvSequence = 7;
  const Packet other = make<NtSetupShot>();
  other->mRcvSequence = 7;
  // A packet may go ahead of the queue's front when its number is lower; an equal number isn't
  // enough.
  EXPECT_FALSE(queue.CanProcess(other));
  other->mRcvSequence = 6;
  EXPECT_TRUE(queue.CanProcess(other));
  EXPECT_EQ(queue.Log(), "ID:[CAMERA_SYNC:7CAMERA_AIM_ENTER:0]");
}
