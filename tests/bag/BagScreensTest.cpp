/*
 * Drives the bag screen the way a player would, by taps, tabs and scrolling, and checks what its
 * widgets then show. The fixture builds a stage with a loaded player and an open bag, and its
 * helpers look the views up in the live scene. Tests change the player by loading him again, or by
 * answering or refusing the request that a tap has sent. A request goes out when frames pass, so a
 * test lets the stage run between the tap and the look at what was sent.
 */
#include "bag/BagTest.hpp"
#include "engine/ui/ScreenText.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/game/Bag.hpp"
#include "protocol/game/Result.hpp"
#include "screens/bag/AbilityView.hpp"
#include "screens/bag/BagView.hpp"
#include "screens/bag/BagViewController.hpp"
#include "screens/bag/BallGroupView.hpp"
#include "screens/bag/BallInfoPopupView.hpp"
#include "screens/bag/ClubBagBuyPopupView.hpp"
#include "screens/bag/ClubTypeGroupView.hpp"
#include "screens/bag/EquipView.hpp"
#include "tables/TableManager.hpp"
#include "ui/PopupManager.hpp"
#include "ui/RedDotModel.hpp"

using namespace PinewickGame;

namespace {

struct BagScreensTest : BagTest {
  // Initialized before the constructor body runs, so the popup manager is already on the stage
  // when the views are made and the player is loaded.
  PopupManager& popups = lobby.stage.Make<PopupManager>();
  BagScreensTest() {
    // The order matters: tables, resources and the view exist before the player is loaded, and the
    // bag is shown last. The final frame lets the screen build its rows, which the helpers below
    // rely on.
    TheTables().LoadTables();
    lobby.stage.Make<CommonResourceContainer>();
    lobby.stage.Make<BagViewLink>();
    load({item(Driver), item(Heron, 2, 6), item(Wood)}, {inBag(1, Driver), inBag(1, Wood, CLUB_TYPE::TYPE_2W)});
    bag->SetVisible(true);
    lobby.stage.Frames();
  }
  template <class T>
  T& the() const {
    // The list isn't checked for being empty, so a T must have been made on the stage before.
    // Hidden objects are found as well.
    return *SceneObject::FindAll<T>(true).front();
  }
  ClubTypeGroupView& rowOf(CLUB_TYPE type) const {
    // A row is the child of the scroll content that bears the name of the enum value, such as
    // TYPE_1W. It must exist, as the result is used unchecked.
    return *the<BagView>().scroll->Content->Object().FindChild(EnumName(type))->Get<ClubTypeGroupView>();
  }
  EquipClubView& slotOf(int club) const {
    // Slots without a club are skipped. Throwing makes a missing club fail the test with a message
    // instead of using a null slot.
    for (const Ref<EquipClubView>& one : SceneObject::FindAll<EquipClubView>()) {
      if (one->Club() && one->Club()->Index() == club) return *one;
    }
    throw std::runtime_error("the club is in no slot");
  }
};

}  // namespace

TEST_F(BagScreensTest, ACardShowsTheClubsState) {
  // Looks in the row of the 1W clubs alone, so it finds the two drivers and 103, but not the Wood.
  const auto cardOf = [&](int club) -> ItemClubView& {
    for (const Ref<ItemClubView>& one : rowOf(CLUB_TYPE::TYPE_1W).Object().All<ItemClubView>()) {
      if (one->Club()->Index() == club) return *one;
    }
    throw std::runtime_error("no card");
  };
  // The basic club bears the beginner's text in place of a level.
  EXPECT_TRUE(cardOf(Driver).beginnerClubText->IsActive());
  EXPECT_FALSE(cardOf(Driver).levelText->IsActive());

  ItemClubView& heron = cardOf(Heron);
  // Heron is at level 2 and has 6 cards where 5 are needed, so the upgrade mark is shown.
  EXPECT_EQ(heron.sliderText->Text(), "6/5");
  EXPECT_TRUE(heron.canUpgradeImage->IsActive());
  // The reference to the card is kept across the load, so the view has to update the existing card
  // and not build a new one. Level 5 is the last, hence no slider.
  load({item(Driver), item(Heron, 5, 3)}, {inBag(1, Driver)});
  EXPECT_TRUE(heron.maxLevel->IsActive());
  EXPECT_FALSE(heron.slider->IsActive());

  // The player doesn't own 103 yet. Its card is there all the same, but locked, until a load
  // brings the club.
  ItemClubView& unknown = cardOf(103);
  EXPECT_TRUE(unknown.lockObject->IsActive());
  load({item(Driver), item(103, 1, 1)}, {inBag(1, Driver)});
  EXPECT_FALSE(unknown.lockObject->IsActive());
}

