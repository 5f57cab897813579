/*
 * Checks a pool that hands out items of one component type and takes them back. The fixture counts
 * as children of parent what the pool has made, so growth shows in Made. An item returns by being
 * disabled, by its own call or through the pool, and the type it was taken with decides whether
 * disabling counts.
 */
#include <gtest/gtest.h>

#include "foundation/ObjectPool.hpp"
#include "support/Stage.hpp"

namespace {

struct Coin : PoolItem {
  void Land() { ReturnToPool(); }
};
COMPONENT(Coin)

struct ObjectPoolTest : testing::Test {
  int Made() const { return parent.ChildCount(); }

  Stage stage;
  SceneObject& parent = SceneObject::Create("parent");
  Coin& original = stage.Add<Coin>();
  ObjectPool<Coin> pool{original, 2, parent};
};

}  // namespace

TEST_F(ObjectPoolTest, HandsOutTheLastOneThatCameBackAndGrowsWhenAllAreOut) {
  EXPECT_EQ(Made(), 2);
  Coin& first = pool.GetItem(PoolReturnType::ByDisable);
  EXPECT_EQ(first.Object().Index(), 1);
  EXPECT_TRUE(first.IsActive());
  pool.GetItem(PoolReturnType::ByDisable);
  pool.GetItem(PoolReturnType::ByDisable);
  EXPECT_EQ(Made(), 3);
  // Taken with ByDisable, the item comes back as soon as it is disabled, so three in use become
  // two.
  first.Object().SetActive(false);
  EXPECT_EQ(pool.UsedList().size(), 2u);
  EXPECT_EQ(&pool.GetItem(PoolReturnType::PlayOnce), &first);
  // Now it was taken with PlayOnce, so disabling it leaves it in use and the count stays at three.
  first.Object().SetActive(false);
  EXPECT_EQ(pool.UsedList().size(), 3u);
  first.Land();
  pool.ReturnAllItems();
  EXPECT_TRUE(pool.UsedList().empty());
}

TEST_F(ObjectPoolTest, AnItemThatComesBackTwiceIsThereOnce) {
  Coin& coin = pool.GetItem(PoolReturnType::ByDisable);
  coin.Land();
  coin.Land();
  pool.ReturnItem(coin);
  // Had the coin been put back more than once, both calls would hand out the same object.
  EXPECT_NE(&pool.GetItem(PoolReturnType::None), &pool.GetItem(PoolReturnType::None));
  EXPECT_EQ(Made(), 2);
}

TEST_F(ObjectPoolTest, ForgetsItemsThatWereDestroyed) {
  SceneObject& elsewhere = SceneObject::Create("elsewhere");
  pool.GetItem(PoolReturnType::None).Object().SetParent(&elsewhere);
  Coin& free = pool.GetItem(PoolReturnType::ByDisable);
  free.Object().SetParent(&elsewhere);
  // One destroyed item is in use and the other is free, so the pool must drop dead items of both
  // kinds.
  free.Object().SetActive(false);
  elsewhere.Destroy();
  stage.Frames();
  EXPECT_TRUE(pool.UsedList().empty());
  EXPECT_TRUE(pool.GetItem(PoolReturnType::None).IsActive());
}

TEST_F(ObjectPoolTest, ItemsOutliveTheirPool) {
  Coin* coin = nullptr;
  {
    ObjectPool<Coin> shortLived(original, 0, parent);
    coin = &shortLived.GetItem(PoolReturnType::ByDisable);
  }
  // The pool is gone by now, so disabling the item must not reach back into it.
  coin->Object().SetActive(false);
}
