/*
 * Turns the text of a hole into objects in the scene. HoleBuilder reads its lines into a HolePlan
 * and, if that brings up no problem, hands it to BuildHole. There a single HoleGround answers for
 * height and distances at any point, so meshes, trees, markers and reeds agree on the same ground.
 * The helpers create the objects, and the HolePreset keeps references to the main ones. Order
 * matters near the end: the way points and pin markers must exist before the camera target and the
 * cup are placed from them.
 */
#include "sim/holes/HoleBuilder.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Template.hpp"
#include "engine/host/Log.hpp"
#include "engine/maths/Box.hpp"
#include "engine/maths/Math.hpp"
#include "engine/maths/Random.hpp"
#include "engine/physics/InstancedMesh.hpp"
#include "engine/ui/Camera.hpp"
#include "sim/GolfStandardTile.hpp"
#include "sim/IntroFlight.hpp"
#include "sim/Layers.hpp"
#include "sim/TerrainModelREF.hpp"
#include "sim/holes/GroundMesh.hpp"
#include "sim/holes/Shapes.hpp"

COMPONENT(HoleBuilder)

namespace {

// What is seen and what is hit share one mesh. The collider comes last because it takes the
// pointer over, and the lines before it still read the mesh. Each call makes a material of its
// own, so a caller can change it without touching other objects.
SceneObject& place(std::string name, SceneObject& parent, Ptr<const Mesh> mesh, int layer) {
  SceneObject& object = SceneObject::Create(std::move(name), &parent);
  object.SetLayer(layer);
  object.Add<MeshFilter>().Mesh = mesh;
  auto material = Ptr<Material>::Make();
  material->Name = mesh->Name;
  object.Add<MeshRenderer>().SharedMaterials = {std::move(material)};
  object.Add<MeshCollider>().SetSharedMesh(std::move(mesh));
  return object;
}

// Mown along the way.
void mow(SceneObject& ground, const HolePlan& plan) {
  const HolePlan::Bend &tee = plan.Way.front(), &green = plan.Way.back();
  Material& grass = *ground.Get<MeshRenderer>()->SharedMaterials.front();
  grass.Keywords.insert("_MAIN_TEX_ROTATE");
  // The angle is measured from the z axis towards x: a green straight ahead gives 0 degrees, and
  // one as far to the right as ahead gives 45.
  grass.Floats["_MainTexRotate"] = Math::Atan2(green.X - tee.X, green.Z - tee.Z) * Math::ToDegrees;
  ground.Add<GolfStandardTile>();
}

// Everything added here also lands in mTerrain, including the bed and the water. Only the surfaces
// are mown; bed and water keep their plain materials.
void placeGround(const HolePlan& plan, const HoleGround& ground, HolePreset& hole) {
  const GroundMesh meshes(ground);
  SceneObject& root = SceneObject::Create("Terrain");
  hole.mTerrainRoot = root;
  const auto add = [&](const Ptr<Mesh>& mesh) -> SceneObject& {
    SceneObject& object = place(mesh->Name, root, mesh, Layers::TERRAIN);
    object.Get<MeshRenderer>()->CastsShadows = false;
    hole.mTerrain.push_back(object.Get<MeshFilter>());
    return object;
  };
  for (const Ptr<Mesh>& mesh : meshes.Surfaces()) mow(add(mesh), plan);
  // Bed and water come from the same triangles, so the bed is asked for only once there is water.
  if (const Ptr<Mesh> water = meshes.Water()) {
    hole.mUnderWater = {add(meshes.Bed()).Get<MeshFilter>()};
    add(water).Get<MeshRenderer>()->SharedMaterials.front()->Floats["_WaveHeight"] = 0.05f;
  }
}

// Trees of one group, all in one mesh for the trunks and one for each kind of leaves.
class Wood {
 public:
  void Plant(Vector3 place, bool pine, Random& random) {
    const float height = pine ? random.Range(9.0f, 15.0f) : random.Range(7.0f, 11.0f);
    // A little deeper, so that the tree stands on a slope too.
    const Vector3 foot = place - Vector3{0, 0.3f, 0};
    // The trunk ends at 0.7 of the tree's height, inside the leaves: a pine of 10 metres has a
    // trunk of 7.
    _trunks.Ring(foot, height * 0.7f, height * 0.028f, 0, 5);  // pointed trunks, or a ball could fall into one
    pine ? _pines.Pine(foot, height) : _oaks.Oak(foot, height);
  }
  void Place(std::string group, SceneObject& root) const {
    SceneObject& trees = SceneObject::Create(std::move(group), &root);
    for (const Shape* part : {&_trunks, &_pines, &_oaks}) {
      // The flag counts as a number here: trunks go to the layer OBJECT, leaves to the layer one
      // above it. The two layers have to stay neighbours.
      const bool leaves = part != &_trunks;
      if (!part->IsEmpty()) place(part->Made()->Name, trees, part->Made(), Layers::OBJECT + leaves);
    }
  }

