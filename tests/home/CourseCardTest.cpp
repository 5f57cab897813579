/*
 * Drives the tour cards of the home screen, from the state that the server keeps for a player to
 * what the card shows and what a tap sets off: locks, fees, downloads, star chests, prizes and
 * practice. The fixture opens the home screen for a KeptPlayer, enters a game mode and waits for
 * the list, and card() finds the view of a tour. Many tests step in between a tap and its outcome,
 * because a view can be given another tour and the cards depend on one TourPatchModel, whose
 * SentTourNo names the tour that waits for its courses.
 */
#include "downloads/TourPatchModel.hpp"
#include "engine/ui/Carousel.hpp"
#include "home/HomeTest.hpp"
#include "match/MatchManager.hpp"
#include "protocol/ServerBitMaskFlagType.hpp"
#include "protocol/common/Social.hpp"
#include "screens/home/CourseModel.hpp"
#include "screens/home/CourseView.hpp"
#include "screens/home/CourseViewPrizeInfoView.hpp"
#include "screens/home/TrainingSelectHolePopupView.hpp"
#include "screens/progress/ChestOpenTutorialManager.hpp"
#include "screens/rewards/KeyBuyPopupViewModel.hpp"
#include "screens/social/FriendsGameInviteViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/Rewards.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/Popups.hpp"

namespace {

struct CourseCardTest : HomeTest {
  void openTours(const KeptPlayer& player = {}, ZRGameMode mode = ZRGameMode::ONE_VS_ONE) {
    open(player);
    tab().EnterModeDepth(mode);
    // Gives the screens time to change and the list time to come to rest. Tests that look at the
    // moments in between call EnterModeDepth themselves.
    stage.Seconds(2);
  }
  // Searches anew at each call, since a view can change its tour. Tests that follow one view
  // through such a change keep the reference instead. Views without data are skipped, and a tour
  // without a card throws, which fails the test with a message.
  CourseView& card(int tour = 1) const {
    for (const auto& card : SceneObject::FindAll<CourseView>()) {
      if (card->CellData() && card->CellData()->TourData.TourNo == tour) return *card;
    }
    throw std::runtime_error("no card");
  }
  static golf::TbTour row(int tour) { return *FindRow(*TheTables().TourDatas(), tour); }
  // Makes a player who has the lesson about the first chest behind him, so that no guide gets in
  // the way; tests of the guide set Flags back to 0. NextKey lies far ahead, so the number of keys
  // stays as given.
  static KeptPlayer playerWith(int stars, int keys = 3, int trophies = 0) {
    KeptPlayer player;
    player.Flags |= Number(ServerBitMaskFlagType::TUTORIAL_CHESTOPEN_CLEAR);
    player.StarOf(1).Amount = stars;
    player.Keys = keys;
    player.NextKey = 99'999'999'999;
    player.TrophyOf(1).Trophy = player.TrophyMax = trophies;
    return player;
  }
  // For a player who may enter the second tour, too, and can pay for it.
  void openToursWithTheSecond() {
    KeptPlayer player = playerWith(0, 3, row(2).UnlockTotalTrophy);
    player.Gold = 100'000;
    openTours(player);
  }
};

}  // namespace

TEST_F(CourseCardTest, OpensToursForTrophies) {
  const int needed = row(2).UnlockTotalTrophy;
  // One trophy short first, then exactly enough: the exact number has to open the tour.
  openTours(playerWith(0, 3, needed - 1));
  EXPECT_TRUE(card(2).lockIcon->IsActive());
  EXPECT_FALSE(card(2).playButton->Object().IsActive());
  EXPECT_NE(card(2).lockDescriptionText->Text().find("1"), std::string::npos);
  openTours(playerWith(0, 3, needed));
  EXPECT_FALSE(card(2).lockIcon->IsActive());
  EXPECT_TRUE(card(2).playButton->Object().IsActive());
}

TEST_F(CourseCardTest, CelebratesANewTourOnce) {
  open(playerWith(0, 3, row(2).UnlockTotalTrophy));
  const auto courses = TheModels().SafeResolve<CourseModel>();
  // Set before the mode is entered, so the card first appears locked although the trophies
  // suffice, and loses its lock before the player's eyes.
  courses->UnlockTour = 2;
  tab().EnterModeDepth(ZRGameMode::CLASSIC_ONE_HOLE_PLAY);
  stage.Seconds(0.7f);  // until the screens have changed
  EXPECT_TRUE(card(2).lockIcon->IsActive());
  stage.Seconds(1.5f);
  EXPECT_FALSE(card(2).lockIcon->IsActive());
  EXPECT_TRUE(card(2).playButton->Object().IsActive());
}

