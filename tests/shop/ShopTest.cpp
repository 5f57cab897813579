/*
 * Plays through the shop's screens against a game server and, where a test opens one, a store for
 * real money. Most tests open the home scene or the shop, tap buttons or send a request, let stage
 * time pass so that the answer can arrive, and then compare the client's user with the server's
 * player. Others raise a network event with an answer made by hand, which sets exact remaining
 * times without a purchase. Time::Pass moves the clock without drawing frames. Since the view
 * models are looked up by type in one shared registry, the tests and the screens work on the same
 * objects.
 */
#include "foundation/EncryptedPrefEx.hpp"
#include "foundation/LocalPlayer.hpp"
#include "gameclient/TournamentEx.hpp"
#include "home/HomeTest.hpp"
#include "match/MatchManager.hpp"
#include "peers/Store.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/game/Mail.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/Shop.hpp"
#include "protocol/game/ShopPurchase.hpp"
#include "round/SceneGame.hpp"
#include "screens/bag/BagViewModel.hpp"
#include "screens/home/HomeBannerView.hpp"
#include "screens/results/SceneResult.hpp"
#include "screens/shop/GachaBallPackagePopupView.hpp"
#include "screens/shop/IAPController.hpp"
#include "screens/shop/PackagePopupModels.hpp"
#include "screens/shop/PriceButton.hpp"
#include "screens/shop/ShopConfirmPopupViewModel.hpp"
#include "screens/shop/ShopGoods.hpp"
#include "screens/shop/ShopPackageGroups.hpp"
#include "screens/shop/ShopPackagePopupContoller.hpp"
#include "screens/shop/ShopPurchasePacketSender.hpp"
#include "screens/shop/ShopSpecialDealGroupViewModel.hpp"
#include "screens/shop/ShopTourDealGroupViewModel.hpp"
#include "screens/shop/SpecialGoldViewModel.hpp"
#include "screens/shop/WeeklyPackageModel.hpp"
#include "screens/social/FriendsViewController.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "support/CurrentScene.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/lookups/ShopPackageDatas.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Clubs.hpp"
#include "tables/rows/Tournaments.hpp"
#include "ui/AdManager.hpp"
#include "ui/SceneControler.hpp"

using namespace PinewickGame;
using PinewickCommon::ShopCategory;

namespace {

// The shop as it is drawn, and a game server that sells what the tables offer.
struct ShopTest : HomeTest {
  void openShop() {
    model<ShopSpecialDealGroupViewModel>();  // the scene has this model before the shop is opened
    open();
    menu().OnMenuItemSelected(MenuType::Shop);
    stage.Seconds(1);
  }
  template <class Model>
  static Model& model() {
    return *TheModels().SafeResolve<Model>();
  }
  static const ShopData& item(std::int32_t index) { return TheTables().ShopDatas()->At(index); }
  // The amount of the first reward in the package. Goods behind it, such as the ball of the
  // season, aren't counted.
  static int goodsOf(std::int32_t index) {
    return TheTables().ShopPackageDatas()->At(item(index).GoodsIndex()).Rewards().front().Amount;
  }
  // The price as the cards show it. Tests find a card by this text, so it has to be formatted like
  // the text on the screen.
  static std::string priceOf(std::int32_t index) { return FormatText("{0:N0}", item(index).PriceValue()); }
  // Buys from the card with this price.
  void buy(std::string_view price) {
    tap(price);
    if (model<ShopConfirmPopupViewModel>().Visible()) tap("buyButton");
  }
  bool shows(std::string_view text) const { return ScreenText().find(text) != std::string::npos; }
  // Opens a store that takes money.
  void openStore() {
    std::map<std::string, float> prices;
    for (const auto& [index, product] : *TheTables().MarketProduct()) {
      prices[product->ProductName.OrEmpty()] = 1;
    }
    _store = std::make_unique<Store>(prices);
    _useStore = std::make_unique<UseHost<InAppBilling>>(*_store);
    Norvik::ThreadSafeDispatcher::Initialize();
    IAPController::Instance().Init();
    stage.Frames();
  }
  std::int32_t balls(std::int32_t index) const {
    for (const auto& item : server.Player().Inventory) {
      if (item.ItemIdx == index) return item.Quantity;
    }
    return 0;
  }

 private:
  std::unique_ptr<Store> _store;
  // Declared after _store, so it is destroyed first and doesn't refer to a store that is gone.
  std::unique_ptr<UseHost<InAppBilling>> _useStore;
};

// Keys of rows in ShopDatas.
constexpr std::int32_t TournamentDeal = 103, LittleGold = 601, MuchGold = 603, SpecialGold = 901, GemsOfAMonth = 3301;

}  // namespace

