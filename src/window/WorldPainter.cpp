#include "window/WorldPainter.hpp"

#include <algorithm>

#include "engine/SceneObject.hpp"
#include "engine/Time.hpp"
#include "engine/host/Display.hpp"
#include "engine/host/Host.hpp"
#include "engine/maths/Box.hpp"
#include "engine/maths/Math.hpp"
#include "engine/maths/Random.hpp"
#include "engine/physics/MeshCollider.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/shows/ParticleSystem.hpp"
#include "engine/shows/TrailRenderer.hpp"
#include "engine/ui/Canvas.hpp"
#include "window/WorldShaders.hpp"

namespace {

const Vector3 Sun = Vector3{-0.55f, 0.78f, -0.3f}.Normalized();  // the way to it
const Vector3 ShadowFalls{-Sun.x / Sun.y, 0, -Sun.z / Sun.y};    // on the ground, for a height of 1
constexpr Vector3 Haze{0.80f, 0.91f, 0.98f};
constexpr int ShadowSize = 2048;
constexpr int FramesKept = 120;  // of a mesh that nothing shows any more

struct PlainVertex {
  Vector3 Place;
  Color Shade;
};

float seconds() { return float(Time::Game().TotalSeconds()); }

// A picture without an edge.
constexpr int NoiseSize = 256;
GLuint makePicture(GLint kept, GLenum format, const std::vector<std::uint8_t>& pixels, GLint whenSmall) {
  GLuint picture = 0;
  glGenTextures(1, &picture);
  glBindTexture(GL_TEXTURE_2D, picture);
  glTexImage2D(GL_TEXTURE_2D, 0, kept, NoiseSize, NoiseSize, 0, format, GL_UNSIGNED_BYTE, pixels.data());
  glGenerateMipmap(GL_TEXTURE_2D);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, whenSmall);
  return picture;
}

// Hills, in two versions.
std::vector<std::uint8_t> makeNoise() {
  constexpr int size = NoiseSize;
  std::vector<std::uint8_t> pixels(size * size * 2);
  Random random(3);
  for (int channel = 0; channel < 2; ++channel) {
    std::vector<float> heights(size * size);
    float weight = 1;
    for (int cells = 8; cells <= 128; cells *= 2, weight *= 0.62f) {
      std::vector<float> corners(std::size_t(cells * cells));
      for (float& corner : corners) corner = random.Range(-1.0f, 1.0f);
      for (int i = 0; i < size * size; ++i) {
        const float x = float(i % size * cells) / size, y = float(i / size * cells) / size;
        const int left = int(x), low = int(y);
        const auto at = [&](int a, int b) { return corners[std::size_t(b % cells * cells + a % cells)]; };
        const auto ease = [](float t) { return t * t * (3 - 2 * t); };
        const float u = ease(x - float(left)), v = ease(y - float(low));
        heights[std::size_t(i)] += weight * Math::Lerp(Math::Lerp(at(left, low), at(left + 1, low), u),
                                                       Math::Lerp(at(left, low + 1), at(left + 1, low + 1), u), v);
      }
    }
    for (std::size_t i = 0; i < heights.size(); ++i) {
      pixels[i * 2 + std::size_t(channel)] = std::uint8_t(127 + 127 * std::clamp(heights[i] * 0.62f, -1.0f, 1.0f));
    }
  }
  return pixels;
}

// Where the noise is high. Who draws without a graphics chip pays for each choice between sizes of a picture.
GLuint makeClouds(const std::vector<std::uint8_t>& noise) {
  std::vector<std::uint8_t> pixels;
  for (std::size_t i = 0; i < noise.size(); i += 2) {
    const float height = (0.62f * float(noise[i]) + 0.38f * float(noise[i + 1])) / 255;
    const float t = Math::Clamp01((height - 0.54f) / 0.26f);
    pixels.push_back(std::uint8_t(255 * t * t * (3 - 2 * t)));
  }
  return makePicture(GL_R8, GL_RED, pixels, GL_LINEAR);
}