TEST_F(CourseCardTest, OpensOnlyTheTourThatItCelebrates) {
  open(playerWith(0, 3, row(2).UnlockTotalTrophy));
  TheModels().SafeResolve<CourseModel>()->UnlockTour = 2;
  tab().EnterModeDepth(ZRGameMode::CLASSIC_ONE_HOLE_PLAY);
  stage.Seconds(1.2f);  // the list stands still by then
  // Keeps the view itself, because card(2) would no longer find it once it shows the third tour.
  CourseView& one = card(2);
  one.Initialize(card(3).CellData());  // as after a quick swipe
  stage.Seconds(1.5f);
  // The unlocking of tour 2 was due on this view. If it ran on, it would hide or shrink the lock
  // that now belongs to tour 3.
  EXPECT_TRUE(one.lockIcon->IsActive());
  EXPECT_EQ(one.lockIcon->LocalScale(), Vector3::One());
}

TEST_F(CourseCardTest, GivesPlayBackWhateverTheServerSays) {
  openTours();
  const auto patch = TheModels().SafeResolve<TourPatchModel>();
  // Puts the limit at the number of requests made so far, so that the ones after the tap fail.
  http.BreaksAfter = http.Asked;
  card().playButton->Tap();
  EXPECT_EQ(patch->SentTourNo, 1);
  EXPECT_FALSE(card().playButton->Object().IsActive());
  // Called directly, as the play button is no longer active.
  card().OnClickPlayButton();  // the second tap must send no second request
  // Leaves time for the failing download to be given up. After that SentTourNo must be 0, or the
  // card would go on waiting without a play button.
  stage.Seconds(60);
  EXPECT_EQ(patch->SentTourNo, 0);
  EXPECT_TRUE(card().playButton->Object().IsActive());
}

TEST_F(CourseCardTest, BeginsNoMatchWhenOtherCoursesHaveCome) {
  openToursWithTheSecond();
  const auto patch = TheModels().SafeResolve<TourPatchModel>();
  // Ends the patch by hand with the given size and returns the tour that still waits: 0 if the
  // wait was dropped, 2 if the match may begin.
  const auto complete = [&](std::int64_t bytes) {
    patch->TotalDownload = bytes;
    patch->WhenAllComplete.Raise();
    return patch->SentTourNo;
  };
  card(2).playButton->Tap();
  EXPECT_EQ(complete(1000), 0) << "after a download the player decides anew";
  EXPECT_EQ(complete(0), 0) << "these are the courses of a tournament";
  stage.Seconds(1);
  card(2).playButton->Tap();
  // A tap is waiting and nothing had to be loaded, so this time the tour stays set.
  EXPECT_EQ(complete(0), 2);
}

TEST_F(CourseCardTest, TellsOfTheDownloadOfAnotherTourOnTheOneThatIsBuiltIn) {
  openTours();
  const auto patch = TheModels().SafeResolve<TourPatchModel>();
  // Stands for a patch that this card didn't ask for. The tap must bring a message and not go
  // unanswered.
  patch->IsPatching = true;
  patch->TotalDownload = 1000;
  card().playButton->Tap();
  EXPECT_TRUE(sees(GameText("ANOTHER_TOUR_DOWNLOAD")));
}

TEST_F(CourseCardTest, AsksForNoDownloadInTheMatchOfAnotherTour) {
  openToursWithTheSecond();
  card(2).playButton->Tap();
  card(1).playButton->Tap();
  // The second tap has taken the place of the first. The list that arrives next reports 1000
  // bytes, but must not open a question over the match of tour 1.
  EXPECT_EQ(TheModels().SafeResolve<TourPatchModel>()->SentTourNo, 1);
  TheModels().SafeResolve<PatcherViewModel>()->PatchBinDownComplete(1000, {});  // the list was slow
  EXPECT_FALSE(SceneObject::FindFirst<YesNoPopup>());
}

