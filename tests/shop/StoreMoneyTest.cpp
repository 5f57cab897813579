/*
 * Checks that goods paid for in the store reach the player exactly once, whatever comes in
 * between. The first two tests run the client against an account server and a game server in the
 * same process: World holds what survives a restart, Session is one run, and ending a Session's
 * scope plays the program being killed. The ClaimTest cases answer the game server's side by hand
 * instead, so that they can fix the order of the list of paid products, the claims and the popups.
 */
#include <gtest/gtest.h>

#include "engine/ui/ScreenText.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "peers/AccountServer.hpp"
#include "peers/PlayerServer.hpp"
#include "peers/Store.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/Shop.hpp"
#include "protocol/game/ShopPurchase.hpp"
#include "screens/shop/BoughtGoods.hpp"
#include "screens/shop/IAPController.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "sdk/WebClient.hpp"
#include "support/CurrentScene.hpp"
#include "support/HttpAtHand.hpp"
#include "support/Lobby.hpp"
#include "ui/PopupManager.hpp"
#include "ui/Popups.hpp"

using namespace PinewickGame;
using Code = IAPController::PurchaseResultCode;

namespace {

constexpr std::int32_t GemPack = 501, GemsInIt = 80, BallPackage = 1502, TourPackage = 101;

void confirmAll() {
  for (const auto& popup : SceneObject::FindAll<PinewickPopup::ConfirmPopup>()) popup->confirmButton->Tap();
}

// What exists outside the program, and stays when it ends.
struct World {
  // The handlers hold this and look up accounts and game only when called, so a World has to stay
  // where it was built. Paid orders pass straight from the account server to the game server,
  // which is how they arrive even with no Session running.
  World() {
    host.Folders.Content = "content";
    accounts.Announce({.Paid = [this](const auto&... order) { game.Deliver(order...); }});
    http.Servers[accounts.Url()] = [this](const HttpQuestion& question) { return accounts.Server().Reply(question); };
    http.Servers["http://game/"] = [this](const HttpQuestion& question) { return game.Server().Reply(question); };
  }
  RecordingHost host;
  Localization texts;
  // Each UseHost is declared after the object it refers to, so it is also torn down before it.
  UseHost<Localization> useTexts{texts};
  Store store{{{"golf.gem.1", 0.99f}}};
  UseHost<InAppBilling> useStore{store};
  HttpAtHand http;
  AccountServer accounts;
  PlayerServer game{"content"};
};

// One run of the program, with its player at home.
struct Session {
  explicit Session(World& world) {
    UseSampleContent();
    Norvik::ThreadSafeDispatcher::Initialize();
    Norvik::WebClient& client = *Norvik::WebClient::GetInstance(world.accounts.Url());
    // Auth is requested from inside the handshake's callback, so it can't overtake the handshake.
    client.RequestHandshake({1}, "English", [&client](auto...) { client.RequestAuth({}); });
    stage.Make<PopupManager>();
    stage.Frames(12);  // until the player is signed in
    // Has to equal the key under which World registered the game server.
    Pinewick::ServiceGolf::ServerUrl = "http://game/";
    TheNetwork().InitializeGameServer({});
    stage.Frames(12);
    IAPController::Instance().Init();
  }
  void Run(int frames) {
    // Popups are confirmed after each frame, since one that opens during the run would otherwise
    // stay unanswered.
    for (int i = 0; i < frames; ++i) {
      stage.Frames();
      confirmAll();
    }
  }

  Stage stage;
  CurrentScene scene = [] {
    CurrentScene home;
    home = SCENE_TYPE::HOME;
    return home;
  }();
};

}  // namespace

TEST(StoreMoney, BringsTheGoodsOnceWheneverTheProgramIsKilled) {
  int broughtLater = 0;
  // Each pass kills the first run at another frame after the purchase, from at once to 23 frames
  // later.
  for (int frames = 0; frames < 24; ++frames) {
    World world;
    const std::int32_t before = world.game.Player().Gem;
    {
      Session run(world);
      run.Run(40);
      IAPController::Instance().PurchaseProduct(GemPack);
      confirmAll();  // the popup warns a player without an account
      run.Run(frames);
    }
    // Adds one when the gems had not come by the time of the kill. If that never happened, the
    // second run would have had nothing to recover, hence the check after the loop.
    broughtLater += world.game.Player().Gem == before;
    Session next(world);
    next.Run(60);
    // The second run buys nothing itself. A lost order would leave the gems at before, and one
    // brought twice would give before + 160.
    EXPECT_EQ(world.game.Player().Gem, before + GemsInIt) << "killed after " << frames;
    EXPECT_FALSE(world.store.Holds("golf.gem.1"));
  }
  EXPECT_GT(broughtLater, 0);
}

