/*
 * Tests the controller and the popup models of the bag without their views: which popup opens for
 * a club, how an upgrade runs and what ends the controller. The tests listen to the events of the
 * models, and play the server by answering requests or raising network events. Heron starts
 * outside the bag, so showing it leads to the comparison with the Driver that is in it.
 */
#include "bag/BagTest.hpp"
#include "gameclient/StormleaUtil.hpp"
#include "protocol/game/Bag.hpp"
#include "screens/bag/BagViewController.hpp"
#include "screens/bag/ClubPopupModels.hpp"
#include "tables/lookups/ClubStatusDatas.hpp"
#include "ui/PopupManager.hpp"
#include "ui/Popups.hpp"

using namespace PinewickGame;

namespace {

struct BagViewControllerTest : BagTest {
  BagViewController& controller = BagViewController::Instance();
  Ptr<ClubInfoPopupViewModel> info = TheModels().Resolve<ClubInfoPopupViewModel>();
  Ptr<ClubComparePopupViewModel> compare = TheModels().Resolve<ClubComparePopupViewModel>();
  PopupManager& popups = lobby.stage.Make<PopupManager>();

  BagViewControllerTest() { load({item(Driver), item(Heron, 2, 6)}, {inBag(1, Driver)}); }
};

}  // namespace

TEST_F(BagViewControllerTest, TheClubInTheBagIsShownAloneAndOthersBesideIt) {
  Ptr<ItemClub> mine, other;
  // The handles must stay alive as long as events are expected. The handlers write into the locals
  // declared before them.
  const Subscription first = compare->WhenSetMyInfo.Subscribe([&](const auto& club) { mine = club; });
  const Subscription second = compare->WhenSetTargetInfo.Subscribe([&](const auto& club) { other = club; });
  controller.Popup(Driver, Driver);
  EXPECT_TRUE(info->Visible());
  EXPECT_FALSE(compare->Visible());

  controller.Popup(Heron, Heron);
  EXPECT_EQ(mine->Index(), Driver);
  EXPECT_EQ(other->Index(), Heron);
  compare->ChangeClub();
  EXPECT_FALSE(compare->Visible());
  lobby.stage.Frames();
  // The bag is named by its number, which counts from 1, not by EquipIndex.
  EXPECT_EQ(lobby.Sent<SetGolfBagClubReq>().GolfBagIndex, 1);
  lobby.Answer<SetGolfBagClubRes>();

  // The club has no uid here and is given by index and level instead. As the player can't put it
  // into his bag, ChangeClub leaves the popup open.
  controller.Popup(Driver, 0, 104, 5);  // shows a club of the shop
  EXPECT_EQ(other->Index(), 104);
  EXPECT_EQ(other->Level(), 5);
  EXPECT_FALSE(other->AvailableFitting);
  compare->ChangeClub();
  EXPECT_TRUE(compare->Visible()) << "the player doesn't own it";
}

TEST_F(BagViewControllerTest, AnUpgradeIsShownFromTheOldLevelOn) {
  int refreshes = 0;
  info->SetInfo(bag->TryGetValue(Heron));
  const Subscription drawn = info->WhenSetInfo.Subscribe([&](const auto&) { ++refreshes; });
  const Subscription shown =
      TheModels().Resolve<ClubUpgradePopupViewModel>()->WhenUpgradeClub.Subscribe([&](const ClubUpgradeInfo& upgrade) {
        // The upgrade takes 5 of the 6 cards, so 1 is left. The event has to come before the bag
        // is changed, as the show starts from the old level, and thus the bag still says 2 in
        // here.
        EXPECT_EQ(upgrade.LevelFrom, 2);
        EXPECT_EQ(upgrade.CountTo, 1);
        EXPECT_EQ(upgrade.StatusTo->Level, 3);
        EXPECT_EQ(bag->TryGetValue(Heron)->Level(), 2);
      });
  info->Upgrade();
  lobby.stage.Frames();
  EXPECT_EQ(lobby.Sent<UpgradeClubReq>().CurrentLevel, 2);
  lobby.network.WhenClubUpgradeUpdate.Raise(item(Heron, 3, 1));
  EXPECT_EQ(bag->TryGetValue(Heron)->Level(), 3);
  // The open popup isn't redrawn at once but about a second later, and then a single time.
  EXPECT_EQ(refreshes, 0);
  lobby.stage.Seconds(1.1f);
  EXPECT_EQ(refreshes, 1);
}

TEST_F(BagViewControllerTest, WithoutTheGoldForAnUpgradeTheShopIsOffered) {
  TheUser().Gold = 249;
  info->SetInfo(bag->TryGetValue(Heron));
  info->Upgrade();
  lobby.stage.Frames();
  // Nothing may be sent when the gold is short. The question is asked instead, and yes closes the
  // club's popup on the way to the shop.
  EXPECT_FALSE(lobby.Waiting().As<UpgradeClubReq>());
  const auto question = popups.mCanvas->Object().First<YesNoPopup>();
  ASSERT_TRUE(question);
  question->yesButton->Tap();
  EXPECT_FALSE(info->Visible());
}

TEST_F(BagViewControllerTest, TheClubsOfTheBagThatIsShownAreSelected) {
  load({item(Driver), item(Heron)}, {inBag(1, Driver), inBag(2, Heron)});
  // Index 1 is bag number 2, which holds Heron.
  equipment->EquipIndex = 1;
  EXPECT_TRUE(bag->TryGetValue(Heron)->IsSelected);
  EXPECT_FALSE(bag->TryGetValue(Driver)->IsSelected);
}

TEST_F(BagViewControllerTest, ANewRunHasANewController) {
  // The fixture's controller refers to the instance that ends here, so it must not be used after
  // this.
  StormleaUtil::WhenRestartIOSApp.Raise();
  EXPECT_FALSE(BagViewController::IsInstance());
}