TEST_F(BagScreensTest, ATapOnAClubOfTheBagOpensItAndBringsItsKindForward) {
  // Index is the place among the siblings, so a smaller one is further forward. The row that was
  // brought forward ends at 1, not at 0.
  const int before = rowOf(CLUB_TYPE::TYPE_2W).Object().Index();
  slotOf(Wood).button->Tap();
  EXPECT_TRUE(slotOf(Wood).infoButton->IsActive());
  EXPECT_FALSE(slotOf(Driver).infoButton->IsActive());
  EXPECT_LT(rowOf(CLUB_TYPE::TYPE_2W).Object().Index(), before);
  slotOf(Driver).button->Tap();
  EXPECT_FALSE(slotOf(Wood).infoButton->IsActive());
  EXPECT_EQ(rowOf(CLUB_TYPE::TYPE_1W).Object().Index(), 1);

  slotOf(Wood).button->Tap();
  // Goes to the balls and back to the clubs. The order of the rows has to hold after this detour
  // and another tap on the same club.
  for (const std::size_t tab : {1, 0}) the<EquipView>().categories[tab]->Tap();
  slotOf(Wood).button->Tap();
  EXPECT_EQ(rowOf(CLUB_TYPE::TYPE_2W).Object().Index(), 1) << "its row came first before the balls were looked at";
}

TEST_F(BagScreensTest, OnlyOpenBagsCanBeChosen) {
  EquipView& view = the<EquipView>();
  // The player was loaded with two slots, so the toggles 0 and 1 are open and a tap on the third
  // changes nothing.
  view.equipIndexToggles[2]->Tap();
  EXPECT_EQ(equipment->EquipIndex, 0);
  view.equipIndexToggles[1]->Tap();
  EXPECT_EQ(equipment->EquipIndex, 1);
  lobby.stage.Frames();
  // EquipIndex counts from 0 but the request from 1, so index 1 is sent as slot 2. The choice is
  // made before the server answers, and a refusal has to take back both the index and the toggle.
  EXPECT_EQ(lobby.Sent<ChoiceGolfBagSlotReq>().GolfBagSlot, 2);
  lobby.Refuse(Result::WrongGolfBagIndex);
  EXPECT_EQ(equipment->EquipIndex, 0);
  EXPECT_TRUE(view.equipIndexToggles[0]->IsOn());
}

TEST_F(BagScreensTest, WhatIsNewIsMarkedUntilItWasLookedAt) {
  const auto& clubs = *the<EquipView>().categories.front();
  EXPECT_FALSE(clubs.redDot->IsActive());
  bag->SetVisible(false);
  // The first call tells the model what the player already has, and Heron is what the second one
  // adds. That is why removing Heron's mark alone clears the dot. The bag is hidden meanwhile, so
  // showing it must bring the dot up.
  RedDotModel::Instance().GetInventoryRedDotNum({item(Driver)});
  RedDotModel::Instance().GetInventoryRedDotNum({item(Driver), item(Heron)});
  bag->SetVisible(true);
  EXPECT_TRUE(clubs.redDot->IsActive());
  RedDotModel::Instance().RemoveInvenRedDotCountSingle(EquipCategory::Clubs, Heron);
  EXPECT_FALSE(clubs.redDot->IsActive()) << "the new club was looked at";
}

TEST_F(BagScreensTest, TheBookmarkIsThatOfThePlaceInTheList) {
  const BagView& view = the<BagView>();
  the<EquipView>().categories[1]->Tap();
  lobby.stage.Frames();
  the<EquipView>().categories[0]->Tap();
  lobby.stage.Frames();
  EXPECT_TRUE(view.bookmarks[0]->IsOn());
  // Position 0 is the lower end of the list and 1 its top.
  view.scroll->SetVerticalPosition(0);
  EXPECT_TRUE(view.bookmarks[2]->IsOn());
  view.scroll->SetVerticalPosition(1);
  EXPECT_TRUE(view.bookmarks[0]->IsOn()) << "also while all of it is in sight";
  // Leaves the list at its last bookmark, so that the check after reopening can tell a reset from
  // a place that was merely kept.
  view.bookmarks[2]->Tap();
  bag->SetVisible(false);
  bag->SetVisible(true);
  EXPECT_TRUE(view.bookmarks[0]->IsOn()) << "the screen opens at its top";
}

