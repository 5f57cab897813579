#include <gtest/gtest.h>

#include "engine/ui/ScreenText.hpp"
#include "support/Boot.hpp"

using enum SCENE_TYPE;

namespace {

std::string screen() { return ScreenText(); }

}  // namespace

TEST(Boot, LeadsFromTheFirstSceneHome) {
  Boot boot;
  EXPECT_TRUE(boot.Until([] { return bool(SceneObject::FindFirst<Norvik::EULAWindow>()); })) << screen();
  boot.Tap("ButtonAllAgree");
  EXPECT_TRUE(boot.Until([&] { return boot.IsIn(LOGIN); })) << screen();
  boot.stage.Seconds(5);
  EXPECT_EQ(screen(), "");
}
