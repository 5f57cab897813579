/*
 * Checks the challenge mode from the map of stages through a match to the result boards. The
 * fixture's lobby plays the game server: a tap or request goes out when the stage runs a frame,
 * and Answer or StaySilent then decides how it ends. Views read shared state such as the user, the
 * match and the models, so a test fills these before it makes the view. Rules that need no screen
 * are called directly.
 */
#include <gmock/gmock.h>

#include "downloads/TourPatchModel.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "match/MatchManager.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/game/Challenge.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "screens/competition/ChallengeMap.hpp"
#include "screens/competition/ChallengeResults.hpp"
#include "screens/competition/ChallengeScrollViewModel.hpp"
#include "screens/competition/ChallengeStagePopup.hpp"
#include "screens/competition/InGameChallenge.hpp"
#include "screens/competition/UiChallengeResult.hpp"
#include "screens/home/UiMenu_HomeModel.hpp"
#include "sim/SwingInfoEx.hpp"
#include "support/Lobby.hpp"
#include "support/MatchPlayers.hpp"
#include "tables/rows/MatchRewards.hpp"
#include "tables/rows/Missions.hpp"

using PinewickGame::ChallengeStage;
using PinewickRTNetClass::MissionGroup;
using PinewickRTNetClass::UserInGameMissionResult;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct ChallengesTest : testing::Test {
  Lobby lobby;
  Ptr<ChallengeScrollViewModel> map = TheModels().SafeResolve<ChallengeScrollViewModel>();

  // The season has 60 seconds left, which is why a test below waits 61 to see it end.
  ChallengesTest() { TheUser().Challenge.Emplace().Current = PinewickGame::ChallengeSeason{1, 60}; }
};

}  // namespace

TEST_F(ChallengesTest, AMedalOpensTheNextStage) {
  // Gives the stages on the map after the player's records are set. A record is a stage with its
  // medals, and one medal is enough to open the stage behind it.
  const auto open = [&](std::vector<Maybe<ChallengeStage>> mine) {
    map->SetData(mine);
    std::vector<std::int32_t> stages;
    for (const auto& [stage, record] : map->MyDatas) stages.push_back(stage);
    return stages;
  };
  EXPECT_THAT(open({}), ElementsAre(1));
  EXPECT_THAT(open({ChallengeStage{1, 0}}), ElementsAre(1));
  // Remembers stage 1 as the highest so far, so that stage 2 counts as newly opened afterwards.
  map->SaveMaxStageIndex();
  EXPECT_THAT(open({ChallengeStage{1, 1}}), ElementsAre(1, 2));
  EXPECT_FALSE(map->TakeNewlyOpened(1));
  // Taking the news uses it up, hence the false on the next line.
  EXPECT_TRUE(map->TakeNewlyOpened(2));
  EXPECT_FALSE(map->TakeNewlyOpened(2));
  EXPECT_THAT(open({ChallengeStage{10, 3}}), ElementsAre(10));  // 10 is the last stage
}

TEST_F(ChallengesTest, TheWayIsColouredAsFarAsThePlayerHasCome) {
  lobby.stage.Make<CommonResourceContainer>();
  TheUser().TrophyMax = 100'000;  // this opens tours far ahead of the player
  map->SetData({{ChallengeStage{1, 1}}});
  const ChallengeNewView& way = lobby.stage.Make<ChallengeNewView>();
  // Counts the parts of the way whose colour has little blue. Children without an Image give an
  // empty Ref and are skipped.
  EXPECT_EQ(std::ranges::count_if(way.scroll->Content->Object().Children(),
                                  [](const auto& part) {
                                    const Ref<Image> line = part->template Get<Image>();
                                    return line && line->Color.b < 0.5f;
                                  }),
            2);
}

TEST_F(ChallengesTest, ARefusalIsNoReward) {
  int rewards = 0;
  const Subscription heard = TheNetwork().WhenReceiveChallengeReward.Subscribe([&](const auto&) { ++rewards; });
  // Both answers arrive without a network error; the Result inside decides whether the reward
  // event is raised.
  for (const auto result : {PinewickGame::Result::OK, PinewickGame::Result::NotExistChallengeReward}) {
    ClientNetworkManager::ReqChallengeReward(1);
    lobby.stage.Frames();
    lobby.Answer<PinewickGame::ChallengeRewardRes>([result](auto& answer) { answer.Result = result; });
  }
  EXPECT_EQ(rewards, 1);
}