TEST_F(BagScreensTest, ABallIsChosenFromItsPopup) {
  lobby.stage.Make<BallInfoPopupViewLink>();
  // The load names 1001 as the chosen ball, so the first ball starts out selected and 1002, of
  // which there are 3, does not.
  load({item(Driver), item(1002, 1, 3)}, {inBag(1, Driver)});
  the<EquipView>().categories[1]->Tap();
  EXPECT_FALSE(rowOf(CLUB_TYPE::TYPE_1W).IsActive());
  lobby.stage.Frames(10);
  const auto balls = the<BallGroupView>().Object().All<ItemBallView>();
  // Stops the test here when the list is too short, since both balls are used by index below.
  ASSERT_GE(balls.size(), 2u);
  EXPECT_TRUE(balls[0]->selectedObject->IsActive());
  EXPECT_EQ(balls[1]->CountText->Text(), "x 3");
  balls[1]->button->Tap();
  BallInfoPopupView& popup = the<BallInfoPopupView>();
  EXPECT_EQ(popup.remainText->Text(), "3");
  popup.selectButton->Tap();
  EXPECT_FALSE(popup.IsActive());
  lobby.stage.Frames();
  EXPECT_EQ(lobby.Sent<ChoiceBallReq>().BallIdx, 1002);
  // The selection mark is checked after the answer, which carries the chosen ball back.
  lobby.Answer<ChoiceBallRes>([](auto& answer) { answer.BallIdx = 1002; });
  EXPECT_TRUE(balls[1]->selectedObject->IsActive());
  EXPECT_FALSE(balls[0]->selectedObject->IsActive());
}

TEST_F(BagScreensTest, AnotherBagHasItsPrice) {
  lobby.stage.Make<ClubBagBuyPopupViewLink>();
  the<EquipView>().newBagOpenButton->Tap();
  ClubBagBuyPopupView& popup = the<ClubBagBuyPopupView>();
  EXPECT_EQ(popup.currencyView->text->Text(), "200");
  lobby.stage.Seconds(1);
  // One gem short of the price of 200 keeps the popup open, and exactly 200 is enough.
  TheUser().Gem = 199;
  popup.buyButton->Tap();
  EXPECT_TRUE(popup.IsActive());
  TheUser().Gem = 200;
  popup.buyButton->Tap();
  EXPECT_FALSE(popup.IsActive());
}

TEST_F(BagScreensTest, ABarTellsWhatTheNextLevelAndFittingBring) {
  AbilityView& accuracy = lobby.stage.Make<AbilityView>();
  accuracy.abilType = CLUB_ABIL_TYPE::ACCURACY;
  const Ptr<ItemClub> heron = bag->TryGetValue(Heron);  // 40 at level 2, 47 at the next
  accuracy.SetModel(*heron, 1);
  EXPECT_EQ(accuracy.abilValueText->Text(), "40");
  EXPECT_EQ(accuracy.nextAbilValueText->Text(), "+7");
  // The bar is full at 100, so 40 fills 0.4 of it.
  EXPECT_FLOAT_EQ(accuracy.curValueImage->Fill(), 0.4f);
  // An option of type 2 counts for accuracy and adds 5 to the 40 of the club.
  heron->clubFittingOptions.Emplace().push_back(ItemClub::ClubFittingOption{Heron, 2, 1, 5});
  accuracy.SetModel(*heron, 1);
  EXPECT_EQ(accuracy.abilValueText->Text(), "45");
  // This bar reaches to the next level with the fitting on top: 47 + 5 = 52 of 100.
  EXPECT_FLOAT_EQ(accuracy.fittingPlusImage->Fill(), 0.52f);
  // The ball guide is cut off at 5 and has two decimals, while power has one.
  EXPECT_EQ(AbilityView::GetAbilValueText(CLUB_ABIL_TYPE::BALL_GUIDE, 6.2f), "5.00");
  EXPECT_EQ(AbilityView::GetAbilValueText(CLUB_ABIL_TYPE::POWER, 12.34f), "12.3");
}