TEST_F(CourseCardTest, AsksForNoDownloadInThePracticeToWhichThePlayerHasGoneMeanwhile) {
  openToursWithTheSecond();
  card(2).playButton->Tap();
  // Practice is entered through the popup for the holes and not through a play button, yet it has
  // to end the wait for tour 2 as well.
  TheModels().SafeResolve<TrainingSelectHolePopupViewModel>()->SetTour(1);
  stage.Seconds(1);
  button("enterButton").Tap();
  TheModels().SafeResolve<PatcherViewModel>()->PatchBinDownComplete(1000, {});  // the list was slow
  EXPECT_FALSE(SceneObject::FindFirst<YesNoPopup>());
  EXPECT_EQ(TheUser().modeInfo.selectedTourNo, 1) << "stands above the way there";
}

TEST_F(CourseCardTest, BeginsNoMatchForWhoHasLeftTheCardMeanwhile) {
  openToursWithTheSecond();
  card(2).playButton->Tap();
  // Leaving for the shop must end the wait. A match begun by the event below would give itself
  // away by the INVALID_TOUR message.
  menu().OnMenuItemSelected(MenuType::Shop);
  TheModels().SafeResolve<TourPatchModel>()->WhenAllComplete.Raise();
  stage.Seconds(1);
  EXPECT_FALSE(sees(GameText("INVALID_TOUR")));
}

TEST_F(CourseCardTest, BeginsNoMatchInTheModeToWhichThePlayerHasGoneMeanwhile) {
  openToursWithTheSecond();
  card(2).playButton->Tap();
  // The tap was meant for the earlier mode. A wait that outlived the change would leave SentTourNo
  // at 2.
  tab().EnterModeDepth(ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME);
  stage.Seconds(2);
  const auto patch = TheModels().SafeResolve<TourPatchModel>();
  patch->WhenAllComplete.Raise();
  EXPECT_EQ(patch->SentTourNo, 0);
}

TEST_F(CourseCardTest, ShowsADownloadOnlyOnTheCardOfItsTour) {
  openToursWithTheSecond();
  CourseView& one = card(2);
  one.playButton->Tap();
  // Set only after the tap, since a tap during a running patch is met with the message about
  // another tour. The bar must depend on the tour of the view as well as on this flag, which stays
  // true when the view changes its tour.
  TheModels().SafeResolve<TourPatchModel>()->IsPatching = true;
  EXPECT_TRUE(one.progress->Object().IsActive());
  one.Initialize(card(3).CellData());  // a locked one, as after a swipe through many tours
  EXPECT_FALSE(one.progress->Object().IsActive());
}

TEST_F(CourseCardTest, ShowsAFeeInRedThatThePlayerCantPay) {
  const int fee = TbTourEx::GetEntryFee(row(1), ZRGameMode::ONE_VS_ONE);
  KeptPlayer player;
  player.Gold = fee - 1;
  openTours(player);
  EXPECT_NE(card().entryFeeParam->Text().find("<color=#ff0000>" + tblStringEx::ToKMB(fee)), std::string::npos);
  // The screen isn't opened anew here: the change of the gold alone has to repaint the fee.
  user.Gold = fee;
  EXPECT_EQ(card().entryFeeParam->Text().find("<color"), std::string::npos);
}

TEST_F(CourseCardTest, OpensAFullStarChestWithAKey) {
  // Enough for one full chest with 5 stars left over. The progress text shows the rest, 5 of the
  // needed number, and the stack text the 1 full chest.
  const int needed = row(1).RequireStarToOpenBox, stars = needed + 5;
  openTours(playerWith(stars, 0));
  EXPECT_EQ(card().chestProgressText->Text(), "5/" + std::to_string(needed));
  EXPECT_EQ(card().stackText->Text(), "1");
  EXPECT_GT(card().chestStand->LocalScale().x, 1);  // a full chest swells
  // Without a key the tap leads to the offer to buy one, and the server keeps all the stars. With
  // a key, further down, it takes the needed ones off and 5 remain.
  card().chestButton->Tap();
  stage.Seconds(2);
  EXPECT_TRUE(TheModels().SafeResolve<KeyBuyPopupViewModel>()->Visible());
  EXPECT_EQ(server.Player().StarOf(1).Amount, stars);
  openTours(playerWith(stars, 1));
  card().chestButton->Tap();
  stage.Seconds(2);
  EXPECT_EQ(server.Player().StarOf(1).Amount, 5);
}

