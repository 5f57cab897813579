/*
 * Paints the scene with OpenGL: the mesh renderers become a list of things, which is painted
 * surface by surface, in the sun and in the shade, before the sky and whatever is see-through. A
 * full frame starts with begin, which counts the frame, resets the upload limits, casts shadows
 * and orders the ground, and ends with finish, which drops meshes out of use. Two jobs on other
 * threads choose the triangles of the ground, and a later frame collects their results. For a
 * resting camera the still part is kept as a picture, and _stillThings tells whether that picture
 * can be used again.
 */
#include "window/WorldPainter.hpp"

#include <algorithm>

#include "engine/SceneObject.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Display.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/StandBack.hpp"
#include "engine/maths/Box.hpp"
#include "engine/maths/Math.hpp"
#include "engine/shows/Breeze.hpp"
#include "engine/shows/Light.hpp"
#include "engine/shows/ParticleSystem.hpp"
#include "engine/shows/TrailRenderer.hpp"
#include "engine/ui/Canvas.hpp"
#include "window/Daylight.hpp"
#include "window/GroundShades.hpp"
#include "window/Noise.hpp"

namespace {

constexpr int FramesOfSky = 10;  // a kept sky is painted anew after so many, as the clouds drift
constexpr int FramesKept = 120;  // a mesh that nothing shows any more is kept for so many

// std::to_string writes six digits after the point, so that even a whole number such as 1 becomes
// a float literal, which GLSL needs here.
std::string constant(const std::string& name, Vector3 value) {
  const auto [x, y, z] = value;
  return "const highp vec3 " + name + " = vec3(" + std::to_string(x) + ", " + std::to_string(y) + ", " +
         std::to_string(z) + ");\n";
}

// Pixels of one metre at the distance 1, on the screen.
float pixelsOnScreen(const Camera& camera) {
  // A height of at least 1 stands in for a screen that reports none, as collect and layGround
  // divide by the result.
  return WorldView(camera, {1, std::max(float(Host<DeviceFacts>().ScreenHeight), 1.0f)}).Pixels;
}

bool isPole(Vector3 extents) { return std::max(extents.x, extents.z) < extents.y * 0.1f; }

// Makes a pole at least so wide, and turns the same side to the eye from everywhere: over its corners it is wider.
void widen(Placement& pole, float thickness, float least, Vector3 eye) {
  // This points across the line of sight and across the pole. It is zero when the eye lies on the
  // pole's axis; then there is no side to turn, and the pole stays as it is.
  const Lanes side = Cross(pole.Y, ToLanes(eye) - pole.Origin);
  if (Magnitude(side) == 0) return;
  // The thickness is that of the unscaled mesh, so the length of X is the scale. To make a mesh of
  // 0.1 at least 0.5 wide takes a scale of 5; one already scaled by 6 keeps its 6.
  const float wider = std::max(Magnitude(pole.X), least / thickness);
  pole.X = side * (wider / Magnitude(side));
  const Lanes front = Cross(pole.X, pole.Y);
  pole.Z = front * (wider / Magnitude(front));
}

}  // namespace

// Builds a shader the first time it is asked for, so that first use costs a compilation and needs
// a current OpenGL context. Practise exists to get this over with early.
const Shader& WorldPainter::Surface::In(bool shade) const {
  std::unique_ptr<Shader>& shader = shade ? InShade : InSun;
  if (!shader) {
    const std::string start = "#version 300 es\n" + constant("Sun", Sun) + constant("Haze", Haze);
    // A surface with many corners changes its vertex stage for the shade and keeps the sunny
    // fragment stage; the others do it the other way round. The two choices below have to stay
    // paired like this.
    const bool atCorners = shade && HasManyCorners;
    const char* const corner = atCorners ? WorldShaders::CornerInTheShade : WorldShaders::CornerInTheSun;
    const char* const light = shade && !atCorners ? WorldShaders::InTheShade : WorldShaders::InTheSun;
    const std::initializer_list<const char*> vertex{"#version 300 es\n", WorldShaders::SurfaceVertex, corner};
    // The list holds a bare pointer into start, so start has to live until the shader has been
    // made.
    const std::initializer_list<const char*> fragment{start.c_str(), WorldShaders::SurfaceFragment, light, More,
                                                      Source};
    shader = std::make_unique<Shader>(vertex, fragment);
  }
  return *shader;
}

WorldPainter::WorldPainter() : WorldPainter(Noise()) {}

// All three members draw from the same Noise, which lives just as long as this constructor runs
// when it comes from the one above.
WorldPainter::WorldPainter(const Noise& noise)
    : _sky(_plain, noise.Clouds()), _waves(noise.Waves()), _grass(noise.Grass()) {}

WorldPainter::~WorldPainter() {
  glDeleteTextures(1, &_waves);
  glDeleteTextures(1, &_grass);
}

// Finds the first enabled perspective camera that paints straight to the screen and not on top of
// another. Null when there is none.
Ref<Camera> WorldPainter::Eye() {
  for (const Ref<Camera>& camera : SceneObject::FindAll<Camera>()) {
    if (camera->IsEnabled() && !camera->IsOrthographic && !camera->Target && !camera->DrawsOver) return camera;
  }
  return nullptr;
}

