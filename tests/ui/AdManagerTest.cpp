/*
 * Drives the ad manager with a video source whose events the test raises by hand. A reward needs
 * both the rewarded and the closed event, in either order, and a failed video pays nothing.
 */
#include <gtest/gtest.h>

#include "support/Lobby.hpp"
#include "ui/AdManager.hpp"

namespace {

struct Videos : RewardedVideos {
  void Show(const std::string& placement) override { Shown += placement; }
  std::string Shown;
};

}  // namespace

TEST(AdManager, RewardsOnceWhenTheVideoIsOver) {
  Videos videos;
  const UseHost<RewardedVideos> use(videos);
  Stage stage;
  AdManager& ads = stage.Make<AdManager>();
  int rewards = 0;
  const auto play = [&] { ads.PlayAd("home", [&] { ++rewards; }); };
  // The lobby counts as held while the deal timer is stopped or the mask is up.
  const auto isHeld = [&] { return AdManager::StopSpecialDealTimer || ads.maskObject->IsActiveSelf(); };
  play();
  EXPECT_TRUE(isHeld());
  videos.Rewarded.Raise();
  EXPECT_EQ(rewards, 0);
  EXPECT_FALSE(ads.NowAdPlaying()) << "nobody could begin a match";
  videos.Closed.Raise();
  // A repeated event after the reward must not pay again.
  videos.Rewarded.Raise();
  EXPECT_EQ(rewards, 1);
  play();
  videos.Closed.Raise();
  EXPECT_FALSE(isHeld());
  videos.Rewarded.Raise();
  EXPECT_EQ(rewards, 2);
  play();
  videos.ShowFailed.Raise({3, "no video"});
  EXPECT_EQ(rewards, 2);
  EXPECT_FALSE(isHeld() || ads.NowAdPlaying());
}