 private:
  Shape _trunks{"Tree"}, _pines{"Leaf_Pine"}, _oaks{"Leaf_Oak"};
};

// Where a tree leaves room to play.
bool hasRoom(const HoleGround::Place& place) {
  // Borders are distances that turn negative inside a surface, so each test asks for that many
  // metres outside of it. A spot 6.5 metres from a green is refused. A surface the hole doesn't
  // have is infinitely far away and passes.
  const auto& away = place.Borders;
  return away[HoleGround::Water] > 2 && away[HoleGround::Tee] > 6 && away[HoleGround::Green] > 7 &&
         away[HoleGround::Bunker] > 3 && away[HoleGround::Fairway] > 3;
}

// The seed is fixed, so a plan gives the same trees on each run. All draws come from one sequence:
// an additional draw, or another order of the loops, moves the trees that follow.
void placeTrees(const HolePlan& plan, const HoleGround& ground, SceneObject& root) {
  Random random(7);
  Wood inside, outside;
  for (const bool pine : {true, false}) {
    for (const HolePlan::Area& area : pine ? plan.Pines : plan.Oaks) {
      // The amount counts attempts, not trees. A place without room is dropped and not tried
      // again, so a patch that overlaps a fairway grows thinner instead of crowding at its edge.
      for (int i = 0; i < static_cast<int>(area.Amount); ++i) {
        const HolePlan::Circle& circle = area.Circles[random.Range(0, static_cast<int>(area.Circles.size()))];
        // The root spreads trees evenly over the circle. A draw of 0.25 gives half the radius,
        // which encloses a quarter of the area; without the root, trees would crowd in the middle.
        const float turn = random.Range(0.0f, 2 * Math::Pi), away = circle.Radius * std::sqrt(random.Range(0.0f, 1.0f));
        const float x = circle.X + away * Math::Sin(turn), z = circle.Z + away * Math::Cos(turn);
        const HoleGround::Place place = ground.At(x, z);
        if (hasRoom(place)) inside.Plant({x, place.Height, z}, pine, random);
      }
    }
  }
  // The forest around the hole is the horizon.
  const HoleGround::Extent around = ground.Around();
  for (const bool pine : {true, false}) {
    int missing = static_cast<int>(pine ? plan.PineForest : plan.OakForest);
    // Here misses are replaced, but only up to 20 tries for each tree, so the loop ends even where
    // hardly any place fits. A forest of 100 gets at most 2000 tries.
    for (int tries = missing * 20; missing > 0 && tries > 0; --tries) {
      const float x = random.Range(around.Left, around.Right), z = random.Range(around.Back, around.Front);
      const HoleGround::Place place = ground.At(x, z);
      // Metres out of bounds, as this border is the distance from the way less the plan's bounds.
      // With bounds of 40, the forest stands between 44 and 100 metres from the way.
      const float beyond = place.Borders[HoleGround::HeavyRough];
      if (beyond < 4 || beyond > 60 || !hasRoom(place)) continue;
      outside.Plant({x, place.Height, z}, pine, random);
      --missing;
    }
  }
  inside.Place("Trees", root);
  outside.Place("OB_Trees", root);
}

std::vector<Ref<SceneObject>> placeMarkers(const HoleGround& ground, const std::string& name,
                                           const std::vector<HolePlan::Spot>& spots) {
  std::vector<Ref<SceneObject>> markers;
  SceneObject& root = SceneObject::Create(name);
  for (const auto& [x, z, line] : spots) {
    // Names count from 1 and follow the order of the plan: Tee1, Tee2 and so on. The size is read
    // before the new marker is added.
    markers.push_back(SceneObject::Create(name + std::to_string(markers.size() + 1), &root));
    markers.back()->SetPosition({x, ground.At(x, z).Height, z});
  }
  return markers;
}

// All along the way, wherever a ball may lie.
void placeWind(const HolePlan& plan, const HoleGround& ground, SceneObject& root) {
  for (const HolePlan::Bend& bend : plan.Way) {
    Make<WindEffect>(&root).Object().SetPosition({bend.X, ground.At(bend.X, bend.Z).Height, bend.Z});
  }
}

// Only to be looked at.
SceneObject& show(SceneObject& parent, const Ptr<const Mesh>& mesh, Vector3 position, std::string keyword = "") {
  // Starts inactive; the callers switch it on once its position and all its components are in
  // place. It has no collider, so a ball passes through.
  SceneObject& object = SceneObject::Create(mesh->Name, &parent, false);
  object.SetPosition(position);
  object.Add<MeshFilter>().Mesh = mesh;
  auto material = Ptr<Material>::Make();
  material->Name = mesh->Name;
  if (!keyword.empty()) material->Keywords.insert(std::move(keyword));
  object.Add<MeshRenderer>().SharedMaterials = {std::move(material)};
  return object;
}

// Two beside the way of the ball from each tee.
void placeTeeMarkers(const HolePlan& plan, const HoleGround& ground, SceneObject& root) {
  constexpr float ahead = 4, aside = 1.7f;
  Shape shape("TeeMarker");
  // The first ring ends at a height of 0.08, where the second begins and closes to a point. The
  // foot is 5 centimetres below ground, so no gap shows on a slope.
  shape.Ring({0, -0.05f, 0}, 0.13f, 0.09f, 0.07f, 8);
  shape.Ring({0, 0.08f, 0}, 0.05f, 0.07f, 0, 8);
  const HolePlan::Spot& aim = plan.Aims.empty() ? plan.Pins.front() : plan.Aims.front();
  for (const HolePlan::Spot& tee : plan.Tees) {
    // With the way along z, this cross product points along x. A tee at the origin that aims
    // straight ahead gets its markers at x -1.7 and 1.7, both at z 4.
    const Vector3 way = Vector3{aim.X - tee.X, 0, aim.Z - tee.Z}.Normalized(), right = Cross(Vector3::Up(), way);
    for (const float side : {-aside, aside}) {
      Vector3 place = Vector3{tee.X, 0, tee.Z} + way * ahead + right * side;
      place.y = ground.At(place.x, place.z).Height;
      SceneObject& marker = show(root, shape.Made(), place, "INSTANCING_ON");
      marker.Add<InstancedMeshRegister>();
      marker.SetActive(true);
    }
  }
}

// Flat plants, which turn to the camera. They stand out of play on the shore.
void placeReeds(const HolePlan& plan, const HoleGround& ground, SceneObject& root) {
  constexpr int most = 14, blades = 7;
  Random random(11);
  Shape shape("Reeds_BIL");
  for (int i = 0; i < blades; ++i) {
    // The tip leans further out than the foot, so the blades fan out: a foot at 0.3 has its tip at
    // 0.48.
    const float foot = random.Range(-0.3f, 0.3f), tip = foot * 1.6f, high = random.Range(0.6f, 1.3f);
    shape.Flat({{foot - 0.04f, 0, 0}, {foot + 0.04f, 0, 0}, {tip, 0, high}});
  }
  int missing = most;
  // At most 560 tries for 14 plants. The test for ponds belongs in the condition, since the body
  // picks from their list at once.
  for (int tries = 0; tries < 40 * most && missing > 0 && !plan.Waters.empty(); ++tries) {
    const auto& circles = plan.Waters[std::size_t(random.Range(0, int(plan.Waters.size())))].Circles;
    const HolePlan::Circle& circle = circles[std::size_t(random.Range(0, int(circles.size())))];
    const float turn = random.Range(0.0f, 2 * Math::Pi), away = circle.Radius + random.Range(0.0f, 1.5f);
    const float x = circle.X + away * Math::Sin(turn), z = circle.Z + away * Math::Cos(turn);
    const HoleGround::Place place = ground.At(x, z);
    const auto& borders = place.Borders;
    // The drawn place is only a guess: circles of a pond overlap, and greens push the water back.
    // The measured border decides, and keeps the plants on the dry strip just outside the water.
    const bool isShore = borders[HoleGround::Water] > 0.1f && borders[HoleGround::Water] < 1.5f;
    if (!isShore || borders[HoleGround::Green] < 6 || borders[HoleGround::Fairway] < 2) continue;
    show(root, shape.Made(), {x, place.Height - 0.1f, z}).SetActive(true);
    --missing;
  }
}

// The cup: one metre wide and deep, open at the top, where its origin is. The floor reaches under the green, so that a
// ray that passes just between rim and wall still finds something.
Ptr<Mesh> cup() {
  constexpr int sides = 24;
  Shape shape("Cup");
  const auto rim = [&](int side, float height) {
    // The remainder brings side 24 back to side 0, so the last wall ends at exactly the corner
    // where the first began.
    const float angle = 2 * Math::Pi * static_cast<float>(side % sides) / sides;
    return Vector3{0.5f * Math::Sin(angle), height, 0.5f * Math::Cos(angle)};
  };
  for (int i = 0; i < sides; ++i) {
    shape.Flat({rim(i, -1), rim(i, 0), rim(i + 1, 0), rim(i + 1, -1)});
    const Vector3 down{0, -1, 0};
    // The corners run so that the floor faces up and the wall faces the axis. The floor's radius
    // is 0.8, beyond the lip's outer edge at 0.74.
    shape.Flat({down, down + rim(i, 0) * 1.6f, down + rim(i + 1, 0) * 1.6f});
  }
  return shape.Made();
}

// The turf around the cup, almost as wide as a ball's radius. It is level, but balls roll on it as on a slope of 6
// degrees towards the cup. That is more than friction holds, so they don't come to rest over the rim.
Ptr<Mesh> lip() {
  constexpr int sides = 24;
  constexpr float inner = 0.56f, outer = 0.74f, height = 0.01f, lean = 0.1f;
  const auto mesh = Ptr<Mesh>::Make();
  mesh->Name = "Lip";
  std::vector<int>& corners = mesh->SubMeshes.emplace_back();
  for (int i = 0; i < sides; ++i) {
    const float angle = 2 * Math::Pi * static_cast<float>(i) / sides;
    const Vector3 out{Math::Sin(angle), 0, Math::Cos(angle)};
    for (const float radius : {inner, outer}) {
      mesh->Vertices.push_back(out * radius + Vector3{0, height, 0});
      // Only the normals lean, by 0.1 to 1 or about 5.7 degrees; the vertices all stay at one
      // height.
      mesh->Normals.push_back((Vector3::Up() - out * lean).Normalized());
    }
    // Vertices come in pairs, inner before outer, so side i starts at 2i. The last side starts at
    // 46 and its next is 0, which closes the ring.
    const int here = 2 * i, next = 2 * ((i + 1) % sides);
    corners.insert(corners.end(), {here, here + 1, next + 1, here, next + 1, next});
  }
  return mesh;
}

Ptr<Mesh> box(std::string name, Vector3 low, Vector3 high) {
  Shape shape(std::move(name));
  shape.Box(low, high);
  return shape.Made();
}

void placeCup(Vector3 pin) {
  TerrainModelREF& model = SceneObject::Create("TerrainModel").Add<TerrainModelREF>();
  SceneObject& root = SceneObject::Create("Cup");
  model.mHoleRoot = root;
  model.mHoleCollider = place("CupCollider", root, cup(), Layers::HOLE).Get<MeshCollider>();
  // As a child of the cup's collider it moves along with it. It has no renderer, so it is felt but
  // not seen.
  SceneObject& turf = SceneObject::Create("Lip", &model.mHoleCollider->Object());
  turf.SetLayer(Layers::HOLE);
  turf.Add<MeshCollider>().SetSharedMesh(lip());
  SceneObject& stick = SceneObject::Create("Flagstick");
  stick.SetPosition(pin);
  model.mHolePoleCollider =
      place("Pole", stick, box("Pole", {-0.008f, -0.1f, -0.008f}, {0.008f, 2, 0.008f}), Layers::OBJECT);
  model.mHoleFlag = place("Flag", stick, box("Flag", {0.01f, 1.6f, -0.005f}, {0.5f, 2, 0.005f}), Layers::OBJECT);
}

// Marks the place of a camera over the whole way, which runs up the screen. The camera itself stays switched off.
void addTopView(SceneObject& object, const HolePlan& plan, const HoleGround& ground) {
  const Vector3 tee{plan.Way.front().X, 0, plan.Way.front().Z}, green{plan.Way.back().X, 0, plan.Way.back().Z};
  const Vector3 up = (green - tee).Normalized(), right = Cross(Vector3::Up(), up);
  Box seen;  // right, unused, up
  for (const HolePlan::Bend& bend : plan.Way) {
    const Vector3 place = Vector3{bend.X, 0, bend.Z} - tee;
    // Measured along the way and across it, not along x and z, so a hole that runs diagonally gets
    // no larger a view than a straight one.
    seen.Add(Vector3{Dot(place, right), 0, Dot(place, up)});
  }
  constexpr float margin = 30, screenWidth = 0.5f;  // in screen heights
  const Vector3 size = seen.High - seen.Low,
                middle = tee + right * ((seen.Low.x + seen.High.x) / 2) + up * ((seen.Low.z + seen.High.z) / 2);
  // Whichever needs more room decides. A way 300 long and 40 wide needs 360 for its length and 100
  // / 0.5 = 200 for its width, so the view is 360 high.
  const float height = std::max(size.z + 2 * margin, (size.x + 2 * margin) / screenWidth);
  Camera& camera = object.Add<Camera>();
  // Half the view's height over the tangent of half the angle: at 60 degrees, 360 metres are seen
  // from about 312 above.
  const float away = height / (2 * Math::Tan(camera.FieldOfView / 2 * Math::ToRadians));
  object.SetPosition({middle.x, ground.At(middle.x, middle.z).Height + away, middle.z});
  object.SetLocalRotation(Quaternion::Euler(90, Math::Atan2(up.x, up.z) * Math::ToDegrees, 0));
}

}  // namespace