GLuint makeShadow() {
  GLuint picture = 0;
  glGenTextures(1, &picture);
  glBindTexture(GL_TEXTURE_2D, picture);
  glTexStorage2D(GL_TEXTURE_2D, 1, GL_DEPTH_COMPONENT24, ShadowSize, ShadowSize);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);
  return picture;
}

Vector2 halfView(const Camera& camera, Vector2 size) {
  const float up = camera.IsOrthographic ? (camera.OrthographicSize > 0 ? camera.OrthographicSize : size.y * 0.5f)
                                         : Math::Tan(camera.FieldOfView * 0.5f * Math::ToRadians);
  return {up * size.x / size.y, up};
}

Matrix clipOf(const Camera& camera, Vector2 size) {
  const SceneObject& object = camera.Object();
  const auto make = camera.IsOrthographic ? &Matrix::Parallel : &Matrix::Perspective;
  return make(object.Position(), object.Rotation(), halfView(camera, size), camera.NearClip, camera.FarClip);
}

}  // namespace

// A mesh on the graphics chip.
struct WorldPainter::Model {
  struct Part {
    GLsizei First, Count;
  };

  explicit Model(Ptr<const Mesh> mesh) : Kept(std::move(mesh)) {
    Box around;
    for (const Vector3 vertex : Kept->Vertices) around.Add(vertex);
    if (around.IsUsable()) Around = Bounds::FromMinMax(around.Low, around.High);
    std::vector<Vector3> corners;
    for (std::size_t i = 0; i < Kept->Vertices.size(); ++i) {
      corners.push_back(Kept->Vertices[i]);
      corners.push_back(i < Kept->Normals.size() ? Kept->Normals[i] : Vector3::Up());
    }
    std::vector<int> triangles;
    for (const std::vector<int>& part : Kept->SubMeshes) {
      Parts.push_back({GLsizei(triangles.size()), GLsizei(part.size())});
      triangles.insert(triangles.end(), part.begin(), part.end());
    }
    glGenVertexArrays(1, &Layout);
    glBindVertexArray(Layout);
    glGenBuffers(2, Buffers);
    glBindBuffer(GL_ARRAY_BUFFER, Buffers[0]);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(corners.size() * sizeof(Vector3)), corners.data(), GL_STATIC_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, Buffers[1]);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(triangles.size() * sizeof(int)), triangles.data(), GL_STATIC_DRAW);
    for (GLuint i = 0; i < 2; ++i) {
      glEnableVertexAttribArray(i);
      glVertexAttribPointer(i, 3, GL_FLOAT, GL_FALSE, 2 * sizeof(Vector3),
                            reinterpret_cast<const void*>(i * sizeof(Vector3)));
    }
  }
  ~Model() {
    glDeleteVertexArrays(1, &Layout);
    glDeleteBuffers(2, Buffers);
  }
  Model(const Model&) = delete;

  Ptr<const Mesh> Kept;
  std::vector<Part> Parts;
  Bounds Around;
  GLuint Layout = 0;
  GLuint Buffers[2] = {};
  mutable int LastFrame = 0;
};

// One part of a mesh where it stands.
struct WorldPainter::Thing {
  const Model* Shape;
  Model::Part Part;
  const SurfaceLook* Look;
  const SceneObject* Object;
  Placement Place;
  Vector2 AcrossStripes{0.94f, 0.34f};

  void Draw() const {
    glBindVertexArray(Shape->Layout);
    glDrawElements(GL_TRIANGLES, Part.Count, GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(std::size_t(Part.First) * sizeof(int)));
  }
};

