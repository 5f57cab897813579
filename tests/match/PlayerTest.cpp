/*
 * Checks what a single player keeps about himself: his shots and ball position, his waiting
 * packets, his clubs and bags, and the camera packets kept for late watchers. Most tests build a
 * Player from a record with clubs, feed it packets or shot lists directly and read the result
 * back. The match comes in just where a test sets its reconnect flag. How shots are counted
 * underlies several tests: the list holds the played shots, and the one in hand is added until the
 * last of them is in the hole.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "match/MatchManager.hpp"
#include "peers/SampleBag.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "sim/SwingInfoEx.hpp"
#include "sim/Terrain.hpp"
#include "support/Lobby.hpp"
#include "support/MatchPlayers.hpp"
#include "tables/lookups/ClubStatusDatas.hpp"

using namespace PinewickRTNetClass;

namespace {

struct PlayerTest : testing::Test {
  Lobby lobby;

  static ZRPlayerInfo withClubs() {
    ZRPlayerInfo record;
    record.UserUID = 5;
    GiveClubs(record, 1, 1);
    return record;
  }
  template <class T>
  static Ptr<T> of(Player& player) {
    const auto packet = Ptr<T>::Make();
    packet->UID = player.UserUID;
    return packet;
  }
};

}  // namespace

TEST_F(PlayerTest, CountsTheShotInHandUntilTheBallIsIn) {
  Player player(withClubs());
  // Being at shot 2 means one entry in the list, and the shot in hand makes the count 2.
  player.MakeShotList(2, nullptr);
  EXPECT_EQ(player.ShotCount(), 2);
  // The list doesn't grow to fit the new number: it still has its one entry. Once that entry is in
  // the hole no further shot is in hand, and the count drops from 2 to 1.
  player.RefreshShotInfo(3);  // the player is at another shot
  EXPECT_EQ(player.ShotList().Items().size(), 1u);
  player.ShotList().Items().back()->holeIn = true;
  EXPECT_EQ(player.ShotCount(), 1);
}

TEST_F(PlayerTest, ALostTurnLeavesTheBallWhereItLies) {
  Player player(withClubs());
  const auto missed = of<NtTakeShotComplete>(player);
  missed->Data = Ptr<SwingInfo>::Make();
  missed->Data->shotType = SHOT_TYPE::TIME_OVER;
  // A place far from the ball, which shows whether the result of a missed shot is used.
  missed->Data->resultPos = {500, 0, 500};
  // Taken before the packet is handled, since CurPos may change with it.
  const Vector3 ball = player.CurPos();
  player.ProcessPacket(missed);
  // The missed turn costs a stroke: one entry in the list and the next shot in hand.
  EXPECT_EQ(player.ShotCount(), 2);
  EXPECT_EQ(player.TimeOverCount(), 1);
  EXPECT_EQ(player.CurPos(), ball);
  // The terrain comes from where the ball lies, not from the shot that never took place.
  EXPECT_EQ(player.GetLastTerrainType(), TheTerrain().GetTerrainType(ball));
}

TEST_F(PlayerTest, PacketsStayInOrderWhenTheMatchIsRestored) {
  Player player(withClubs());
  const auto aim = of<CameraStateAimDragUpdate>(player);
  const auto shot = of<NtTakeShotComplete>(player);
  // The first packet is pushed while the match is being restored, the second after that. What was
  // restored has to come out first, or the shot would be played before its aim.
  TheMatch().processReconnect = true;
  player.PushBackPacket(aim);
  TheMatch().processReconnect = false;
  player.PushBackPacket(shot);
  // The empty packet at the end stands for an empty queue: peeking yields nothing, and popping is
  // tried there as well.
  for (const Player::Packet& next : {Player::Packet(aim), Player::Packet(shot), Player::Packet()}) {
    EXPECT_EQ(player.PeekFrontPacket(), next);
    player.PopFrontPacket();
  }
}

TEST_F(PlayerTest, ComesOntoTheGreenOnce) {
  Player player(withClubs());
  // The answer hangs on the last shot alone: it must end on the green and must not start there.
  const auto shoot = [&](TERRAIN_TYPE from, TERRAIN_TYPE to) {
    const auto shot = of<NtTakeShotComplete>(player);
    shot->Data = Ptr<SwingInfo>::Make();
    shot->Data->startTerrain = from;
    shot->Data->resultTerrain = to;
    player.ProcessPacket(shot);
  };
  shoot(TERRAIN_TYPE::TEE, TERRAIN_TYPE::FAIRWAY);
  // The flight packet carries no terrain, so it has to leave the answer as it is, here no and
  // further down yes.
  player.ProcessPacket(of<NtBallFlightSync>(player));
  EXPECT_FALSE(player.HasComeOntoGreen());
  shoot(TERRAIN_TYPE::FAIRWAY, TERRAIN_TYPE::GREEN);
  EXPECT_TRUE(player.HasComeOntoGreen()) << "before the server has told";
  player.ProcessPacket(of<NtBallFlightSync>(player));
  EXPECT_TRUE(player.HasComeOntoGreen());
  shoot(TERRAIN_TYPE::GREEN, TERRAIN_TYPE::GREEN);
  EXPECT_FALSE(player.HasComeOntoGreen()) << "a putt";
}

TEST_F(PlayerTest, AShotThatWentOutIsPlayedAgainFromItsPlace) {
  Player player(withClubs());
  const auto last = Ptr<SwingInfo>::Make();
  last->srcPos = {1, 2, 3};
  last->resultPos = {90, 0, 90};
  last->shotType = SHOT_TYPE::OB;
  // Shot 3 in hand means two played shots, and the second of them is this one. As it went out, the
  // ball goes back to its srcPos, and the resultPos of {90, 0, 90} is passed over.
  player.MakeShotList(3, last);
  EXPECT_EQ(player.ShotList().Items().size(), 2u);
  EXPECT_EQ(player.CurPos(), (Vector3{1, 2, 3}));
}

TEST_F(PlayerTest, ANewRecordWithoutBagsLeavesTheClubs) {
  Player player(withClubs());
  ASSERT_TRUE(player.TryGetClubStatus(CLUB_TYPE::TYPE_1W));
  // This record has the same UserUID but no bags. Copying it must not be taken as an order to
  // empty them, or the player would have no club to hit with.
  ZRPlayerInfo bare;
  bare.UserUID = 5;
  player.Copy(bare);
  EXPECT_TRUE(player.TryGetClubStatus(CLUB_TYPE::TYPE_1W));
}

TEST_F(PlayerTest, ABallThatHeDoesNotOwnIsTheOneThatEverybodyHas) {
  ZRPlayerInfo record = withClubs();
  record.SelectedBallIdx = 9999;
  // Ball 9999 isn't among his things, so the constructor puts 1001 in its place. For a record with
  // AIFlag the choice stands without that check.
  EXPECT_EQ(Player(record).SelectedBallIdx, 1001);
  record.AIFlag = true;
  EXPECT_EQ(Player(record).SelectedBallIdx, 9999);
}

TEST_F(PlayerTest, FittingsCountUpToAMost) {
  ZRPlayerInfo record = withClubs();
  Player player(record);
  // A reference into the player, so the values set here are those that GetClubTotalAbility starts
  // from.
  auto& club = ClubOf(player, CLUB_TYPE::TYPE_1W);
  club.Power = 200;
  club.BallGuidE = 4;
  club.Accuracy = 90;
  // Adds a fitting to the list for this club. Map and list are created on first use, and later
  // calls append, so the three fittings end up side by side.
  const auto fit = [&](std::int16_t type, float value) {
    PinewickCommon::ClubFittingOption option;
    option.ClubIdx = club.ClubIdX;
    option.OptionType = type;
    option.EffectValue = value;
    auto& clubs = player.invenModel.clubFittingOptions ? *player.invenModel.clubFittingOptions
                                                       : player.invenModel.clubFittingOptions.Emplace();
    auto& options = clubs[club.ClubIdX];
    (options ? *options : options.Emplace()).push_back(option);
  };
  // Types 1, 2 and 4 add to power, accuracy and ball guide. Power becomes 200 + 10 = 210. Accuracy
  // would be 90 + 30 = 120 but stops at 100, and ball guide would be 4 + 3 = 7 but stops at 5.
  fit(1, 10);
  fit(2, 30);
  fit(4, 3);
  EXPECT_FLOAT_EQ(player.GetClubTotalAbility(CLUB_TYPE::TYPE_1W, CLUB_ABIL_TYPE::POWER), 210);
  EXPECT_FLOAT_EQ(player.GetClubTotalAbility(CLUB_TYPE::TYPE_1W, CLUB_ABIL_TYPE::ACCURACY), 100);
  EXPECT_FLOAT_EQ(player.GetClubTotalAbility(CLUB_TYPE::TYPE_1W, CLUB_ABIL_TYPE::BALL_GUIDE), 5);
}

TEST_F(PlayerTest, BagsAreFilledFromWhatMakesSense) {
  ZRPlayerInfo record = withClubs();
  const auto bag = [](std::int16_t number, std::int64_t item, std::int16_t type) {
    return ZRBagItemInfo{number, item, type};
  };
  // Each of the three entries has one value that can't be used, while its other two are ordinary.
  // None of them may make the constructor fail or spoil the clubs given before.
  record.BagItem->push_back(bag(7, 101, 0));   // there is no bag 7
  record.BagItem->push_back(bag(2, 4711, 0));  // there is no item 4711
  record.BagItem->push_back(bag(2, 101, 99));  // there is no type 99 of clubs
  const Player player(record);
  EXPECT_EQ(player.equipModel.Equips[0].Find(CLUB_TYPE::TYPE_1W) != nullptr, true);
  EXPECT_EQ(*player.equipModel.Equips[1].Find(CLUB_TYPE::TYPE_1W), 101);  // the club that everybody has
  // Find gives a pointer to the slot. Here the slot exists and holds 0, which means no club, and
  // that differs from a missing slot, where the pointer would be null.
  EXPECT_EQ(*player.equipModel.Equips[2].Find(CLUB_TYPE::TYPE_1W), 0);
}

TEST_F(PlayerTest, KeepsForLateWatchersWhatStillCounts) {
  Player player(withClubs());
  // A reference, so the counts below follow each packet that is handled.
  const CurrentCameraSync& kept = player.mCurrentCameraSync;
  player.ProcessPacket(of<CameraStateImpactEnter>(player));
  player.ProcessPacket(of<CameraStateImpactBeginDrag>(player));
  for (int i = 0; i < 3; ++i) player.ProcessPacket(of<CameraStateImpactDrag>(player));
  // One beginning and three drags came in, but only 2 packets are kept. Their number doesn't grow
  // with the length of the drag.
  EXPECT_EQ(kept.mPacketDrag.Count(), 2);
  for (int i = 0; i < 2; ++i) player.ProcessPacket(of<NtTakeShotComplete>(player));
  player.ProcessPacket(of<NtBallFlightSync>(player));
  // The second shot packet takes the place of the first, and the flight packet after it doesn't
  // remove it.
  EXPECT_EQ(kept.mTakeShotComplete.Count(), 1);
  // A new aim makes the drag and the shot before it obsolete. A late watcher needs just the packet
  // that tells of the aim, until the next setup clears that too.
  player.ProcessPacket(of<CameraStateAimEnter>(player));
  EXPECT_EQ(kept.mPacketDrag.Count() + kept.mTakeShotComplete.Count(), 0);
  EXPECT_EQ(kept.mPacketCamera.Count(), 1);
  player.ProcessPacket(of<NtSetupShot>(player));
  EXPECT_EQ(kept.mPacketCamera.Count(), 0);
}
