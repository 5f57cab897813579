/*
 * Checks that a second CheckStatusV2 puts a new client in the place of the old one and reports to
 * its callback again.
 */
#include <gtest/gtest.h>

#include "gameclient/GolfClient.hpp"
#include "gameclient/ServiceGolf.hpp"
#include "sdk/WebClient.hpp"
#include "support/Stage.hpp"

using Pinewick::GolfClient;
using Pinewick::ServiceGolf;

TEST(ServiceGolf, MakesAFreshClientForEveryLogin) {
  Stage stage;
  ServiceGolf::SyncSuidHash();  // there is no client yet
  int live = 0;
  const auto count = [&](bool isLive) { live += isLive; };
  ServiceGolf::ServerUrl = "http://game/";
  ServiceGolf::CheckStatusV2(count);
  const Ref<GolfClient> first = ServiceGolf::webClient;
  EXPECT_EQ(first->TimeOut, 5000u);
  EXPECT_EQ(GolfClient::GetInstance("http://game/", false), first);

  ServiceGolf::CheckStatusV2(count);
  // The reference doesn't keep the first client alive, so it turns false with the replacement, and
  // GetInstance must hand out the new client for the same address.
  EXPECT_FALSE(first);
  EXPECT_EQ(GolfClient::GetInstance("http://game/", false), ServiceGolf::webClient);
  EXPECT_EQ(live, 2);
  stage.Frames();
  EXPECT_TRUE(ServiceGolf::webClient);
}
