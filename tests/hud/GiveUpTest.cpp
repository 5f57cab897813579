/*
 * Gives up a match through the option popup and follows what comes of it: the packet that leaves
 * the room, the mask shown during the wait and the picture of the scene change. The server stays
 * silent here, so the wait can end only by running out or by closing the popup.
 */
#include <gtest/gtest.h>

#include "battle/PacketProxy.hpp"
#include "hud/UiIngameOptionPopUp.hpp"
#include "match/MatchManager.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/RoomPackets.hpp"
#include "support/CurrentScene.hpp"
#include "support/Lobby.hpp"
#include "ui/ServerConnectingMask.hpp"
#include "ui/UiSceneChangeMask.hpp"

using namespace PinewickRTNetClass;

namespace {

struct GiveUpTest : testing::Test {
  Lobby lobby;
  CurrentScene scene;
  golf::PacketProxy& hub = lobby.stage.Add<golf::PacketProxy>();
  UiIngameOptionPopUp& popup = lobby.stage.Make<UiIngameOptionPopUp>();
  int sent = 0, masks = 0;
  Subscription filter = hub.RegisterSendFilter([this](const auto& packet) {
    sent += packet->mID == RqLeaveGameRoom::Id;
    return false;
  });
  // Rises with each packet sent and falls with each wait given up, so 0 means that no mask is
  // left.
  Subscription on = lobby.network.WhenPacketSend.Subscribe([this](auto) { ++masks; });
  Subscription off = lobby.network.WhenRetryFailed.Subscribe([this](auto) { --masks; });

  GiveUpTest() {
    scene = SCENE_TYPE::GAME;
    TheMatch().roomInfo = Ptr<RsGameRoomInfo>::Make();
    TheMatch().roomInfo->byGameMode = PinewickCommon::ZRGameMode::ONE_VS_ONE;
  }
  void giveUp() {
    popup.ShowOptionPopup();
    popup.giveUpPopup->giveUpButton->Tap();
  }
};

}  // namespace

TEST_F(GiveUpTest, APlayerWhomNobodyAnswersPlaysOn) {
  bool isDone = false;
  popup.YesButtonCallBack([&] { isDone = true; });
  giveUp();
  // Giving up again while the first try waits must send nothing more.
  giveUp();
  lobby.stage.Seconds(5);
  EXPECT_EQ(sent, 1);
  EXPECT_EQ(masks, 1);
  EXPECT_FALSE(isDone);
  // After 21 seconds in all the wait has run out, and the callback runs although no answer came.
  lobby.stage.Seconds(16);
  EXPECT_EQ(masks, 0);
  EXPECT_TRUE(isDone);
}

TEST_F(GiveUpTest, AfterTheGameThereIsNothingToGiveUp) {
  const SceneObject& picture = lobby.stage.Make<UISceneChangeEffectMaker>().prefSceneImage->Object();
  giveUp();
  lobby.stage.Frames(2);
  EXPECT_TRUE(picture.IsActive());
  // Closing has to end the wait at once, without the time running out, and bar the popup from
  // opening again.
  popup.CloseAndSetCantOpen();
  EXPECT_EQ(masks, 0);
  EXPECT_FALSE(picture.IsActive()) << "it would cover the results";
  popup.ShowOptionPopup();
  EXPECT_FALSE(popup.IsOpen());
}