TEST_F(ChallengesTest, OnlyARewardThatWaitsCanBeAskedFor) {
  lobby.stage.Make<CommonResourceContainer>();
  map->SetData({{ChallengeStage{1, 1}}});
  ChallengeScrollViewCell& card = lobby.stage.Make<ChallengeScrollViewCell>();
  card.UpdateContent(map->CellDatas.front());
  // Taps the button, lets the server reply, and returns whether the button can be tapped again.
  // While the request is under way it is locked, so a double tap can't ask twice.
  const auto answer = [&](PinewickGame::Result result, std::int32_t rewarded) {
    card.getRewardButton->Tap();
    EXPECT_FALSE(card.getRewardButton->IsInteractable());
    lobby.stage.Frames();
    lobby.Answer<PinewickGame::ChallengeRewardRes>([=](auto& reply) {
      reply.Result = result;
      reply.Stage = ChallengeStage{1, 1, rewarded};
    });
    return card.getRewardButton->IsInteractable();
  };
  // A refusal gives the button back. After a reward it stays visible but locked.
  EXPECT_TRUE(answer(PinewickGame::Result::NotExistChallengeReward, 0));
  EXPECT_FALSE(answer(PinewickGame::Result::OK, 1));
  EXPECT_TRUE(card.getRewardButton->IsActive());
}

TEST_F(ChallengesTest, ATryThatIsRefusedCanBeRepeated) {
  TheUser().TrophyMax = 100'000;
  map->SetData({{ChallengeStage{6, 1}}});
  ChallengePlayRootView& way = lobby.stage.Make<ChallengePlayRootView>();
  way.SetStage(ChallengeStage{7, 0});
  way.playButton->Tap();
  EXPECT_FALSE(way.playButton->IsInteractable()) << "the courses are looked for";
  // The try is sent after the courses are complete, so this event has to come before the server's
  // refusal.
  TheModels().SafeResolve<TourPatchModel>()->WhenAllComplete.Raise();
  lobby.Answer(PinewickGame::Result::LackGem);
  EXPECT_TRUE(way.playButton->IsInteractable());
}

TEST_F(ChallengesTest, NoTryIsOfferedAfterTheEndOfTheSeason) {
  map->SetData({{ChallengeStage{1, 1}}});
  ChallengePlayRootView& way = lobby.stage.Make<ChallengePlayRootView>();
  way.SetStage({1, 1});
  EXPECT_TRUE(way.Object().IsActiveSelf());
  lobby.stage.Seconds(61);
  EXPECT_FALSE(way.Object().IsActiveSelf());
  // Choosing the stage again must not bring the view back once the season is over.
  way.SetStage({1, 1});
  EXPECT_FALSE(way.Object().IsActiveSelf());
}

TEST_F(ChallengesTest, OnlyTheStageThatWasChosenLastIsPlayed) {
  TheUser().TrophyMax = 100'000;
  map->SetData({{ChallengeStage{1, 1}, ChallengeStage{6, 1}}});
  ChallengePlayRootView& far = lobby.stage.Make<ChallengePlayRootView>();
  far.SetStage({7, 0});
  far.playButton->Tap();
  EXPECT_FALSE(far.playButton->IsInteractable());
  ChallengePlayRootView& near = lobby.stage.Make<ChallengePlayRootView>();
  near.SetStage({1, 1});
  // The second tap takes the place of the first one, which was still waiting for its courses, and
  // so the first view's button is freed.
  near.playButton->Tap();
  EXPECT_TRUE(far.playButton->IsInteractable()) << "its courses are still looked for, and asked about in the match";
}

