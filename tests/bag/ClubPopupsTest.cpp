/*
 * Tests the popups of a club with their real views: its info, the upgrade, the fitting and the
 * look at higher levels. Models and views are joined by the links that the fixture makes, and a
 * popup is opened through the controller or by giving its model a club. The tests follow a request
 * from the tap through the wait to the answer or refusal, and check which buttons are locked
 * meanwhile. Time is moved by hand, as the shows run for seconds.
 */
#include "bag/BagTest.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Layout.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/game/Bag.hpp"
#include "protocol/game/Result.hpp"
#include "screens/bag/BagViewController.hpp"
#include "screens/bag/ClubFittingPopupView.hpp"
#include "screens/bag/ClubFittingRules.hpp"
#include "screens/bag/ClubInfoPopupView.hpp"
#include "screens/bag/ClubUpgradePopupView.hpp"
#include "screens/bag/UiClubInfoPopup.hpp"
#include "screens/social/FriendsViewController.hpp"
#include "tables/TableManager.hpp"
#include "ui/PopupManager.hpp"
#include "ui/Popups.hpp"

using namespace PinewickGame;

namespace {

struct ClubPopupsTest : BagTest {
  PopupManager& popups = lobby.stage.Make<PopupManager>();
  ClubPopupsTest() {
    TheTables().LoadTables();
    lobby.stage.Make<CommonResourceContainer>();
    // The views are made before the player is loaded, so they are there when a popup model first
    // gets a club.
    lobby.stage.Make<ClubInfoPopupViewLink>();
    lobby.stage.Make<ClubComparePopupViewLink>();
    lobby.stage.Make<ClubUpgradePopupViewLink>();
    lobby.stage.Make<ClubFittingPopupViewLink>();
    // Heron is in the bag, so its popup is the info and not the comparison. Its 12 cards cover the
    // 10 for level 4 and leave 2.
    load({item(Driver), item(Heron, 3, 12), item(103, 1, 1)}, {inBag(1, Heron)});
    TheUser().Gold = 1000;
  }
  template <class T>
  T& the() const {
    return *SceneObject::FindAll<T>(true).front();
  }
  ClubInfoPopupViewImple& info() const { return *the<ClubInfoPopupView>().imple; }
};

}  // namespace

TEST_F(ClubPopupsTest, AClubTellsWhyItCantBeUpgraded) {
  struct Case {
    int Club, Level, Cards;
    const char* Description;  // null when the club can be upgraded
  };
  // Heron needs 10 cards at level 3, so 9 fall short and 10 are just enough. At level 5 even 90
  // cards don't help.
  for (const Case& one : {Case{Driver, 1, 1, "BEGINNERS_CLUB"}, Case{Heron, 5, 90, "MAX_UPGRADE"},
                          Case{Heron, 3, 9, "CLUB_COLLECT_MORE"}, Case{Heron, 3, 10, nullptr}}) {
    // The club under test is put into the bag itself, as the comparison would open otherwise and
    // info() would be the wrong popup.
    load({item(one.Club, one.Level, one.Cards)}, {inBag(1, one.Club)});
    BagViewController::Instance().Popup(one.Club, one.Club);
    // The button and the reason exclude each other: one of the two is shown in each case.
    EXPECT_EQ(info().upgradeButton->IsActive(), one.Description == nullptr);
    EXPECT_EQ(info().descriptionText->IsActive(), one.Description != nullptr);
    if (one.Description) {
      EXPECT_EQ(info().descriptionText->Term(), one.Description);
    }
  }
}

TEST_F(ClubPopupsTest, AClubOfTheTableIsShownAsItComes) {
  UiClubInfoPopup& popup = lobby.stage.Make<UiClubInfoPopup>();
  popup.Initialize(Heron);
  // The popup shows the club at level 1, although the player owns Heron at level 3. The expected
  // text is computed from the same status, so it follows the table.
  const float power = popup.abilities->rows[0]->GetValue(bag->TryGetValue(Heron)->StatusAt(1));
  EXPECT_EQ(popup.abilities->rows[0]->abilValueText->Text(),
            AbilityView::GetAbilValueText(CLUB_ABIL_TYPE::POWER, power));
  popup.closeButton->Tap();
  EXPECT_FALSE(popup.IsActive());
  // For an index without a club the popup stays closed.
  popup.Initialize(-1);
  EXPECT_FALSE(popup.IsActive());
}