WorldPainter::WorldPainter()
    : _ground(WorldShaders::SurfaceVertex, WorldShaders::SurfaceFragment, WorldShaders::PlainSurface),
      _lawn(WorldShaders::SurfaceVertex, WorldShaders::SurfaceFragment, WorldShaders::MownSurface),
      _water(WorldShaders::SurfaceVertex, WorldShaders::SurfaceFragment, WorldShaders::WaterSurface),
      _sky(WorldShaders::SkyVertex, WorldShaders::SkyFragment),
      _plain(WorldShaders::PlainVertex, WorldShaders::PlainFragment),
      _points(WorldShaders::PointVertex, WorldShaders::PointFragment),
      _shadow(makeShadow()) {
  const std::vector<std::uint8_t> noise = makeNoise();
  _noise = makePicture(GL_RG8, GL_RG, noise, GL_LINEAR_MIPMAP_NEAREST);
  _clouds = makeClouds(noise);
  glGenFramebuffers(1, &_shadowFrame);
  glGenVertexArrays(1, &_stripLayout);
  glGenBuffers(1, &_strip);
}

WorldPainter::~WorldPainter() {
  glDeleteFramebuffers(1, &_shadowFrame);
  glDeleteTextures(1, &_shadow);
  glDeleteTextures(1, &_noise);
  glDeleteTextures(1, &_clouds);
  glDeleteVertexArrays(1, &_stripLayout);
  glDeleteBuffers(1, &_strip);
}

Ref<Camera> WorldPainter::Eye() {
  for (const Ref<Camera>& camera : SceneObject::FindAll<Camera>()) {
    if (camera->IsEnabled() && !camera->IsOrthographic && !camera->Target) return camera;
  }
  return nullptr;
}

bool WorldPainter::canUpload() const {
  const Display::Loading& limits = Host<Display>().Uploads;
  const float share = limits.Priority == Display::Loading::Low ? 0.25f : float(limits.Priority) / 2;
  const float passed = std::chrono::duration<float, std::milli>(_uploading).count();
  const bool isLate = limits.TimeSlice > 0 && passed > float(limits.TimeSlice) * share;
  const bool isFull = limits.BufferSize > 0 && float(_uploaded) > float(limits.BufferSize) * share * (1 << 20);
  return _uploaded == 0 || (!isLate && !isFull);
}

// None for one that has to wait.
const WorldPainter::Model* WorldPainter::modelOf(const Ptr<const Mesh>& mesh) {
  const auto known = _models.find(mesh.Get());
  if (known == _models.end() && !canUpload()) return nullptr;
  std::unique_ptr<Model>& model = known != _models.end() ? known->second : _models[mesh.Get()];
  if (!model) {
    const auto start = std::chrono::steady_clock::now();
    model = std::make_unique<Model>(mesh);
    _uploading += std::chrono::steady_clock::now() - start;
    _uploaded += mesh->Vertices.size() * 2 * sizeof(Vector3) + 1;
  }
  model->LastFrame = _frame;
  return model.get();
}

void WorldPainter::forgetUnused() {
  std::erase_if(_models, [&](const auto& one) { return one.second->LastFrame < _frame - FramesKept; });
}

std::vector<WorldPainter::Thing> WorldPainter::collect(const Camera& camera) {
  const Vector3 eye = camera.Object().Position();
  std::vector<Thing> things;
  for (const Ref<MeshRenderer>& renderer : SceneObject::FindAll<MeshRenderer>()) {
    const Ref<MeshFilter> filter = renderer->Object().Get<MeshFilter>();
    if (!renderer->IsEnabled() || !filter || !filter->Mesh) continue;
    if (camera.Only && &renderer->Object() != camera.Only.Get() && !renderer->Object().IsBelow(*camera.Only)) continue;
    const Model* const known = modelOf(filter->Mesh);
    if (!known) continue;
    const Model& model = *known;
    const auto& materials = renderer->SharedMaterials;
    for (std::size_t i = 0; i < model.Parts.size(); ++i) {
      const Ptr<Material> material = materials.empty() ? nullptr : materials[std::min(i, materials.size() - 1)];
      const bool isNamed = material && !material->Name.empty();
      const SurfaceLook& look = _looks.Of(isNamed ? material->Name : filter->Mesh->Name);
      Placement place = PlacementOf(renderer->Object());
      if (look.growsFrom > 0) {
        const float away = Distance(eye, ToVector(place.Origin));
        if (away > camera.FarClip) continue;
        const float larger = std::max(away / look.growsFrom, 1.0f);
        // A pole would be thinner than a pixel.
        const Vector3 extents = model.Around.Extents;
        const float thin = std::max(extents.x, extents.z);
        const float wider = thin < 0.05f ? std::max(larger, away * 0.0011f / thin) : larger;
        place.X *= wider, place.Y *= larger, place.Z *= wider;
      }
      things.push_back({&model, model.Parts[i], &look, &renderer->Object(), place});
      const auto& turned = renderer->Properties;
      const auto cosine = turned.find("_ProdRotCos"), sine = turned.find("_ProdRotSin");
      if (cosine != turned.end() && sine != turned.end()) {
        things.back().AcrossStripes = {cosine->second, -sine->second};
      }
    }
  }
  return things;
}