TEST_F(CourseCardTest, ShowsTheChestAgainThatTheServerKeepsClosed) {
  openTours(playerWith(row(1).RequireStarToOpenBox, 0));
  // Raised only on the client, so the tap gets past the client's own count and it is the server
  // that refuses.
  user.KeyCount = 1;  // the server knows that there is no key
  card().chestButton->Tap();
  // The chest disappears at the tap, before the server has answered, so a refusal has to bring it
  // back.
  EXPECT_FALSE(card().chestWidget->IsActive());
  card().chestButton->SetInteractable(false);  // as the lesson about the first chest leaves it
  stage.Seconds(1);
  EXPECT_TRUE(card().chestWidget->IsActive());
  EXPECT_TRUE(card().chestButton->IsInteractable());
}

TEST_F(CourseCardTest, LetsAPlayerFollowAFriendOutOfTheGuideToHisFirstChest) {
  // Made before the tours are opened, so that it is there when the card with the full chest
  // appears.
  const UiTutorialMask& mask = *stage.Make<ChestOpenTutorialManager>().uiTutorialMask;
  KeptPlayer player = playerWith(row(1).RequireStarToOpenBox);
  player.Flags = 0;
  openTours(player);
  CourseView& tour = card();
  // Without a raised mask the checks at the end would hold even if nothing had been taken down.
  ASSERT_TRUE(mask.touchBlockObject->IsActive());
  PinewickCommon::FriendRoom room;
  room.CreateTime = 5;
  room.TourId = 1;
  room.GameMode = Number(ZRGameMode::FRIEND_ONE_VS_ONE);
  TheModels().SafeResolve<FriendsGameInviteViewModel>()->OnNowButtonClick(room);
  stage.Seconds(3);
  // The guide was left halfway, so the mask must free the touches and the chest button must work
  // again without the chest having been opened.
  EXPECT_FALSE(mask.touchBlockObject->IsActive() || mask.targetImage->IsActive());
  EXPECT_TRUE(tour.chestButton->IsInteractable()) << "his friend may have gone";
}

TEST_F(CourseCardTest, GuidesNobodyToHisFirstChestWhileAFriendWaits) {
  const UiTutorialMask& mask = *stage.Make<ChestOpenTutorialManager>().uiTutorialMask;
  KeptPlayer player = playerWith(row(1).RequireStarToOpenBox);
  player.Flags = 0;
  const auto invitation = TheModels().SafeResolve<FriendsGameInviteViewModel>();
  invitation->Accept({});  // on the results, or during a match
  openTours(player);
  EXPECT_FALSE(mask.touchBlockObject->IsActive());
  EXPECT_TRUE(card().chestButton->IsInteractable());
  // With the invitation gone, the same player gets the guide at the next opening: it was only put
  // off and not counted as done.
  invitation->ClearToConnectRoom();
  openTours(player);
  EXPECT_TRUE(mask.touchBlockObject->IsActive()) << "the chest has waited";
}

TEST_F(CourseCardTest, GuidesNobodyToAFirstChestWhoHasOpenedIt) {
  KeptPlayer player = playerWith(row(1).RequireStarToOpenBox, 1);
  player.Flags = 0;
  openTours(player);
  // No guide is running here. Opening the chest must set the flag by itself, or the guide would
  // still come later for someone who needs it no more.
  card().chestButton->Tap();
  stage.Seconds(2);
  EXPECT_EQ(server.Player().StarOf(1).Amount, 0);
  EXPECT_TRUE(user.HasBitMaskFlag(ServerBitMaskFlagType::TUTORIAL_CHESTOPEN_CLEAR));
}

TEST_F(CourseCardTest, TellsWhatEachPlaceWins) {
  openTours({}, ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME);
  const CourseViewPrizeInfoView::Match match{ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME, 1000, 1, 4};
  const std::string text = CourseViewPrizeInfoView::GetPrizeText(match, 4, {1, 0, 0, 1});
  EXPECT_TRUE(text.starts_with("<color=#FF0000>")) << text;
  CourseViewPrizeInfoView& info = *card().prizeInfo;
  info.infoButton->Tap();
  EXPECT_TRUE(info.bubble->IsActive());
  // The pot is the fee of four players, and the reward row holds the winner's share in percent.
  // With a fee of 100 and a share of 60, the pot is 400 and the prize 400 * 60 / 100 = 240.
  // Multiplying first matters, as 60 / 100 is 0 in whole numbers.
  const int pot = 4 * TbTourEx::GetEntryFee(row(1), ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME);
  const int won = pot * TheTables().GetRewardDatas(4)->RewardGolds.front() / 100;
  EXPECT_TRUE(sees(tblStringEx::GetRankText(1) + " : " + tblStringEx::ToKMB(won)));
  info.infoButton->Tap();
  EXPECT_FALSE(info.bubble->IsActive());
}

