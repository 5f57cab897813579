/*
 * Runs the places where chests wait to be opened: the tour slots, the free chests and the pin
 * chest. The tests feed in server messages or user data, tap the buttons and compare both the look
 * of a view and the request it sends. A request goes out with a frame, so the stage is advanced
 * between a tap and the look at what was sent, and Answer or Refuse then plays the server's part.
 */
#include "bag/BagTest.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/game/Chests.hpp"
#include "protocol/game/Result.hpp"
#include "screens/rewards/FreeChestView.hpp"
#include "screens/rewards/OpenBoxPopupView.hpp"
#include "screens/rewards/PinChestView.hpp"
#include "screens/rewards/RewardBoxesView.hpp"
#include "ui/PopupManager.hpp"

using namespace PinewickGame;

namespace {

struct ChestSlotsTest : BagTest {
  ChestSlotsTest() {
    lobby.stage.Make<CommonResourceContainer>();
    lobby.stage.Make<PopupManager>();
    lobby.stage.Make<OpenBoxPopupViewLink>();
  }
};

}  // namespace

TEST_F(ChestSlotsTest, OneChestIsUnlockedAtATimeAndOthersCostGems) {
  // Slots are numbered from 1 and boxes from 0, so slot 1 is boxes[0], slot 3 is boxes[2], and
  // boxes[1] stays empty.
  RewardBoxesView& slots = lobby.stage.Make<RewardBoxesView>();
  EXPECT_FALSE(slots.boxes[0]->IsActive());
  lobby.network.WhenChestSlotChanged.Raise(
      std::vector<Maybe<TourChest>>{TourChest{1, 1, 101, false, 0}, TourChest{3, 1, 2, false, 0}});
  EXPECT_TRUE(slots.boxes[0]->tapToOpen->IsActive());
  EXPECT_FALSE(slots.boxes[1]->boxImage->IsActive());

  slots.boxes[0]->button->Tap();
  OpenBoxPopupView& popup = *SceneObject::FindFirst<OpenBoxPopupView>();
  // While no other chest is being unlocked the popup offers the start of the wait, not the opening
  // for gems.
  EXPECT_FALSE(popup.openNowButton->IsActive());
  popup.unlockStartButton->Tap();
  lobby.stage.Frames();
  EXPECT_EQ(lobby.Sent<UnlockTourChestReq>().SlotId, 1);
  lobby.Answer<UnlockTourChestRes>([](auto& answer) {
    answer.SlotId = 1;
    answer.WaitTimeSec = 90;
  });
  // The one wait is taken by slot 1, so slot 3 no longer invites a tap.
  EXPECT_FALSE(slots.boxes[2]->tapToOpen->IsActive());

  TheUser().Gem = 0;
  slots.boxes[2]->button->Tap();
  EXPECT_TRUE(popup.anotherProcessText->IsActive());
  // With no gems the tap must not lead to an opening, and the popup stays.
  popup.openNowButton->Tap();
  EXPECT_TRUE(popup.IsActive()) << "it costs gems";
  popup.closeButton->Tap();
  // One second more than the 90 of the answer, so the wait is over and the chest opens without
  // gems.
  lobby.stage.Seconds(91);
  slots.boxes[0]->button->Tap();
  lobby.stage.Frames();
  EXPECT_FALSE(lobby.Sent<GetItemTourChestReq>().IsUseGem);
}

TEST_F(ChestSlotsTest, AChestDropsIntoItsSlotOnce) {
  RewardBoxesView& slots = lobby.stage.Make<RewardBoxesView>();
  // Returns the size right after the message, before the animation has run: 0 means that the chest
  // begins to drop, 1 that it was already lying there. The second that follows lets a drop finish
  // before the next message.
  const auto put = [&](int grade) {
    lobby.network.WhenChestSlotChanged.Raise(std::vector<Maybe<TourChest>>{TourChest{1, 1, std::int16_t(grade)}});
    const float size = slots.boxes[0]->boxImage->Object().LocalScale().x;
    lobby.stage.Seconds(1);
    return size;
  };
  EXPECT_EQ(put(1), 0);
  EXPECT_EQ(put(1), 1);
  // Grade 0 empties the slot, so the chest after it is a new one and drops again.
  put(0);
  EXPECT_EQ(put(2), 0) << "another one";
}