TEST_F(ShopTest, SellsADealOfTheDayOnce) {
  openShop();
  const std::int64_t gold = server.Player().Gold;
  // A copy, as the list in the model may hold other entries once the purchase is answered.
  const ShopSpecialDealItem deal = *model<ShopSpecialDealGroupViewModel>().SpecialDealInfo->Items->at(1);
  const std::int32_t before = balls(deal.ItemIdx);
  tap(FormatText("{0:N0}", deal.PriceValue));  // balls have a popup of their own
  Button& buyIt = button("buyButton");
  // No time passes between the tap and the check, so the button has to lock itself at once and not
  // when the answer comes. Otherwise a second tap could buy again.
  buyIt.OnTap();
  EXPECT_FALSE(buyIt.IsInteractable());
  stage.Seconds(2);
  EXPECT_EQ(balls(deal.ItemIdx), before + deal.ItemCount);
  // The server's gold shows what was charged, and the user's gold that the client has taken over
  // the answer.
  EXPECT_EQ(server.Player().Gold, gold - deal.PriceValue);
  EXPECT_EQ(user.Gold, gold - deal.PriceValue);
  EXPECT_FALSE(button(FormatText("{0:N0}", deal.PriceValue)).IsInteractable());
}

TEST_F(ShopTest, TellsOnADealHowFarThePlayersOwnClubIs) {
  openShop();
  // The purchase is sent as a request and not tapped, as this test is about the text on the card
  // after it.
  const ShopSpecialDealItem deal = *model<ShopSpecialDealGroupViewModel>().SpecialDealInfo->Items->front();
  ShopSpecialDealBuyReq request;
  request.ShopIdx = deal.ShopIdx;
  network.RequestProtocolToGameServer(request);
  stage.Seconds(1);
  const auto club = model<BagViewModel>().TryGetValue(deal.ItemIdx);
  ASSERT_EQ(club->Count(), deal.ItemCount);
  EXPECT_TRUE(shows(club->CountString()));
}

TEST_F(ShopTest, ShowsTheNextDealsAtMidnight) {
  // The start of day 20'834 after the epoch, in seconds. The product is computed as an int and, at
  // 1'800'057'600, still fits one.
  constexpr std::int64_t midnight = 20'834 * 86'400;
  PlayerServer::StoppedAt = midnight - 60;
  AdManager::StopSpecialDealTimer = true;  // the last deal was bought on the way into a match, which its answer met
  openShop();
  const auto club = [] { return model<ShopSpecialDealGroupViewModel>().SpecialDealInfo->Items->front()->ItemIdx; };
  const std::int32_t before = club();
  PlayerServer::StoppedAt = midnight;
  // The server's clock and the client's are separate. Both move by the same 60 seconds, so that
  // the client's countdown ends when the server has its new deals.
  Time::Pass(TimeSpan::FromSeconds(60));
  stage.Seconds(3);
  EXPECT_NE(club(), before) << "what a tap would buy by now";
  // The value is static and would carry over into the tests that follow.
  PlayerServer::StoppedAt = 0;
}

// A club in the shop has no button to upgrade it, as that is done in the bag. Another player's club can't be fitted.
TEST_F(ShopTest, OnlyShowsAClubAmongTheGoods) {
  constexpr std::int32_t club = 104;
  KeptPlayer player;
  player.Inventory = {{.ItemUID = 1, .ItemIdx = club, .ItemLevel = 1, .Quantity = 50}};
  open(player);
  // The 50 cards make an upgrade possible. Without this check the missing upgradeButton would
  // prove nothing, as it could be missing for want of cards.
  ASSERT_TRUE(model<BagViewModel>().TryGetValue(club)->CanUpgrade());
  PopupManager::Instance()->ShowClubInfo(club, 2);
  stage.Frames();
  EXPECT_TRUE(sees("ShopClubConfirmPopup"));
  EXPECT_FALSE(sees("upgradeButton"));
  EXPECT_FALSE(sees("nextAbilValueText"));
  EXPECT_TRUE(sees("fittingButton"));
  PopupManager::Instance()->ShowClubInfo(club, 0, 3);  // the club of another player
  stage.Frames();
  EXPECT_FALSE(sees("fittingButton"));
}