TEST_F(ChallengesTest, GemsForATryGoWhenTheMatchBegins) {
  const auto state = TheModels().SafeResolve<ChallengeViewModel>();
  TheNetwork().gameMode = PinewickCommon::ZRGameMode::CHALLENGE;
  PersonalUserData& me = TheUser();
  // Starts each case with 1000 gems and raises the event of joining the match, then returns what
  // is left.
  const auto gemsAfter = [&](std::int32_t retrySeconds, std::int32_t tickets, bool isBack) {
    state->SetPlayerInfo({.RetryCount = 1, .RetrySec = retrySeconds, .Ticket = tickets});
    me.Gem = 1000;
    TheMatch().processReconnect = isBack;
    TheMatch().joinSceneRoutine.Raise();
    return me.Gem.Get();
  };
  // Gems stay when no waiting time is left, when a ticket can pay, or when the player comes back
  // to a match that had already begun. The last case has none of these and pays the price.
  EXPECT_EQ(gemsAfter(0, 0, false), 1000);
  EXPECT_EQ(gemsAfter(60, 1, false), 1000);
  EXPECT_EQ(gemsAfter(60, 0, true), 1000);
  // With a price of 0 the last expectation would hold even if nothing were taken.
  ASSERT_GT(state->EntryTicketPrice, 0);
  EXPECT_EQ(gemsAfter(60, 0, false), 1000 - state->EntryTicketPrice);
}

TEST(ChallengeRules, AMissionAllowsSomeShotsAndCountsGoodOnes) {
  const golf::TbChallenge stage{.MaxShotCount1 = 6, .MaxShotCount2 = 5, .MaxShotCount3 = 4};
  // The medal counts from 0, so 1 picks MaxShotCount2, which is 5. A distance mission has a single
  // shot whatever the stage allows.
  EXPECT_EQ(ChallengeRules::MakeShotCount(Number(MissionGroup::GROUP_HOLE_OUT), stage, 1), 5);
  EXPECT_EQ(ChallengeRules::MakeShotCount(Number(MissionGroup::GROUP_DISTANCE), stage, 1), 1);

  const golf::TbMission good{.MissionType = Number(MissionGroup::GROUP_SHOT), .MissionValue = 2};
  const golf::TbMission hard{.MissionType = Number(MissionGroup::GROUP_SHOT_FULL_OVER), .MissionValue = 2};
  SwingInfoEx shot;
  EXPECT_FALSE(ChallengeRules::Advances(good, shot));  // the stroke wasn't judged
  // For the good mission the type must fit the value 2: 3 fails below. The hard one also needs the
  // overpower, so the same stroke advances it only after shotOverPower is set.
  shot.shotPerfectType = 2;
  EXPECT_TRUE(ChallengeRules::Advances(good, shot));
  EXPECT_FALSE(ChallengeRules::Advances(hard, shot));
  shot.shotOverPower = 2;
  EXPECT_TRUE(ChallengeRules::Advances(hard, shot));
  shot.shotPerfectType = 3;
  EXPECT_FALSE(ChallengeRules::Advances(good, shot));
}

TEST_F(ChallengesTest, WhoComesBackIsToldOfTheTaskAndTheShotsThatAreLeft) {
  lobby.stage.Make<CommonResourceContainer>();
  const auto room = TheMatch().roomInfo = Ptr<PinewickRTNetClass::RsGameRoomInfo>::Make();
  room->byGameMode = PinewickCommon::ZRGameMode::CHALLENGE;
  room->ChallengeStageIdx = 1;
  const Ptr<Player> me = EnterPlayer(TheUser().UID());
  // The player comes back at his second shot, so the view has to work out the shots left from the
  // match and not from a full count.
  me->MakeShotList(2, nullptr);
  const InGameChallengeView& view = lobby.stage.Make<InGameChallengeView>();
  view.shotCount->SetTerm("CHALLENGE_SHOTS_LEFT");
  lobby.stage.Frames();
  EXPECT_EQ(view.shotCount->Text(), "Shots left: 5 · par 4");
  EXPECT_FALSE(view.introduction->IsActiveSelf());
  // The introduction waits for its delay, and the next shot takes it away again.
  lobby.stage.Seconds(view.introductionDelay + 0.1f);
  EXPECT_TRUE(view.introduction->IsActiveSelf());
  me->MakeShotList(3, nullptr);
  EXPECT_EQ(view.shotCount->Text(), "Shots left: 4 · par 4");
  EXPECT_FALSE(view.introduction->IsActiveSelf());
  // The record arrives after the view was made. With one medal in hand the next one is the goal,
  // and the text has to change without another shot, from 4 to 3.
  lobby.Answer<PinewickGame::ChallengePlayerInfoRes>([](auto& answer) {
    answer.Info.Emplace().Stages = {{ChallengeStage{1, 1}}};
  });
  EXPECT_EQ(view.shotCount->Text(), "Shots left: 3 · par 4") << "he plays for silver, which allows fewer shots";
}

