/*
 * Runs purchases from the store through the account server to the grant, with cancellations, kills
 * and network failures on the way. World holds the store and the server, and Session is one run of
 * the program on top of it, so several sessions can follow each other in the same world. What the
 * program reports gathers in Session::heard, and what the server pays out gathers in
 * World::granted. Comparing the two shows whether a purchase was told and granted exactly once.
 */
#include <gtest/gtest.h>

#include "foundation/config/ProjectSettings.hpp"
#include "peers/AccountServer.hpp"
#include "peers/Store.hpp"
#include "protocol/norvik/Store.hpp"
#include "sdk/IAP.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "sdk/WebClient.hpp"
#include "support/HttpAtHand.hpp"
#include "support/RecordingHost.hpp"
#include "support/Stage.hpp"

using Norvik::IAP;
using Code = IAP::PurchaseResultCode;

namespace {

// What exists outside the program, and stays when it ends.
struct World {
  World() {
    accounts.Announce({.Paid = [this](auto, const std::string& product, auto&) { granted += product + " "; }});
    http.Servers[accounts.Url()] = [this](const HttpQuestion& question) { return accounts.Server().Reply(question); };
  }
  RecordingHost host;
  Store store{{{"gem", 0.99f}, {"pass", 4.99f}}};
  UseHost<InAppBilling> useStore{store};
  HttpAtHand http;
  AccountServer accounts;
  std::string granted;
};

// One run of the program: signs in and opens the store.
struct Session {
  explicit Session(World& world) {
    Norvik::ThreadSafeDispatcher::Initialize();
    Norvik::WebClient& client = *Norvik::WebClient::GetInstance(world.accounts.Url());
    // Signing in waits for the answer to the handshake, and the twelve frames below let both
    // finish before the store is opened.
    client.RequestHandshake({1}, "English", [&client](auto...) { client.RequestAuth({}); });
    stage.Frames(12);
    IAP::init({"gem", "pass"}, {}, [this](bool result, bool isProcessed, const auto&) {
      // A failed start is "closed"; a successful one is "delivered" if it brought a purchase left
      // from before, else "ready".
      heard += result ? isProcessed ? "delivered " : "ready " : "closed ";
    });
  }
  void Buy(const std::string& product) {
    IAP::purchaseProduct(product, [this](Code code, const auto&, const std::string& text) {
      heard += EnumName(code) + "/" + text + " ";
    });
  }
  // Lets the frames pass first, then hands over the reports and empties them, so each call brings
  // only what is new.
  std::string Heard(int frames = 20) {
    stage.Frames(frames);
    return std::exchange(heard, "");
  }

  Stage stage;
  std::string heard;
};

}  // namespace

TEST(Purchase, IsCheckedAndConsumed) {
  World world;
  Session run(world);
  EXPECT_EQ(run.Heard(), "ready ");
  // A product that the store doesn't know is left out of the answer instead of failing the whole
  // request.
  IAP::requestProductData({"unknown", "pass"}, [](const std::vector<Norvik::IAPProduct>& products) {
    ASSERT_EQ(products.size(), 1u);
    EXPECT_EQ(products[0].price, "4.99 €");
    EXPECT_NEAR(products[0].priceOnly, 4.99, 0.001);
  });
  run.Buy("gem");
  EXPECT_EQ(run.Heard(), "PURCHASE_SUCCESS/ok ");
  EXPECT_EQ(world.granted, "gem ");
  EXPECT_FALSE(world.store.Holds("gem"));

  world.store.NextPurchase = GooglePlayStore::BillingResponseCode::USER_CANCELED;
  run.Buy("gem");
  EXPECT_EQ(run.Heard(), "PURCHASE_USER_CANCEL/ ");
  run.Buy("nothing that is sold");
  EXPECT_EQ(run.Heard(), "PURCHASE_FAIL/ ");
}

TEST(Purchase, IsCancelledByWhoComesBackOnlyWhenTheStoreAsksElsewhere) {
  struct : Store {
    using Store::Store;
    // Never answers, so the purchase stays open until something else ends it.
    void LaunchBillingFlow(const std::string&, const std::string&) override {}
    bool IsAsking() const override { return AsksInGame; }
    bool AsksInGame = false;
  } store{{{"gem", 0.99f}, {"pass", 4.99f}}};
  World world;
  // Takes the place of the store that World put in, and is released before it.
  const UseHost<InAppBilling> useStore{store};
  Session run(world);
  run.Heard();
  // Coming back to the program counts as a cancellation only if the store was not asking inside
  // the game. In the second round the purchase stays open and nothing is reported.
  for (const bool asksInGame : {false, true}) {
    store.AsksInGame = asksInGame;
    run.Buy("gem");
    run.stage.runtime.Pause(true);
    run.stage.runtime.Pause(false);
    run.stage.Seconds(10);
    EXPECT_EQ(run.Heard(), asksInGame ? "" : "PURCHASE_USER_CANCEL/ ");
  }
}