TEST_F(ClubPopupsTest, HigherLevelsCanBeLookedAt) {
  BagViewController::Instance().Popup(Heron, Heron);
  info().levelTuner->upButton->Tap();  // the next level takes 10 cards
  EXPECT_EQ(info().itemClubView->levelText->Text(), "4");
  // The card shows what would be left after the upgrade: 12 - 10 = 2.
  EXPECT_EQ(info().itemClubView->Club()->Count(), 2);
  // The first tap leads from 4 to 5, and the second has no effect since 5 is the last level.
  info().levelTuner->upButton->Tap();
  info().levelTuner->upButton->Tap();
  EXPECT_EQ(info().levelTuner->Level(), 5);
  EXPECT_EQ(info().abilities->rows[0]->nextAbilValueText->Text(), "+10");
  info().levelTuner->downButton->Tap();
  info().levelTuner->downButton->Tap();
  // Two steps down from 5 lead to 3, the level the player has, and it goes no lower. The club in
  // the bag must not change while levels are tried.
  EXPECT_FALSE(info().levelTuner->downButton->IsInteractable());
  EXPECT_EQ(bag->TryGetValue(Heron)->Level(), 3);
}

TEST_F(ClubPopupsTest, AnUpgradeIsPaidShownAndOver) {
  BagViewController::Instance().Popup(Heron, Heron);
  lobby.stage.Seconds(1);
  info().upgradeButton->Tap();
  // Locked from the tap until the server has spoken, so that a second tap can't pay twice. A
  // refusal has to unlock it.
  EXPECT_FALSE(info().upgradeButton->IsInteractable());
  lobby.stage.Frames();
  lobby.Refuse(Result::LackGold);
  EXPECT_TRUE(info().upgradeButton->IsInteractable());

  lobby.stage.Seconds(1);
  info().upgradeButton->Tap();
  lobby.stage.Frames();
  lobby.Answer<UpgradeClubRes>([](auto& answer) {
    answer.Gold = 500;
    // What the server sends is the state after the upgrade: level 4 with 2 cards left.
    answer.InventoryItem = item(Heron, 4, 2);
  });
  ClubUpgradePopupView& show = the<ClubUpgradePopupView>();
  ASSERT_TRUE(show.IsActive());
  // The show starts from the old state, with 12 cards, although the answer has already come.
  EXPECT_EQ(show.itemClubView->Club()->Count(), 12);
  EXPECT_FALSE(show.tapToClose->IsActive());
  EXPECT_FALSE(info().upgradeButton->IsInteractable()) << "it may lie under the finger that hurries the show";
  // Taps hurry the show on, and twenty are more than enough for its end. No time passes between
  // them, so it is the taps that finish it.
  for (int i = 0; i < 20; ++i) show.skipFrame->Tap();
  EXPECT_EQ(show.itemClubView->levelText->Text(), "4");
  EXPECT_EQ(show.itemClubView->Club()->Count(), 2);
  show.tapToClose->Tap();
  EXPECT_FALSE(show.IsActive());
  EXPECT_TRUE(info().upgradeButton->IsInteractable());
}

TEST_F(ClubPopupsTest, AnAcceptedInvitationEndsTheirShows) {
  const auto upgrade = TheModels().SafeResolve<ClubUpgradePopupViewModel>();
  const auto fitting = TheModels().SafeResolve<ClubFittingPopupViewModel>();
  const auto club = bag->TryGetValue(Heron);
  BagViewController::Instance().Popup(Heron, Heron);
  // Both shows are opened straight through their models, as one after the other would take a whole
  // round of requests.
  fitting->SetInfo(club);
  upgrade->Upgrade(*club);
  SceneObject& screen = lobby.stage.Add<Canvas>().Object();
  // All three get one parent, and later children lie in front, so the info is behind the fitting
  // and the upgrade.
  the<ClubInfoPopupView>().Object().SetParent(&screen);
  the<ClubFittingPopupView>().Object().SetParent(&screen);
  the<ClubUpgradePopupView>().Object().SetParent(&screen);
  Layout::Arrange();
  FriendsViewController::Instance().OnNowButtonClick();
  EXPECT_FALSE(upgrade->Visible() || fitting->Visible());
  EXPECT_FALSE(the<ClubInfoPopupView>().IsActive()) << "it was behind them";
}