HolePreset& BuildHole(const HolePlan& plan) {
  const HoleGround ground(plan);
  SceneObject& object = SceneObject::Create("HolePreset");
  addTopView(object, plan, ground);
  HolePreset& hole = object.Add<HolePreset>();
  placeGround(plan, ground, hole);
  hole.mTee = placeMarkers(ground, "Tee", plan.Tees);
  hole.mHole = placeMarkers(ground, "HoleCup", plan.Pins);
  // Without aims, the pins serve as way points.
  hole.mWayPoint = placeMarkers(ground, "WayPoint", plan.Aims.empty() ? plan.Pins : plan.Aims);
  hole.mInitCameraTarget = SceneObject::Create("InitCameraTarget");
  hole.mInitCameraTarget->SetPosition(hole.GetWayPoint(1));
  hole.mIntroCamera = SceneObject::Create("IntroCamera");
  // Switched off before its components are added, so they join an inactive object.
  hole.mIntroCamera->SetActive(false);
  hole.mIntroCamera->Add<Camera>();
  hole.mIntroCamera->Add<IntroFlight>();
  SceneObject& objects = SceneObject::Create("Objects");
  hole.mObjectRoot = objects;
  placeTrees(plan, ground, objects);
  hole.mEffectRoot = SceneObject::Create("Effects");
  placeWind(plan, ground, *hole.mEffectRoot);
  // The markers point at the first pin if there are no aims, so there has to be one.
  if (!plan.Pins.empty()) placeTeeMarkers(plan, ground, *hole.mEffectRoot);
  placeReeds(plan, ground, *hole.mEffectRoot);
  // The marker already stands at the height of the ground, so its position serves as the pin's.
  if (!hole.mHole.empty()) placeCup(hole.mHole.front()->Position());
  return hole;
}

void HoleBuilder::OnWake() {
  std::vector<Outline> lines;
  // Lines are numbered from 1, as the messages below show them.
  for (const std::string& line : plan) lines.push_back({line, static_cast<int>(lines.size()) + 1, {}});
  std::vector<HolePlan::Problem> problems;
  const HolePlan hole = HolePlan::Read(lines, problems);
  for (const auto& [line, problem] : problems) Log::Error("line " + std::to_string(line) + " of the hole: " + problem);
  // One problem is enough to build nothing, but all of them have been logged by then.
  if (problems.empty()) BuildHole(hole);
}
