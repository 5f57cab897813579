/*
 * Wakes developer panels, works their controls and checks the effect on the game. Tools that talk
 * to the game server run in a Lobby: a tap and a frame produce a request, the test reads it with
 * Sent, then replies with Answer or Refuse. The other tools need just a Stage with objects to act
 * on. A RecordingLog gathers log lines where these matter. Requests are answered in the order in
 * which the tools send them, so the steps within a test depend on each other.
 */
#include <gtest/gtest.h>

#include "devtools/CheatBoard.hpp"
#include "devtools/DrawUILine.hpp"
#include "devtools/LogView.hpp"
#include "devtools/ProfileUI.hpp"
#include "devtools/RuntimePerfLoggerMobile.hpp"
#include "devtools/TestGrants.hpp"
#include "devtools/UiGameModeSelectorForTest.hpp"
#include "downloads/TourPatchModel.hpp"
#include "engine/ui/RectTransform.hpp"
#include "engine/ui/ScreenText.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "protocol/game/BattleConnect.hpp"
#include "protocol/game/Chests.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "screens/social/ClanMainView.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "support/Lobby.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/ViewModelContainer.hpp"

using namespace PinewickGame;

// Every tool wakes on the board without an error, and the game can switch them off without knowing them.
TEST(CheatBoard, ShowsOnePanelUntilTheGameSwitchesItOff) {
  // Made before the lobby, so errors from the moment the tools wake are caught too.
  RecordingLog log;
  Lobby lobby;
  Norvik::ThreadSafeDispatcher::Initialize();
  UiMenu_Event& menu = lobby.stage.Make<UiMenu_Event>();
  CheatBoard& board = lobby.stage.Make<CheatBoard>();
  // Counts the active panels, which shows that opening one has closed the one before.
  const auto shown = [&] {
    return std::ranges::count_if(board.root->cheatObject, [](const auto& panel) { return panel->IsActive(); });
  };
  // Counting down ends with panel 0 open, the state on which the next checks rely.
  for (int i = int(board.panel->Options().size()) - 1; i >= 0; --i) {
    board.panel->SetValue(i);
    lobby.stage.Frames(2);
    EXPECT_TRUE(board.root->cheatObject[std::size_t(i)]->IsActive());
    EXPECT_EQ(shown(), 1);
  }
  for (const std::string& line : log.Lines) EXPECT_FALSE(line.starts_with("error")) << line;
  // Indexes outside the list, below and above, must leave the open panel as it is.
  board.root->SelectedCheatType(-1);
  board.root->SelectedCheatType(1000);
  EXPECT_EQ(shown(), 1);
  // The menu is not handed the board, yet leaving the menu has to hide its panel.
  menu.OnMenuDeselect();
  EXPECT_EQ(shown(), 0);
}

TEST(TestGrants, AskTheGameServerForGoods) {
  Lobby lobby;
  auto& balls = lobby.stage.Make<BallBuyForTest>();
  balls.countInput->SetText("12");
  // Text that is no whole number must not spoil the amount: the request below still carries 12.
  balls.countInput->SetText("12x");
  balls.okButton->Tap();
  lobby.stage.Frames();
  const BuyItem ball = *lobby.Sent<BuyItemReq>().Item;
  EXPECT_EQ(ball.Ball->front()->GolfBallIdx, 1002);  // the first ball on the list, as the list shows it
  EXPECT_EQ(ball.Ball->front()->Amount, 12);
  EXPECT_FALSE(ball.Club);
  // The bought item comes back in the answer's inventory and must end up in the user's own.
  lobby.Answer<BuyItemRes>([](auto& answer) { answer.Inventory.Emplace().emplace_back(PinewickCommon::UserItem()); });
  EXPECT_EQ(TheUser().Inventory->size(), 1);
  lobby.Answer<UserDataLoadRes>();  // the player's data were asked for anew

  auto& chests = lobby.stage.Make<ChestBuyForTest>();
  const std::string first = chests.boxDescriptionText->Text();
  // No chest has this index. The description changes to tell so, while the request goes on using
  // the first chest in the dropdown.
  chests.boxIndexInput->SetText("-1");
  EXPECT_NE(chests.boxDescriptionText->Text(), first);
  chests.okButton->Tap();
  lobby.stage.Frames();
  EXPECT_EQ(std::to_string(lobby.Sent<BuyItemReq>().Item->Chest), chests.boxIndexDropdown->Options().front());
  // A refusal is followed by a new request for the player's data, just as a success is. It is
  // answered here before the next tool sends its own.
  lobby.Refuse(Result::EmptyBuyItem);
  lobby.Answer<UserDataLoadRes>();

  auto& clubs = lobby.stage.Make<UiClubBuyForTest>();
  clubs.cards->SetText("3");
  clubs.selectClubType->SetValue(1);
  clubs.okButton->Tap();
  lobby.stage.Frames();
  const auto club = lobby.Sent<BuyItemReq>().Item->Club->front();
  EXPECT_EQ(club->ClubType, 1);
  EXPECT_GT(club->ClubIdx, 0);
  EXPECT_EQ(club->Amount, 3);
}

