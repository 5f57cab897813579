/*
 * Tests the battle server over real connections on this machine, with the game's own client.
 * Player answers the server as a match would: it reports the hole as loaded, plays three shots and
 * notes what the other player does. The client exists once per process, so tests with two players
 * start the disabled test in two processes and pass ids and port in environment variables. The
 * remaining tests run in one process, where computers take the empty places, or the line is broken
 * or spoilt on purpose.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "battle/BattleClient.hpp"
#include "battle/PacketFrame.hpp"
#include "battle/PacketProxy.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Tcp.hpp"
#include "peers/BattleServer.hpp"
#include "peers/PlayerServer.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/LoginPackets.hpp"
#include "protocol/battle/PacketId.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "protocol/battle/RoomPackets.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "support/TestProcess.hpp"
#include "support/Waiting.hpp"

using namespace PinewickRTNetClass;

namespace {

bool match(std::uint16_t port, std::int64_t player = 77) {
  return BattleClient::Instance().Match("127.0.0.1", port, 1, 12, 4, 1, player, 0, 1, 0);
}

template <class Condition>
bool runFast(Stage& stage, Condition happened) {
  return RunUntil(stage, happened, Stage::FrameLength);
}

std::string line(const char* what, int number) { return std::string(what) + std::to_string(number); }

// The match's side of the hub: one player who holes every ball with the third shot.
class Player {
 public:
  static constexpr int Shots = 3;
  static constexpr int Drags = 20;

  // The server drives the whole match through these handlers. Joining starts the passing on of
  // packets, the start of the game is answered with the word that the hole is loaded, each setup
  // of his own leads to one shot, and the end is kept for the test that waits for it.
  explicit Player(std::int64_t id) : _id(id) {
    _handlers.On<RsJoinGameRoom>([this](auto&) { _hub.StartBroadcastPacketRoutine(); });
    _handlers.On<NtStartGame>([this](auto&) { _hub.SendPacket(Ptr<NtLoadDone>::Make()); });
    _handlers.On<NtSetupShot>([this](const NtSetupShot& setup) {
      if (setup.UID == _id) shoot(setup.CurrentCount);
    });
    _handlers.On<NtEndGame>([this](const Ptr<NtEndGame>& end) { End = end; });
    // These three are noted whoever sent them. If a player got his own ones back, Seen would hold
    // too many lines and differ from Played.
    _handlers.On<AckSetupShot>(
        [this](const AckSetupShot& setup) { Seen.push_back(line("setup ", setup.CurrentCount)); });
    _handlers.On<CameraStateImpactDrag>([this](const auto& drag) { Seen.push_back(line("drag ", int(drag.mPower))); });
    _handlers.On<NtTakeShotComplete>([this](const auto& shot) { Seen.push_back(line("shot ", shot.Data->posCount)); });
    _handlers.On<NtBallFlightSync>([this](const NtBallFlightSync& rest) {
      // The player's own packet comes back to him, too.
      if (rest.UID != _id) Seen.push_back(line("rest ", rest.ShotCount));
    });
    _received = _hub.Received.Subscribe([this](const Ptr<GolfDataBase>& packet) { _handlers.Handle(packet); });
  }

  // What one player must see of the other: a setup, 20 drags, a shot and a rest are 23 lines for
  // each shot, 69 for the three. Comparing the lists finds lost, doubled and swapped packets
  // alike.
  static std::vector<std::string> Played() {
    std::vector<std::string> all;
    for (int shot = 0; shot < Shots; ++shot) {
      all.push_back(line("setup ", shot));
      for (int drag = 0; drag < Drags; ++drag) all.push_back(line("drag ", drag));
      all.push_back(line("shot ", shot));
      all.push_back(line("rest ", shot));
    }
    return all;
  }

  std::vector<std::string> Seen;  // what the other player does
  Ptr<NtEndGame> End;

 private:
  template <class T>
  Ptr<T> mine() const {
    const auto packet = Ptr<T>::Make();
    packet->UID = _id;
    return packet;
  }

  // Runs as a routine, with a frame between the drags, so the packets of one shot are spread over
  // many frames and the handler that calls this returns without waiting for them.
  void shoot(int count) {
    _hub.StartRoutine([this, count]() -> Routine {
      const auto setup = mine<AckSetupShot>();
      setup->CurrentCount = count;
      _hub.SendPacket(setup);
      for (int i = 0; i < Drags; ++i) {
        const auto drag = mine<CameraStateImpactDrag>();
        drag->mPower = float(i);
        _hub.SendPacket(drag);
        co_await NextFrame();
      }
      const auto shot = mine<NtTakeShotComplete>();
      shot->Data = Ptr<SwingInfo>::Make();
      shot->Data->posCount = count;
      // Shots are counted from 0, so count + 1 is 3 for the last one, which goes in.
      shot->Data->holeIn = count + 1 == Shots;
      _hub.SendPacket(shot);
      const auto rest = mine<NtBallFlightSync>();
      rest->ShotCount = std::uint8_t(count);
      rest->IsHoleCupCompletion = count + 1 == Shots;
      _hub.SendPacket(rest);
    });
  }

  std::int64_t _id;
  // The hub sits on an object in the scene, so tests make the stage before the player.
  golf::PacketProxy& _hub = SceneObject::Create("hub").Add<golf::PacketProxy>();
  PacketHandlers _handlers;
  // Declared after the handlers that its function uses, and so destroyed before them.
  Subscription _received;
};

// The system keeps one entry in this folder for each thread of the process.
int threads() {
  const auto tasks = std::filesystem::directory_iterator("/proc/self/task");
  return int(std::distance(begin(tasks), end(tasks)));
}

}  // namespace

// The part of one process in the test below.
TEST(TwoPlayers, DISABLED_Play) {
  Stage stage;
  const std::int64_t me = std::atoi(std::getenv("GOLF_PLAYER"));
  const auto port = std::uint16_t(std::atoi(std::getenv("GOLF_PORT")));
  Player player(me);
  // With a friend's id the player invites him; without one he looks for a match like anybody else.
  if (const char* const other = std::getenv("GOLF_FRIEND")) {
    BattleClient::Instance().FriendMatch("127.0.0.1", port, 1, Number(PinewickCommon::ZRGameMode::FRIEND_ONE_VS_ONE),
                                         me, 0, {std::atoi(other)});
  } else {
    match(port, me);
  }
  ASSERT_TRUE(runFast(stage, [&] { return bool(player.End); }));
  EXPECT_EQ(player.Seen, Player::Played());
  EXPECT_EQ(player.End->gameResults->size(), 2u);
}

TEST(TwoPlayers, SeeEachOthersShotsOnceAndInOrder) {
  BattleServer server({.Pace = 100});
  const auto play = [&](const char* id) {
    return TestProcess("TwoPlayers.DISABLED_Play", {{"GOLF_PORT", std::to_string(server.Port())}, {"GOLF_PLAYER", id}});
  };
  // Both processes are made before the first result is asked for, since neither can finish the
  // match without the other.
  TestProcess one = play("1"), two = play("2");
  EXPECT_TRUE(one.Passes());
  EXPECT_TRUE(two.Passes());
}

TEST(TwoPlayers, MeetWhenBothInviteEachOther) {
  PlayerServer game("content", {}, 0);
  BattleWorld world{.Pace = 100};
  // Through these two functions the battle server asks the player server whom to tell of a room
  // and which room a friend has opened. They are what brings two players who invite each other
  // into the same room. The player server is declared first, so it outlives the server that calls
  // it.
  world.TellFriends = [&](const auto& room) { game.TellFriends(room); };
  world.RoomOfFriend = [&](std::int64_t player, const auto& wish) { return game.RoomOfFriend(player, wish); };
  BattleServer server(world);
  const auto play = [&](const char* id, const char* other) {
    return TestProcess("TwoPlayers.DISABLED_Play",
                       {{"GOLF_PORT", std::to_string(server.Port())}, {"GOLF_PLAYER", id}, {"GOLF_FRIEND", other}});
  };
  TestProcess one = play("1", "2"), two = play("2", "1");
  EXPECT_TRUE(one.Passes());
  EXPECT_TRUE(two.Passes());
}

TEST(BattleServer, SeatsComputersBesideASinglePlayer) {
  Stage stage;
  BattleServer server({.Patience = TimeSpan::FromSeconds(0.05), .Pace = 100});
  Player player(77);
  match(server.Port());
  ASSERT_TRUE(runFast(stage, [&] { return bool(player.End); }));
  EXPECT_EQ((*player.End->gameResults)[0]->rank, 1);
}

TEST(BattleServer, BeginsAMatchAlsoWhenNobodyCanBeAsked) {
  Stage stage;
  // Asking for a rival fails with an exception, which must not end the search: the match still
  // begins with a computer and comes to its end.
  BattleServer server({.Invite = [](auto&) -> bool { throw std::runtime_error("there is no rival"); },
                       .Courtesy = TimeSpan::FromSeconds(0.01),
                       .Patience = TimeSpan::FromSeconds(0.05),
                       .Pace = 100});
  Player player(77);
  match(server.Port());
  EXPECT_TRUE(runFast(stage, [&] { return bool(player.End); }));
}

// Each golfer needs two shots; the second one starts where the first one has ended.
TEST(BattleServer, LetsGolfersPlayForEmptyPlaces) {
  Stage stage;
  BattleWorld world{.Patience = TimeSpan::FromSeconds(0.05), .Pace = 100};
  world.AskGolfer = [](const GolferTurn& turn) {
    GolferStroke stroke;
    stroke.Aim = stroke.Swing = Ptr<SwingInfo>::Make();
    stroke.Swing->resultPos = turn.Ball + Vector3{0, 0, 100};
    // The stroke from the tee stays out and the next one goes in, so a golfer needs two shots.
    stroke.Swing->holeIn = !turn.IsOnTee;
    std::promise<GolferStroke> answer;
    // The answer is there before the future is handed over, and it stays valid when the promise is
    // gone, so the server needn't wait.
    answer.set_value(stroke);
    return answer.get_future();
  };
  BattleServer server(world);
  std::vector<float> rests;
  PacketHandlers handlers;
  handlers.On<NtBallFlightSync>([&](const NtBallFlightSync& ball) {
    if (ball.UID != 77) rests.push_back(ball.BallPosition.z);
  });
  Player player(77);
  // Player must exist by now, as it adds the proxy that is asked for here.
  const auto heard =
      golf::PacketProxy::Instance()->Received.Subscribe([&](const auto& packet) { handlers.Handle(packet); });
  match(server.Port());
  ASSERT_TRUE(runFast(stage, [&] { return bool(player.End); }));
  // The first ball goes from 0 to 100 and the second from there to 200. If the second shot started
  // on the tee again, it would be 100 twice.
  EXPECT_EQ(rests, (std::vector<float>{100, 200}));
  // The golfer needs two shots and the player three, so the player can't be the first in the
  // results.
  EXPECT_NE((*player.End->gameResults)[0]->UID, 77);
}

TEST(BattleServer, TakesAPlayerBackIntoTheMatch) {
  Stage stage;
  BattleServer server({.Patience = TimeSpan::FromSeconds(0.05), .Pace = 100});
  auto& client = BattleClient::Instance();
  int rooms = 0, shots = 0;
  bool isBack = false;
  PacketHandlers handlers;
  handlers.On<RsGameRoomInfo>([&](auto&) { ++rooms; });
  handlers.On<NtStartGame>([&](auto&) { client.Send(Ptr<NtLoadDone>::Make()); });
  handlers.On<NtSetupShot>([&](auto&) { ++shots; });
  handlers.On<NtInGamePlayerShotProcess>([&](const auto& player) {
    // He is back when his own state brings the setup of the stroke he was about to make, still his
    // first one.
    if (player.UID == 77) isBack = PacketAs<NtSetupShot>(player.setup_shot) && player.CurrentShotCount == 1;
  });
  const Subscription heard = client.Processed.Subscribe([&](const auto& packet) { handlers.Handle(packet); });
  match(server.Port());
  ASSERT_TRUE(runFast(stage, [&] { return shots > 0; }));
  // Stands for a broken line; the match goes on at the server until the client connects again.
  client.SetEnabled(false);
  client.ReconnectMatch();
  EXPECT_TRUE(runFast(stage, [&] { return isBack; }));
  // One room info came when the match began and one more on the return, so he was told of the room
  // again.
  EXPECT_EQ(rooms, 2);
}

TEST(BattleServer, EndsTheLineOfAPlayerWhoComesOnAnotherDevice) {
  Stage stage;
  BattleServer server({.Patience = TimeSpan::FromSeconds(0.05)});
  auto& client = BattleClient::Instance();
  int rooms = 0, losses = 0;
  const Subscription lost = client.Disconnected.Subscribe([&] { ++losses; });
  const Subscription heard =
      client.Processed.Subscribe([&](auto& packet) { rooms += bool(PacketAs<RsGameRoomInfo>(packet)); });
  match(server.Port());
  ASSERT_TRUE(runFast(stage, [&] { return rooms > 0; }));
  // A bare connection plays the second device. Logging in with the same user id, 77, is enough to
  // make the server end the first line.
  const auto otherDevice = Host<Tcp>().Connect({"127.0.0.1", server.Port()});
  const auto login = Ptr<RqLoginGameServer>::Make();
  login->UserUID = 77;
  otherDevice->Send(EncodeFrame(login));
  EXPECT_TRUE(runFast(stage, [&] { return losses > 0; }));
}

TEST(BattleServer, SpoilsWhatItIsAskedTo) {
  // The flag says whether the room info still arrives. A packet that is held back or late does no
  // harm, while the other faults cost the connection.
  const std::pair<Fault, bool> cases[] = {{Fault::Hold, true},         {Fault::Late, true},  {Fault::Cut, false},
                                          {Fault::WrongLength, false}, {Fault::Lose, false}, {Fault::WrongByte, false},
                                          {Fault::Close, false}};
  for (const auto& [fault, isFine] : cases) {
    Stage stage;
    BattleServer server({.Patience = TimeSpan::FromSeconds(0.05)});
    int losses = 0, rooms = 0;
    auto& client = BattleClient::Instance();
    const Subscription lost = client.Disconnected.Subscribe([&] { ++losses; });
    const Subscription heard =
        client.Processed.Subscribe([&](auto& packet) { rooms += bool(PacketAs<RsGameRoomInfo>(packet)); });
    server.Line().Spoil(int(GOLF_DATA_ID::CMD_PacketCSRsEnterGameServer), fault);
    match(server.Port());
    stage.Seconds(0.6f);
    // The condition just counts its calls and lets frames pass, so a packet that is held back
    // stays away for a while before Release lets it go.
    runFast(stage, [&, frames = 0]() mutable { return ++frames == 100; });
    server.Line().Release();
    // Either a loss or a room has to come for each fault; a client that waits for ever would fail
    // here.
    ASSERT_TRUE(runFast(stage, [&] { return losses + rooms > 0; })) << int(fault);
    EXPECT_EQ(rooms, isFine ? 1 : 0) << int(fault);
  }
}

TEST(BattleClientLoad, Stands200ConnectionsInARow) {
  Stage stage;
  BattleServer server({.Patience = TimeSpan::FromSeconds(0.01)});
  auto& client = BattleClient::Instance();
  int rooms = 0;
  const Subscription heard =
      client.Processed.Subscribe([&](auto& packet) { rooms += bool(PacketAs<RsGameRoomInfo>(packet)); });
  int before = 0;
  for (int i = 1; i <= 200; ++i) {
    ASSERT_TRUE(match(server.Port()));
    stage.Seconds(0.6f);
    // Each connection has to bring exactly one more room info before it is closed and the next one
    // begins.
    ASSERT_TRUE(runFast(stage, [&] { return rooms == i; }));
    client.SetEnabled(false);
    // Counted after the first connection, because threads that start once and stay are there by
    // then. The same number after the last one shows that no connection has left a thread behind.
    if (i == 1) before = threads();
  }
  EXPECT_EQ(threads(), before);
}
