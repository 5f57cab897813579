/*
 * Checks how the bag and the equipment screen follow the server: what a load fills in, when bag
 * states are asked for, how a refused choice is undone and how a purchase opens a bag. The server
 * counts bags from 1, the screen from 0.
 */
#include "bag/BagTest.hpp"
#include "protocol/game/Bag.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/ShopPurchase.hpp"
#include "serialization/Codec.hpp"

using namespace PinewickGame;

using BagModelsTest = BagTest;

TEST_F(BagModelsTest, TheInventoryFillsTheBag) {
  load({item(Driver), item(Heron, 2, 3), item(Wood), item(1002, 1, 4), item(1004, 1, 2), item(99999)},
       {inBag(1, Heron)});
  EXPECT_EQ(bag->TryGetValueByUid(CLUB_TYPE::TYPE_1W, Heron)->Level(), 2);
  EXPECT_EQ(bag->TryGetValue(103)->UID, 0);
  EXPECT_EQ(bag->TryGetBall(1002)->Count(), 4);
  EXPECT_EQ(bag->TryGetBall(1004)->Count(), 2) << "not on show before the player has one";
  EXPECT_EQ(equipped(), Heron);
  EXPECT_EQ(equipped(CLUB_TYPE::TYPE_2W), Wood) << "no other one was chosen";
  EXPECT_TRUE(bag->TryGetValue(Heron)->IsSelected);

  // A load replaces the one before. Bag 1 still names Heron, but Driver doesn't step in for a
  // chosen club that is gone.
  load({item(Driver), item(Wood)}, {inBag(1, Heron)});
  EXPECT_EQ(equipped(), 0) << "the club is gone";
}

TEST_F(BagModelsTest, BagsOfTheClanAreAskedForWhenTheyAreNotKnown) {
  // Slot 4 is in use, but the load holds clubs for bag 1 only, so the state has to be asked for.
  // Slot 4 becomes EquipIndex 3.
  load({item(Driver)}, {inBag(1, Driver)}, 4, 21);
  EXPECT_EQ(equipment->MaxBagIndex(), 1);
  EXPECT_EQ(equipment->MaxClubBagIdnex(), 2);
  EXPECT_EQ(equipment->EquipIndex, 3);
  ASSERT_TRUE(lobby.Waiting().As<GetBagStateReq>());
  lobby.Answer<GetBagStateRes>([](auto& answer) {
    answer.GolfBagSlot = PinewickCommon::GolfBagSlot{4, 21};
    answer.GolfBagItems = {{inBag(1, Driver), inBag(4, Driver)}};
  });
  EXPECT_EQ(equipped(), Driver);
}

TEST_F(BagModelsTest, AnotherBagIsShownUntilTheServerRefuses) {
  load({item(Driver), item(Heron)}, {inBag(1, Driver), inBag(2, Heron)});
  equipment->OnTogglePointerUp(2, 0);  // there is no third bag
  EXPECT_FALSE(lobby.Waiting().As<ChoiceGolfBagSlotReq>());

  // An answer with an error, a refusal and no answer at all must end in the same way.
  const std::function<void()> refusals[] = {
      [&] { lobby.Answer<ChoiceGolfBagSlotRes>([](auto& answer) { answer.Result = Result::WrongGolfBagIndex; }); },
      [&] { lobby.Refuse(Result::SystemBusy); },
      [&] { lobby.StaySilent(); },
  };
  for (const auto& refuse : refusals) {
    equipment->OnTogglePointerUp(1, 0);
    // Puts the screen on the second bag, so that the 0 expected below proves a step back. That
    // also leaves each round the same start.
    equipment->EquipIndex = 1;
    lobby.stage.Frames();
    EXPECT_EQ(lobby.Sent<ChoiceGolfBagSlotReq>().GolfBagSlot, 2);
    refuse();
    EXPECT_EQ(equipment->EquipIndex, 0);
  }
}

TEST_F(BagModelsTest, ABoughtBagOpens) {
  load({item(Driver)}, {inBag(1, Driver)}, 1, 1);
  GetBagStateRes state;
  state.GolfBagSlot = PinewickCommon::GolfBagSlot{1, 2};
  state.GolfBagItems = {{inBag(1, Driver), inBag(2, Driver)}};
  const auto purchase = Ptr<ShopProductBuyRes>::Make();
  // The new state travels inside the purchase, so the second bag's club is known as soon as it
  // opens.
  purchase->AdditionalInfo = Encode(state);
  lobby.network.WhenReceiveShopProductBuy.Raise(purchase);
  EXPECT_FALSE(equipment->IsOpen(1)) << "something else was bought";
  // The same message is raised twice and differs only in this number, so it alone decides whether
  // the state is taken over.
  purchase->ShopIdx = 16001;
  lobby.network.WhenReceiveShopProductBuy.Raise(purchase);
  EXPECT_TRUE(equipment->IsOpen(1));
  EXPECT_EQ(equipment->AllEquipItems()[1].At(CLUB_TYPE::TYPE_1W), Driver);
  EXPECT_FALSE(equipment->IsOpen(2));
}
