/*
 * Plays short matches by packets and checks what the replay manager records of them, when a record
 * can be played, and how it is saved and loaded. The room, setups and ends come in through the
 * match as if from the server, while the player's own shots go out through the packet proxy. A
 * hole has to follow the order room, setup, shot, completion, because a setup opens the record
 * that the shot then joins. The end of the game with a reward finishes the match.
 */
#include <gtest/gtest.h>

#include "battle/BattleClient.hpp"
#include "battle/PacketProxy.hpp"
#include "engine/host/Files.hpp"
#include "foundation/config/GolfServiceOptionManager.hpp"
#include "match/MatchManager.hpp"
#include "match/ReplayFullDataManager.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "support/Lobby.hpp"

using namespace PinewickRTNetClass;
using PinewickCommon::ZRGameMode;

namespace {

constexpr std::int64_t Me = 77, Other = 5;

struct ReplayTest : testing::Test {
  Lobby lobby;
  golf::PacketProxy& hub = lobby.stage.Make<golf::PacketProxy>();
  MatchManager& match = TheMatch();
  ReplayFullDataManager& replays = ReplayFullDataManager::Instance();

  ReplayTest() { BattleClient::Instance().SetEnabled(true); }

  void room(std::int32_t round, const char* context = "a", ZRGameMode mode = ZRGameMode::ONE_VS_ONE,
            ZRCreateMode how = {}) {
    const auto info = Ptr<RsGameRoomInfo>::Make();
    info->byGameMode = mode;
    info->byTourType = PinewickCommon::ZRTourType::TOUR_01;
    info->byCreateMode = how;
    info->HoleNo = 1001;
    info->Round = round;
    // Indexed by the round, which starts at 1, so the 0 in front is never a par: round 1 has par 4
    // and round 2 par 3.
    info->RoundHolePar = std::vector<std::int32_t>{0, 4, 3};
    info->ContextId = context;
    ZRPlayerInfo me;
    me.UserUID = Me;
    info->arrPlayerInfo.Emplace().push_back(me);
    match.ProcessPacketSystem(info);
  }
  template <class T>
  static Ptr<T> of(std::int64_t player) {
    const auto packet = Ptr<T>::Make();
    packet->UID = player;
    return packet;
  }
  void setUp(std::int32_t taken) {
    const auto setup = of<NtSetupShot>(Me);
    // The number of shots already taken, so 0 opens shot 1 and 1 opens shot 2.
    setup->CurrentCount = taken;
    match.ProcessPacketSystem(setup);
  }
  void shoot(bool holed = false) {
    const auto shot = of<NtTakeShotComplete>(Me);
    shot->Data = Ptr<SwingInfo>::Make();
    shot->Data->holeIn = holed;
    // Sent and not received, unlike the other packets here: the recording has to catch the
    // player's shot on its way out.
    hub.SendPacket(shot);
    hub.SendPacket(of<NtBallFlightSync>(Me));
  }
  void complete(std::int16_t shots) {
    const auto over = of<NtPlayComplete>(Me);
    over->ShotCount = shots;
    match.ProcessPacketSystem(over);
  }
  void end(bool reward) {
    const auto packet = Ptr<NtEndGame>::Make();
    packet->bReward = reward;
    match.ProcessPacketSystem(packet);
  }
  void playHole(std::int32_t round, ZRGameMode mode = ZRGameMode::ONE_VS_ONE) {
    room(round, "a", mode);
    setUp(0);
    shoot();
    setUp(1);
    shoot(true);
    complete(2);
  }
};

}  // namespace

TEST_F(ReplayTest, KeepsTheShotsOfThePlayerHoleByHole) {
  playHole(1);
  // A shot of the other player must not enter the records. Each hole still has exactly two shots
  // below.
  match.ProcessPacketSystem(of<NtTakeShotComplete>(Other));
  // No reward yet, so the match goes on with the next hole.
  end(false);
  playHole(2);
  end(true);
  ASSERT_TRUE(replays.CanReplay());
  for (const std::int32_t round : {1, 2}) {
    const auto played = replays.GetRound(round);
    ASSERT_TRUE(played && played->CanPlay());
    EXPECT_EQ(played->Par(), round == 1 ? 4 : 3);
    EXPECT_EQ(played->mShotRecords->size(), 2u);
    EXPECT_EQ(played->Shot(1)->mPackets->size(), 2u);  // setup and shot; the other packets come from the server
    EXPECT_TRUE(played->Shot(2)->CanPlay());
  }
  EXPECT_TRUE(replays.SelectShot(2, 1));
  // The hole was played in two shots, so a third can't be selected.
  EXPECT_FALSE(replays.SelectShot(2, 3));
  // A new context id means a new match, even with the same round number, and the records of the
  // old one go.
  room(1, "another match");
  EXPECT_FALSE(replays.GetRound(1));
}