TEST_F(ChestSlotsTest, AnotherChestInASlotHasItsOwnLook) {
  const RewardBoxesView& slots = lobby.stage.Make<RewardBoxesView>();
  // Joins the name of the picture and the text, so a difference in either is enough. No time
  // passes in between, so the look has to change with the message itself.
  const auto lookOf = [&](int grade) {
    lobby.network.WhenChestSlotChanged.Raise(std::vector<Maybe<TourChest>>{TourChest{1, 1, std::int16_t(grade)}});
    return slots.boxes[0]->boxImage->Sprite.Name + slots.boxes[0]->chestText->Text();
  };
  const std::string first = lookOf(1);
  EXPECT_NE(lookOf(2), first) << "both are locked";
}

TEST_F(ChestSlotsTest, FreeChestsComeWithTime) {
  FreeChestView& view = lobby.stage.Make<FreeChestView>();
  EXPECT_FALSE(view.button->IsActive());
  // Slot 2 is ready first, after 5 seconds against 90, so it is the one the button asks for.
  lobby.network.WhenGetItemFreeChest.Raise(std::vector<Maybe<FreeChest>>{FreeChest{1, 90}, FreeChest{2, 5}});
  EXPECT_FALSE(view.button->IsInteractable());
  // At 5.5 seconds the button is still closed and at 6.5 it is open: the extra second keeps the
  // client from asking too early.
  lobby.stage.Seconds(5.5f);
  EXPECT_FALSE(view.button->IsInteractable()) << "a second later than the server says";
  lobby.stage.Seconds(1);
  view.button->Tap();
  lobby.stage.Frames();
  EXPECT_EQ(lobby.Sent<GetItemFreeChestReq>().SlotId, 2);
  EXPECT_NE(view.smallBox->Color, view.boxBig->Color) << "the other one has to wait";
  // That makes 96.5 seconds, so slot 1 is ready too and both boxes have the same colour.
  lobby.stage.Seconds(90);
  EXPECT_EQ(view.smallBox->Color, view.boxBig->Color);
}

TEST_F(ChestSlotsTest, PinsFillTheirChest) {
  PinChestView& view = lobby.stage.Make<PinChestView>();
  // Writes the user data and raises the event by hand, since the view is told of a change by the
  // event.
  const auto fill = [&](int pins, int lock) {
    TheUser().PinChest = PinewickCommon::PinChest{1, 1, std::int16_t(pins), lock};
    TheUser().WhenUpdateUserData.Raise();
  };
  fill(7, 0);
  EXPECT_EQ(view.gaugeText->Text(), "7/10");
  // Three pins are missing, so the tap brings up a message instead of a request.
  view.button->Tap();
  EXPECT_TRUE(view.messageBalloonText->IsActive());

  fill(10, 0);
  view.button->Tap();
  lobby.stage.Frames();
  EXPECT_EQ(lobby.Sent<GetItemPinChestReq>().SlotId, 1);
  lobby.Refuse(Result::ErrorOpenPinChest);

  // While the chest is locked the 3 pins aren't shown. The view displays the price for ending the
  // wait, 2 gems for 1200 seconds.
  fill(3, 1200);  // a server may count on meanwhile
  EXPECT_FALSE(view.gauge->IsActive());
  EXPECT_TRUE(view.lockPriceText->Text().ends_with(" 2"));
  TheUser().Gem = 5;
  view.button->Tap();
  // Gives the popup time to open. At 1199 seconds the price is still 2.
  lobby.stage.Seconds(1);
  view.gemUsePopup->buyButton->Tap();
  lobby.stage.Frames();
  EXPECT_EQ(lobby.Sent<BuyPinChestReq>().UseCost, 2);
  lobby.Answer<BuyPinChestRes>([](auto& answer) { answer.LastGem = 3; });
  EXPECT_FALSE(view.gemUsePopup->IsActive());
  // Buying ends the wait and starts the gauge at 0, not at the 3 pins counted meanwhile.
  EXPECT_EQ(view.gaugeText->Text(), "0/10");
  EXPECT_EQ(TheUser().Gem, 3);

  fill(0, 1200);
  // Half of the wait is over, so a restart would show up as about 1200 seconds instead of about
  // 600.
  lobby.stage.Seconds(600);
  view.button->Tap();
  lobby.stage.Seconds(1);
  const std::string left = view.timerText->Text();
  view.gemUsePopup->buyButton->Tap();
  lobby.stage.Frames();
  lobby.Refuse(Result::ErrorOpenPinChest);
  EXPECT_EQ(view.timerText->Text(), left) << "a refusal doesn't begin the wait anew";
}
