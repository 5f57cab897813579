/*
 * Checks how the match queues the packets of the battle server, in which order it handles them,
 * and what becomes of those that are faulty or out of place. Most tests set a room, put packets in
 * with RecievePacket and let ProcessPacket work through the queue, while a listener notes what
 * comes out. Some skip the queue and hand a packet straight to its handler, and the last one sends
 * it in through the battle client instead.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/BattleClient.hpp"
#include "battle/PacketProxy.hpp"
#include "engine/ui/ScreenText.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/HolePackets.hpp"
#include "protocol/battle/LoginPackets.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/RoomPackets.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "shot/SimulatorManager.hpp"
#include "support/Lobby.hpp"
#include "support/MatchPlayers.hpp"
#include "ui/PopupManager.hpp"

using namespace PinewickRTNetClass;
using PinewickCommon::ZRGameMode;

namespace {

struct MatchPacketsTest : testing::Test {
  Lobby lobby;
  MatchManager& match = TheMatch();

  // Sets the room info directly, so no players come with it. A test that needs one calls
  // EnterPlayer afterwards.
  void play(ZRGameMode mode) {
    match.roomInfo = Ptr<RsGameRoomInfo>::Make();
    match.roomInfo->byGameMode = mode;
  }
  template <class T>
  static Ptr<T> packetOf(std::int64_t player, std::uint32_t sequence) {
    // Packets of the same player are numbered upwards, as 1 and 2 for player 5 below.
    const auto packet = Ptr<T>::Make();
    packet->UID = player;
    packet->mRcvSequence = sequence;
    return packet;
  }
};

}  // namespace

// On a slow device the last shot still waits when the end of the match comes. Only among four it makes way.
TEST_F(MatchPacketsTest, TheEndOfTheGameWaitsForTheLastShot) {
  for (const ZRGameMode mode : {ZRGameMode::ONE_VS_ONE, ZRGameMode::FOUR_BATTLE, ZRGameMode::FREE_FOR_ALL_BATTLE,
                                ZRGameMode::CLASSIC_ONE_HOLE_PLAY}) {
    play(mode);
    std::vector<GOLF_DATA_ID> order;
    // Declared after the list, so the listener is gone before the list is, and the next mode
    // starts with a fresh pair.
    const Subscription listening =
        match.WhenRecivecPacket.Subscribe([&](const auto& packet) { order.push_back(packet->mID); });
    match.RecievePacket(packetOf<NtTakeShotComplete>(5, 1));
    match.RecievePacket(Ptr<NtEndGame>::Make());
    match.RecievePacket(Ptr<RsUserBetting>::Make());  // from a player who has seen the end earlier
    match.RecievePacket(Ptr<RsRoomChat>::Make());
    match.ProcessPacket();
    // The chat overtakes the waiting shot in every mode, but the bet never comes before the shot
    // or the end. With four players the end moves to the front: end, chat, shot, bet. Otherwise it
    // keeps its place behind the shot: chat, shot, end, bet.
    const auto expected = mode == ZRGameMode::FOUR_BATTLE
                              ? std::vector{NtEndGame::Id, RsRoomChat::Id, NtTakeShotComplete::Id, RsUserBetting::Id}
                              : std::vector{RsRoomChat::Id, NtTakeShotComplete::Id, NtEndGame::Id, RsUserBetting::Id};
    EXPECT_EQ(order, expected) << EnumName(mode);
  }
}

TEST_F(MatchPacketsTest, AnErrorInAPacketEndsTheMatchAndNotTheProgram) {
  // The popups have to exist before the fault, because the message is shown through them.
  PopupManager& popups = lobby.stage.Make<PopupManager>();
  play(ZRGameMode::ONE_VS_ONE);
  EnterPlayer(5);
  const Subscription fault =
      match.WhenReceivedTakeShotComplete.Subscribe([](const auto&) { throw std::runtime_error("a fault"); });
  match.RecievePacket(packetOf<NtTakeShotComplete>(5, 1));
  match.RecievePacket(packetOf<NtPlayComplete>(5, 2));
  // The exception from the listener must not leave this call. The match gives up instead: the
  // second packet doesn't stay in the queue, and player 5 is no longer counted.
  match.ProcessPacket();
  EXPECT_TRUE(match.IsPacketEmpty());
  EXPECT_EQ(match.PlayingUserNum(), 0);
  // The message is looked for two frames later, not straight after the call.
  lobby.stage.Frames(2);
  EXPECT_THAT(ScreenText(popups.Object()), testing::HasSubstr("Something went wrong. The game will restart."));
}

TEST_F(MatchPacketsTest, WhatASharerSendsUnderAFalseIdIsDropped) {
  play(ZRGameMode::ONE_VS_ONE);
  const auto liar = packetOf<NtPlayComplete>(5, 1);
  // The id now names the room info while the object is an NtPlayComplete. A handler that went by
  // the id alone would treat it as a room.
  liar->mID = RsGameRoomInfo::Id;
  int heard = 0;
  const Subscription listening = match.WhenRecivecPacket.Subscribe([&](const auto&) { ++heard; });
  match.RecievePacket(liar);
  match.ProcessPacket();
  // Listeners still get the packet. What matters is that the room of the match isn't replaced by
  // an empty pointer.
  EXPECT_EQ(heard, 1);
  EXPECT_TRUE(match.roomInfo);
}

TEST_F(MatchPacketsTest, NobodyEntersWithoutSayingWho) {
  play(ZRGameMode::ONE_VS_ONE);
  EnterPlayer(5);
  // The packet is sent as it is made, with no player filled in. The count of 1 is player 5, who
  // entered before.
  match.RecievePacket(Ptr<NtEnterRoomPlayer>::Make());
  match.ProcessPacket();
  EXPECT_EQ(match.PlayingUserNum(), 1) << "the match goes on";
}

TEST_F(MatchPacketsTest, ASpinOfAnotherClassChangesNothing) {
  const Ptr<Player> player = EnterPlayer(5);
  const auto liar = packetOf<CameraSync>(5, 1);
  // Goes straight to the camera sync of the player, without the queue. The id says SpinControl and
  // the class is CameraSync, so the mismatch has to be noticed there, without an exception.
  liar->mID = SpinControl::Id;
  EXPECT_NO_THROW(player->mCurrentCameraSync.ProcessPacekt(liar));
}

TEST_F(MatchPacketsTest, KeepsOnlyTheLastSignThatTheConnectionIsMadeAnew) {
  play(ZRGameMode::ONE_VS_ONE);
  for (int i = 0; i < 2; ++i) match.RecievePacket(Ptr<NtReconnectTryBattleServer>::Make());
  match.RecievePacket(Ptr<NtAllLoadDone>::Make());
  // Two signs of a new connection are waiting when the queue is cleared. Losing both would give 0
  // tries below, and keeping both would give 2.
  match.ClearPrefGamePacketQueue();
  int tries = 0;
  const Subscription listening = match.WhenApplicationPause.Subscribe([&] { ++tries; });
  match.ProcessPacket();
  EXPECT_EQ(tries, 1);
}

TEST_F(MatchPacketsTest, ABrokenLineTakesNoStrokeFromWhoPractises) {
  play(ZRGameMode::PRACTICE);
  const Ptr<Player> player = EnterPlayer(5);
  // A list made for shot 3 holds two played shots, and the one in hand makes the count 3. A stroke
  // added for the lost line would make it 4.
  player->MakeShotList(3, Ptr<SwingInfo>::Make());
  match.ProcessPacketSystem(Ptr<NtDisconnectFromBattleServer>::Make());
  EXPECT_EQ(player->ShotCount(), 3);
}

// Otherwise the matching screen waits for ever for the word that the player may go.
TEST_F(MatchPacketsTest, HearsTheServerAlsoAfterItHasRefusedARoom) {
  lobby.stage.Add<golf::PacketProxy>();
  match.Initialize();
  lobby.stage.Frames(2);
  int farewells = 0;
  // Adds 1 for a RsCancelMatch and 0 for other packets, so the refusal itself isn't counted.
  const Subscription listening =
      match.WhenRecivecPacket.Subscribe([&](const auto& packet) { farewells += packet->mID == RsCancelMatch::Id; });
  const auto refusal = Ptr<RsJoinGameRoom>::Make();
  refusal->retCode = ClientErrorMessage::GAME_ROOM_NOT_EXIST_ROOM;
  // Enters through the event of the client, so the way from there to the match is tested too. If
  // the refusal cut that way, the RsCancelMatch after it would go unheard.
  BattleClient::Instance().Processed.Raise(refusal);
  lobby.stage.Frames(2);
  BattleClient::Instance().Processed.Raise(Ptr<RsCancelMatch>::Make());
  lobby.stage.Frames(2);
  EXPECT_EQ(farewells, 1);
}