TEST_F(ReplayTest, ABallInTheCupNeedsTheRefereesWord) {
  room(1);
  setUp(0);
  shoot(true);
  // Held on its own, so that the same record can be asked again after the completion.
  const auto shot = replays.mData.mCurRoundData->mCurShotRecord;
  EXPECT_TRUE(shot->IsHoleIn());
  EXPECT_FALSE(shot->CanPlay());
  complete(1);
  EXPECT_TRUE(shot->CanPlay());
}

TEST_F(ReplayTest, RecordsNoFriendsAndNoPractice) {
  for (const ZRGameMode mode : {ZRGameMode::FRIEND_ONE_VS_ONE, ZRGameMode::PRACTICE}) {
    // Leaves a recordable match unfinished first. The friendly or practice game that follows must
    // neither be recorded nor make something playable out of that remainder.
    room(1, "given up");
    playHole(1, mode);
    end(true);
    EXPECT_FALSE(replays.CanReplay());
  }
}

TEST_F(ReplayTest, TheServiceDecidesWhatALostLineDoesToTheRecords) {
  playHole(1);
  end(true);
  // Without the option the records survive a new connection. This has to be checked first, since
  // the second call removes them.
  replays.WhenReconnected();
  EXPECT_TRUE(replays.CanReplay());
  PinewickOption::GolfServiceOptionManager::Initialize({{replays.REMOVE_DATA_ON_RECONNECT, "1"}});
  replays.WhenReconnected();
  EXPECT_FALSE(replays.CanReplay());
}

TEST_F(ReplayTest, NearThePinIsTheFourthRound) {
  // The room says round 2, but with NEAR_PIN the record is filed under round 4, apart from the
  // ordinary rounds.
  room(2, "a", ZRGameMode::ONE_VS_ONE, ZRCreateMode::NEAR_PIN);
  end(true);
  EXPECT_TRUE(replays.GetRound(4));
  EXPECT_TRUE(replays.IsNearPinMode());
}

TEST_F(ReplayTest, ASecondSetupOfAShotIsLeftOut) {
  room(1);
  setUp(0);
  shoot();
  setUp(1);
  complete(2);
  // Shot 1 already has its record, so setting it up again opens no new one, and there is no
  // current shot.
  setUp(0);
  EXPECT_FALSE(replays.mData.mCurRoundData->mCurShotRecord);
}

TEST_F(ReplayTest, ComesBackFromItsFile) {
  playHole(1);
  end(true);
  replays.Save();
  const auto folder = lobby.host.Folders.Persistent / "REPLAY";
  // Takes the first entry of the folder, so Save must have left a file there. The order of entries
  // is unspecified, so it should be the only one.
  const auto file = std::filesystem::directory_iterator(folder)->path();
  std::filesystem::rename(file, folder / "REPLAY");
  // Empties the memory but leaves the file, so what is found after Load can only come from the
  // file.
  replays.ClearAllReplay();
  replays.Load();
  ASSERT_TRUE(replays.SelectShot(1, 2));
  EXPECT_TRUE(replays.SelectedShot->CanPlay());

  // A file with a count that is larger than the file, and files that aren't replays.
  for (const Bytes& bytes : {Bytes{255, 255, 255, 127, 1}, Bytes{1, 0, 0, 0, 0xC1}, Bytes{1}}) {
    WriteFile(folder / "REPLAY", bytes);
    replays.Load();
    // A load that fails leaves the records in memory alone: round 1 is still there from the good
    // load above.
    EXPECT_TRUE(replays.GetRound(1));
  }
}
