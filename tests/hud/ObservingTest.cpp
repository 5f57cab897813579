/*
 * Tries what is seen and heard while others are watched: the countdown, the colours of the
 * players, the sound of their shots and the row of faces. Players enter through the shared
 * MatchManager and packets are raised on its events, so the parts on the stage react as they would
 * in a match. The mode is written to roomInfo before the parts that are tried are made.
 */
#include <gtest/gtest.h>

#include "engine/assets/Assets.hpp"
#include "hud/ObservingPlayerInfoUIController.hpp"
#include "hud/SpectatingViews.hpp"
#include "hud/UiObservingInfo.hpp"
#include "hud/UiObservingScrollView.hpp"
#include "match/MatchManager.hpp"
#include "protocol/battle/PlayerInfo.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "support/Lobby.hpp"
#include "ui/SoundManager.hpp"
#include "view3d/OnTheTee.hpp"

// The values fit whole seconds left plus one, with 1 as the least: 20 - 19.5 leaves 0.5 and reads
// 1, a full 20 reads 21, and 5 seconds too late still reads 1.
TEST(ObservingTest, TheLastSecondOfARoundIsOne) {
  EXPECT_EQ(UiObservingInfoTimerView::SecondsLeft(20, 0), 21);
  EXPECT_EQ(UiObservingInfoTimerView::SecondsLeft(20, 19.5f), 1);
  EXPECT_EQ(UiObservingInfoTimerView::SecondsLeft(20, 25), 1);
}

TEST(ObservingTest, EverybodyHasAColourOfHisOwn) {
  Lobby lobby;
  MatchManager& match = TheMatch();
  constexpr std::int64_t seats[] = {5, 77, 6, 7};  // this device's player has the second seat
  for (int seat = 0; seat < 4; ++seat) {
    PinewickRTNetClass::ZRPlayerInfo player;
    player.UserUID = seats[seat];
    player.slotId = std::uint8_t(seat);
    match.OnReceivedEnterPlayer(player);
  }
  const ObservingPlayerInfoUIController tags;
  const auto colour = [&](std::int64_t player) { return tags.ColorOf(*match.GetPlayerByUID(player)); };
  // The others take the colours in seat order with the own player left out, so 6 in seat 2 gets
  // colour 1. The own player, 77, takes the last one; by his seat he would have had colour 1.
  EXPECT_EQ(colour(5), tags.lineColors[0]);
  EXPECT_EQ(colour(6), tags.lineColors[1]);
  EXPECT_EQ(colour(7), tags.lineColors[2]);
  EXPECT_EQ(colour(77), tags.lineColors[3]);
}

// The server tells of it as of a shot.
TEST(ObservingTest, ATurnThatRunsOutSoundsLikeNoStroke) {
  using PinewickRTNetClass::SHOT_TYPE;
  OnTheTee tee;
  MatchManager& match = TheMatch();
  match.roomInfo = Ptr<PinewickRTNetClass::RsGameRoomInfo>::Make();
  match.roomInfo->byGameMode = PinewickCommon::ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME;
  Host<Assets>().AddResource("Sounds/SoundEffect/hit_driver.sound", Bytes("length 0.5"));
  const SoundManager& sounds = tee.stage.Make<SoundManager>();
  tee.stage.Make<ObservingUserShotSoundPlayer>();
  tee.stage.Frames();
  const auto soundsAfter = [&](SHOT_TYPE type) {
    const auto shot = Ptr<PinewickRTNetClass::NtTakeShotComplete>::Make();
    shot->UID = 2;
    shot->Data = Ptr<PinewickRTNetClass::SwingInfo>::Make();
    shot->Data->shotType = type;
    shot->Data->srcPos = tee.ball.BallPos();
    match.WhenReceivedTakeShotComplete.Raise(shot);
    return sounds.Object().All<SoundObject>().size();
  };
  // The count covers whatever sounds exist at that moment, so TIME_OVER has to go first: a sound
  // left by SHOT would spoil its 0.
  EXPECT_EQ(soundsAfter(SHOT_TYPE::TIME_OVER), 0u);
  EXPECT_EQ(soundsAfter(SHOT_TYPE::SHOT), 1u);
}

TEST(ObservingTest, TheFaceInTheMiddleIsThatOfTheWatchedPlayer) {
  OnTheTee tee;
  MatchManager& match = TheMatch();
  match.roomInfo = Ptr<PinewickRTNetClass::RsGameRoomInfo>::Make();
  match.roomInfo->byGameMode = PinewickCommon::ZRGameMode::FREE_FOR_ALL_BATTLE;
  for (const std::int64_t uid : {2, 3, 4}) {
    PinewickRTNetClass::ZRPlayerInfo player;
    player.UserUID = uid;
    player.slotId = std::uint8_t(uid - 1);
    match.OnReceivedEnterPlayer(player);
    match.GetPlayerByUID(uid)->mConnected = true;
    match.GetPlayerByUID(uid)->SetCameraState(PinewickRTNetClass::CAMERA_STATE::AIM);
  }
  UiObservingInfo& panel = tee.stage.Make<UiObservingInfo>();
  tee.stage.Frames();
  tee.view.SetWatchPlayer(2);
  panel.UpdateObservingUserInfo(2);
  panel.ShowObservingUi(true);
  const auto tap = [&](int face) {
    for (const Ref<UiObservingViewCell>& cell : panel.players->Cells()) {
      // Cells are looked up by DataIndex among the active ones, and the return ends the search, so
      // one call taps one button at most.
      if (cell->IsActive() && cell->DataIndex == face) return cell->button->Tap();
    }
  };
  const auto shown = [&] {
    tee.stage.Seconds(1);
    return std::pair(tee.view.CurrentWatchPlayerUID(), panel.players->scrollPositionController->Position());
  };
  // In this state player 3, who has face 1, cannot be chosen: the tap must leave both the watched
  // player and the row where they were.
  match.GetPlayerByUID(3)->SetCameraState(PinewickRTNetClass::CAMERA_STATE::COUNT);  // between two shots
  tap(1);
  EXPECT_EQ(shown(), std::pair(std::int64_t(2), 0.0f));
  match.GetPlayerByUID(3)->SetCameraState(PinewickRTNetClass::CAMERA_STATE::AIM);
  tap(1);
  EXPECT_EQ(shown(), std::pair(std::int64_t(3), 1.0f));
}