TEST(StoreMoney, BringsTheGoodsWhenThePlayerIsBackFromASearch) {
  World world;
  const std::int32_t before = world.game.Player().Gem;
  Session run(world);
  run.Run(40);
  IAPController::Instance().PurchaseProduct(GemPack);
  confirmAll();
  run.scene = SCENE_TYPE::MATCHING;
  run.Run(40);
  run.scene = SCENE_TYPE::HOME;
  // Read before another frame runs, so it shows that the 40 frames spent in MATCHING brought
  // nothing.
  EXPECT_EQ(world.game.Player().Gem, before);
  IAPController::Instance().ClaimMissed();
  run.Run(40);
  EXPECT_EQ(world.game.Player().Gem, before + GemsInIt);
}

namespace {

// A player at home, with a store, and a game server that the test plays.
struct ClaimTest : testing::Test {
  ClaimTest() {
    Norvik::ThreadSafeDispatcher::Initialize();
    lobby.stage.Make<PopupManager>();
    scene = SCENE_TYPE::HOME;
    // Init leads to a first request for the list of paid products, which is why each test can
    // begin with list().
    money.Init();
    lobby.stage.Seconds(0.5f);
  }
  // A product named twice stands for two paid pieces.
  void list(const std::vector<std::int32_t>& paid) {
    lobby.Answer<ShopCashProductsToReceiveRes>([&](auto& answer) {
      answer.Products.Emplace();
      for (const std::int32_t item : paid) answer.Products->push_back(ShopCashProduct{item});
    });
  }
  static bool shows(const std::string& text) { return ScreenText().find(text) != std::string::npos; }

  Lobby lobby;
  Store store{{{"golf.gem.1", 0.99f}}};
  UseHost<InAppBilling> useStore{store};
  CurrentScene scene;
  IAPController& money = IAPController::Instance();
};

}  // namespace

TEST_F(ClaimTest, TellsOfWhatWasLeftOverAndClaimsEachPiece) {
  int told = 0;
  const Subscription success = money.WhenBuySuccess.Subscribe([&](ProtocolId) { ++told; });
  list({GemPack, GemPack});
  EXPECT_FALSE(lobby.IsAsked());
  EXPECT_TRUE(shows("earlier purchase")) << ScreenText();
  confirmAll();
  lobby.stage.Frames();
  EXPECT_EQ(lobby.Sent<ShopProductBuyReq>().ShopIdx, GemPack);
  lobby.Answer<ShopProductBuyRes>();
  // The claims go one by one: the second is sent only after the first is answered, and the popup
  // waits for both.
  EXPECT_EQ(lobby.Sent<ShopProductBuyReq>().ShopIdx, GemPack);
  EXPECT_FALSE(shows("ConfirmPopup"));
  lobby.Answer<ShopProductBuyRes>();
  EXPECT_TRUE(shows("ConfirmPopup"));
  confirmAll();
  EXPECT_EQ(told, 1);
}

TEST_F(ClaimTest, OpensPackagesOnceThePlayerHasReadThatTheyCame) {
  lobby.stage.Make<BoughtGoods>();
  int opened = 0;
  const Subscription chests = lobby.network.WhenGetItemFromChest.Subscribe([&](const auto&) { ++opened; });
  list({TourPackage, TourPackage});
  confirmAll();
  lobby.stage.Frames();
  for (int i = 0; i < 2; ++i) {
    lobby.Answer<ShopTourDealBuyRes>([](auto& answer) {
      answer.TourDeal = ShopPackageDeal{TourPackage};
      answer.ChestItems.Emplace().push_back(PinewickCommon::ChestItem());
    });
    lobby.stage.Frames(5);
    // The chest items of both answers are held back until the popup is confirmed, then each answer
    // opens once.
    EXPECT_EQ(opened, 0);
  }
  confirmAll();
  lobby.stage.Frames(2);
  EXPECT_EQ(opened, 2);
}

TEST_F(ClaimTest, EndsWithoutThanksWhenAPieceIsRefused) {
  // Uses up the request that came from Init. The product in the later list is then claimed without
  // a popup to confirm first.
  list({});
  money.SendShopCashProductsToReceiveReq();
  lobby.stage.Frames();
  list({BallPackage});
  EXPECT_EQ(lobby.Sent<BuyShopWeeklyPackageReq>().ShopProductId, BallPackage);
  lobby.Refuse(Result::ShopReceiptVerifyFailed);
  EXPECT_FALSE(shows("ConfirmPopup")) << ScreenText();
  // A purchase for gems after that has nothing to do with the store.
  lobby.network.RequestProtocolToGameServer(ShopProductBuyReq());
  lobby.stage.Frames();
  lobby.Answer<ShopProductBuyRes>();
  EXPECT_FALSE(shows("ConfirmPopup"));
}

TEST_F(ClaimTest, IsAskedForOnceWhenTwoListsNameAProduct) {
  list({});
  money.SendShopCashProductsToReceiveReq();
  money.SendShopCashProductsToReceiveReq();
  lobby.stage.Frames();
  list({GemPack});
  // Two lists with one GemPack each give one claim, unlike a single list that names it twice.
  list({GemPack});
  lobby.Answer<ShopProductBuyRes>();
  EXPECT_FALSE(lobby.IsAsked());
}
