/*
 * Drops vertical rays on a flat square to see that a mesh collider follows its object through
 * moves, scaling, layers, activation, copying and destruction. The test is one long story: each
 * step builds on the pose and layer left by the one before, so the order of its blocks matters.
 */
#include <gtest/gtest.h>

#include "engine/Template.hpp"
#include "engine/physics/MeshCollider.hpp"
#include "engine/physics/Physics.hpp"
#include "support/Stage.hpp"

namespace {

Ptr<const Mesh> floorMesh() {
  auto mesh = Ptr<Mesh>::Make();
  mesh->Vertices = {{-1, 0, -1}, {-1, 0, 1}, {1, 0, -1}, {1, 0, 1}};
  // Both triangles are wound so that their normals point up, towards the falling rays. They share
  // the diagonal through the middle, which a ray at x = 0 hits exactly.
  mesh->SubMeshes = {{0, 1, 2, 2, 1, 3}};
  return mesh;
}

float heightAt(float x, unsigned layers = 1) {
  RaycastHit hit;
  // A miss gives -1, a height at which the floor never stands here.
  return Physics::Raycast({{x, 50, 0}, Vector3::Down()}, 100, layers, hit) ? hit.Point.y : -1;
}

}  // namespace

TEST(MeshCollider, RaysSeeItWhereItsObjectStandsNow) {
  Stage stage;
  SceneObject& parent = SceneObject::Create("parent");
  SceneObject& object = SceneObject::Create("floor", &parent);
  MeshCollider& collider = object.Add<MeshCollider>();
  collider.SetSharedMesh(floorMesh());
  EXPECT_EQ(heightAt(0), 0);

  parent.SetLocalPosition({10, 3, 0});
  EXPECT_EQ(heightAt(0), -1);
  EXPECT_EQ(heightAt(10), 3);
  EXPECT_EQ(heightAt(12), -1);
  // The floor now reaches from x = 5 to 15 instead of 9 to 11, so 12 lies on it.
  object.SetLocalScale({5, 1, 1});
  EXPECT_EQ(heightAt(12), 3);

  object.SetLayer(4);
  EXPECT_EQ(heightAt(10), -1);
  EXPECT_EQ(heightAt(10, 1 << 4), 3);

  parent.SetActive(false);
  EXPECT_EQ(heightAt(10, 1 << 4), -1);
  RaycastHit hit;
  // Asking the collider itself works even while its object is inactive and the scene query passes
  // it by.
  EXPECT_TRUE(collider.Raycast({{10, 5, 0}, Vector3::Down()}, 9, hit));
  EXPECT_EQ(hit.Collider->Component, &collider);
  parent.SetActive(true);
  EXPECT_EQ(heightAt(10, 1 << 4), 3);
  // The copy keeps the local pose, layer and mesh, so it still answers at the same spot once the
  // original is gone.
  Copy(object, &parent);
  object.Destroy();
  stage.Frames();
  EXPECT_EQ(heightAt(10, 1 << 4), 3);
  parent.Destroy();
  stage.Frames();
  EXPECT_EQ(heightAt(10, 1 << 4), -1);
}