// --- Shadows

// Of what stands still, when that has changed.
void WorldPainter::castShadows(const std::vector<Thing>& things) {
  std::size_t all = 1;
  Box around;
  for (const Thing& thing : things) {
    if (!thing.Look->casts) continue;
    all = all * 31 + std::size_t(thing.Object->Id());
    const Bounds& bounds = thing.Shape->Around;
    for (const Vector3 corner : {bounds.Min(), bounds.Max()}) around.Add(ToVector(thing.Place * ToLanes(corner)));
  }
  if (std::exchange(_shadowOf, all) == all) return;
  _stillThings = 0;
  GLint frame = 0, view[4];
  glGetIntegerv(GL_FRAMEBUFFER_BINDING, &frame);
  glGetIntegerv(GL_VIEWPORT, view);
  glBindFramebuffer(GL_FRAMEBUFFER, _shadowFrame);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, _shadow, 0);
  glViewport(0, 0, ShadowSize, ShadowSize);
  glClear(GL_DEPTH_BUFFER_BIT);
  if (around.IsUsable()) {
    const Bounds bounds = Bounds::FromMinMax(around.Low, around.High);
    const float reach = bounds.Extents.Magnitude() + 1;
    _toShadow = Matrix::Parallel(bounds.Center + Sun * (2 * reach), Quaternion::LookRotation(-Sun), {reach, reach},
                                 reach, 3 * reach);
    _plain.Use();
    for (const Thing& thing : things) {
      if (!thing.Look->casts) continue;
      _plain.SetMatrix("toClip", (_toShadow * Matrix::FromPlacement(thing.Place)).Data());
      thing.Draw();
    }
  }
  glBindFramebuffer(GL_FRAMEBUFFER, GLuint(frame));
  glViewport(view[0], view[1], view[2], view[3]);
}