TEST_F(ShopTest, HasOtherDealsForGemsAndBringsTheScrewsOfOne) {
  openShop();
  constexpr std::size_t screws = 4;
  // Copies the list, so before keeps the old entries for the comparison when the model already has
  // new ones.
  const auto deals = [] { return *model<ShopSpecialDealGroupViewModel>().SpecialDealInfo->Items; };
  const auto before = deals();
  // The cost is read before the reset, as the next one may have another price. The second request
  // follows 0.4 seconds later, and the gems must still have gone down by one cost.
  const std::int32_t left = user.Gem - model<ShopSpecialDealGroupViewModel>().ResetGemCost();
  for (int hasty = 0; hasty < 2; ++hasty) {
    model<ShopSpecialDealGroupViewModel>().ResetReq();
    stage.Seconds(0.4);
  }
  EXPECT_EQ(user.Gem, left);
  const ShopSpecialDealItem deal = *deals().at(screws);
  EXPECT_NE(deal.ItemCount, before.at(screws)->ItemCount);
  EXPECT_NE(deals().front()->ItemIdx, before.front()->ItemIdx);
  ShopSpecialDealBuyReq request;
  request.ShopIdx = deal.ShopIdx;
  network.RequestProtocolToGameServer(request);
  stage.Seconds(1);
  // Screws are held as a ticket and not as a ball or a club, so the client's ticket list is where
  // they must show up.
  const auto* held = user.GetTicketItem(PinewickCommon::TicketKind::FittingScrewNormal);
  ASSERT_TRUE(held);
  EXPECT_EQ(held->AddedCount, deal.ItemCount);
  EXPECT_EQ(user.Gem, server.Player().Gem);
}

TEST_F(ShopTest, PutsTheBallOfTheSeasonIntoTheTournamentsPackage) {
  openShop();
  const auto season = FindRow(*TheTables().TournamentName(), user.tournamentData->GetCurrentTournamentSeasonNo());
  const auto& goods = TheTables().ShopPackageDatas()->At(item(TournamentDeal).GoodsIndex()).Rewards();
  // Makes sure that the second reward is the ball of the running season. The count further down
  // rests on that.
  ASSERT_EQ(goods.at(1), Reward(REWARD_TYPE::BALL, season->SeasonBall, goods.at(1).Amount));
  const std::int32_t before = balls(season->SeasonBall);
  // The paid order has to be with the server before the request that asks for its goods.
  server.Deliver(server.Player().Id, "golf.tourdeal.3", "order");
  ShopTourDealBuyReq request;
  request.ShopIdx = TournamentDeal;
  network.RequestProtocolToGameServer(request);
  stage.Seconds(1);
  EXPECT_EQ(balls(season->SeasonBall), before + goods.at(1).Amount);
}

TEST_F(ShopTest, SendsTheGemsOfAMonthDayByDay) {
  openShop();
  server.Deliver(server.Player().Id, "golf.monthlypackage.1", "order");
  ShopProductBuyReq request;
  request.ShopIdx = GemsOfAMonth;
  const std::int32_t before = server.Player().Gem;
  network.RequestProtocolToGameServer(request);
  // Asks twice for the mails, as each request could be an occasion to send the day's gems again.
  for (int i = 0; i < 2; ++i) network.RequestProtocolToGameServer(MailListReq());
  stage.Seconds(3);
  // The goods of the purchase come at once. The 30 gems of the first day lie in the mail and
  // aren't part of this sum.
  EXPECT_EQ(server.Player().Gem, before + goodsOf(GemsOfAMonth));
  const auto& mails = server.Player().Mails;
  EXPECT_EQ(std::ranges::count(mails, 30, &KeptMail::Gem), 1);  // one mail, for the first day
}

TEST_F(ShopTest, AsksBeforeItLeadsToWhatIsMissing) {
  openShop();
  buy(priceOf(MuchGold));  // costs more gems than the player has
  EXPECT_TRUE(shows(GameText("NOT_ENOUGH_GEM_DESC")));
  EXPECT_FALSE(model<ShopConfirmPopupViewModel>().Visible());
  // KeptPlayer() has the balance that a new player starts with, so nothing was charged.
  EXPECT_EQ(server.Player().Gem, KeptPlayer().Gem);
  // The question stays open while the menu goes Home. Only from there does it show that the yes
  // button leads to the shop.
  menu().OnMenuItemSelected(MenuType::Home);
  stage.Seconds(1);
  tap("yesButton");
  EXPECT_EQ(menu().CurrentMenu(), MenuType::Shop);
}

TEST_F(ShopTest, SaysWhatItTakesWhateverTheCardNames) {
  // Changes the shown price in the table row itself and leaves PriceValue, which is what is
  // charged. This must come before the shop is opened, as the card is drawn from the row.
  item(LittleGold).TbShop->DisplayPriceValue = 77;
  openShop();
  tap("77");
  EXPECT_EQ(dynamic_cast<PriceButton&>(button("buyButton")).text->Text(), priceOf(LittleGold));
}