TEST(UiChallengeResultNew, OnlyMedalsThatThePlayerLackedAreNew) {
  std::array<ChallengeMission, 3> before;
  // The missions have the ids 11, 12 and 13, and the first is already cleared.
  for (int i = 0; i < 3; ++i) before[std::size_t(i)].MissionIdX = 11 + i;
  before[0].IsCleared = true;
  PinewickRTNetClass::ZRGameResult result;
  EXPECT_THAT(UiChallengeResultNew::NewMedals(before, result), IsEmpty());
  result.arrInGameMissionResult = {UserInGameMissionResult{11, true}, UserInGameMissionResult{13, false},
                                   UserInGameMissionResult{12, true}, UserInGameMissionResult{12, true}};
  // 11 was cleared before and 13 has failed. 12 is reported twice but counts once, and the answer
  // is its index 1, not its id.
  EXPECT_THAT(UiChallengeResultNew::NewMedals(before, result), ElementsAre(1u));
}

TEST_F(ChallengesTest, TheBestMedalIsShownWhileTheOthersAreStamped) {
  lobby.stage.Make<CommonResourceContainer>();
  const auto room = TheMatch().roomInfo = Ptr<PinewickRTNetClass::RsGameRoomInfo>::Make();
  room->byGameMode = PinewickCommon::ZRGameMode::CHALLENGE;
  room->ChallengeStageIdx = 1;
  // The mission ids come from the table row of the stage, so the results below match whatever the
  // row holds.
  const auto stage = TheMatch().ChallengeStage();
  UiChallengeResultNew& board = lobby.stage.Make<UiChallengeResultNew>();
  PinewickRTNetClass::NtEndGame end;
  end.gameResults.Emplace().push_back(PinewickRTNetClass::ZRGameResult{
      .arrInGameMissionResult = {{UserInGameMissionResult{stage->MissionIdX1, true},
                                  UserInGameMissionResult{stage->MissionIdX2, true},
                                  UserInGameMissionResult{stage->MissionIdX3, true}}}});
  board.MakeNormalGameResult(end, UIResultBoard::ResultBoardType::WinOnePlayer);
  // Looks at the last medal's check mark, which comes with a delay, while the sign for all three
  // medals is there at once.
  const auto isStamped = [&] { return board.medals[2]->iconView->checkImage->IsActiveSelf(); };
  lobby.stage.Frames();
  EXPECT_FALSE(isStamped());
  EXPECT_TRUE(board.allClear->Object().IsActiveSelf());
  lobby.stage.Seconds(1.1f);
  EXPECT_TRUE(isStamped());
}

// The free try may be used up: the server would take gems for another one.
TEST_F(ChallengesTest, NoTryIsOfferedWhoseCostIsNotKnown) {
  lobby.stage.Make<CommonResourceContainer>();
  const UiChallengeResultNew& board = lobby.stage.Make<UiChallengeResultNew>();
  ClientNetworkManager::SendChallengePlayerInfoReq();
  lobby.stage.Frames();
  lobby.Answer<PinewickGame::ChallengePlayerInfoRes>();
  EXPECT_TRUE(board.playButton->playButton->IsInteractable());
  ClientNetworkManager::SendChallengePlayerInfoReq();
  // A request that gets no reply must lock the button, even though the earlier answer had unlocked
  // it.
  lobby.StaySilent();
  EXPECT_FALSE(board.playButton->playButton->IsInteractable());
}

