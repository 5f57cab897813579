/*
 * Plays the result screen inside the whole game, from the first start to the board and on to
 * whatever the player chooses next. The fixture boots to the home scene; each test then sets up
 * the server's answers, ends a match through end() and watches the scene, the texts or the
 * requests that follow. Answers have to be registered before the step that triggers their request.
 * Most waiting is done by running the stage until a condition holds, while fixed spans of seconds
 * check that something happens in time or doesn't happen at all.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/ui/Layout.hpp"
#include "engine/ui/ScreenText.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "match/MatchManager.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/game/BattleConnect.hpp"
#include "protocol/game/Connection.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/UserData.hpp"
#include "screens/progress/ChestOpenTutorialManager.hpp"
#include "screens/results/ResultPrizes.hpp"
#include "screens/results/SceneResult.hpp"
#include "screens/rewards/ParticleGoods.hpp"
#include "screens/social/FriendsGameInviteViewModel.hpp"
#include "support/Boot.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/Popups.hpp"
#include "ui/ViewModelContainer.hpp"

using PinewickCommon::ZRGameMode;
using testing::HasSubstr;

namespace {

constexpr std::int64_t Other = 5, Left = 6;

struct ResultBoardTest : testing::Test {
  using BoardType = UIResultBoard::ResultBoardType;
  Boot boot;

  // A fresh game asks for consent first, so the home scene is reached only after the terms have
  // been agreed to. Every test body starts from there.
  ResultBoardTest() {
    boot.Until([] { return ScreenText().find("Terms of service") != std::string::npos; });
    boot.Tap("ButtonAllAgree");
    boot.Until([this] { return boot.IsIn(SCENE_TYPE::HOME); });
  }

  // Takes the same way as a player record from the battle server, so the match knows the name by
  // the time the board looks it up by UID.
  static void enter(std::int64_t uid, const char* name) {
    PinewickRTNetClass::ZRPlayerInfo record;
    record.UserUID = uid;
    record.UserDetail.Emplace().Nickname = name;
    TheMatch().OnReceivedEnterPlayer(record);
  }

  // Ends a match that this player has won, unless `last` makes both first.
  void end(ZRGameMode mode, std::uint8_t last = 2, float patience = 2, BoardType type = BoardType::WinOnePlayer) {
    // The room and the network each hold a game mode, and both are set so that no part of the
    // screen sees another mode. Current and last room are one object, which keeps the room data
    // available under either name.
    MatchManager& match = TheMatch();
    match.roomInfo = match.lastRoomInfo = Ptr<PinewickRTNetClass::RsGameRoomInfo>::Make();
    match.roomInfo->byGameMode = mode;
    match.roomInfo->byTourType = PinewickCommon::ZRTourType::TOUR_01;
    TheNetwork().gameMode = mode;
    match.tourIdx = 1;
    const std::int64_t me = TheUser().UID();
    enter(me, "Ann");
    enter(Other, "Ben");
    const auto packet = Ptr<PinewickRTNetClass::NtEndGame>::Make();
    packet->bReward = true;
    packet->gameResults.Emplace();
    packet->gameResults->push_back(PinewickRTNetClass::ZRGameResult{.rank = 1,
                                                                    .UID = me,
                                                                    .RewardGold = 300,
                                                                    .RewardTrophy = 20,
                                                                    .MaxTrophy = 100,
                                                                    .ShotCount = 3,
                                                                    .TourStarPoint = 5});
    // Only the rank of the opponent varies: 2 leaves this player the sole winner, 1 puts both in
    // first place.
    packet->gameResults->push_back(PinewickRTNetClass::ZRGameResult{
        .rank = last, .UID = Other, .RewardTrophy = -20, .MaxTrophy = 100, .UserTourTrophy = 7, .ShotCount = 4});
    PinewickRTNetClass::UserDisplyInfo leaver;
    leaver.Social.Emplace().Nickname = "Cid";
    // Somebody who gave up has no entry among the results and is known only by this map.
    packet->GiveUpUserMap.Emplace()[Left] = leaver;
    const auto results = SceneControler::Instance()->GetScene<SceneResult>(SCENE_TYPE::RESULT);
    // The packet and the board type must be in place before the scene changes, since the board is
    // built from them on entering.
    results->SetResult(packet);
    results->SetResultBoardType(type);
    SceneControler::Instance()->SetNextScene(SCENE_TYPE::RESULT, "", SCENE_TYPE::RESULT, false, true);
    EXPECT_TRUE(boot.Until([this] { return boot.IsIn(SCENE_TYPE::RESULT); }));
    // The patience decides how far the board's animations get before the test goes on; with 0 it
    // acts as soon as the scene is there.
    boot.stage.Seconds(patience);
  }

  void wantAnotherAfter(ZRGameMode mode) {
    boot.game.On<PinewickGame::UserDataLoadReq>([](const auto&) {
      const auto answer = Ptr<PinewickGame::UserDataLoadRes>::Make();
      answer->Gold = 1'000'000;
      return answer;
    });
    // The purse and the server's answer name the same amount, so reloading the user data doesn't
    // take away the gold for another match.
    TheUser().Gold = 1'000'000;
    end(mode);
    boot.Tap("newGameButton");
  }
};

}  // namespace

TEST_F(ResultBoardTest, ShowsHowEverybodyDidAndLeadsHome) {
  end(ZRGameMode::ONE_VS_ONE);
  const std::string screen = ScreenText();
  for (const char* text : {"You win!", "Ann", "3 shots", "Ben", "4 shots", "valueText \"20\""}) {
    EXPECT_THAT(screen, HasSubstr(text));
  }
  // The server doesn't tell what the match has brought, and the player is impatient.
  boot.Tap("goHomeButton");
  // Each tap comes while the one before is still waiting. The last wish, going home, has to win.
  boot.Tap("newGameButton");
  boot.Tap("goHomeButton");
  EXPECT_TRUE(boot.Until([this] { return boot.IsIn(SCENE_TYPE::HOME); })) << ScreenText();
  // A departure left over from the earlier taps would still pull the player out of the home scene
  // within this time.
  boot.stage.Seconds(15);
  EXPECT_TRUE(boot.IsIn(SCENE_TYPE::HOME));
}

TEST_F(ResultBoardTest, LetsAHastyPlayerGoAsSoonAsOthers) {
  boot.game.On<PinewickGame::BattleResultLoadReq>(
      [](const auto&) { return Ptr<PinewickGame::BattleResultLoadRes>::Make(); });
  // Here the server does answer, and the tap comes with no patience at all. The way home must then
  // fit into the eight seconds below.
  end(ZRGameMode::ONE_VS_ONE, 2, 0);
  boot.Tap("goHomeButton");
  boot.stage.Seconds(8);
  EXPECT_TRUE(boot.IsIn(SCENE_TYPE::HOME)) << ScreenText();
}

TEST_F(ResultBoardTest, CallsTwoWhoShareTheFirstPlaceATie) {
  // The second mode is played in the same game, so each round has to be back at home before the
  // next match ends.
  for (const ZRGameMode mode : {ZRGameMode::ONE_VS_ONE, ZRGameMode::FREE_FOR_ALL_BATTLE}) {
    end(mode, 1);
    EXPECT_THAT(ScreenText(), HasSubstr("A tie!")) << EnumName(mode);
    boot.Tap("goHomeButton");
    EXPECT_TRUE(boot.Until([this] { return boot.IsIn(SCENE_TYPE::HOME); }));
  }
}

TEST_F(ResultBoardTest, LetsNobodyBeInvitedOutOfATiedMatch) {
  boot.game.On<PinewickGame::AliveReq>([](const auto&) {
    const auto answer = Ptr<PinewickGame::AliveRes>::Make();
    // One open room of a friend is what the invitation is made from.
    answer->Rooms.Emplace().push_back(PinewickCommon::FriendRoom{.CreateTime = 5});
    return answer;
  });
  const auto isInvited = [&] {
    // Gives the game a minute to ask the server for rooms and to show or hide the invitation.
    boot.stage.Seconds(60);
    return TheModels().SafeResolve<FriendsGameInviteViewModel>()->Visible();
  };
  // Proves that the invitation does appear at home; without this, the check after the match could
  // pass for the wrong reason.
  EXPECT_TRUE(isInvited());
  end(ZRGameMode::ONE_VS_ONE, 1, 2, BoardType::NearPinEnter);
  EXPECT_FALSE(isInvited()) << "it goes on near the pin";
}

TEST_F(ResultBoardTest, LetsTheStarsFlyToTheirChest) {
  // Half a second is short enough to find the goods still in the air. The five star points in
  // end() are what flies.
  end(ZRGameMode::FREE_FOR_ALL_BATTLE, 2, 0.5f);
  EXPECT_FALSE(SceneObject::Find("FlyingGoods")->All<ParticleGoods>().empty());
}

// What makes up the sum: all of it is seen, or the sum looks wrong.
TEST_F(ResultBoardTest, FindsRoomForADoubledStakeBesideMissions) {
  // The match itself brings two lines to the board, and the two added below make four.
  end(ZRGameMode::ONE_VS_ONE);
  const auto boards = SceneObject::FindAll<UiMyResultBoard>();
  // Stops here if there is no board, because front() of an empty list is undefined.
  ASSERT_EQ(boards.size(), 1);
  boards.front()->AddResult(UiMyResultBoard::ResultType::DOUBLEUP, GameText("RESULT_DOUBLED"), "+2000");
  boards.front()->AddResult(UiMyResultBoard::ResultType::MISSION, GameText("RESULT_MISSIONS"), "+50");
  // Positions are up to date only after the layout has run over the new lines.
  Layout::Arrange();
  const auto lines = boards.front()->grid->All<UiMyResultText>();
  ASSERT_EQ(lines.size(), 4);
  // A line that had wrapped into a second row would have another height than the first one.
  for (const auto& line : lines) EXPECT_EQ(line->Object().Position().y, lines.front()->Object().Position().y);
}

TEST_F(ResultBoardTest, LeadsHomeToTheFirstFullChest) {
  // The veil may not exist yet while the scenes change, so a missing one counts as not dark.
  const auto isDark = [] {
    const auto veil = SceneObject::FindFirst<UiTutorialMask>();
    return veil && veil->maskObject->IsActive();
  };
  // The stars go to tour 1, the one that end() plays on, and they must be there before the match
  // ends. Nothing is tapped afterwards: the game has to find its own way to the chest.
  TheUser().AddTourStar(1, 15);
  end(ZRGameMode::ONE_VS_ONE, 2, 0);
  EXPECT_TRUE(boot.Until(isDark));
}

TEST_F(ResultBoardTest, AsksForTheNextMatchOnTheSameTour) {
  wantAnotherAfter(ZRGameMode::ONE_VS_ONE);
  const auto asksForIt = [&] {
    const auto asked = boot.game.Questions();
    // Only the latest request counts, and As yields nothing for another type. The list may still
    // be empty, where back() would be undefined.
    const auto match = asked.empty() ? nullptr : asked.back().Req.Protocol.As<PinewickGame::BattleConnectReq>();
    return match && match->TourIdx == 1 && match->GameMode == ZRGameMode::ONE_VS_ONE;
  };
  EXPECT_TRUE(boot.Until(asksForIt)) << ScreenText();
}

TEST_F(ResultBoardTest, LeadsHomeFromATournamentThatIsClosed) {
  // Registered before the match ends, as the tap on newGameButton already sends the request.
  boot.game.On<PinewickGame::BattleConnectReq>([](const auto&) {
    const auto answer = Ptr<PinewickGame::BattleConnectRes>::Make();
    answer->Result = PinewickGame::Result::MaintenanceTournament;
    return answer;
  });
  wantAnotherAfter(ZRGameMode::ONE_VS_ONE);
  // Other popups may be open too, so the right one is found by its text; an empty reference means
  // that it isn't there yet.
  const auto notice = [] {
    for (const Ref<PinewickPopup::ConfirmPopup>& popup : SceneObject::FindAll<PinewickPopup::ConfirmPopup>()) {
      if (popup->messageText->Text().find("tournament") != std::string::npos) return popup;
    }
    return Ref<PinewickPopup::ConfirmPopup>();
  };
  // Has to stop on failure, because the notice is dereferenced below.
  ASSERT_TRUE(boot.Until([&] { return bool(notice()); })) << ScreenText();
  boot.stage.Seconds(2);
  notice()->confirmButton->OnTap();
  EXPECT_TRUE(boot.Until([this] { return boot.IsIn(SCENE_TYPE::HOME); })) << ScreenText();
}
