#include <gtest/gtest.h>

#include "engine/Display.hpp"
#include "foundation/PlayerPrefEx.hpp"
#include "startup/GlobalConfig.hpp"
#include "startup/GolfServiceOptionManager.hpp"
#include "startup/ProjectSettingsEx.hpp"
#include "startup/StormleaUtil.hpp"
#include "support/RecordingHost.hpp"
#include "support/Stage.hpp"

using PinewickOption::GolfServiceOptionManager;

TEST(GlobalConfig, TellsTheVersionAsItWasFirstAskedFor) {
  GlobalConfig::VersionInfo version;
  EXPECT_EQ(version.GetVersionFull(), "DevForClient2.1.11.0");
  version.VersionName = "Live";
  EXPECT_EQ(version.GetVersionFull(), "DevForClient2.1.11.0");
  EXPECT_EQ(GlobalConfig::VersionInfo::ClientVersionToString(), "2.1.11");
}

TEST(ServiceOptions, ReadAsNothingUntilTheServerSendsThem) {
  GolfServiceOptionManager::Initialize({});
  EXPECT_TRUE(GlobalConfig::ShowGooglePlayReview());
  EXPECT_FALSE(GlobalConfig::ShowAllShopProducts());
  GolfServiceOptionManager::Initialize({{"ShowAllShopProducts", "1"}, {"ClanOff", "12ab"}});
  EXPECT_TRUE(GlobalConfig::ShowAllShopProducts());
  EXPECT_EQ(GolfServiceOptionManager::FindInt("ClanOff"), 0);
  EXPECT_EQ(GolfServiceOptionManager::FindString("ClanOff"), "12ab");
  GolfServiceOptionManager::Initialize({});
}

TEST(StormleaUtil, FollowsTheFrameRateOptionExceptInADrag) {
  using enum StormleaUtil::TARGET_FRAME;
  Stage stage;
  Preferences preferences;
  const UseHost use(preferences);
  const auto rate = [](StormleaUtil::TARGET_FRAME mode) {
    StormleaUtil::SetTargetRate(mode);
    return Host<Display>().TargetFrameRate;
  };
  EXPECT_EQ(rate(LOBBY), 45);
  PlayerPrefEx::SetPersonalInt("FpsOption", 0);
  EXPECT_EQ(rate(LOBBY), 30);
  EXPECT_EQ(rate(IN_DRAG), 60);
  PlayerPrefEx::SetPersonalInt("FpsOption", 2);
  EXPECT_EQ(rate(OUT_DRAG), 60);
}