namespace {

// The ground below a point, whatever else stands there.
bool groundBelow(Vector3 point, const SceneObject& thing, RaycastHit& ground) {
  RaycastHit hits[6];
  const int count = Physics::Raycast(point + Vector3{0, 0.1f, 0}, -Vector3::Up(), 100, ~0U, hits);
  for (int i = 0; i < count; ++i) {
    const SceneObject& hit = hits[i].Collider->Component->Object();
    if (&hit == &thing || (hit.Parent() != nullptr && hit.Parent() == thing.Parent())) continue;
    if (!hit.Get<MeshRenderer>()) continue;  // only there for fingers
    ground = hits[i];
    return true;
  }
  return false;
}

// An ellipse on the ground, dark in its middle; "firm" says how much of it.
void addShade(std::vector<PlainVertex>& triangles, const RaycastHit& ground, Vector3 along, Vector3 across, float dark,
              float firm = 0.6f) {
  constexpr int sides = 16;
  const auto rim = [&](int side) {
    const float turn = 2 * Math::Pi * float(side) / sides;
    Vector3 point = along * Math::Cos(turn) + across * Math::Sin(turn);
    point.y = -(point.x * ground.Normal.x + point.z * ground.Normal.z) / std::max(ground.Normal.y, 0.2f);
    return point;
  };
  const Vector3 middle = ground.Point + ground.Normal * 0.01f;
  const Color inside{0.03f, 0.10f, 0.05f, dark}, outside{0.03f, 0.10f, 0.05f, 0};
  for (int i = 0; i < sides; ++i) {
    const Vector3 a = rim(i), b = rim(i + 1);
    const PlainVertex core[] = {{middle, inside}, {middle + a * firm, inside}, {middle + b * firm, inside}};
    triangles.insert(triangles.end(), std::begin(core), std::end(core));
    for (const auto& [edge, part, shade] : {std::tuple{a, firm, inside},
                                            {a, 1.1f, outside},
                                            {b, 1.1f, outside},
                                            {a, firm, inside},
                                            {b, 1.1f, outside},
                                            {b, firm, inside}}) {
      triangles.push_back({middle + edge * part, shade});
    }
  }
}

void drawPlain(GLuint layout, GLuint buffer, const std::vector<PlainVertex>& vertices, GLenum sort) {
  glBindVertexArray(layout);
  glBindBuffer(GL_ARRAY_BUFFER, buffer);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size() * sizeof(PlainVertex)), vertices.data(), GL_STREAM_DRAW);
  glEnableVertexAttribArray(0);
  glEnableVertexAttribArray(1);
  glDisableVertexAttribArray(2);
  glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(PlainVertex), nullptr);
  glVertexAttribPointer(1, 4, GL_FLOAT, GL_FALSE, sizeof(PlainVertex), reinterpret_cast<const void*>(sizeof(Vector3)));
  glDrawArrays(sort, 0, GLsizei(vertices.size()));
}

}  // namespace

// Of ball and flag, which move, and in the mouth of the cup, which the lawn covers.
void WorldPainter::paintShades(const std::vector<Thing>& things, const Matrix& toClip) {
  std::vector<PlainVertex> triangles;
  for (const Thing& thing : things) {
    if (thing.Look->growsFrom <= 0) continue;
    const Bounds& bounds = thing.Shape->Around;
    const Vector3 middle = ToVector(thing.Place * ToLanes(bounds.Center));
    const float half = bounds.Extents.y * Magnitude(thing.Place.Y);
    const float wide = std::min(bounds.Extents.x * Magnitude(thing.Place.X), half);
    RaycastHit ground;
    if (!groundBelow(thing.Look->opens ? ToVector(thing.Place.Origin) : middle, *thing.Object, ground)) continue;
    if (thing.Look->opens) {
      addShade(triangles, ground, ToVector(thing.Place.X) * 0.5f, ToVector(thing.Place.Z) * 0.5f, 0.9f, 0.95f);
      continue;
    }
    const float height = middle.y - ground.Point.y;
    ground.Point += ShadowFalls * height;
    if (!groundBelow(ground.Point + Vector3{0, height + 1, 0}, *thing.Object, ground)) continue;
    const Vector3 across = Cross(ShadowFalls, Vector3::Up()).Normalized();
    addShade(triangles, ground, ShadowFalls * half + ShadowFalls.Normalized() * wide, across * wide,
             0.42f / (1 + height * 0.03f));
  }
  if (triangles.empty()) return;
  _plain.Use();
  _plain.SetMatrix("toClip", toClip.Data());
  glDisable(GL_CULL_FACE);
  glEnable(GL_BLEND);
  glDepthMask(GL_FALSE);
  drawPlain(_stripLayout, _strip, triangles, GL_TRIANGLES);
  glDepthMask(GL_TRUE);
}

// --- What moves

