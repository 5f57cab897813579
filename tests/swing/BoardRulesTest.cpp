/*
 * Feeds points and angles through the spin pad's conversions, without a player, and gives the wind
 * display a series of updates. The spin tests are independent of each other's values. In the wind
 * test the counter of calls runs on from step to step, so the order of the updates matters.
 */
#include <gtest/gtest.h>

#include "support/Stage.hpp"
#include "swing/boards/SpinPad.hpp"
#include "swing/boards/UiWindInfo.hpp"

TEST(SpinPad, MarkStaysWhereClubAndBallAllowIt) {
  const SpinPad pad{.Top = 0.4f, .Back = 1, .Side = 0, .DeadBand = 0.1f};
  const auto spin = [&](Vector2 point) { return pad.ToAngle(pad.Clamped(point)); };
  EXPECT_NEAR(SpinPad::TopSpin(spin({0, 5})), 0.4f, 1e-5f);
  EXPECT_NEAR(SpinPad::TopSpin(spin({0, -5})), -1, 1e-5f);
  EXPECT_EQ(SpinPad::TopSpin(spin({0, 0.09f})), 0) << "next to the middle";
  EXPECT_EQ(SpinPad::SideSpin(spin({5, 0})), 0);
  EXPECT_EQ(SpinPad().Clamped({0.3f, -0.3f}), Vector2()) << "without any spin";
}

TEST(SpinPad, SpinOfAnotherPlayerShowsAsItWasChosen) {
  const SpinPad pad{.Top = 1, .Back = 1, .Side = 1};
  const Vector3 angle{0.75f, 0.25f, 0};
  // The limits of 1 leave the whole way there and back unchanged. An x of 0.75 stands for a top
  // spin of 0.5.
  EXPECT_EQ(pad.ToAngle(pad.Clamped(pad.ToPoint(angle))), angle);
  EXPECT_EQ(SpinPad::TopSpin(angle), 0.5f);
  EXPECT_EQ(SpinPad::SideSpin(angle), 0.5f);
  EXPECT_EQ(pad.ToPoint(SpinPad::Received({})), Vector2()) << "nothing was chosen yet";
}

TEST(WindInfo, TellsWhatTheBallWillFeel) {
  Stage stage;
  UiWindInfo& wind = stage.Make<UiWindInfo>();
  int told = 0;
  wind.Listen(wind.WhenWindDataChanged, [&](float, float) { ++told; });
  wind.UpdateWindText(5, 0);
  EXPECT_FALSE(wind.registanceObj->IsActive());
  EXPECT_EQ(wind.windText->Text(), "5.0");
  wind.UpdateWindText(5, 10);
  wind.UpdateDecreaseRatio(20);
  // The 10 and 20 percent add up: 5 less 30 percent is 3.5.
  EXPECT_EQ(wind.windText->Text(), "3.5");
  EXPECT_EQ(wind.registanceText->Text(), "-30%");
  EXPECT_FALSE(wind.caption->IsActive()) << "it stands in the same place";
  EXPECT_EQ(wind.windText->Color, UiWindInfo::GetLevelColor(3));
  EXPECT_EQ(told, 5) << "twice for another wind";
  wind.UpdateWindText(5, 10);
  EXPECT_EQ(told, 5) << "nothing new";
  // A level begins at its lower bound: 19.9 is still 1, 20 is already 2.
  for (const auto& [percent, level] : {std::pair{0.0f, 0}, {19.9f, 1}, {20.0f, 2}, {49.0f, 4}, {50.0f, 5}}) {
    EXPECT_EQ(UiWindInfo::GetPercentIndex(percent), level) << percent;
  }
}
