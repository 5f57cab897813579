/*
 * Tests the screen that is shown while players are looked for: its texts, its timer, the places
 * for players and the fee. The fixture prepares a lobby with a tour and 1000 gold. A test calls
 * search to open the screen for a mode and then make, which plays the server's part: it fills in
 * the room, lets players enter and raises the join event. What the screen shows is read back as
 * text once the stage has run on.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/ui/Canvas.hpp"
#include "engine/ui/RectTransform.hpp"
#include "engine/ui/ScreenText.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "hud/UiCourseInfo.hpp"
#include "hud/UiSlotMachine.hpp"
#include "match/MatchManager.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "screens/matching/UIMatchingBase.hpp"
#include "screens/matching/UiMatchingBoards.hpp"
#include "support/Lobby.hpp"
#include "tables/TableManager.hpp"

using PinewickCommon::ZRGameMode;
using testing::HasSubstr;
using testing::Not;

namespace {

struct MatchingScreenTest : testing::Test {
  Lobby lobby;
  // This is the manager that the game code asks for, too, so what a test sets here reaches the
  // screen.
  MatchManager& match = TheMatch();
  Ref<UIMatchingBase> screen;

  MatchingScreenTest() {
    TheTables().LoadTables();
    lobby.host.Folders.Content = "content";
    lobby.host.Assets = Assets(lobby.host.Folders);
    match.tourIdx = TheUser().modeInfo.selectedTourNo = 1;
    TheUser().Gold = 1000;
  }
  void search(ZRGameMode mode) {
    lobby.network.gameMode = mode;
    // The screen is made by the first search and kept, so a second search in the same test meets
    // whatever the first one has left on it.
    if (!screen) screen = Copy(*Templates::Find("Matching")).Get<UIMatchingBase>();
    screen->ActiveCanvas(true);
    lobby.stage.Frames(2);
  }
  void enter(std::int64_t uid, const char* name) {
    PinewickRTNetClass::ZRPlayerInfo player;
    player.UserUID = uid;
    player.UserDetail.Emplace().Nickname = name;
    player.winningStreak = 7;
    match.OnReceivedEnterPlayer(player);
  }
  // Says that the match is made.
  void make(ZRGameMode mode) {
    match.roomInfo = Ptr<PinewickRTNetClass::RsGameRoomInfo>::Make();
    match.roomInfo->byGameMode = mode;
    enter(77, "Me");
    enter(5, "Ben");
    // The number of places is read from the screen, so search must have opened it for this mode
    // before.
    if (places() > 2) enter(6, "Cid");
    match.joinSceneRoutine.Raise();
    lobby.stage.Seconds(3);
  }
  std::string text() const { return ScreenText(screen->Object()); }
  int places() const { return int(screen->Object().All<UiSlotMachineController>().size()); }
};

}  // namespace

TEST_F(MatchingScreenTest, TellsHowLongTheSearchTakes) {
  // Times are shown as minutes and seconds: 75 seconds are 01:15, and the 65 seconds that pass
  // below are 01:05.
  match.MatchingExpectTimeSecond = 75;
  search(ZRGameMode::ONE_VS_ONE);
  EXPECT_THAT(text(), AllOf(HasSubstr("Looking for players"), HasSubstr("usually 01:15"), HasSubstr("(00:00)")));
  lobby.stage.Seconds(65);
  EXPECT_EQ(screen->timerText->Text(), "(01:05)");
  match.ChangeMatchingUiMessage("Nearly there", " (3)");
  EXPECT_THAT(text(), HasSubstr("Nearly there (3)"));
  match.onReceiveJoinRoom.Raise();
  EXPECT_FALSE(screen->cancelButton->IsActive());
}

TEST_F(MatchingScreenTest, StopsOnTheOpponentAndTakesTheFee) {
  search(ZRGameMode::ONE_VS_ONE);
  EXPECT_THAT(text(), Not(HasSubstr("Ben")));
  make(ZRGameMode::ONE_VS_ONE);
  // Both players pay 100, so 200 can be won, and 1000 - 100 = 900 gold are left.
  EXPECT_THAT(text(), AllOf(HasSubstr("Ben"), HasSubstr("<sprite name=coin> 200"), HasSubstr("VS")));
  EXPECT_EQ(TheUser().Gold, 900);
}

TEST_F(MatchingScreenTest, WhoComesBackHasPaidAlready) {
  search(ZRGameMode::ONE_VS_ONE);
  // This has to be set before the match is made, or the fee of 100 would be taken as in the test
  // above.
  match.processReconnect = true;
  make(ZRGameMode::ONE_VS_ONE);
  EXPECT_EQ(TheUser().Gold, 1000);
}

TEST_F(MatchingScreenTest, HasAPlaceForEverybody) {
  // Among friends the number of places comes from this setting, hence the 3 below.
  TheUser().modeInfo.friendBattleUserNum = 3;
  const std::pair<ZRGameMode, int> cases[] = {{ZRGameMode::ONE_VS_ONE, 2},
                                              {ZRGameMode::FOUR_BATTLE, 4},
                                              {ZRGameMode::FREE_FOR_ALL_BATTLE, 8},
                                              {ZRGameMode::FRIEND_FREE_FOR_ALL_BATTLE, 3},
                                              {ZRGameMode::PRACTICE, 2},
                                              {ZRGameMode::NEARPIN_CHALLENGE, 1}};
  // One screen goes through all these modes, so it has to remove places as well as add them: after
  // eight come three, two and one.
  for (const auto& [mode, players] : cases) {
    search(mode);
    EXPECT_EQ(places(), players) << EnumName(mode);
  }
}

TEST_F(MatchingScreenTest, ShowsTheTourBesideThePrizeAfterASearchWithoutOne) {
  search(ZRGameMode::FOUR_BATTLE);
  search(ZRGameMode::ONE_VS_ONE);
  const UiCourseInfo& info = *screen->uiCourseInfo;
  // Corner 2 gives the right edge of the tour and corner 0 the left edge of the ribbon; the first
  // must lie left of the second.
  const float tourEnds = RectTransform::Of(*info.tourTheme).Corners()[2].x;
  EXPECT_LT(tourEnds, RectTransform::Of(*info.ribbon).Corners()[0].x);
}

TEST_F(MatchingScreenTest, ForgetsARivalWhoWasFoundInVain) {
  search(ZRGameMode::ONE_VS_ONE);
  make(ZRGameMode::ONE_VS_ONE);
  search(ZRGameMode::ONE_VS_ONE);
  // The 7 is the winning streak that enter gives to each player. The quotes keep a 7 within a
  // longer text or number from being taken for it.
  EXPECT_THAT(text(), AllOf(Not(HasSubstr("Ben")), Not(HasSubstr("VS")), Not(HasSubstr("\"7\""))));
  make(ZRGameMode::ONE_VS_ONE);
  EXPECT_THAT(text(), AllOf(HasSubstr("Ben"), HasSubstr("VS"), HasSubstr("\"7\"")));
}

TEST_F(MatchingScreenTest, TheFirstOfAllWinsEverybodysFee) {
  search(ZRGameMode::FREE_FOR_ALL_BATTLE);
  make(ZRGameMode::FREE_FOR_ALL_BATTLE);
  // The prize counts the eight places of the mode, 8 * 100 = 800, though just three players have
  // entered.
  EXPECT_THAT(text(), AllOf(HasSubstr("<sprite name=coin> 800"), HasSubstr("Ben"), HasSubstr("Cid")));
}

TEST_F(MatchingScreenTest, NearThePinOnlyTheServerIsWaitedFor) {
  search(ZRGameMode::NEARPIN_CHALLENGE);
  EXPECT_THAT(text(), AllOf(Not(HasSubstr("Looking")), Not(HasSubstr("(00:0")), HasSubstr("\"Connecting\"")));
  lobby.stage.Seconds(5);
  // One dot is added per second up to five; the sixth second begins again with one dot, not with
  // none.
  EXPECT_THAT(text(), HasSubstr("\"Connecting.....\""));
  lobby.stage.Seconds(1);
  EXPECT_THAT(text(), HasSubstr("\"Connecting.\""));
}

TEST(SlotMachine, ShowsMostlyComputers) {
  // The limits are those of a fresh controller. 0.029 still gives a league face and 0.03 already a
  // guest, so the limit itself belongs to the face above it.
  const Curve rate = UiSlotMachineController().profilePictureRandomRate;
  using Face = UiSlotMachineController::Face;
  EXPECT_EQ(UiSlotMachineController::FaceFor(0.029f, rate), Face::League);
  EXPECT_EQ(UiSlotMachineController::FaceFor(0.03f, rate), Face::Guest);
  EXPECT_EQ(UiSlotMachineController::FaceFor(0.1f, rate), Face::Computer);
}