void WorldPainter::paintTrails(Vector3 eye, const Matrix& toClip) {
  _plain.Use();
  _plain.SetMatrix("toClip", toClip.Data());
  std::vector<PlainVertex> band;
  const auto finish = [&] {
    if (band.size() > 2) drawPlain(_stripLayout, _strip, band, GL_TRIANGLE_STRIP);
    band.clear();
  };
  for (const Ref<TrailRenderer>& trail : SceneObject::FindAll<TrailRenderer>()) {
    if (!trail->IsEnabled()) continue;
    const auto& points = trail->Points;
    for (std::size_t i = 0; i < points.size(); ++i) {
      if (points[i].IsBreak) finish();
      const Vector3 at = points[i].Position;
      const Vector3 way = points[std::min(i + 1, points.size() - 1)].Position - points[i > 0 ? i - 1 : 0].Position;
      // Thin, but never thinner than the eye can see.
      const float width = std::max(points[i].Thickness, Distance(eye, at) * 0.003f) * 0.5f;
      const Vector3 side = Cross(way, eye - at).Normalized() * width;
      band.push_back({at - side, points[i].Color});
      band.push_back({at + side, points[i].Color});
    }
    finish();
  }
}

void WorldPainter::paintParticles(const Matrix& toClip, float pixels) {
  struct Point {
    PlainVertex At;
    float Size;
  };
  std::vector<Point> points;
  for (const Ref<ParticleSystem>& system : SceneObject::FindAll<ParticleSystem>()) {
    if (system->Object().Above<Canvas>()) continue;
    for (const Spark& spark : _sprays.Of(*system)) {
      points.push_back({{system->Object().Position() + spark.Away, spark.Color}, spark.Size});
    }
  }
  if (points.empty()) return;
  _points.Use();
  _points.SetMatrix("toClip", toClip.Data());
  _points.Set("size", pixels);
  glBindVertexArray(_stripLayout);
  glBindBuffer(GL_ARRAY_BUFFER, _strip);
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(points.size() * sizeof(Point)), points.data(), GL_STREAM_DRAW);
  constexpr int sizes[] = {3, 4, 1}, starts[] = {0, 3, 7};
  for (GLuint i = 0; i < 3; ++i) {
    glEnableVertexAttribArray(i);
    glVertexAttribPointer(i, sizes[i], GL_FLOAT, GL_FALSE, sizeof(Point),
                          reinterpret_cast<const void*>(std::size_t(starts[i]) * sizeof(float)));
  }
  glDrawArrays(GL_POINTS, 0, GLsizei(points.size()));
}

// --- The scene

const Shader& WorldPainter::shaderFor(const SurfaceLook& look) const {
  return look.water ? _water : look.stripes > 0 ? _lawn : _ground;
}

void WorldPainter::paintThings(const std::vector<Thing>& things, const Camera& camera, const Matrix& toClip) {
  glActiveTexture(GL_TEXTURE1);
  glBindTexture(GL_TEXTURE_2D, _shadow);
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_2D, _noise);
  glEnable(GL_CULL_FACE);
  glFrontFace(GL_CW);
  for (const Shader* shader : {&_ground, &_lawn, &_water}) {
    shader->Use();
    shader->Set("noise", 0);
    shader->Set("shadow", 1);
    shader->Set("eye", camera.Object().Position());
    shader->Set("sun", Sun);
    shader->Set("haze", Haze);
    shader->Set("fogEnd", Host<Display>().FogEnd * Host<Display>().FogFactor);
    shader->Set("time", seconds());
    shader->SetMatrix("toClip", toClip.Data());
    shader->SetMatrix("toShadow", _toShadow.Data());
    for (const Thing& thing : things) {
      const SurfaceLook& look = *thing.Look;
      if (&shaderFor(look) != shader || look.opens) continue;
      const bool isGround = !look.casts && look.growsFrom <= 0;
      shader->Set("color", look.color);
      shader->Set("second", look.second);
      shader->Set("stripes", look.stripes);
      shader->Set("across", thing.AcrossStripes);
      shader->Set("crossed", int(look.crossed));
      shader->Set("grain", look.grain);
      shader->Set("sway", look.sways ? 1.0f : 0.0f);
      shader->Set("sheer", look.sheer);
      shader->Set("relief", isGround ? 2.2f : 1.0f);  // gentle slopes would be hard to see
      shader->SetMatrix("toWorld", Matrix::FromPlacement(thing.Place).Data());
      thing.Draw();
    }
  }
}

