#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/text/NumberText.hpp"
#include "engine/text/Text.hpp"
#include "gameclient/AttributionController.hpp"
#include "protocol/game/ShopPurchase.hpp"
#include "sdk/Attribution.hpp"
#include "sdk/IABManager.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "support/Lobby.hpp"

using testing::HasSubstr;

TEST(AttributionController, ReportsWhoPlaysAndWhatWasPaid) {
  struct : Attribution {
    void SetUserId(const std::string& player) override { Heard += player; }
    void Start(const std::string&, const std::string&) override { Heard += " starts "; }
    void Send(const std::string& event, const Values& values) override {
      Heard += event;
      for (const auto& [key, value] : values) Heard += " " + value;
    }
    std::string Heard;
  } service;
  const UseHost<Attribution> use(service);
  Lobby lobby;
  SetNumberSigns('.', ',');  // the price is read by a program, so it must ignore these signs
  Norvik::ThreadSafeDispatcher::Initialize();
  LocalPlayer::Instance().UID = 77;  // the player has signed in before
  AttributionController& reporter = lobby.stage.Make<AttributionController>();
  EXPECT_EQ(service.Heard, "77 starts ");
  // Without this subscription the purchase answer raised below would not reach the reporter.
  reporter.SubscribeNetworkManager();
  GooglePlayStore::IABManager::GetInstance().OnProductDetailsResponse(
      R"({"Arrays":[{"Sku":"golf.gem.2","Price":"4,99 €","PriceCurrencyCode":"EUR","PriceAmountMicros":4990000}]})");
  const auto answer = Ptr<PinewickGame::ShopProductBuyRes>::Make();
  answer->ShopIdx = 502;
  TheNetwork().WhenReceiveShopProductBuy.Raise(answer);
  // The amount comes from the micros, 4990000 divided by a million, and not from the price text
  // with its comma.
  EXPECT_THAT(service.Heard, HasSubstr("af_purchase golf.gem.2 Gem EUR 4.99"));
  service.Heard.clear();
  EXPECT_EQ(reporter.Tour_open(0, 0, "Ann", "Ann"), 0);
  EXPECT_EQ(reporter.Tour_open(0, 100'000, "", "Ann"), 0);
  const int tour = reporter.Tour_open(0, 100'000, "Ann", "Ann");
  // The test leaves open whether a tour is reported, but the return value and the event must
  // agree. Zero means silence, and 3 would mean tour03_open.
  EXPECT_EQ(service.Heard, tour == 0 ? "" : FormatText("tour{0:D2}_open yes", tour));
}