// Spreads the loading of meshes over frames. With a share of 0.25, a time slice of 2 ms ends after
// 0.5 ms, and a buffer of 16 MB is full after 4. A limit of zero doesn't count. The first mesh of
// a frame is let through whatever its size, or one larger than the limit would wait forever.
bool WorldPainter::canUpload() const {
  const Display::Loading& limits = Host<Display>().Uploads;
  const float share = limits.Priority == Display::Loading::Low ? 0.25f : float(limits.Priority) / 2;
  const float passed = std::chrono::duration<float, std::milli>(_uploading).count();
  const bool isLate = limits.TimeSlice > 0 && passed > float(limits.TimeSlice) * share;
  const bool isFull = limits.BufferSize > 0 && float(_uploaded) > float(limits.BufferSize) * share * (1 << 20);
  return _uploaded == 0 || (!isLate && !isFull);
}

// The mesh on the graphics chip; none for one that has to wait for a later frame.
WorldModel* WorldPainter::modelOf(const Ptr<const Mesh>& mesh) {
  const auto known = _models.find(mesh.Get());
  // A mesh that is already there costs nothing, so the limits hold back new ones alone.
  if (known == _models.end() && !canUpload()) return nullptr;
  std::unique_ptr<WorldModel>& model = known != _models.end() ? known->second : _models[mesh.Get()];
  if (!model) {
    const auto start = std::chrono::steady_clock::now();
    model = std::make_unique<WorldModel>(mesh);
    _uploading += std::chrono::steady_clock::now() - start;
    // An estimate from the corners before equal ones are merged. The extra 1 makes an empty mesh
    // count as well, as canUpload and thinGround take 0 to mean that nothing was uploaded.
    _uploaded += mesh->Vertices.size() * 2 * sizeof(Vector3) + 1;
  }
  // Marks the mesh as in use, which keeps forgetUnused from deleting it while this frame's things
  // still point to it.
  model->LastFrame = _frame;
  return model.get();
}

void WorldPainter::forgetUnused() {
  // In frame 500 a mesh last used in frame 380 stays, and one from 379 goes.
  std::erase_if(_models, [&](const auto& one) { return one.second->LastFrame < _frame - FramesKept; });
}

WorldPainter::Things WorldPainter::collect(const Camera& camera) {
  const Vector3 eye = camera.Object().Position();
  // From afar a pole would be thinner than a pixel, so it gets two of the screen, or one of a coarse picture: between
  // whole numbers it would flicker where nothing smooths its edges. The rest keeps it from falling between two pixels.
  const float thin = std::clamp(std::round(2 * _pixels / pixelsOnScreen(camera)), 1.0f, 2.0f) + 0.1f;
  Things things;
  for (const Ref<MeshRenderer>& renderer : SceneObject::FindAll<MeshRenderer>()) {
    const Ref<MeshFilter> filter = renderer->Object().Get<MeshFilter>();
    if (!renderer->IsEnabled() || !filter || !filter->Mesh) continue;
    // A camera with Only sees that object and whatever is below it.
    if (camera.Only && &renderer->Object() != camera.Only.Get() && !renderer->Object().IsBelow(*camera.Only)) continue;
    WorldModel* const known = modelOf(filter->Mesh);
    // A mesh that has to wait is simply missing from this picture and is asked for again with the
    // next one.
    if (!known) continue;
    WorldModel& model = *known;
    const auto& materials = renderer->SharedMaterials;
    for (std::size_t i = 0; i < model.PartCount(); ++i) {
      // When there are fewer materials than parts, the last one serves for the rest.
      const Ptr<Material> material = materials.empty() ? nullptr : materials[std::min(i, materials.size() - 1)];
      const bool isNamed = material && !material->Name.empty();
      const SurfaceLook& look = _looks.Of(isNamed ? material->Name : filter->Mesh->Name);
      Placement place = PlacementOf(renderer->Object());
      if (look.growsFrom > 0) {
        const float away = Distance(eye, ToVector(place.Origin));
        if (away > camera.FarClip) continue;
        // From growsFrom onwards a thing grows with its distance, which keeps its size on the
        // screen the same: with 50, it is 4 times as large at 200 metres. Nearer than that it
        // keeps its own size.
        const float larger = std::max(away / look.growsFrom, 1.0f);
        place.X *= larger, place.Y *= larger, place.Z *= larger;
        const Vector3 extents = model.Around.Extents;
        // Turns a width in pixels into metres at this distance: 2.1 pixels at 100 metres, with
        // 1000 pixels to the metre at distance 1, make 0.21. As the place has grown already, widen
        // acts only where that wasn't enough.
        if (isPole(extents)) widen(place, 2 * extents.x, thin * away / _pixels, eye);
      }
      things.push_back({&model, i, &look, &renderer->Object(), place});
      if (look.flutters && isNamed) things.back().Cloth = {material->Float("_FlagFall"), material->Float("_WaveSpeed")};
      const auto& turned = renderer->Properties;
      const auto cosine = turned.find("_ProdRotCos"), sine = turned.find("_ProdRotSin");
      // The direction is taken over only when both halves of it are set; otherwise the default of
      // WorldThing stays.
      if (cosine != turned.end() && sine != turned.end()) {
        things.back().AcrossStripes = {cosine->second, -sine->second};
      }
    }
  }
  return things;
}