TEST_F(ShopTest, SellsOnceWhenTheAnswerIsLost) {
  openShop();
  bool isLost = false;
  // The server handles the question first, and its reply is replaced by a 503 afterwards. So the
  // purchase counts on the server while the client hears of a failure. std::exchange clears the
  // flag, so one answer is lost and the retry gets through.
  http.Servers["http://game/"] = [&](const HttpQuestion& question) {
    const HttpReply reply = server.Server().Reply(question);
    return std::exchange(isLost, false) ? HttpReply{.Status = 503} : reply;
  };
  tap(priceOf(LittleGold));
  isLost = true;
  button("buyButton").OnTap();
  stage.Seconds(30);
  if (shows("ConfirmPopup")) tap("confirmButton");  // the popup asks whether to try again
  // One purchase in the sums: a retry that was booked as a new one would add the goods and take
  // the price twice.
  EXPECT_EQ(user.Gold, KeptPlayer().Gold + goodsOf(LittleGold));
  EXPECT_EQ(user.Gem, KeptPlayer().Gem - item(LittleGold).PriceValue());
}

TEST_F(ShopTest, HasNothingForRealMoneyWithoutAStore) {
  openShop();
  EXPECT_FALSE(shows(GameText("SHOP_ITEM_511")) || shows(GameText("SHOP_ITEM_701"))) << ScreenText();
  // Shows that the shop was drawn at all. On an empty screen the check above would hold as well.
  EXPECT_TRUE(shows(priceOf(MuchGold)));
}

// --- Offers that end

TEST_F(ShopTest, EndsAnOfferAlsoWhileTheGameIsPaused) {
  // The offer has 5 seconds left, and its reset is 100 seconds away. No frame is drawn while the
  // 60 seconds pass, so both must be worked out from the clock: 100 - 60 = 40.
  const ShopTourDealEx deal(ShopPackageDeal{701, 5, 0, 100});
  EXPECT_TRUE(deal.IsShown());
  Time::Pass(TimeSpan::FromSeconds(60));
  EXPECT_FALSE(deal.IsShown());
  EXPECT_EQ(deal.ResetRemainSec(), 40);
}