TEST(UiGameModeSelectorForTest, StartsTheChosenHole) {
  Lobby lobby;
  TheUser().Gold = 1'000'000;
  auto& selector = lobby.stage.Make<UiGameModeSelectorForTest>();
  // A reference, so the checks below see what the selector writes later.
  const auto& choice = TheUser().modeInfo;
  // The tool starts on its last mode. The test leaves that alone, and it is the mode found in the
  // request at the end.
  EXPECT_EQ(selector.gameModeSelectDropDown->Value(), int(selector.gameModeSelectDropDown->Options().size()) - 1);
  selector.holeSelectDropDown->SetValue(2);
  // The hole number is taken from the text of the option, not from its position in the list.
  EXPECT_EQ(std::to_string(choice.selectedHoleNo), selector.holeSelectDropDown->Options()[2]);
  selector.startButton->Tap();
  lobby.stage.Frames();
  EXPECT_TRUE(choice.isDevMode);
  EXPECT_EQ(lobby.Sent<BattleConnectReq>().GameMode, PinewickCommon::ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME);
}

TEST(UiGameModeSelectorForTest, StartsNoMatchWhenOtherCoursesHaveCome) {
  Lobby lobby;
  auto& selector = lobby.stage.Make<UiGameModeSelectorForTest>();
  const auto patch = TheModels().SafeResolve<TourPatchModel>();
  // Clears the flag and reports a finished download. The flag is set again if the selector was
  // waiting and started its match.
  const auto starts = [&] {
    TheUser().modeInfo.isDevMode = false;
    patch->WhenAllComplete.Raise();
    return TheUser().modeInfo.isDevMode;
  };
  selector.tourSelectDropDown->SetValue(1);
  selector.startButton->Tap();
  // The first report ends the wait. A second one belongs to somebody else's download and must
  // start nothing.
  EXPECT_TRUE(starts());
  EXPECT_FALSE(starts()) << "these are the courses of a tournament";
  selector.startButton->Tap();
  // Cancelling ends the wait as well, so a later report finds nobody waiting.
  patch->Cancel();
  EXPECT_FALSE(starts()) << "the download was declined";
}

TEST(ProfileUI, GivesObjectsAPlainerMaterialAndTheirOwnBack) {
  Stage stage;
  const auto grass = Ptr<Material>::Make(), sand = Ptr<Material>::Make();
  grass->Name = "grass";
  sand->Name = "sand";
  std::vector<MeshRenderer*> things;
  // Objects 0 and 1 share the grass material and object 2 has sand.
  for (const auto& material : {grass, grass, sand}) {
    things.push_back(&stage.Add<MeshRenderer>());
    things.back()->SharedMaterials = {material};
  }
  auto& panel = stage.Make<ProfileUI>();
  panel.mFilterList->SetValue(Number(ProfileUI::FILTER_MODE::MATERIAL));
  // Materials are listed once each by name, so three objects give two entries. The first entry,
  // grass, has two objects.
  ASSERT_EQ(panel.mUsedList->Options(), (std::vector<std::string>{"grass", "sand"}));
  ASSERT_EQ(panel.Objects().size(), 2);

  panel.mMaterialSelect->SetValue(0);
  panel.changeMaterial->Tap();
  EXPECT_EQ(things[1]->SharedMaterials.front()->Name, "Mobile/Diffuse");
  EXPECT_EQ(things[2]->SharedMaterials.front(), sand);
  // The originals must survive this. If they were noted anew here, restoring would give back the
  // plainer material.
  panel.OnEnable();  // the board was closed meanwhile
  panel.restoreMaterial->Tap();
  EXPECT_EQ(things[1]->SharedMaterials.front(), grass);

  const auto tree = Ptr<Mesh>::Make();
  // A reference to the filter's own field, so both the swap and the restoring show through it.
  Ptr<const Mesh>& mesh = things[0]->Object().Add<MeshFilter>().Mesh;
  mesh = tree;
  // Lets the panel take note of the tree before the mesh is swapped behind its back.
  panel.OnEnable();
  mesh = Ptr<Mesh>::Make();
  panel.restoreMesh->Tap();
  EXPECT_EQ(mesh, tree);

  // Grass is still chosen in the list, so the object with sand is switched off.
  panel.showOnlyThese->Tap();
  EXPECT_TRUE(things[0]->IsEnabled());
  EXPECT_FALSE(things[2]->IsEnabled());
  // Takes object 0 out of the selection, so hiding reaches object 1 alone.
  panel.Objects().front()->IsSelected = false;
  panel.hideSelected->Tap();
  EXPECT_TRUE(things[0]->IsEnabled());
  EXPECT_FALSE(things[1]->IsEnabled());
}