TEST_F(ChallengesTest, TheResultLeadsBackToTheStages) {
  lobby.stage.Make<CommonResourceContainer>();
  lobby.stage.Make<UiChallengeResultNew>().returnButton->Tap();
  EXPECT_EQ(TheModels().SafeResolve<UiMenu_HomeModel>()->NextDepth(), UiMenu_HomeModel::SelectDepth::Challenge);
}

TEST_F(ChallengesTest, ThePlainBoardHandsOutWhatWasWonOnce) {
  lobby.stage.Make<CommonResourceContainer>();
  const auto room = TheMatch().roomInfo = Ptr<PinewickRTNetClass::RsGameRoomInfo>::Make();
  room->byGameMode = PinewickCommon::ZRGameMode::CHALLENGE;
  room->ChallengeStageIdx = 2;
  UiChallengeResult& board = lobby.stage.Make<UiChallengeResult>();
  // The board asks for two things when it starts; both have to be answered before the test can
  // look at the reward request.
  lobby.stage.Frames();
  lobby.Answer<PinewickGame::UserDataLoadRes>();
  lobby.Answer<PinewickGame::ChallengePlayerInfoRes>();

  // Ends the game with these mission results and returns whether the board offers a reward.
  const auto end = [&](std::vector<Maybe<UserInGameMissionResult>> missions) {
    PinewickRTNetClass::NtEndGame end;
    end.gameResults.Emplace().push_back(PinewickRTNetClass::ZRGameResult{.arrInGameMissionResult = missions});
    board.MakeNormalGameResult(end, UIResultBoard::ResultBoardType::WinOnePlayer);
    return board.rewardButton->Object().IsActiveSelf();
  };
  EXPECT_FALSE(end({UserInGameMissionResult{11, false}, UserInGameMissionResult{12, false}}));
  EXPECT_TRUE(end({UserInGameMissionResult{11, true}, UserInGameMissionResult{12, false}}));
  board.rewardButton->Tap();
  lobby.stage.Frames();
  EXPECT_EQ(lobby.Sent<PinewickGame::ChallengeRewardReq>().Stage, 2);
  // The reply holds just the first reward, so the round mission gets its check mark and the extra
  // mission doesn't.
  lobby.Answer<PinewickGame::ChallengeRewardRes>([](auto& answer) { answer.Reward1.Emplace(); });
  const UiResultMissionBoard& missions = *board.uiResultMissionBoard;
  EXPECT_TRUE(missions.roundMissionView->reward->checkImage->IsActiveSelf());
  EXPECT_FALSE(missions.extraMissionView->reward->checkImage->IsActiveSelf());
  board.rewardButton->Tap();
  lobby.stage.Frames();
  // The second tap sends nothing, as the reward has been handed out.
  EXPECT_FALSE(lobby.IsAsked());
}

TEST_F(ChallengesTest, EachKindOfMissionHasItsWords) {
  const golf::TbChallenge stage{.Par = 4};
  const auto words = [&](MissionGroup group, float value, const char* kind = "") {
    const golf::TbMission mission{.MissionType = Number(group),
                                  .MissionGroup = EnumName(group),
                                  .MissionKind = kind,
                                  .MissionValue = value,
                                  .MissionCount = 3};
    const MissionText text = ChallengeMissionTextFactory::Create(mission, stage);
    return text.SummaryText + " | " + text.DescText;
  };
  // For holing out the value is relative to par: 4 + 1 = 5 shots. For perfect shots the number
  // comes from MissionCount, which is 3.
  EXPECT_EQ(words(MissionGroup::GROUP_HOLE_OUT, 1), "5 | Hole out in 5 shots or fewer");
  EXPECT_EQ(words(MissionGroup::GROUP_SHOT, 1), "3 | Hit 3 perfect shots");
  EXPECT_THAT(words(MissionGroup::GROUP_SPIN, 0, "BALL_SPIN2_1"), testing::HasSubstr("Back spin"));
  // A kind that the factory doesn't know is an error in the table and throws, instead of showing
  // an empty text.
  EXPECT_THROW(words(MissionGroup::GROUP_SPIN, 0, "WOBBLE"), std::invalid_argument);
}
