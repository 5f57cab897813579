/*
 * Checks that objects with an instanced material are drawn as one joined mesh, and that a camera
 * finds a point in the world again from its place on the screen.
 */
#include <gtest/gtest.h>

#include "engine/physics/InstancedMesh.hpp"
#include "engine/ui/Camera.hpp"
#include "support/Stage.hpp"

namespace {

void place(SceneObject& parent, Vector3 position, bool isInstanced) {
  const auto mesh = Ptr<Mesh>::Make();
  mesh->Vertices = {{0, 0, 0}, {1, 0, 0}, {0, 1, 0}};
  mesh->SubMeshes = {{0, 1, 2}};
  // The object starts inactive and is switched on at the end, so that its mesh and material are
  // there when the register starts to work.
  SceneObject& object = SceneObject::Create("Stone", &parent, false);
  object.SetPosition(position);
  object.Add<MeshFilter>().Mesh = mesh;
  const auto look = Ptr<Material>::Make();
  if (isInstanced) look->Keywords.insert("INSTANCING_ON");
  object.Add<MeshRenderer>().SharedMaterials = {look};
  object.Add<InstancedMeshRegister>();
  object.SetActive(true);
}

}  // namespace

TEST(InstancedMesh, DrawsAllCopiesWhereTheyStood) {
  Stage stage;
  SceneObject& group = SceneObject::Create("Group");
  group.SetPosition({100, 0, 0});
  place(group, {5, 0, 0}, true);
  place(group, {9, 0, 2}, true);
  place(group, {0, 0, 0}, false);
  stage.Frames(2);
  const auto shown = group.All<MeshFilter>();
  ASSERT_EQ(shown.size(), 2u) << "both copies in one, and who draws himself";
  const auto all = shown[0]->Mesh->Vertices.size() == 6 ? shown[0] : shown[1];
  ASSERT_EQ(all->Mesh->Vertices.size(), 6u);
  // Vertex 4 is the second one of the second copy: (9, 0, 2) + (1, 0, 0). Positions are in the
  // world, so the group's 100 isn't added.
  EXPECT_EQ(all->Object().ToWorld(all->Mesh->Vertices[4]), (Vector3{10, 0, 2}));
  EXPECT_EQ(all->Mesh->SubMeshes.front(), (std::vector<int>{0, 1, 2, 3, 4, 5}));
}

TEST(Camera, FindsAPlaceAgainInAPictureThatIsMovedAside) {
  Stage stage;
  Camera& camera = SceneObject::Create("Camera").Add<Camera>();
  const Vector3 place{1, 2, 10}, before = camera.WorldToScreenPoint(place);
  camera.Oblique = {0.5f, -0.25f};
  const Vector3 seen = camera.WorldToScreenPoint(place);
  EXPECT_LT(seen.x, before.x);
  EXPECT_GT(seen.y, before.y);
  // The point on the screen keeps its depth in z, without which the way back would be open.
  EXPECT_LT(Distance(camera.ScreenToWorldPoint(seen), place), 1e-4f);
}