// --- The ground

// Works out on another thread how coarse the ground may be, once all of it is there. True when that is done.
bool WorldPainter::thinGround(const Things& things) {
  if (_thinning.valid()) {
    // Asks without waiting, so a frame isn't held up by a job that is still running.
    if (_thinning.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return false;
    // Taking the result empties the future, which lets a later call start the next job.
    _farGround = _thinning.get();
    return true;
  }
  std::vector<Ptr<const Mesh>> surfaces;
  for (const WorldThing& thing : things) {
    // FarGround gets meshes without their places, and layGround later hands it the eye in world
    // coordinates. So a mesh counts only when it stands at the origin.
    const bool isOfGround = thing.Shape->PartCount() == 1 && ToVector(thing.Place.Origin) == Vector3{};
    if (isOfGround && thing.LiesFlat()) surfaces.push_back(thing.Shape->Kept);
  }
  // While meshes are still arriving the ground may have gaps, and the work would have to be done
  // again. The same set of surfaces needn't be thinned twice.
  if (_uploaded > 0 || surfaces == _farGround->Surfaces()) return false;
  _thinning = std::async(std::launch::async, [surfaces] {
    StandBack();
    return Ptr<const FarGround>::Make(surfaces);
  });
  return false;
}

// Call this only when the job is done, or get would wait for it. A result is dropped when its mesh
// has been forgotten or the shadows have changed since the job began; in the latter case layGround
// sorts the mesh at once.
void WorldPainter::takeLaid() {
  for (Laid& laid : _laying.get()) {
    const auto model = _models.find(laid.Of.Get());
    if (model != _models.end() && laid.SortedFor == _shadows.Number()) model->second->Use(std::move(laid.Order));
  }
}

// Chooses the triangles of the ground for an eye that has moved on. Most of them lie in the sun, and needn't look for
// shadows. The choice takes longer than a frame has time, so another thread makes it, and until then the ground stays
// as it is.
void WorldPainter::layGround(const Things& things, const Camera& camera) {
  constexpr float step = 6;  // metres; the eye sees no difference after so few
  const bool isBusy = _laying.valid() && _laying.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
  if (_laying.valid() && !isBusy) takeLaid();
  const Vector3 eye = camera.Object().Position();
  const float pixels = pixelsOnScreen(camera);
  // thinGround isn't even asked while a choice is under way, so a finished thinning waits for
  // that. Besides a move of the eye, a change in zoom of more than a tenth counts: from 1000
  // pixels to 1150, but not to 1050.
  const bool isNew = !isBusy && (thinGround(things) || Distance(eye, _groundFrom) > step ||
                                 std::abs(pixels / _groundPixels - 1) > 0.1f);
  if (isNew) _groundFrom = eye, _groundPixels = pixels;
  std::vector<std::pair<Ptr<const Mesh>, Matrix>> later;
  // Everything is captured as a copy, because the other thread runs this while the painter's own
  // fields may change.
  const auto sort = [far = _farGround, from = _groundFrom, size = _groundPixels](
                        const Ptr<const Mesh>& mesh, const ShadedCells& shaded, const Matrix& toShadow) {
    if (!far->Has(mesh)) return WorldModel::Sort(*mesh, mesh->SubMeshes, shaded, toShadow);
    // Ground that has been thinned becomes one part with just the triangles chosen for this eye;
    // other meshes keep all their parts.
    return WorldModel::Sort(*mesh, {far->Seen(mesh, from, size)}, shaded, toShadow);
  };
  for (const WorldThing& thing : things) {
    WorldModel& shape = *thing.Shape;
    if (!thing.LiesFlat()) continue;
    const Matrix toShadow = _shadows.ToPicture() * Matrix::FromPlacement(thing.Place);
    // After a change of the shadows, the old split into sun and shade is wrong, so this can't wait
    // for the other thread. A mere move of the eye can.
    if (std::exchange(shape.SortedFor, _shadows.Number()) != _shadows.Number()) {
      shape.Use(sort(shape.Kept, _shadows.Cells(), toShadow));
    } else if (isNew && _farGround->Has(shape.Kept)) {
      later.emplace_back(shape.Kept, toShadow);
    }
  }
  if (later.empty()) return;
  // No running job is replaced here: later is filled only when isNew holds, which needs the last
  // job to be finished and taken. Otherwise the assignment would block until that job ended.
  _laying = std::async(std::launch::async, [sort, later, shaded = _shadows.Cells(), number = _shadows.Number()] {
    StandBack();
    std::vector<Laid> all;
    for (const auto& [mesh, toShadow] : later) all.push_back({mesh, number, sort(mesh, shaded, toShadow)});
    return all;
  });
}

// --- What moves

void WorldPainter::paintShades(const Things& things, const WorldView& view) {
  // Relies on the blend function that paintLines has set.
  const std::vector<PlainVertex> triangles = ShadesOf(things, view);
  if (triangles.empty()) return;
  glDisable(GL_CULL_FACE);
  glEnable(GL_BLEND);
  // Shades are tested against the depth of the scene but leave none of their own, so overlapping
  // ones don't cut holes into each other.
  glDepthMask(GL_FALSE);
  // The ground mustn't hide the shades that lie on it, also when they are seen from the side.
  glEnable(GL_POLYGON_OFFSET_FILL);
  glPolygonOffset(-1, -1);
  _plain.Draw(triangles, GL_TRIANGLES, view.ToClip);
  glDisable(GL_POLYGON_OFFSET_FILL);
  glDepthMask(GL_TRUE);
}

// The colour of a point of a trail, with what the trail's material adds: "_Power" turns it red, "_Ani_Value" lets
// lights run along it.
static Color glowing(const TrailRenderer& trail, std::size_t point) {
  const Color color = trail.Points[point].Color;
  if (trail.Materials.empty()) return color;
  const float power = trail.Materials.front()->Float("_Power"), pace = trail.Materials.front()->Float("_Ani_Value");
  const Color seen = power > 0 ? Lerp(color, {1, 0.15f, 0.1f, color.a}, power) : color;
  if (pace <= 0) return seen;
  // Points between two lights, and the part of that way over which a light fades.
  constexpr float apart = 40, length = 0.25f;
  // The way from this point back to the last light, as a part of the gap between two. The lights
  // run towards higher points, 20 of them a second at a pace of 1. White is mixed in by 0.8 at the
  // light itself, by 0.4 at 0.125 behind it, and not at all from 0.25 on.
  const float behind = Math::Repeat(float(Time::Game().TotalSeconds()) * pace * 0.5f - float(point) / apart, 1);
  return Lerp(seen, {1, 1, 1, color.a}, std::max(1 - behind / length, 0.0f) * 0.8f);
}

void WorldPainter::paintTrails(const Camera& camera, const Matrix& toClip) {
  const Vector3 eye = camera.Object().Position();
  std::vector<PlainVertex> band;
  const auto finish = [&] {
    // A point gives two corners, so a band of a single point has no triangle to draw.
    if (band.size() > 2) _plain.Draw(band, GL_TRIANGLE_STRIP, toClip);
    band.clear();
  };
  for (const Ref<TrailRenderer>& trail : SceneObject::FindAll<TrailRenderer>()) {
    if (!trail->IsEnabled() || !camera.Sees(trail->Object().Layer())) continue;
    const auto& points = trail->Points;
    const Curve& profile = trail->ThicknessOverLength;
    const bool isNamed = !trail->Materials.empty() && !trail->Materials.front()->Name.empty();
    const Color surface = isNamed ? _looks.Of(trail->Materials.front()->Name).color : Color{};
    for (std::size_t i = 0; i < points.size(); ++i) {
      // Ends the strip before this point goes in, so that no band spans the gap.
      if (points[i].IsBreak) finish();
      const Vector3 at = points[i].Position;
      // The direction runs from the point before to the point after; at either end the point
      // itself takes the place of the missing one.
      const Vector3 way = points[std::min(i + 1, points.size() - 1)].Position - points[i > 0 ? i - 1 : 0].Position;
      // The line is thin, but never thinner than the eye can see, and never a wall right before it.
      const float away = Distance(eye, at);
      const float share = points.size() > 1 ? float(i) / float(points.size() - 1) : 0;
      const float thick = points[i].Thickness * trail->Thickness * (profile.Keys.empty() ? 1 : profile.Evaluate(share));
      // At 100 metres a trail is between 0.3 and 6 metres thick. Half of that goes to each side.
      const float width = std::clamp(thick, away * 0.003f, away * 0.06f) * 0.5f;
      // Lies across both the trail and the line of sight, so the band turns its flat side to the
      // eye.
      const Vector3 across = Cross(way, eye - at);
      const Vector3 side = across.Normalized() * width;
      constexpr float fully = 0.35f;  // sine of the angle to the line of sight at which a trail has its full colour
      // The length of a cross product divided by both lengths is the sine of the angle between
      // them. The floor avoids a division by zero for a lone point, whose direction is zero.
      const float turned = across.Magnitude() / std::max(way.Magnitude() * away, 1e-6f);
      Color color = glowing(*trail, i);
      // The look's colour replaces the trail's own and its glow, but the fading along the trail
      // stays.
      if (isNamed) color = {surface.r, surface.g, surface.b, color.a};
      // A trail that runs straight away from the eye fades to Lengthwise. With 0.2 there, a sine
      // of 0.175 lies halfway to the full colour and gives 0.6.
      color.a *= Math::Lerp(trail->Lengthwise, 1, turned / fully);
      band.push_back({at - side, color});
      band.push_back({at + side, color});
    }
    finish();
  }
}

void WorldPainter::paintParticles(const Camera& camera, const Matrix& toClip) {
  constexpr int corners = 8;
  const Vector3 eye = camera.Object().Position();
  const Quaternion turned = camera.Object().Rotation();
  std::vector<PlainVertex> sparks;
  for (const Ref<ParticleSystem>& system : SceneObject::FindAll<ParticleSystem>()) {
    // Sparks on a canvas are left out here.
    if (system->Object().Above<Canvas>() || !camera.Sees(system->Object().Layer())) continue;
    const float scale = system->Object().Scale().x;
    for (const Spark& spark : _sprays.Of(*system)) {
      const Vector3 middle = system->Object().Position() + spark.Away * scale;
      const float away = Distance(eye, middle);
      // Keeps the width of a spark between 0.2 and 3.5 metres at a distance of 100, so it neither
      // vanishes nor fills the view.
      const float radius = std::clamp(spark.Size * scale, away * 0.002f, away * 0.035f) / 2;
      const auto corner = [&](int number) {
        const float angle = 2 * Math::Pi * float(number) / corners;
        // The camera's own rotation lays the disc parallel to the picture, so it looks round from
        // wherever it is seen.
        return middle + turned * Vector3{Math::Cos(angle), Math::Sin(angle), 0} * radius;
      };
      for (int i = 0; i < corners; ++i) {
        for (const Vector3 at : {middle, corner(i), corner(i + 1)}) sparks.push_back({at, spark.Color});
      }
    }
  }
  if (!sparks.empty()) _plain.Draw(sparks, GL_TRIANGLES, toClip);
}

// --- The scene

const WorldPainter::Surface& WorldPainter::surfaceOf(const SurfaceLook& look) const {
  // The order decides for a look with several traits: water comes before casts, and casts before
  // stripes. Clear water needs the depths from LookIntoWater; until _bed is set, the plain one is
  // used.
  if (look.water) return _bed != 0 ? _clearWater : _water;
  if (look.casts) return _tree;
  if (look.stripes <= 0) return _ground;
  return look.crossed ? _crossedLawn : _lawn;
}

void WorldPainter::paintThings(const Things& things, const WorldView& view) {
  Lamp lamp;
  for (const Ref<Light>& light : SceneObject::FindAll<Light>()) {
    if (!view.UsesAllLights && !light->IsEnabled()) continue;
    const auto [r, g, b, a] = light->Color;
    // The first light that qualifies is the only one used. Its direction is turned round, so that
    // it points from the scene to the lamp.
    lamp = {Vector3{r, g, b} * light->Intensity, -light->Object().Forward()};
    break;
  }
  glActiveTexture(GL_TEXTURE1);
  glBindTexture(GL_TEXTURE_2D, _shadows.Picture());
  // The loop below binds its textures to unit 0, so that unit has to be the active one again.
  glActiveTexture(GL_TEXTURE0);
  glEnable(GL_CULL_FACE);
  glFrontFace(GL_CW);
  // The water hides its bed, also where both meet.
  glPolygonOffset(-1, -1);
  const auto isSeen = [&](const WorldThing& thing) {
    // With a full mask the object isn't asked for its layer, so a thing without an object can be
    // painted too.
    return view.Mask == ~0U || (view.Mask >> thing.Object->Layer() & 1) != 0;
  };
  const Surface* const water = _bed != 0 ? &_clearWater : &_water;
  // The water comes first and a little nearer, so the ground painted after it fails the depth test
  // where both meet.
  for (const Surface* surface : std::initializer_list<const Surface*>{water, &_crossedLawn, &_lawn, &_ground, &_tree}) {
    surface == water ? glEnable(GL_POLYGON_OFFSET_FILL) : glDisable(GL_POLYGON_OFFSET_FILL);
    glBindTexture(GL_TEXTURE_2D, surface == water ? _waves : _grass);
    // Sun and shade have different shaders. A thing partly in both is painted in both rounds, each
    // time with its own pieces.
    for (const bool inShade : {false, true}) {
      Things alike;
      std::ranges::copy_if(things, std::back_inserter(alike), [&](const WorldThing& thing) {
        return &surfaceOf(*thing.Look) == surface && !thing.Look->opens && !thing.Look->shines && thing.Has(inShade) &&
               isSeen(thing);
      });
      if (!alike.empty()) paint(alike, *surface, inShade, view, lamp);
    }
  }
  glDisable(GL_POLYGON_OFFSET_FILL);
  Things shining;
  std::ranges::copy_if(things, std::back_inserter(shining),
                       [&](const WorldThing& thing) { return thing.Look->shines && isSeen(thing); });
  if (!shining.empty()) paintThrough(shining, view, lamp);
}

// Paints these things half transparent over whatever stands before them.
void WorldPainter::paintThrough(const Things& things, const WorldView& view, const Lamp& lamp) const {
  // The constant alpha of 0.5 mixes both colours equally, and the factors for alpha leave that of
  // the picture untouched. The depth test lets everything pass, so nothing stands in the way.
  // Depth function and blending are put back at the end, because later painting counts on them.
  glEnable(GL_BLEND);
  glBlendColor(0, 0, 0, 0.5f);
  glBlendFuncSeparate(GL_CONSTANT_ALPHA, GL_ONE_MINUS_CONSTANT_ALPHA, GL_ZERO, GL_ONE);
  glDepthFunc(GL_ALWAYS);
  // Things aren't filtered for sun or shade here, as Draw does nothing for a part without such
  // pieces.
  for (const bool inShade : {false, true}) paint(things, _ground, inShade, view, lamp);
  glDepthFunc(GL_LEQUAL);
  glDisable(GL_BLEND);
}

void WorldPainter::paint(const Things& things, const Surface& surface, bool inShade, const WorldView& view,
                         const Lamp& lamp) const {
  const Shader& shader = surface.In(inShade);
  shader.Use();
  // These numbers are the texture units that paintThings has bound: grass or waves in 0 and the
  // shadows in 1.
  shader.Set("noise", 0);
  shader.Set("shadow", 1);
  shader.Set("eye", view.Eye);
  shader.Set("sun", Sun);
  shader.Set("fogEnd", Host<Display>().FogEnd * Host<Display>().FogFactor);
  shader.Set("time", Host<Breeze>().Seconds());
  shader.Set("pixels", view.Pixels);
  shader.SetMatrix("toShadow", _shadows.ToPicture().Data());
  shader.Set("fromLamp", lamp.Way);
  if (&surface == &_clearWater) {
    glActiveTexture(GL_TEXTURE2);
    glBindTexture(GL_TEXTURE_2D, _bed);
    glActiveTexture(GL_TEXTURE0);
    shader.Set("bed", 2);
    // Relates the height of the depth picture to that of the view in pixels: 270 against 1080
    // gives 0.25.
    shader.Set("bedScale", _bedHeight / (2 * view.Half.y * view.Pixels));
  }
  for (const WorldThing& thing : things) {
    const SurfaceLook& look = *thing.Look;
    const bool isGround = !look.casts && look.growsFrom <= 0;
    const Matrix toWorld = Matrix::FromPlacement(thing.Place);
    // For things that don't lie flat, the same depth goes into the matrix and into the depth range
    // further down, so change both together.
    const float from = look.givesWay > 0 ? view.DepthOf(look.givesWay) : 0;
    shader.SetMatrix("toClip", (Matrix::Beyond(from) * view.ToClip).Data());
    shader.Set("color", look.color);
    shader.Set("second", look.second);
    shader.Set("stripes", look.stripes);
    shader.Set("across", thing.AcrossStripes);
    shader.Set("grain", look.grain);
    shader.Set("cloth", thing.Cloth);
    // Fluttering wins over swaying when a look has both.
    shader.Set("sway", look.flutters ? 2.0f : look.sways ? 1.0f : 0.0f);
    shader.Set("sheer", look.sheer);
    shader.Set("lamp", thing.LiesFlat() ? Vector3{} : lamp.Light);
    shader.Set("relief", isGround ? 2.2f : 1.0f);  // otherwise gentle slopes would be hard to see
    shader.SetMatrix("toWorld", toWorld.Data());
    // The distant ground may be drawn a pixel too high, and mustn't hide the lines that lie on it: so it moves away a
    // little.
    glDepthRangef(thing.LiesFlat() ? 2 / _groundPixels : from, 1);
    // With the thing's place in the matrix, the frustum lies in the coordinates of the mesh, as
    // the boxes of its pieces do.
    thing.Shape->Draw(thing.Part, inShade, Frustum(view.ToClip * toWorld));
  }
  // The depth range outlives this call, and whatever is painted next expects the full one.
  glDepthRangef(0, 1);
}

void WorldPainter::paintSky(const Things& things, const WorldView& view) const {
  // Without any ground the box stays empty.
  Box ground;
  for (const WorldThing& thing : things) {
    if (!thing.Look->IsGround()) continue;
    for (const Vector3 corner : thing.Corners()) ground.Add(corner);
  }
  _sky.Paint(view, ground);
}

WorldPainter::Things WorldPainter::begin(const Camera& camera, Vector2 size) {
  // This and the counters below have to be set before collect, which sizes poles by _pixels,
  // stamps meshes with _frame and spends the upload limits.
  _pixels = WorldView(camera, size).Pixels;
  ++_frame;
  _uploaded = 0;
  _uploading = {};
  Things things = collect(camera);
  glEnable(GL_DEPTH_TEST);
  glDepthFunc(GL_LEQUAL);
  glDisable(GL_BLEND);
  glDisable(GL_CULL_FACE);
  // A camera with Only lists too few things to cast the shadows of the scene. When Cast returns
  // true, the kept picture is given up.
  if (!camera.Only && _shadows.Cast(things)) _stillThings = 0;
  if (!camera.Target) layGround(things, camera);  // small pictures beside the screen use the same ground
  return things;
}

void WorldPainter::finish(const Things& things, const Camera& camera, Vector2 size) {
  paintLines(things, camera, size);
  for (const Ref<Camera>& next : SceneObject::FindAll<Camera>()) {
    // Cameras that draw over others belong to the screen, so a picture painted into a target does
    // without them. They share the depth already there, as it isn't cleared in between.
    if (camera.Target || !next->DrawsOver || !next->IsEnabled()) continue;
    glDisable(GL_BLEND);
    paintThings(things, WorldView(*next, size));
    glDisable(GL_CULL_FACE);
    paintLines(things, *next, size);
  }
  glDisable(GL_DEPTH_TEST);
  // Has to come after the last use of things, which hold bare pointers to the models.
  forgetUnused();
}

void WorldPainter::paintLines(const Things& things, const Camera& camera, Vector2 size) {
  const WorldView view(camera, size);
  // Keeps the picture itself opaque.
  glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  // The first camera has already laid the shades on the ground; a second layer would darken them.
  if (!camera.DrawsOver) paintShades(things, view);
  // paintShades returns early when there are no shades, so blending can't be left to it.
  glEnable(GL_BLEND);
  glDepthMask(GL_FALSE);
  paintTrails(camera, view.ToClip);
  paintParticles(camera, view.ToClip);
  // With the mask off, later clearing of the depth would do nothing either.
  glDepthMask(GL_TRUE);
}

// Goes round begin, so neither the frame nor the shadows nor the ground change for this picture.
// It draws on what is left of the current upload limits, and uses the _pixels of the last begin.
void WorldPainter::paintAlone(const Camera& camera, Vector2 size) {
  glClearColor(0, 0, 0, 0);
  glClear(GL_COLOR_BUFFER_BIT);
  glEnable(GL_DEPTH_TEST);
  glDepthFunc(GL_LEQUAL);
  glDisable(GL_BLEND);
  paintThings(collect(camera), WorldView(camera, size));
  glDisable(GL_CULL_FACE);
  glDisable(GL_DEPTH_TEST);
}

void WorldPainter::Paint(const Camera& camera, Vector2 size) {
  if (camera.Only) return paintAlone(camera, size);
  const Things things = begin(camera, size);
  const WorldView view(camera, size);
  paintThings(things, view);
  paintSky(things, view);
  finish(things, camera, size);
}

void WorldPainter::PaintAlone(const Camera& camera, Vector2 size) {
  Things things = begin(camera, size);
  const Vector3 eye = camera.Object().Position();
  // Distance is measured to the origin of a thing and not to its nearest corner.
  std::erase_if(things,
                [&](const WorldThing& thing) { return Distance(eye, ToVector(thing.Place.Origin)) > camera.FarClip; });
  // Leaves the background transparent, as no sky is painted here.
  glClearColor(0, 0, 0, 0);
  glClear(GL_COLOR_BUFFER_BIT);
  paintThings(things, WorldView(camera, size));
  glDisable(GL_CULL_FACE);
  glDisable(GL_DEPTH_TEST);
}

void WorldPainter::LookIntoWater(const Camera& camera, const DrawTarget& depths, bool isNew) {
  const WorldView view(camera, {float(depths.Width()), float(depths.Height())});
  Things bed = collect(camera);
  std::erase_if(bed, [&](const WorldThing& thing) {
    const Frustum seen(view.ToClip * Matrix::FromPlacement(thing.Place));
    return !camera.Sees(thing.Object->Layer()) || !seen.Reaches(thing.Shape->Around);
  });
  // Compares just the number of things in view, which is enough to notice meshes that arrive late.
  // The new number is stored even when nothing is painted.
  const bool isSameBed = std::exchange(_bedThings, bed.size()) == bed.size();
  if (bed.empty()) return;
  _bed = depths.Texture();
  _bedHeight = float(depths.Height());
  const bool isSameView = std::exchange(_bedFrom, view.ToClip) == view.ToClip;
  // Painting the depths again is needed only for a new target, another view or another number of
  // things. _bed is set before this, so the water finds the picture in either case.
  if (!isNew && isSameView && isSameBed) return;
  if (!_depths) _depths = std::make_unique<Shader>(WorldShaders::DepthVertex, WorldShaders::DepthFragment);
  depths.Use();
  glClearColor(1, 1, 1, 1);
  glClear(GL_COLOR_BUFFER_BIT);
  glEnable(GL_DEPTH_TEST);
  glDepthFunc(GL_LEQUAL);
  glDisable(GL_BLEND);
  _depths->Use();
  _depths->Set("eye", view.Eye);
  _depths->SetMatrix("toClip", view.ToClip.Data());
  for (const WorldThing& thing : bed) {
    const Matrix toWorld = Matrix::FromPlacement(thing.Place);
    const Frustum seen(view.ToClip * toWorld);
    _depths->SetMatrix("toWorld", toWorld.Data());
    // Depth doesn't depend on light, but Draw takes the pieces by sun or shade, so both rounds are
    // needed for the whole mesh.
    for (const bool inShade : {false, true}) thing.Shape->Draw(thing.Part, inShade, seen);
  }
  glDisable(GL_DEPTH_TEST);
}

// --- Without a graphics chip

// Frames that the camera must rest before a picture of the world is kept. An eye that pauses in one frame is still on
// its way, and to keep a picture costs more than to paint one.
static constexpr int Pause = 3;

// Call this once a frame, as each call counts as one. After a move the count is 0, and the third
// call with exactly the same view makes it true. PaintSlowly goes by the same count.
bool WorldPainter::IsAtRest(const Camera& camera, Vector2 screen) {
  const WorldView view(camera, screen);
  const bool isAsBefore = std::exchange(_stillFrom, view.ToClip) == view.ToClip;
  _framesAtRest = isAsBefore ? std::min(_framesAtRest + 1, Pause) : 0;
  return _framesAtRest == Pause;
}

void WorldPainter::PaintSlowly(const Camera& camera, Vector2 size, const std::function<void()>& hide) {
  if (_framesAtRest < Pause) {
    // The kept picture belongs to the old view, so it has to be made anew once the camera rests.
    _stillThings = 0;
    hide();
    return Paint(camera, size);
  }
  const Things things = begin(camera, size);
  Things still, moving;
  for (const WorldThing& thing : things) {
    // Trees may go into the kept picture only while they are calm, or they would stand frozen in
    // it.
    const bool isStill = thing.Look->IsGround() || (AreTreesCalm && thing.Look->casts);
    (isStill ? still : moving).push_back(thing);
  }
  // Has to be read before paintStill, which makes the kept picture the current target. CopyTo then
  // brings the result back to this one.
  const GLuint frame = DrawTarget::Current();
  const WorldView view(camera, size);
  paintStill(still, view, size);
  _still->CopyTo(frame);
  hide();
  glDepthFunc(GL_LEQUAL);
  paintThings(moving, view);
  glDisable(GL_CULL_FACE);
  finish(things, camera, size);
}

// Draws into the kept picture from now on. False if there is nothing in it yet.
bool WorldPainter::useStill(Vector2 size) {
  const int width = int(size.x), height = int(size.y);
  if (!_still || !_still->Has(width, height)) {
    _still = std::make_unique<DrawTarget>(width, height);
    // A new target has nothing in it, and 0 is the mark for that.
    _stillThings = 0;
  }
  // Binds the kept picture in both cases, so the caller has to go back to its own target
  // afterwards.
  _stillThings == 0 ? _still->Use() : _still->GoOn();
  return _stillThings != 0;
}

void WorldPainter::paintStill(const Things& things, const WorldView& view, Vector2 size) {
  const bool isSkyOld = _frame % FramesOfSky == 0;
  const float haze = Host<Display>().FogEnd * Host<Display>().FogFactor;
  // Where the ground ends, the sky goes on in the same colour, so both need the same haze.
  const bool isHazeNew = isSkyOld && std::abs(haze / _stillHaze - 1) > 0.02f;
  // The number is stored with 1 added, so that a picture without things, stored as 1, differs from
  // 0, which means none. A new haze is noticed only in a frame that paints the sky anyway: from
  // 1000 to 1030 counts, to 1010 doesn't.
  if (_stillThings != things.size() + 1 || isHazeNew) _stillThings = 0;
  const bool isOld = useStill(size);
  if (isOld && !isSkyOld) return;
  // When just the sky is old, the things in the kept picture stay, and the sky alone is painted
  // again.
  if (!isOld) paintThings(things, view), _stillHaze = haze;
  _stillThings = things.size() + 1;
  paintSky(things, view);
}

void WorldPainter::PaintSky(Vector2 size, bool slowly) {
  if (!slowly) return _sky.PaintBackdrop(size);
  const GLuint frame = DrawTarget::Current();
  // begin isn't called on this way, so the frames that time the sky have to be counted here.
  ++_frame;
  constexpr std::size_t backdrop = ~std::size_t();
  // The kept picture is shared with paintStill. The mark for a backdrop is the largest number
  // there is, which no count of things reaches, so neither takes the other's picture for its own.
  if (_stillThings != backdrop) _stillThings = 0;
  // useStill has to stand first, because it also binds the kept picture; behind the other test it
  // would be skipped every tenth frame.
  if (!useStill(size) || _frame % FramesOfSky == 0) _sky.PaintBackdrop(size);
  _stillThings = backdrop;
  _still->CopyTo(frame);
}

// --- Before it is seen

void WorldPainter::GetReady(const Camera& camera, Vector2 size) {
  begin(camera, size);
  glDisable(GL_DEPTH_TEST);
}

// Paints one surface per call so that its shader is built before a player sees it. Five looks in
// sun and shade make ten calls that return true; the eleventh returns false.
bool WorldPainter::Practise() {
  static const SurfaceLook looks[] = {
      {.grain = 1}, {.stripes = 1}, {.stripes = 1, .crossed = true}, {.water = true}, {.casts = true}};
  constexpr int kinds = int(std::size(looks));
  if (_practised >= 2 * kinds) return false;
  if (!_point) {
    auto mesh = Ptr<Mesh>::Make();
    mesh->Vertices = {{}};
    // A triangle with all its corners in one point covers no pixels, yet it goes through the whole
    // way of painting.
    mesh->SubMeshes = {{0, 0, 0}};
    _point = std::make_unique<WorldModel>(mesh);
  }
  const int way = _practised++;
  // The first five calls are in the sun and the next five in the shade: call number 7, counted
  // from 0, takes look 2 in the shade. Without this, paintThings would skip the sunny round, as a
  // new model counts as shaded.
  _point->PutInShade(way >= kinds);
  glEnable(GL_DEPTH_TEST);
  glDepthFunc(GL_LEQUAL);
  glDisable(GL_BLEND);
  paintThings({{_point.get(), 0, &looks[way % kinds], nullptr, {}}}, {});
  if (way == 0) _sky.Paint({}, {});
  glDisable(GL_CULL_FACE);
  return true;
}