TEST(DrawUILine, LastsOneFrame) {
  Stage stage;
  DrawUILine::DrawLine(Vector2{10, 20}, Vector2{30, 20}, 3.0f);
  DrawUILine::DrawLine(Vector2{10, 20}, Vector2{10, 20});  // a line without length can't be seen
  const auto lines = SceneObject::FindAll<Image>();
  ASSERT_EQ(lines.size(), 1);
  // From x 10 to x 30 the line is 20 long, and its width of 3 becomes the height.
  EXPECT_EQ(lines.front()->Rect().Size(), (Vector2{20, 3}));
  stage.Frames(2);
  EXPECT_FALSE(lines.front()->IsActive());
}

TEST(RuntimePerfLoggerMobile, ReadsProcessorTimes) {
  // The total is the sum of the first eight numbers: 100+0+50+800+10+5+5+30 = 1000. The two sevens
  // are guest time, which the kernel has already counted in the first two.
  const char* const system = "cpu  100 0 50 800 10 5 5 30 7 7\ncpu0 1 1 1 1\n";
  // The name in parentheses may itself hold spaces and parentheses, so fields are counted from the
  // last one that closes. User time 25 and system time 15 make 40.
  const char* const process = "42 (a) b) R 1 2 3 4 5 6 7 8 9 10 25 15 0 0";
  ASSERT_TRUE(CpuTicks::Read(system, process));
  EXPECT_EQ(CpuTicks::Read(system, process)->Total, 1000);
  EXPECT_EQ(CpuTicks::Read(system, process)->Process, 40);
  // Text that is empty or stops before the times gives no reading at all.
  for (const char* damaged : {"", "42 (a) R 1 2"}) EXPECT_FALSE(CpuTicks::Read(system, damaged)) << damaged;

  Stage stage;
  RecordingLog log;
  stage.Add<RuntimePerfLoggerMobile>();
  // Slightly over a second, which brings one report and not yet a second.
  stage.Seconds(1.1f);
  ASSERT_EQ(log.Lines.size(), 1);
  EXPECT_EQ(log.Lines.front(), "info: ### FrameRate : 50.0, Cpu Usage : N/A, Gpu Usage : N/A");
}

TEST(LogView, KeepsTheLastLines) {
  Stage stage;
  RecordingLog log;
  auto& view = stage.Make<LogView>();
  view.PoolSize = 4;
  view.Write("one");
  stage.Frames();
  // The colour stands before the values and takes no number, so {0} is 2 and {1} is "three".
  view.Write("{0} and {1}", Color{1, 0, 0}, 2, "three");
  Log::Info("four");
  stage.Frames();
  const std::string shown = ScreenText(view.Object());
  EXPECT_EQ(shown.find("one"), shown.npos) << shown;
  EXPECT_LT(shown.find("2 and three"), shown.find("four")) << shown;
  // Lines written straight to the view stay out of the log, whereas a logged line reaches both.
  EXPECT_EQ(log.Lines, std::vector<std::string>{"info: four"});
  view.Object().Destroy();
  stage.Frames();
  Log::Info("five");  // the log goes where it went before
  EXPECT_EQ(log.Lines.back(), "info: five");
}