TEST(Purchase, IsDeliveredOnceWheneverTheProgramIsKilled) {
  int killedBefore = 0;
  // Each round ends the program one frame later, from right after the purchase to 19 frames on, so
  // the kill falls into different steps of the delivery.
  for (int frames = 0; frames < 20; ++frames) {
    World world;
    {
      Session run(world);
      run.Heard();
      run.Buy("gem");
      run.Heard(frames);
      // Counts the rounds in which the store still held the product at the kill.
      killedBefore += world.store.Holds("gem");
    }
    // Either "ready" or "delivered" is right here, depending on how far the killed run had come.
    EXPECT_NE(Session(world).Heard(), "closed ") << frames;
    EXPECT_EQ(world.granted, "gem ") << frames;
    EXPECT_FALSE(world.store.Holds("gem")) << frames;
    // A third run finds nothing left to deliver.
    EXPECT_EQ(Session(world).Heard(), "ready ") << frames;
  }
  // Without this, the loop could pass although no kill ever came before the product was consumed.
  EXPECT_GT(killedBefore, 1);
}

TEST(Purchase, TellsTheBuyerOfARefusedReceipt) {
  World world;
  Session run(world);
  run.Heard();
  world.accounts.Server().On<NorvikGame::ConsumeGoogleReceiptReq>([](const auto&) {
    const auto answer = Ptr<NorvikGame::ConsumeGoogleReceiptRes>::Make();
    answer->Result = Norvik::Result::ValidatingReceiptFailed;
    return answer;
  });
  run.Buy("gem");
  EXPECT_EQ(run.Heard(), "PURCHASE_FAIL/verification failed ");
  // A refused receipt is not consumed, so the product stays with the store.
  EXPECT_TRUE(world.store.Holds("gem"));
}

TEST(Purchase, IsDeliveredWhenASilentServerIsBack) {
  World world;
  Session run(world);
  run.Heard();
  world.http.SpoiltOne = world.http.Asked;  // the server takes this request, and its answer gets lost
  world.http.Spoil = [](Bytes& body) { body.clear(); };
  // The request after the spoilt one, and those that follow, get no answer at all.
  world.http.BreaksAfter = world.http.Asked + 1;
  run.Buy("gem");
  run.stage.Seconds(90);
  EXPECT_EQ(run.Heard(), "PURCHASE_FAIL/network error ") << "once";
  world.http.BreaksAfter = 1'000'000;
  run.stage.Seconds(60);
  // Arrives without another call to Buy. The server had already seen the receipt once, and still
  // grants the gem a single time.
  EXPECT_EQ(run.Heard(), "PURCHASE_SUCCESS/ok ");
  EXPECT_EQ(world.granted, "gem ");
}

TEST(Purchase, IsDeliveredAlsoWhenTheBuyerHasGoneBackToTheStoreMeanwhile) {
  struct Case {
    const char *Second, *Heard, *Granted;
  };
  for (const auto& [second, heard, granted] : {Case{"gem", "PURCHASE_FAIL/ ", "gem "},  // the store has sold it already
                                               Case{"pass", "PURCHASE_SUCCESS/ok ", "pass gem "}}) {
    World world;
    Session run(world);
    run.Heard();
    world.http.BreaksAfter = world.http.Asked;
    run.Buy("gem");
    // Looks at heard directly, since Heard() would empty it, and stops at the first report so that
    // the next purchase comes soon after the failure.
    for (int seconds = 0; run.heard.empty() && seconds < 90; ++seconds) run.stage.Seconds(1);
    EXPECT_EQ(run.Heard(), "PURCHASE_FAIL/network error ");
    world.http.BreaksAfter = 1'000'000;
    run.Buy(second);
    EXPECT_EQ(run.Heard(), heard);
    run.stage.Seconds(30);
    EXPECT_EQ(run.Heard(), "PURCHASE_SUCCESS/ok ");
    // For the pass the order matters: the new purchase is granted first, and the waiting gem
    // follows.
    EXPECT_EQ(world.granted, granted);
  }
}

TEST(PurchaseWithoutAStore, FailsAtOnce) {
  const RecordingHost host;
  Stage stage;
  Norvik::ThreadSafeDispatcher::Initialize();
  std::string heard;
  // Even without a store both callbacks have to be called, or the caller would wait forever.
  IAP::init({"gem"}, {}, [&](bool result, auto...) { heard += result ? "open " : "closed "; });
  stage.Frames(3);
  IAP::purchaseProduct("gem", [&](Code code, auto...) { heard += EnumName(code); });
  stage.Frames(3);
  EXPECT_EQ(heard, "closed PURCHASE_FAIL");
}