TEST_F(ClubPopupsTest, FittingLocksUntilItsShowIsOver) {
  BagViewController::Instance().Popup(Heron, Heron);
  info().fittingButton->Tap();
  ClubFittingPopupView& fitting = the<ClubFittingPopupView>();
  ASSERT_TRUE(fitting.IsActive());
  // The popup whose parent has the higher index is drawn in front.
  EXPECT_GT(fitting.Object().Parent()->Index(), the<ClubInfoPopupView>().Object().Parent()->Index()) << "in front";
  lobby.stage.Seconds(1);
  fitting.normal->button->Tap();
  lobby.stage.Frames();
  EXPECT_EQ(lobby.Sent<FittingClubReq>().ClubIdx, Heron);
  // Closing has no effect while the request is on its way.
  fitting.closeButton->Tap();
  EXPECT_TRUE(fitting.IsActive());
  lobby.StaySilent();
  EXPECT_TRUE(fitting.closeButton->IsInteractable()) << "no answer will come";

  // Sent past the popup, as a retry would be. The popup has to take up the answer even though its
  // button wasn't tapped again.
  FittingClubReq again;  // the player is offered to try again
  again.ClubIdx = Heron;
  lobby.network.RequestProtocolToGameServer(again);
  lobby.stage.Frames();
  // Type 1 is power, and the value of 3 is what the bag must report at the end.
  const ItemClub::ClubFittingOption power{Heron, 1, 1, 3};
  lobby.Answer<FittingClubRes>([&](auto& answer) {
    answer.UseCurrency = PinewickCommon::ClubFittingUseCurrencyType::Gold;
    answer.FittingClubOptions.Emplace().push_back(power);
    answer.GoldResult = PinewickCommon::ClubFittingUseGoldResult{item(Heron, 3, 10), 500};
  });
  // Locked again for the show, which is still running after 2 seconds and over after 5.
  EXPECT_FALSE(fitting.closeButton->IsInteractable());
  lobby.stage.Seconds(2);
  EXPECT_TRUE(fitting.cards[0]->IsActive());
  EXPECT_TRUE(fitting.cards[0]->specialText->IsActive());
  lobby.stage.Seconds(3);
  EXPECT_TRUE(fitting.closeButton->IsInteractable());
  EXPECT_EQ(fitting.goldText->Text(), "500");
  EXPECT_EQ(fitting.imple->fittingSlots[0]->gageImage->Fill(), 1);
  EXPECT_EQ(bag->TryGetValue(Heron)->GetClubFittingOption(CLUB_ABIL_TYPE::POWER), 3);
}

TEST_F(ClubPopupsTest, WhatFittingCostsMustBeThere) {
  // With 499 gold the fitting can't be paid, so a popup tells so and no request waits.
  TheUser().Gold = 499;
  TheModels().SafeResolve<ClubFittingPopupViewModel>()->SetInfo(bag->TryGetValue(Heron));
  lobby.stage.Seconds(1);
  the<ClubFittingPopupView>().normal->button->Tap();
  lobby.stage.Frames();
  EXPECT_FALSE(lobby.Waiting().As<FittingClubReq>());
  EXPECT_TRUE(popups.mCanvas->Object().First<PinewickPopup::ConfirmPopup>());
}

TEST_F(ClubPopupsTest, OnlyAPlayerWhoKnowsHisScrewsIsToldThatTheyAreTooFew) {
  TheModels().SafeResolve<ClubFittingPopupViewModel>()->SetInfo(bag->TryGetValue(Heron));
  const auto tap = [&] {
    lobby.stage.Seconds(1);
    the<ClubFittingPopupView>().screw->button->Tap();
    lobby.stage.Frames();
  };
  // A known count of zero is refused at once, with the name of the missing screw.
  TheUser().AddTicketItem(PinewickCommon::TicketItem{PinewickCommon::TicketKind::FittingScrewNormal, 0});
  tap();
  EXPECT_FALSE(lobby.Waiting().As<FittingClubReq>());
  const auto popup = popups.mCanvas->Object().First<PinewickPopup::ConfirmPopup>();
  EXPECT_EQ(popup->messageText->Text(), "You need more screws: Normal");
  popup->confirmButton->Tap();
  // Now the count is unknown, which isn't the same as zero, so the request goes out.
  TheUser().TicketItems.Reset();
  tap();
  EXPECT_TRUE(lobby.Waiting().As<FittingClubReq>()) << "the server decides";
}

TEST_F(ClubPopupsTest, TheReelsShowWhatTheClubCouldGet) {
  const Ptr<ItemClub> heron = bag->TryGetValue(Heron);
  // The options are drawn at random, so the range is checked over many draws. The assertion ends
  // the test before an empty option would be used.
  for (int i = 0; i < 50; ++i) {
    const auto option = ClubFittingRules::RandomOption(*heron);
    ASSERT_TRUE(option);
    EXPECT_GE(option->EffectValue, 1);
    EXPECT_LE(option->EffectValue, 10);
  }
  EXPECT_FALSE(ClubFittingRules::RandomOption(*bag->TryGetValue(Driver))) << "it can't be fitted";
  // A value of 1.9 isn't special, while the 3 in the test of the show is.
  EXPECT_FALSE(ClubFittingRules::IsSpecial({Heron, 1, 1, 1.9f}));
}