void WorldPainter::paintSky(Vector3 forward, Vector3 right, Vector3 up) const {
  _sky.Use();
  glBindTexture(GL_TEXTURE_2D, _clouds);
  _sky.Set("clouds", 0);
  _sky.Set("sun", Sun);
  _sky.Set("haze", Haze);
  _sky.Set("time", seconds());
  _sky.Set("forward", forward);
  _sky.Set("right", right);
  _sky.Set("above", up);
  glBindVertexArray(_stripLayout);
  glDrawArrays(GL_TRIANGLES, 0, WorldShaders::SkyVertices);
}

void WorldPainter::paintSky(const Camera& camera, Vector2 size) const {
  const SceneObject& object = camera.Object();
  const Vector2 half = halfView(camera, size);
  glDisable(GL_CULL_FACE);
  paintSky(object.Forward(), object.Right() * half.x, object.Up() * half.y);
}

std::vector<WorldPainter::Thing> WorldPainter::begin(const Camera& camera) {
  ++_frame;
  _uploaded = 0;
  _uploading = {};
  std::vector<Thing> things = collect(camera);
  glEnable(GL_DEPTH_TEST);
  glDepthFunc(GL_LEQUAL);
  glDisable(GL_BLEND);
  glDisable(GL_CULL_FACE);
  castShadows(things);
  return things;
}

void WorldPainter::finish(const std::vector<Thing>& things, const Camera& camera, Vector2 size) {
  const Matrix toClip = clipOf(camera, size);
  glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);  // stays opaque
  paintShades(things, toClip);
  glEnable(GL_BLEND);
  glDepthMask(GL_FALSE);
  paintTrails(camera.Object().Position(), toClip);
  paintParticles(toClip, size.y * 0.5f / halfView(camera, size).y);
  glDepthMask(GL_TRUE);
  glDisable(GL_DEPTH_TEST);
  forgetUnused();
}

void WorldPainter::paintAlone(const Camera& camera, Vector2 size) {
  glClearColor(0, 0, 0, 0);
  glClear(GL_COLOR_BUFFER_BIT);
  glEnable(GL_DEPTH_TEST);
  glDepthFunc(GL_LEQUAL);
  glDisable(GL_BLEND);
  paintThings(collect(camera), camera, clipOf(camera, size));
  glDisable(GL_CULL_FACE);
  glDisable(GL_DEPTH_TEST);
}

void WorldPainter::Paint(const Camera& camera, Vector2 size) {
  if (camera.Only) return paintAlone(camera, size);
  const std::vector<Thing> things = begin(camera);
  paintThings(things, camera, clipOf(camera, size));
  paintSky(camera, size);
  finish(things, camera, size);
}

void WorldPainter::PaintAlone(const Camera& camera, Vector2 size) {
  std::vector<Thing> things = begin(camera);
  const Vector3 eye = camera.Object().Position();
  std::erase_if(things,
                [&](const Thing& thing) { return Distance(eye, ToVector(thing.Place.Origin)) > camera.FarClip; });
  glClearColor(0, 0, 0, 0);
  glClear(GL_COLOR_BUFFER_BIT);
  paintThings(things, camera, clipOf(camera, size));
  glDisable(GL_CULL_FACE);
  glDisable(GL_DEPTH_TEST);
}

void WorldPainter::PaintSlowly(const Camera& camera, Vector2 size, const std::function<void()>& hide) {
  const Matrix toClip = clipOf(camera, size);
  if (!(std::exchange(_stillFrom, toClip) == toClip)) {
    _stillThings = 0;
    hide();
    return Paint(camera, size);
  }
  const std::vector<Thing> things = begin(camera);
  std::vector<Thing> still, moving;
  for (const Thing& thing : things) (thing.Look->IsGround() ? still : moving).push_back(thing);
  GLint frame = 0;
  glGetIntegerv(GL_FRAMEBUFFER_BINDING, &frame);
  paintStill(still, camera, size);
  _still->CopyTo(GLuint(frame));
  hide();
  glDepthFunc(GL_LEQUAL);
  paintThings(moving, camera, toClip);
  glDisable(GL_CULL_FACE);
  finish(things, camera, size);
}

