/*
 * Watches pictures of goods fly across the screen and counts those that can be seen at given
 * moments. They are started either by a direct call to the maker or by a change of the player's
 * gems, and at home they head for the counter of their kind. The scene decides whether they travel
 * at all, so it is set before they start.
 */
#include <gtest/gtest.h>

#include "engine/ui/ScreenText.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "screens/home/UserDataView.hpp"
#include "screens/rewards/UiGoodsParticleMaker.hpp"
#include "support/CurrentScene.hpp"
#include "support/Lobby.hpp"

namespace {

struct FlyingGoodsTest : testing::Test {
  Lobby lobby;
  CurrentScene scene;
  // The pictures, the counters and the maker are made in this order, after the lobby and the scene
  // they live in.
  CommonResourceContainer& pictures = lobby.stage.Make<CommonResourceContainer>();
  UserDataView& counters = lobby.stage.Make<UserDataView>();
  UiGoodsParticleMaker& maker = lobby.stage.Make<UiGoodsParticleMaker>();

  FlyingGoodsTest() {
    lobby.host.Assets.AddResource("UI/SpriteAtlas/ItemCommonAtlas.atlas", Bytes("coin\ngem"));
    // A known place for the gold counter, about 224 away from the origin where the tests let the
    // goods start.
    counters.goldTr->SetPosition({100, 200, 0});
    scene = SCENE_TYPE::HOME;
  }
  static SceneObject& sky() { return *SceneObject::Find("FlyingGoods"); }
  // The places of the flying pictures that can be seen.
  std::vector<Vector3> flying() {
    std::vector<Vector3> places;
    for (const auto& goods : sky().All<ParticleGoods>()) {
      // Pictures can stay in their group while inactive, so counting the list alone would count
      // too many.
      for (const auto& picture : goods->pictures) {
        if (picture->IsActive()) places.push_back(picture->Object().Position());
      }
    }
    return places;
  }
};

}  // namespace

TEST_F(FlyingGoodsTest, FlyToTheirCounter) {
  maker.SpawnGetItemParticle({}, REWARD_TYPE::GOLD, 500, 0);
  lobby.stage.Seconds(0.4f);
  // 500 gold is shown as ten pictures, while 2 gold below is shown as two, so the number is
  // capped.
  EXPECT_EQ(flying().size(), 10u);
  lobby.stage.Seconds(0.38f);
  EXPECT_LT(Distance(flying().front(), {100, 200, 0}), 50);
  lobby.stage.Seconds(0.5f);
  EXPECT_TRUE(flying().empty());
  EXPECT_TRUE(sky().All<ParticleGoods>().empty()) << "free for the next goods";
}

TEST_F(FlyingGoodsTest, StayWhereTheyAreAwayFromHome) {
  scene = SCENE_TYPE::RESULT;
  maker.SpawnGetItemParticle({}, REWARD_TYPE::GOLD, 2, 0);
  // At home the pictures would nearly have arrived by now. Here they are still within 100 of their
  // start.
  lobby.stage.Seconds(0.7f);
  ASSERT_EQ(flying().size(), 2u);
  EXPECT_LT(flying().front().Magnitude(), 100);
}

TEST_F(FlyingGoodsTest, EverySpentGemIsAnswered) {
  TheUser().Gem = 120;
  // Getting gems starts no flight. When the count falls from 120 to 100 the pictures start without
  // a call from the test.
  lobby.stage.Frames(2);
  EXPECT_TRUE(flying().empty());
  TheUser().Gem = 100;
  lobby.stage.Seconds(0.2f);
  EXPECT_FALSE(flying().empty());
}
