/*
 * Checks that the breeze, and with it a tween that loops without end, comes to rest when nobody
 * touches the screen, and starts again at a touch.
 */
#include <gtest/gtest.h>

#include "engine/host/Host.hpp"
#include "engine/shows/Breeze.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/ui/Touches.hpp"
#include "support/Stage.hpp"

TEST(Breeze, RestsUntilSomebodyTouchesTheScreen) {
  Stage stage;
  Breeze breeze;
  const UseHost<Breeze> blowing(breeze);
  float gift = 0;
  Tween::Value(1, 1.15f, 0.5f, [&](float size) { gift = size; }).SetLoops(-1, LoopType::Yoyo);
  // The longest way that a leaf makes in one frame, when the wind blows for so many seconds.
  const auto blow = [&](float seconds, bool mayRest) {
    float longest = 0;
    for (const double end = Time::SinceStart() + seconds; Time::SinceStart() < end;) {
      const float before = breeze.Seconds();
      stage.Frames(1);
      breeze.Blow(mayRest);
      // This is the pace of the breeze's clock: 1 is real time, 0 is a standstill.
      longest = std::max(longest, (breeze.Seconds() - before) / Time::Delta());
    }
    return longest;
  };
  blow(60, false);
  EXPECT_EQ(breeze.Strength(), 1) << "in a match";
  blow(20, true);
  EXPECT_EQ(breeze.Strength(), 0);
  const float still = gift;
  EXPECT_NEAR(blow(60, true), 0, 0.01f);
  EXPECT_EQ(gift, still);
  Touches::Press({9, 9});
  // If the breeze made up for the minute of rest in one frame, the pace would be far above 1.
  EXPECT_NEAR(blow(2, true), 1, 0.01f) << "nothing jumps";
  EXPECT_EQ(breeze.Strength(), 1);
  EXPECT_NE(gift, still);
}