void WorldPainter::paintStill(const std::vector<Thing>& things, const Camera& camera, Vector2 size) {
  constexpr int framesOfSky = 10;  // the clouds drift
  const int width = int(size.x), height = int(size.y);
  if (!_still || _still->Width() != width || _still->Height() != height) {
    _still = std::make_unique<DrawTarget>(width, height);
    _stillThings = 0;
  }
  const bool isNew = std::exchange(_stillThings, things.size() + 1) != things.size() + 1;
  if (!isNew && _frame % framesOfSky != 0) return;
  isNew ? _still->Use() : _still->GoOn();
  if (isNew) paintThings(things, camera, clipOf(camera, size));
  paintSky(camera, size);
}

// Three rows of hills, the nearest one last, with trees on the two behind. The screen is two units high.
void WorldPainter::paintHills(float halfWidth) const {
  struct Row {
    float Height, Swell, Wave;
    Color Top, Bottom;
    int Trees;
  };
  static constexpr Row rows[] = {{-0.34f, 0.050f, 2.6f, {0.60f, 0.83f, 0.62f, 1}, {0.52f, 0.78f, 0.50f, 1}, 26},
                                 {-0.46f, 0.055f, 1.9f, {0.44f, 0.74f, 0.37f, 1}, {0.36f, 0.66f, 0.31f, 1}, 11},
                                 {-0.66f, 0.075f, 1.3f, {0.49f, 0.80f, 0.36f, 1}, {0.31f, 0.62f, 0.25f, 1}, 0}};
  std::vector<PlainVertex> triangles;
  Random random(7);
  for (const Row& row : rows) {
    const auto ridge = [&](float x) { return row.Height + row.Swell * Math::Sin(x * row.Wave + row.Height * 20); };
    const auto corner = [&](float x, float y, Color color) { triangles.push_back({{x / halfWidth, y, 0}, color}); };
    for (int i = 0; i < row.Trees; ++i) {
      constexpr float widest = 2;
      const float x = random.Range(-widest, widest), high = -row.Height * random.Range(0.14f, 0.26f);
      const Color leaves = Lerp(row.Bottom, {0.16f, 0.42f, 0.26f, 1}, -row.Height * 1.5f);
      for (const float part : {0.0f, 0.3f, 0.6f}) {
        const float low = ridge(x) + high * part - 0.01f, wide = high * (0.34f - part * 0.3f);
        corner(x - wide, low, leaves);
        corner(x + wide, low, leaves);
        corner(x, low + high * 0.5f, Lerp(leaves, row.Top, 0.35f));
      }
    }
    constexpr int steps = 40;
    for (int i = 0; i < steps; ++i) {
      const float left = halfWidth * (2.0f * float(i) / steps - 1), right = left + 2 * halfWidth / steps;
      for (const auto& [x, isTop] :
           {std::pair{left, false}, {left, true}, {right, true}, {left, false}, {right, true}, {right, false}}) {
        corner(x, isTop ? ridge(x) : -1.0f, isTop ? row.Top : row.Bottom);
      }
    }
  }
  _plain.Use();
  constexpr float same[] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};
  _plain.SetMatrix("toClip", same);
  drawPlain(_stripLayout, _strip, triangles, GL_TRIANGLES);
}

void WorldPainter::PaintSky(Vector2 size) {
  glDisable(GL_DEPTH_TEST);
  glDisable(GL_BLEND);
  glDisable(GL_CULL_FACE);
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_2D, _noise);
  const Quaternion raised = Quaternion::Euler(-18, 0, 0);
  constexpr float half = 0.7f;
  paintSky(raised * Vector3::Forward(), Vector3::Right() * (half * size.x / size.y), raised * Vector3::Up() * half);
  paintHills(size.x / size.y);
}
