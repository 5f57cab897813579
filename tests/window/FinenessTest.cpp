/*
 * Feeds frame times to a Fineness and checks the scale it settles on. The rows share one object,
 * so their order matters.
 */
#include <gtest/gtest.h>

#include "window/Fineness.hpp"

// Each row of the table goes on where the one before has ended.
TEST(Fineness, FollowsTheTimeThatFramesTake) {
  Fineness fineness;
  const struct {
    const char* What;
    int Frames;
    float Milliseconds, Scale;
  } rows[] = {
      {"quick", 100, 5, 1},
      {"one slow frame may have waited", 1, 30, 1},
      {"quick", 1, 5, 1},
      {"slow", 2, 7, 0.85f},
      {"just quick enough, but not for more", 500, 5.8f, 0.85f},
      {"very slow: at once as coarse as it gets", 2, 30, 0.4f},
      {"no coarser", 50, 30, 0.4f},
      {"quick, but not for long", 30, 3, 0.4f},
      {"slower for a moment", 1, 6.5f, 0.4f},
      {"quick", 39, 3, 0.4f},
      {"for long enough", 1, 3, 0.5f},
      {"quick for ever", 200, 3, 1},
  };
  // Two slow frames in a row lower the scale, one doesn't. Raising it takes 40 quick ones: 30 are
  // wasted by a slower frame, then 39 + 1 lead from 0.4 to 0.5.
  for (const auto& [what, frames, milliseconds, scale] : rows) {
    for (int i = 0; i < frames; ++i) fineness.Took(milliseconds);
    EXPECT_FLOAT_EQ(fineness.Scale(), scale) << what;
  }
}