TEST_F(ShopTest, CountsTheDaysOfAPackageThroughAPause) {
  PinewickCommon::BuyShopWeeklyPackageInfo info;
  // The package is bought an hour before midnight, so its first day lasts just 3'600 seconds and
  // the later ones 86'400.
  info.ExpiredTime = 7 * 86'400;
  info.MidnightRemainTime = 3'600;
  const BoughtWeeklyPackage package(info);
  struct Case {
    std::int64_t Passed;
    std::int32_t Day;
    std::int64_t ToMidnight;
  };
  std::int64_t passed = 0;
  // The last case is 176'410 seconds after the purchase. Less the first 3'600 that leaves 172'810,
  // two full days and 10 seconds, so three midnights have passed and 86'390 seconds remain to the
  // next.
  for (const auto& [after, day, toMidnight] :
       {Case{0, 0, 3'600}, {3'599, 0, 1}, {3'600, 1, 86'400}, {3'600 + 2 * 86'400 + 10, 3, 86'390}}) {
    // Pass adds to the clock, while the cases count from the purchase, so only the difference is
    // passed.
    Time::Pass(TimeSpan::FromSeconds(double(after - passed)));
    passed = after;
    EXPECT_EQ(package.ElapsDay(), day) << after;
    EXPECT_EQ(package.SecondsToMidnight(), toMidnight) << after;
  }
  // IsOpen counts days from 1 and ElapsDay from 0: after three midnights the fourth day is open
  // and the fifth isn't.
  EXPECT_TRUE(package.IsOpen(4));
  EXPECT_FALSE(package.IsOpen(5));
}

TEST_F(ShopTest, HandsOutEachDayOfAPackageOnce) {
  open();
  WeeklyPackageModel& weekly = model<WeeklyPackageModel>();
  const auto gems = ShopGoods::OnSale(PinewickCommon::ShopCategory::WeekCurrencyPackage).front();
  server.Deliver(server.Player().Id, "golf.weekcurrencypackage.1", "order");
  ClientNetworkManager::RequestGemPackageBuyReq(gems->Index());
  stage.Seconds(1);
  EXPECT_EQ(weekly.Claimable(*gems), 2);  // one part at once, and one for the first day
  const std::int32_t before = user.Gem;
  weekly.SetVisible(true);
  Ref<Button> claim;  // stands at the last day that is open
  for (const Ref<Button>& one : SceneObject::FindAll<Button>()) {
    if (one->Name() == "claimButton" && one->IsInteractable()) claim = one;
  }
  // Two taps without a frame between them. One part is handed out: 20 gems come, and Claimable
  // goes from 2 to 1 and not to 0.
  claim->OnTap();
  claim->OnTap();
  stage.Seconds(1);
  EXPECT_EQ(user.Gem, before + 20);
  EXPECT_EQ(weekly.Claimable(*gems), 1);
}

TEST_F(ShopTest, KeepsTheWeeklyPackageThatWasChosen) {
  Table<golf::TbShop> rows;  // with two packages of gems
  for (const auto& [index, one] : *TheTables().ShopDatas()) rows.Add(index, one->TbShop);
  // Moves row 1502 into the category of the gem packages. rows refers to the same row, so this has
  // to happen before the new ShopDatas is built from it.
  item(1502).TbShop->CategoryIdX = Number(ShopCategory::WeekCurrencyPackage);
  *TheTables().ShopDatas.Held() = ShopDatas(rows);
  open();
  model<WeeklyPackageModel>().SetVisible(true);
  const std::string first = GameText("COMMON_ICON_PACKAGE_TEXT") + " I", second = first + "I";
  tap(second);
  // The button of the chosen package can't be tapped. The test reads the choice from that
  // throughout.
  EXPECT_FALSE(button(second).IsInteractable());
  tap("closeButton");
  model<WeeklyPackageModel>().SetVisible(true);
  EXPECT_FALSE(button(second).IsInteractable());
  const auto hearAgain = [this] {
    ClientNetworkManager::RequestWeeklyPackageReq();
    stage.Seconds(1);
  };
  // The answer to the weekly request puts the choice back to the first package as long as the
  // player owns none.
  hearAgain();
  EXPECT_FALSE(button(first).IsInteractable()) << "he has none";
  tap(second);
  server.Deliver(server.Player().Id, "golf.weekballpackage.1", "order");
  // After a purchase the package that was bought stays chosen.
  ClientNetworkManager::RequestGemPackageBuyReq(1502);
  stage.Seconds(1);
  EXPECT_FALSE(button(second).IsInteractable());
  tap(first);
  // Now that the player owns a package, the same answer leaves his choice alone, even though it
  // isn't the one he bought.
  hearAgain();
  EXPECT_FALSE(button(first).IsInteractable());
}

TEST_F(ShopTest, KeepsThePageOfThePackagesWhenSomethingElseIsBought) {
  openStore();
  openShop();
  menu().OnGold();  // not the tab of the packages
  stage.Seconds(1);
  PageScroller& pages = *SceneObject::FindFirst<ShopTourDealGroupView>()->pages->pages;
  // With a single page, page 1 wouldn't exist and the check at the end would mean nothing.
  ASSERT_GT(pages.PageCount(), 1);
  pages.GoToPage(1);
  const auto ball = ShopGoods::OnSale(ShopCategory::Ball).front();
  ShopPurchasePacketSender::Send(ball->Category, ball->Index());
  stage.Seconds(1);
  EXPECT_EQ(pages.CurrentPage(), 1);
}

// --- The ball machine

TEST_F(ShopTest, DrawsBallsForGemsAndIsFreeAgainWhateverComes) {
  openStore();
  openShop();
  menu().OnGachaBall();
  GachaBallPackagePopupViewModel& machine = model<GachaBallPackagePopupViewModel>();
  machine.VisibleAndFocus(0);
  std::size_t drawn = 0;
  // Ends the spin in place of the popup, which isn't there in this test. Without it the machine
  // would go on turning and take no further draw.
  const Subscription show = machine.WhenDrawn.Subscribe([&](const auto& balls) {
    drawn = balls.size();
    machine.SpinHasEnded();
  });
  machine.Draw(GachaBallPackagePopupViewModel::SUB_CATEGORY::Chance_10);
  // Comes while the first draw is still running, so it must be ignored: ten balls are drawn and
  // one price is paid.
  machine.Draw(GachaBallPackagePopupViewModel::SUB_CATEGORY::Chance_10);
  stage.Seconds(1);
  EXPECT_EQ(drawn, 10u);
  const auto ten = GachaBallPackagePopupViewModel::ItemOf(GachaBallPackagePopupViewModel::SUB_CATEGORY::Chance_10);
  EXPECT_EQ(user.Gem, KeptPlayer().Gem - ten->PriceValue());
  const auto one = GachaBallPackagePopupViewModel::ItemOf(GachaBallPackagePopupViewModel::SUB_CATEGORY::Chance_1);
  ShopPurchasePacketSender::Send(one->Category, one->Index());  // the client does that when the first try had no answer
  stage.Seconds(1);
  EXPECT_EQ(drawn, 1u);
  EXPECT_TRUE(shows(FormatText(GameText("SHOP_PURCHASABLES"), one->PurchseCountMax() - 1)));
  // Exactly enough for one draw, so that the client sends the request and the refusal comes from
  // the server.
  user.Gem = std::int32_t(one->PriceValue());
  // The answer is a general ErrorRes and not a ShopProductBuyRes with a bad result. It must end
  // the spin without marking the machine as refused.
  server.Server().On<ShopProductBuyReq>([](const auto&) { return Ptr<ErrorRes>::Make(Result::ShopProductSoldOut); });
  machine.Draw(GachaBallPackagePopupViewModel::SUB_CATEGORY::Chance_1);
  EXPECT_TRUE(machine.IsSpin);
  stage.Seconds(1);
  EXPECT_FALSE(machine.IsSpin);
  EXPECT_FALSE(machine.IsRefused);
}

TEST_F(ShopTest, RestsTheBallMachineAfterARefusalUntilItIsOpenedAnew) {
  open();
  const auto machine = TheModels().SafeResolve<GachaBallPackagePopupViewModel>();
  GachaBallPackagePopup& popup = stage.Make<GachaBallPackagePopup>();
  popup.Follow(machine);
  machine->VisibleAndFocus(0);
  // Here the refusal comes inside the usual answer type, which puts both buy buttons to rest until
  // the popup is opened again.
  server.Server().On<ShopProductBuyReq>([](const auto&) {
    const auto refusal = Ptr<ShopProductBuyRes>::Make();
    refusal->Result = Result::ShopProductSoldOut;
    return refusal;
  });
  popup.buyOneButton->OnTap();
  stage.Seconds(1);
  EXPECT_FALSE(popup.buyOneButton->IsInteractable() || popup.buyTenButton->IsInteractable());
  popup.closeButton->OnTap();
  EXPECT_FALSE(machine->Visible());
  machine->VisibleAndFocus(0);
  EXPECT_TRUE(popup.buyOneButton->IsInteractable() && popup.buyTenButton->IsInteractable());
}

TEST_F(ShopTest, LeavesATurningBallMachineForAFriendAndFindsItFreeAgain) {
  open();
  const auto machine = TheModels().SafeResolve<GachaBallPackagePopupViewModel>();
  GachaBallPackagePopup& popup = stage.Make<GachaBallPackagePopup>();
  popup.Follow(machine);
  machine->VisibleAndFocus(0);
  popup.buyOneButton->OnTap();
  stage.Seconds(1);
  // The balls have arrived after a second, but the machine is still turning when the friend's
  // button is used.
  ASSERT_TRUE(machine->IsSpin);
  FriendsViewController::Instance().OnNowButtonClick();
  EXPECT_FALSE(machine->Visible());
  machine->VisibleAndFocus(0);
  EXPECT_TRUE(popup.closeButton->IsInteractable());
}

TEST_F(ShopTest, SurroundsEachDrawnBallWithEightOthers) {
  for (const auto& [index, ball] : *TheTables().GachaBallDatas()) {
    std::set<std::int32_t> others;
    // The set drops repeats, so a size of 8 means eight different balls, and the drawn one must
    // not be among them.
    for (const Reward& other : GachaBallPackagePopupViewModel::MakePoolRandomBall(ball->BallIdX)) {
      others.insert(other.Index);
    }
    EXPECT_EQ(others.size(), 8u);
    EXPECT_FALSE(others.contains(ball->BallIdX));
  }
  // The preview is picked at random, so it is tried several times.
  for (int i = 0; i < 20; ++i) EXPECT_EQ(GachaBallPackagePopupViewModel::GetPreviewBalls().size(), 5u);
}

// --- Offers on the way home

TEST_F(ShopTest, OffersGoldToWhoHasLostItInAMatch) {
  using namespace PinewickRTNetClass;
  CurrentScene scene;
  scene = SCENE_TYPE::HOME;
  const auto room = Ptr<RsGameRoomInfo>::Make();
  room->byGameMode = ZRGameMode::ONE_VS_ONE;
  TheMatch().roomInfo = room;
  TheMatch().tourIdx = 1;
  open();
  SpecialGoldViewModel& gold = model<SpecialGoldViewModel>();
  // Ends a match with the given gold. The result has the same UID as the local player, so that it
  // counts as his. The event carries just the packet's id, so the packet must lie with SceneResult
  // before the event is raised.
  const auto end = [&](std::int32_t won) {
    ZRGameResult result;
    result.UID = LocalPlayer::Instance().UID = 77;
    result.RewardGold = won;
    const auto packet = Ptr<NtEndGame>::Make();
    packet->gameResults = {result};
    packet->bReward = true;
    SceneControler::Instance()->GetScene<SceneResult>(SCENE_TYPE::RESULT)->SetResult(packet);
    SceneGame::Instance()->WhenProcessPacket.Raise(NtEndGame::Id);
  };
  // The default "none" tells a key that was never written from one that holds an empty text.
  const auto kept = [](const char* key) { return EncryptedPrefEx::GetString(key, "none"); };
  end(100);  // the player only gets his stake back, which is no loss
  EXPECT_FALSE(gold.ShopData);
  end(0);
  EXPECT_EQ(kept("LosingStreak1"), "1");
  // A win sets the streak back to 0.
  end(100);
  EXPECT_EQ(kept("LosingStreak1"), "0");
  ASSERT_TRUE(gold.ShopData);  // a victory doesn't take the offer back
  ShopPackagePopupContoller::Instance().Dequeue();
  EXPECT_TRUE(gold.Visible());
  EXPECT_EQ(kept("IsPopupOpend"), "1");
  EXPECT_EQ(kept("SpecialGoldBuyTime"), "");
  const std::int64_t before = server.Player().Gold;
  // The offer has only just appeared, so this tap is ignored. After the two seconds the button
  // takes taps.
  button("buyButton").Tap();  // a tap that was meant for what stood here before
  stage.Seconds(2);
  EXPECT_EQ(server.Player().Gold, before);
  const std::int32_t gems = user.Gem;
  // Without gems the tap leads to the question whether to go to the shop. The old amount is put
  // back further down for the real purchase.
  user.Gem = 0;
  button("buyButton").Tap();
  stage.Seconds(1);
  tap("noButton");  // who doesn't go to the shop finds the offer again
  EXPECT_TRUE(gold.Visible());
  user.Gem = gems;
  button("buyButton").Tap();
  // The popup closes with the tap and doesn't wait for the answer.
  EXPECT_FALSE(gold.Visible());
  stage.Seconds(2);
  EXPECT_EQ(user.Gold, before + goodsOf(SpecialGold));
  // The time itself differs from run to run, so only its length is compared: 19 characters for a
  // full date and time.
  EXPECT_EQ(kept("SpecialGoldBuyTime").size(), std::string_view("yyyy-MM-dd-HH-mm-ss").size());
  network.RequestProtocolToGameServer(ShopProductsReq());
  stage.Seconds(1);
  end(0);  // after a purchase the next offer takes its time
  EXPECT_FALSE(gold.ShopData);
}

TEST_F(ShopTest, LeadsFromEachBannerToItsPackages) {
  openStore();
  open();
  // Returns false when the banner is missing or the popup is already open, so that true means this
  // banner opened it.
  const auto opens = [](ShopCategory category, const ViewModel& popup) {
    HomeBannerViewModel& home = model<HomeBannerViewModel>();
    const std::vector<HomeBanner> banners = home.Banners();
    const auto banner = std::ranges::find(banners, category, &HomeBanner::Category);
    if (banner == banners.end() || popup.Visible()) return false;
    home.Open(*banner);
    return popup.Visible();
  };
  EXPECT_TRUE(opens(ShopCategory::BeginnerPackage, model<BeginnerPackagePopupViewModel>()));
  EXPECT_TRUE(opens(ShopCategory::ClubPackage, model<WeekendPackagePopupViewModel>()));
  EXPECT_TRUE(opens(ShopCategory::TourDeal, model<TourOpenPackagePopupViewModel>()));
  EXPECT_TRUE(opens(ShopCategory::GachaBall, model<GachaBallPackagePopupViewModel>()));

  menu().OnMenuItemSelected(MenuType::Home);
  stage.Seconds(1);

  // All offers end in one second, and a purchase brings none of them back.
  const auto answer = Ptr<ShopProductsRes>::Make();
  answer->PackageDeals.Emplace();
  for (const std::int32_t index : {102, 103, 701, 1301, 3201}) {
    answer->PackageDeals->push_back(ShopPackageDeal{index, 20});
  }
  network.WhenReceiveShopProducts.Raise(answer);
  const PageScroller& pages = *SceneObject::FindAll<HomeBannerView>().front()->snap;
  EXPECT_EQ(pages.PageCount(), 6);
  // The offers were given 20 seconds, so this goes just past their end.
  stage.Seconds(21);
  EXPECT_EQ(pages.PageCount(), 1);
  const auto bought = Ptr<ShopTourDealBuyRes>::Make();
  bought->TourDeal = ShopPackageDeal{102, 0, 1};
  network.WhenReceiveShopTourDealBuyRes.Raise(bought);
  EXPECT_EQ(pages.PageCount(), 2);  // the offer of lucky balls is always there
}

TEST_F(ShopTest, TakesABannerAwayWithTheLastPurchase) {
  openStore();
  open();
  const auto products = Ptr<ShopProductsRes>::Make();
  constexpr std::int32_t clubs = 1301, first = 701, second = 702;
  products->PackageDeals = {ShopPackageDeal{clubs, 900}, ShopPackageDeal{first, 900}, ShopPackageDeal{second, 900}};
  network.WhenReceiveShopProducts.Raise(products);
  const auto has = [](ShopCategory category) {
    return std::ranges::count(model<HomeBannerViewModel>().Banners(), category, &HomeBanner::Category) > 0;
  };
  // Raises the answer to a purchase as if it had come from the server, with a purchase count of 1
  // for this package.
  const auto buyBundle = [this](std::int32_t index) {
    const auto bought = Ptr<ShopBeginnerPackageBuyRes>::Make();
    bought->Package = ShopPackageDeal{index, 900, 1};
    network.WhenReceiveShopBeginnerDealBuyRes.Raise(bought);
  };
  // Both packages share one banner. It stays after the first purchase, as the other package can
  // still be bought, and goes with the second.
  buyBundle(second);
  EXPECT_TRUE(has(ShopCategory::BeginnerPackage));
  buyBundle(first);
  EXPECT_FALSE(has(ShopCategory::BeginnerPackage));
  // The club package is reported by another kind of answer, which has the index and count but no
  // package deal.
  const auto bought = Ptr<ShopProductBuyRes>::Make();
  bought->ShopIdx = clubs;
  bought->PurchaseCount = 1;
  network.WhenReceiveShopProductBuy.Raise(bought);
  EXPECT_FALSE(has(ShopCategory::ClubPackage));
  // Checked again, as this later answer must not bring back the banner that is gone.
  EXPECT_FALSE(has(ShopCategory::BeginnerPackage));
}

TEST_F(ShopTest, KeepsTheIconOfBeginnersOffersUntilTheLastOneHasEnded) {
  openStore();
  open();
  const Ref<Button> icon = SceneObject::FindFirst<RightSideIconRootView>()->beginner;
  const auto products = Ptr<ShopProductsRes>::Make();
  // After 22 seconds package 702 has ended and 701 goes on. After 102 seconds both have ended, and
  // the icon with them.
  products->PackageDeals = {ShopPackageDeal{701, 100}, ShopPackageDeal{702, 20}};
  network.WhenReceiveShopProducts.Raise(products);
  EXPECT_TRUE(icon->IsActive());
  stage.Seconds(22);
  EXPECT_TRUE(icon->IsActive());
  stage.Seconds(80);
  EXPECT_FALSE(icon->IsActive());
}

TEST_F(ShopTest, ShowsWaitingOffersOneAfterTheOther) {
  ShopPackagePopupContoller& offers = ShopPackagePopupContoller::Instance();
  SpecialGoldViewModel& gold = model<SpecialGoldViewModel>();
  offers.Enqueue(ShopPackagePopupContoller::Offer::SpecialGold);
  offers.Enqueue(ShopPackagePopupContoller::Offer::TourOpenPackage);
  // SpecialGold was queued first, yet it isn't shown until the second Dequeue, so the offers don't
  // come out in the order of their arrival.
  offers.Dequeue();
  EXPECT_FALSE(gold.Visible());
  offers.Dequeue();
  stage.Seconds(1);
  EXPECT_TRUE(gold.Visible());
}

TEST_F(ShopTest, ForgetsItsOffersWhenThePlayerLeavesHome) {
  CurrentScene scene;
  scene = SCENE_TYPE::HOME;
  const SpecialGoldViewModel& gold = model<SpecialGoldViewModel>();
  ShopPackagePopupContoller& offers = ShopPackagePopupContoller::Instance();
  offers.Enqueue(ShopPackagePopupContoller::Offer::SpecialGold);
  // Leaving the home scene empties the queue, so the Dequeue that follows finds nothing to show.
  SceneControler::Instance()->GetScene(SCENE_TYPE::HOME)->WhenSceneExit.Raise(SCENE_TYPE::MATCHING);
  offers.Dequeue();
  // The same wait as in the test before, where the offer is visible by then, so a late popup would
  // be noticed here.
  stage.Seconds(1);
  EXPECT_FALSE(gold.Visible());
}
