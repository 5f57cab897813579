/*
 * Checks the lost duels on the profile page: of 4 played, 1 won and 1 drawn leave 4 - 1 - 1 = 2.
 */
#include <gtest/gtest.h>

#include "protocol/common/PlayerProfile.hpp"
#include "screens/social/UiUserProfileTotal.hpp"
#include "support/Lobby.hpp"

TEST(UserProfile, CountsATieForNobody) {
  Lobby lobby;
  PinewickCommon::PlayerProfile profile;
  PinewickCommon::TotalResult& all = profile.TotalResult.Emplace();
  all.TwoSkinsMode = 4;
  all.Win = all.Draw = 1;
  auto& total = lobby.stage.Make<UiUserProfileTotal>();
  total.Initialize(profile);
  EXPECT_EQ(total.oneVsOneLose->Parameter("0"), "2");
}