TEST_F(CourseCardTest, NamesThePriceOfPracticeAndKeepsItOpen) {
  KeptPlayer player;
  player.Gem = 150;
  openTours(player, ZRGameMode::PRACTICE);
  // Serves twice: the card shows this text, and the question after the tap repeats it with a
  // question mark.
  const std::string price =
      "<sprite name=gem> " + std::to_string(TbTourEx::GetPracticeUnlockFee(row(2), ZRGameMode::PRACTICE));
  EXPECT_NE(card(2).practiceUnlockFeeParam->Text().find(price), std::string::npos);
  EXPECT_FALSE(card(2).trainingText->IsActive());
  EXPECT_FALSE(card(2).freePlayText->IsActive());
  card(2).trainingButton->Tap();
  EXPECT_TRUE(sees(price + "?"));
  button("yesButton").OnTap();
  stage.Seconds(3);
  EXPECT_TRUE(card(2).trainingText->IsActive());
  // Hides the view, shows it and fills it again from its data. The practice that was paid for must
  // still be open, so it can't be known to the view alone.
  CourseView& one = card(2);
  one.SetActive(false);  // as when a swipe takes the card out of sight and back
  one.SetActive(true);
  one.Initialize(one.CellData());
  EXPECT_TRUE(one.trainingText->IsActive());
  // Starts from what the server has kept, which shows that the purchase reached it and not just
  // the client.
  openTours(server.Player(), ZRGameMode::PRACTICE);  // as when the game starts again
  EXPECT_FALSE(card(2).lockIcon->IsActive());
  EXPECT_TRUE(card(2).freePlayText->IsActive());
}

TEST_F(CourseCardTest, SwingsItsLockWhileTheListMoves) {
  openTours(playerWith(0, 3, 0));
  // Taken without its sign, as the lock may swing to either side.
  const auto angle = [this] { return std::abs(card(2).lockIcon->LocalRotation().z); };
  EXPECT_EQ(angle(), 0);
  SceneObject::FindAll<ScrollPositionController>().front()->ScrollTo(1, 0.4f);
  // Looks while the list is still on its way, as ScrollTo was given 0.4 seconds. Two seconds later
  // the lock only has to be close to rest.
  stage.Seconds(0.3f);
  EXPECT_GT(angle(), 0.02f);
  stage.Seconds(2);
  EXPECT_NEAR(angle(), 0, 0.001f);
}

TEST_F(CourseCardTest, PractisesOnAHoleWithoutABattleServer) {
  openTours({}, ZRGameMode::PRACTICE);
  card().trainingButton->Tap();
  ASSERT_TRUE(sees("Meadow Links"));
  for (const auto& hole : SceneObject::FindAll<TrainingHoleElement>()) {
    if (hole->HoleNo == 1003) hole->toggle->SetOn(true);
  }
  MatchManager::Room room;
  // Subscribes before the tap on the enter button, so that the room isn't missed. The ASSERT below
  // guards the checks that reach into it.
  const Subscription made = TheMatch().WhenRoomInfoChanged.Subscribe([&](const auto& info) { room = info; });
  button("enterButton").Tap();
  stage.Frames(10);
  ASSERT_TRUE(room);
  EXPECT_EQ(room->HoleNo, 1003);
  EXPECT_EQ(room->CourseNo, 1);
  EXPECT_EQ(room->byGameMode, ZRGameMode::PRACTICE);
  // No battle server fills in the player here, so the room must already hold his id and his bag.
  // The indices of the bags begin at 1, and ClanInfo has to stay absent for this player.
  const PinewickRTNetClass::ZRPlayerInfo& me = *room->arrPlayerInfo->front();
  EXPECT_EQ(me.UserUID, user.UID());
  EXPECT_GT(me.BagItem->size(), 10u);
  EXPECT_EQ(me.BagItem->front()->BagIndex, 1);
  EXPECT_FALSE(me.UserDetail->ClanInfo);
}
