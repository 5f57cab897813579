#include "window/WorldPainter.hpp"

#include <algorithm>
#include <array>

#include "engine/SceneObject.hpp"
#include "engine/Time.hpp"
#include "engine/host/Display.hpp"
#include "engine/host/Host.hpp"
#include "engine/maths/Box.hpp"
#include "engine/maths/Math.hpp"
#include "engine/maths/Random.hpp"
#include "engine/physics/MeshCollider.hpp"
#include "engine/physics/Physics.hpp"
#include "engine/shows/Light.hpp"
#include "engine/shows/ParticleSystem.hpp"
#include "engine/shows/TrailRenderer.hpp"
#include "engine/ui/Canvas.hpp"

namespace {

const Vector3 Sun = Vector3{-0.55f, 0.78f, -0.3f}.Normalized();  // the way to it
const Vector3 ShadowFalls{-Sun.x / Sun.y, 0, -Sun.z / Sun.y};    // on the ground, for a height of 1
constexpr Vector3 Haze{0.80f, 0.91f, 0.98f};
constexpr int ShadowSize = 2048;
constexpr int FramesOfSky = 10;      // the clouds drift
constexpr float UsualHeight = 1280;  // of a screen, in pixels
constexpr int FramesKept = 120;      // of a mesh that nothing shows any more

struct PlainVertex {
  Vector3 Place;
  Color Shade;
};

float seconds() { return float(Time::Game().TotalSeconds()); }

// A picture without an edge.
GLuint makePicture(std::size_t width, std::size_t height, GLenum kept, GLenum format,
                   const std::vector<std::uint8_t>& pixels, GLint whenSmall) {
  GLuint picture = 0;
  glGenTextures(1, &picture);
  glBindTexture(GL_TEXTURE_2D, picture);
  glTexStorage2D(GL_TEXTURE_2D, 1, kept, GLsizei(width), GLsizei(height));
  glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, GLsizei(width), GLsizei(height), format, GL_UNSIGNED_BYTE, pixels.data());
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, whenSmall);
  return picture;
}

constexpr int NoiseSize = 256;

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

// Each point of it with its three neighbours, in nine sizes side by side, so that one look is enough.
GLuint makeSizes(const std::vector<std::uint8_t>& noise) {
  constexpr std::size_t size = NoiseSize, width = 2 * size;
  std::vector<int> points;
  for (std::size_t i = 0; i < noise.size(); i += 2) points.push_back(noise[i]);
  std::vector<std::uint8_t> pixels(width * size * 4);
  for (std::size_t side = size; side > 0; side /= 2) {
    const auto at = [&](std::size_t x, std::size_t y) -> int& { return points[y % side * side + x % side]; };
    for (std::size_t i = 0; i < side * side; ++i) {
      const std::size_t x = i % side, y = i / side;
      std::uint8_t* const pixel = &pixels[(y * width + width - 2 * side + x) * 4];
      for (std::size_t j = 0; j < 4; ++j) pixel[j] = std::uint8_t(at(x + j % 2, y + j / 2));
    }
    std::vector<int> smaller;
    for (std::size_t y = 0; y < side; y += 2) {
      for (std::size_t x = 0; x < side; x += 2) {
        smaller.push_back((at(x, y) + at(x + 1, y) + at(x, y + 1) + at(x + 1, y + 1)) / 4);
      }
    }
    points = std::move(smaller);
  }
  return makePicture(width, size, GL_RGBA8, GL_RGBA, pixels, GL_NEAREST);
}

// Where the noise is high. Who draws without a graphics chip pays for each choice between sizes of a picture.
GLuint makeClouds(const std::vector<std::uint8_t>& noise) {
  std::vector<std::uint8_t> pixels;
  for (std::size_t i = 0; i < noise.size(); i += 2) {
    const float height = (0.62f * float(noise[i]) + 0.38f * float(noise[i + 1])) / 255;
    const float t = Math::Clamp01((height - 0.54f) / 0.26f);
    pixels.push_back(std::uint8_t(255 * t * t * (3 - 2 * t)));
  }
  return makePicture(NoiseSize, NoiseSize, GL_R8, GL_RED, pixels, GL_LINEAR);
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
  const Matrix toClip =
      make(object.Position(), object.Rotation(), halfView(camera, size), camera.NearClip, camera.FarClip);
  return camera.Oblique == Vector2{} ? toClip : Matrix::Aside(camera.Oblique) * toClip;
}

}  // namespace

// A mesh on the graphics chip.
struct WorldPainter::Model {
  struct Part {
    GLsizei First, Count;
    GLsizei Sunny = 0;  // how much of its beginning lies where no shadow falls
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

  // Gives the corners of each triangle as `view` shows them, and their numbers.
  void ForEachTriangle(const std::vector<int>& corners, const Matrix& view, const auto& use) const {
    const auto seen = [&](std::size_t i) { return view.At(Kept->Vertices[std::size_t(corners[i])]); };
    for (std::size_t i = 0; i + 2 < corners.size(); i += 3) use({seen(i), seen(i + 1), seen(i + 2)}, &corners[i]);
  }

  // Draws only these triangles of each part. Puts first what lies in the sun.
  void Sort(const std::vector<std::vector<int>>& drawn, const ShadedCells& shaded, const Matrix& toShadow) {
    std::vector<int> sorted;
    for (std::size_t part = 0; part < Parts.size(); ++part) {
      std::vector<int> rest;
      const GLsizei first = GLsizei(sorted.size());
      ForEachTriangle(drawn[part], toShadow, [&](const ShadedCells::Triangle& triangle, const int* corners) {
        std::vector<int>& place = shaded.Reach(triangle) ? rest : sorted;
        place.insert(place.end(), corners, corners + 3);
      });
      Parts[part] = {first, GLsizei(drawn[part].size()), GLsizei(sorted.size()) - first};
      sorted.insert(sorted.end(), rest.begin(), rest.end());
    }
    glBindVertexArray(Layout);
    glBufferSubData(GL_ELEMENT_ARRAY_BUFFER, 0, GLsizeiptr(sorted.size() * sizeof(int)), sorted.data());
  }

  Ptr<const Mesh> Kept;
  std::vector<Part> Parts;
  std::size_t SortedFor = 0;  // these shadows
  Bounds Around;
  GLuint Layout = 0;
  GLuint Buffers[2] = {};
  mutable int LastFrame = 0;
};

// One part of a mesh where it stands.
struct WorldPainter::Thing {
  Model* Shape;
  std::size_t Part;
  const SurfaceLook* Look;
  const SceneObject* Object;
  Placement Place;
  Vector2 AcrossStripes{0.94f, 0.34f};

  void Draw() const { draw(0, part().Count); }
  // Only what lies in the sun or in the shade.
  void Draw(bool inShade) const { inShade ? draw(part().Sunny, part().Count) : draw(0, part().Sunny); }
  bool LiesFlat() const { return Look->IsGround() || Look->water; }
  bool Has(bool shade) const { return shade ? part().Sunny < part().Count : part().Sunny > 0; }

 private:
  const Model::Part& part() const { return Shape->Parts[Part]; }
  void draw(GLsizei from, GLsizei to) const {
    glBindVertexArray(Shape->Layout);
    glDrawElements(GL_TRIANGLES, to - from, GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(std::size_t(part().First + from) * sizeof(int)));
  }
};

static std::string constant(const std::string& name, Vector3 value) {
  const auto [x, y, z] = value;
  return "const highp vec3 " + name + " = vec3(" + std::to_string(x) + ", " + std::to_string(y) + ", " +
         std::to_string(z) + ");\n";
}

const Shader& WorldPainter::Surface::In(bool shade) const {
  std::unique_ptr<Shader>& shader = shade ? InShade : InSun;
  if (!shader) {
    const std::string start = "#version 300 es\n" + constant("Sun", Sun) + constant("Haze", Haze);
    const char* const light = shade ? WorldShaders::InTheShade : WorldShaders::InTheSun;
    const std::initializer_list<const char*> fragment{start.c_str(), WorldShaders::SurfaceFragment, light, More,
                                                      Source};
    shader = std::make_unique<Shader>(WorldShaders::SurfaceVertex, fragment);
  }
  return *shader;
}

WorldPainter::WorldPainter()
    : _sky(WorldShaders::SkyVertex, WorldShaders::SkyFragment),
      _plain(WorldShaders::PlainVertex, WorldShaders::PlainFragment),
      _points(WorldShaders::PointVertex, WorldShaders::PointFragment),
      _shadow(makeShadow()) {
  const std::vector<std::uint8_t> noise = makeNoise();
  _clouds = makeClouds(noise);
  _noise = makeSizes(noise);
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
    if (camera->IsEnabled() && !camera->IsOrthographic && !camera->Target && !camera->DrawsOver) return camera;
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
WorldPainter::Model* WorldPainter::modelOf(const Ptr<const Mesh>& mesh) {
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
    Model* const known = modelOf(filter->Mesh);
    if (!known) continue;
    Model& model = *known;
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
      things.push_back({&model, i, &look, &renderer->Object(), place});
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
  _shaded.Clear();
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
      const Matrix toShadow = _toShadow * Matrix::FromPlacement(thing.Place);
      _plain.SetMatrix("toClip", toShadow.Data());
      thing.Draw();
      thing.Shape->ForEachTriangle(thing.Shape->Kept->SubMeshes[thing.Part], toShadow,
                                   [&](const ShadedCells::Triangle& one, auto) { _shaded.Add(one); });
    }
  }
  glBindFramebuffer(GL_FRAMEBUFFER, GLuint(frame));
  glViewport(view[0], view[1], view[2], view[3]);
}

// Works out, on the side, how coarse the ground may be, once all of it is there. True when that is done.
bool WorldPainter::thinGround(const std::vector<Thing>& things) {
  if (_thinning.valid()) {
    if (_thinning.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return false;
    _farGround = _thinning.get();
    return true;
  }
  std::vector<Ptr<const Mesh>> surfaces;
  for (const Thing& thing : things) {
    const bool isOfGround = thing.Shape->Parts.size() == 1 && ToVector(thing.Place.Origin) == Vector3{};
    if (isOfGround && thing.LiesFlat()) surfaces.push_back(thing.Shape->Kept);
  }
  if (_uploaded > 0 || surfaces == _farGround.Surfaces()) return false;
  _thinning = std::async(std::launch::async, [surfaces] { return FarGround(surfaces); });
  return false;
}

// Chooses the triangles of the ground for an eye that has moved on. Most of them lie in the sun, and needn't look for
// shadows.
void WorldPainter::layGround(const std::vector<Thing>& things, const Camera& camera) {
  constexpr float step = 6;  // metres, too few to be seen
  const Vector3 eye = camera.Object().Position();
  const float pixels = UsualHeight * 0.5f / halfView(camera, {1, 1}).y;
  const bool isNew =
      thinGround(things) || Distance(eye, _groundFrom) > step || std::abs(pixels / _groundPixels - 1) > 0.1f;
  if (isNew) _groundFrom = eye, _groundPixels = pixels;
  for (const Thing& thing : things) {
    Model& shape = *thing.Shape;
    const bool isFar = _farGround.Has(shape.Kept);
    if (!thing.LiesFlat() || (shape.SortedFor == _shadowOf && !(isFar && isNew))) continue;
    shape.SortedFor = _shadowOf;
    const Matrix toShadow = _toShadow * Matrix::FromPlacement(thing.Place);
    isFar ? shape.Sort({_farGround.Seen(shape.Kept, _groundFrom, _groundPixels)}, _shaded, toShadow)
          : shape.Sort(shape.Kept->SubMeshes, _shaded, toShadow);
  }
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
  // Seen from the side, too, the ground mustn't hide them.
  glEnable(GL_POLYGON_OFFSET_FILL);
  glPolygonOffset(-1, -1);
  drawPlain(_stripLayout, _strip, triangles, GL_TRIANGLES);
  glDisable(GL_POLYGON_OFFSET_FILL);
  glDepthMask(GL_TRUE);
}

// --- What moves

void WorldPainter::paintTrails(const Camera& camera, const Matrix& toClip) {
  const Vector3 eye = camera.Object().Position();
  _plain.Use();
  _plain.SetMatrix("toClip", toClip.Data());
  std::vector<PlainVertex> band;
  const auto finish = [&] {
    if (band.size() > 2) drawPlain(_stripLayout, _strip, band, GL_TRIANGLE_STRIP);
    band.clear();
  };
  for (const Ref<TrailRenderer>& trail : SceneObject::FindAll<TrailRenderer>()) {
    if (!trail->IsEnabled() || !camera.Sees(trail->Object().Layer())) continue;
    const auto& points = trail->Points;
    for (std::size_t i = 0; i < points.size(); ++i) {
      if (points[i].IsBreak) finish();
      const Vector3 at = points[i].Position;
      const Vector3 way = points[std::min(i + 1, points.size() - 1)].Position - points[i > 0 ? i - 1 : 0].Position;
      // Thin, but never thinner than the eye can see, and never a wall before it.
      const float away = Distance(eye, at);
      const float width = std::clamp(points[i].Thickness, away * 0.003f, away * 0.06f) * 0.5f;
      const Vector3 side = Cross(way, eye - at).Normalized() * width;
      band.push_back({at - side, points[i].Color});
      band.push_back({at + side, points[i].Color});
    }
    finish();
  }
}

void WorldPainter::paintParticles(const Camera& camera, const Matrix& toClip, float pixels) {
  struct Point {
    PlainVertex At;
    float Size;
  };
  std::vector<Point> points;
  for (const Ref<ParticleSystem>& system : SceneObject::FindAll<ParticleSystem>()) {
    if (system->Object().Above<Canvas>() || !camera.Sees(system->Object().Layer())) continue;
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

const WorldPainter::Surface& WorldPainter::surfaceOf(const SurfaceLook& look) const {
  if (look.water) return _bed != 0 ? _clearWater : _water;
  if (look.stripes <= 0) return _ground;
  return look.crossed ? _crossedLawn : _lawn;
}

WorldPainter::View WorldPainter::viewOf(const Camera& camera, Vector2 size) const {
  const Matrix toClip = clipOf(camera, size);
  const float pixels = size.y * 0.5f / halfView(camera, size).y;
  return {camera.Object().Position(),
          _isUpsideDown ? Matrix::UpsideDown() * toClip : toClip,
          pixels,
          camera.Mask,
          camera.UsesAllLights,
          _bedSize.y / size.y};
}

void WorldPainter::paintThings(const std::vector<Thing>& things, const View& view) {
  glActiveTexture(GL_TEXTURE1);
  glBindTexture(GL_TEXTURE_2D, _shadow);
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_2D, _noise);
  glEnable(GL_CULL_FACE);
  glFrontFace(_isUpsideDown ? GL_CCW : GL_CW);
  // The water hides its bed, also where they meet.
  glPolygonOffset(-1, -1);
  const auto isSeen = [&](const Thing& thing) {
    return view.Mask == ~0U || (view.Mask >> thing.Object->Layer() & 1) != 0;
  };
  const Surface* const water = _bed != 0 ? &_clearWater : &_water;
  for (const Surface* surface :
       std::array{water, &std::as_const(_crossedLawn), &std::as_const(_lawn), &std::as_const(_ground)}) {
    surface == water ? glEnable(GL_POLYGON_OFFSET_FILL) : glDisable(GL_POLYGON_OFFSET_FILL);
    for (const bool inShade : {false, true}) {
      std::vector<Thing> alike;
      std::ranges::copy_if(things, std::back_inserter(alike), [&](const Thing& thing) {
        return &surfaceOf(*thing.Look) == surface && !thing.Look->opens && thing.Has(inShade) && isSeen(thing);
      });
      if (!alike.empty()) paint(alike, *surface, inShade, view);
    }
  }
  glDisable(GL_POLYGON_OFFSET_FILL);
}

namespace {

struct Lamp {
  Vector3 Light, Way;  // the way to it
};

Lamp lampFor(bool usesAll) {
  for (const Ref<Light>& light : SceneObject::FindAll<Light>()) {
    if (!usesAll && !light->IsEnabled()) continue;
    const auto [r, g, b, a] = light->Color;
    return {Vector3{r, g, b} * light->Intensity, -light->Object().Forward()};
  }
  return {};
}

}  // namespace

void WorldPainter::paint(const std::vector<Thing>& things, const Surface& surface, bool inShade,
                         const View& view) const {
  const Shader& shader = surface.In(inShade);
  shader.Use();
  shader.Set("noise", 0);
  shader.Set("shadow", 1);
  shader.Set("eye", view.Eye);
  shader.Set("sun", Sun);
  shader.Set("fogEnd", Host<Display>().FogEnd * Host<Display>().FogFactor);
  shader.Set("time", seconds());
  shader.Set("pixels", view.Pixels);
  shader.SetMatrix("toClip", view.ToClip.Data());
  shader.SetMatrix("toShadow", _toShadow.Data());
  const Lamp lamp = lampFor(view.UsesAllLights);
  shader.Set("fromLamp", lamp.Way);
  if (&surface == &_clearWater) {
    glActiveTexture(GL_TEXTURE2);
    glBindTexture(GL_TEXTURE_2D, _bed);
    glActiveTexture(GL_TEXTURE0);
    shader.Set("bed", 2);
    shader.Set("bedScale", view.BedScale);
  }
  for (const Thing& thing : things) {
    const SurfaceLook& look = *thing.Look;
    const bool isGround = !look.casts && look.growsFrom <= 0;
    shader.Set("color", look.color);
    shader.Set("second", look.second);
    shader.Set("stripes", look.stripes);
    shader.Set("across", thing.AcrossStripes);
    shader.Set("grain", look.grain);
    shader.Set("sway", look.flutters ? 2.0f : look.sways ? 1.0f : 0.0f);
    shader.Set("sheer", look.sheer);
    shader.Set("lamp", thing.LiesFlat() ? Vector3{} : lamp.Light);
    shader.Set("relief", isGround ? 2.2f : 1.0f);  // gentle slopes would be hard to see
    shader.SetMatrix("toWorld", Matrix::FromPlacement(thing.Place).Data());
    // The distant ground may be drawn a pixel too high, and mustn't hide the lines on it: so it moves away a little.
    glDepthRangef(thing.LiesFlat() ? 2 / _groundPixels : 0, 1);
    thing.Draw(inShade);
  }
  glDepthRangef(0, 1);
}

void WorldPainter::paintSky(Vector3 forward, Vector3 right, Vector3 up, int firstRow, int endRow) const {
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
  glDrawArrays(GL_TRIANGLES, firstRow * WorldShaders::SkyRowVertices,
               (endRow - firstRow) * WorldShaders::SkyRowVertices);
}

void WorldPainter::paintSky(const std::vector<Thing>& things, const Camera& camera, Vector2 size) const {
  const SceneObject& object = camera.Object();
  const Vector2 half = halfView(camera, size);
  const Vector3 right = object.Right() * half.x, up = object.Up() * half.y;
  const Vector3 forward = object.Forward() + right * camera.Oblique.x + up * camera.Oblique.y;
  Box ground;
  for (const Thing& thing : things) {
    if (!thing.Look->IsGround()) continue;
    const Bounds& bounds = thing.Shape->Around;
    for (const Vector3 corner : {bounds.Min(), bounds.Max()}) ground.Add(ToVector(thing.Place * ToLanes(corner)));
  }
  // The ground has no gaps, so it hides what would be seen where its lowest point is.
  const auto isHidden = [&](int row) {
    const Vector3 middle = forward + up * (2.0f * float(row) / WorldShaders::SkyRows - 1);
    return std::ranges::all_of(std::array{middle - right, middle + right}, [&](Vector3 look) {
      const Vector3 eye = object.Position(), end = eye + look * ((ground.Low.y - eye.y) / look.y);
      return look.y < 0 && end.x > ground.Low.x && end.x < ground.High.x && end.z > ground.Low.z &&
             end.z < ground.High.z;
    });
  };
  constexpr int rows = WorldShaders::SkyRows;
  int hidden = 0;
  while (hidden < rows && isHidden(hidden) && isHidden(hidden + 1)) ++hidden;
  glDisable(GL_CULL_FACE);
  _isUpsideDown ? paintSky(forward, right, -up, 0, rows - hidden) : paintSky(forward, right, up, hidden, rows);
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
  if (!camera.Target) layGround(things, camera);  // it serves for small pictures beside the screen, too
  return things;
}

void WorldPainter::finish(const std::vector<Thing>& things, const Camera& camera, Vector2 size) {
  paintLines(things, camera, size);
  for (const Ref<Camera>& next : SceneObject::FindAll<Camera>()) {
    if (camera.Target || !next->DrawsOver || !next->IsEnabled()) continue;
    glClear(GL_DEPTH_BUFFER_BIT);
    glDisable(GL_BLEND);
    paintThings(things, viewOf(*next, size));
    glDisable(GL_CULL_FACE);
    paintLines(things, *next, size);
  }
  glDisable(GL_DEPTH_TEST);
  forgetUnused();
}

void WorldPainter::paintLines(const std::vector<Thing>& things, const Camera& camera, Vector2 size) {
  const Matrix toClip = clipOf(camera, size);
  glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);  // stays opaque
  if (!camera.DrawsOver) paintShades(things, toClip);
  glEnable(GL_BLEND);
  glDepthMask(GL_FALSE);
  paintTrails(camera, toClip);
  paintParticles(camera, toClip, size.y * 0.5f / halfView(camera, size).y);
  glDepthMask(GL_TRUE);
}

void WorldPainter::paintAlone(const Camera& camera, Vector2 size) {
  glClearColor(0, 0, 0, 0);
  glClear(GL_COLOR_BUFFER_BIT);
  glEnable(GL_DEPTH_TEST);
  glDepthFunc(GL_LEQUAL);
  glDisable(GL_BLEND);
  paintThings(collect(camera), viewOf(camera, size));
  glDisable(GL_CULL_FACE);
  glDisable(GL_DEPTH_TEST);
}

void WorldPainter::Paint(const Camera& camera, Vector2 size) {
  if (camera.Only) return paintAlone(camera, size);
  const std::vector<Thing> things = begin(camera);
  paintThings(things, viewOf(camera, size));
  paintSky(things, camera, size);
  finish(things, camera, size);
}

void WorldPainter::PaintAlone(const Camera& camera, Vector2 size) {
  std::vector<Thing> things = begin(camera);
  const Vector3 eye = camera.Object().Position();
  std::erase_if(things,
                [&](const Thing& thing) { return Distance(eye, ToVector(thing.Place.Origin)) > camera.FarClip; });
  glClearColor(0, 0, 0, 0);
  glClear(GL_COLOR_BUFFER_BIT);
  paintThings(things, viewOf(camera, size));
  glDisable(GL_CULL_FACE);
  glDisable(GL_DEPTH_TEST);
}

void WorldPainter::PaintDepths(const Camera& camera, Vector2 size) {
  if (!_depths) _depths = std::make_unique<Shader>(WorldShaders::DepthVertex, WorldShaders::DepthFragment);
  const View view = viewOf(camera, size);
  glClearColor(1, 1, 1, 1);
  glClear(GL_COLOR_BUFFER_BIT);
  glEnable(GL_DEPTH_TEST);
  glDisable(GL_BLEND);
  _depths->Use();
  _depths->Set("eye", view.Eye);
  _depths->SetMatrix("toClip", view.ToClip.Data());
  for (const Thing& thing : collect(camera)) {
    if (!camera.Sees(thing.Object->Layer())) continue;
    _depths->SetMatrix("toWorld", Matrix::FromPlacement(thing.Place).Data());
    thing.Draw();
  }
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
  _isUpsideDown = frame == 0;
  paintStill(still, camera, size);
  _isUpsideDown = false;
  _still->CopyTo(GLuint(frame));
  hide();
  glDepthFunc(GL_LEQUAL);
  paintThings(moving, viewOf(camera, size));
  glDisable(GL_CULL_FACE);
  finish(things, camera, size);
}

// False if there is nothing in it yet.
bool WorldPainter::useStill(Vector2 size) {
  const int width = int(size.x), height = int(size.y);
  if (!_still || _still->Width() != width || _still->Height() != height) {
    _still = std::make_unique<DrawTarget>(width, height);
    _stillThings = 0;
  }
  _stillThings == 0 ? _still->Use() : _still->GoOn();
  return _stillThings != 0;
}

void WorldPainter::paintStill(const std::vector<Thing>& things, const Camera& camera, Vector2 size) {
  if (_stillThings != things.size() + 1) _stillThings = 0;
  const bool isOld = useStill(size);
  if (isOld && _frame % FramesOfSky != 0) return;
  if (!isOld) paintThings(things, viewOf(camera, size));
  _stillThings = things.size() + 1;
  paintSky(things, camera, size);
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
  _plain.SetMatrix("toClip", (_isUpsideDown ? Matrix::UpsideDown() : Matrix()).Data());
  drawPlain(_stripLayout, _strip, triangles, GL_TRIANGLES);
}

void WorldPainter::paintBackdrop(Vector2 size) {
  glDisable(GL_DEPTH_TEST);
  glDisable(GL_BLEND);
  glDisable(GL_CULL_FACE);
  glActiveTexture(GL_TEXTURE0);
  const Quaternion raised = Quaternion::Euler(-18, 0, 0);
  constexpr float half = 0.7f;
  const Vector3 up = raised * Vector3::Up() * (_isUpsideDown ? -half : half);
  paintSky(raised * Vector3::Forward(), Vector3::Right() * (half * size.x / size.y), up, 0, WorldShaders::SkyRows);
  paintHills(size.x / size.y);
}

void WorldPainter::PaintSky(Vector2 size, bool slowly) {
  if (!slowly) return paintBackdrop(size);
  GLint frame = 0;
  glGetIntegerv(GL_FRAMEBUFFER_BINDING, &frame);
  ++_frame;
  constexpr std::size_t backdrop = ~std::size_t();
  if (_stillThings != backdrop) _stillThings = 0;
  _isUpsideDown = frame == 0;
  if (!useStill(size) || _frame % FramesOfSky == 0) paintBackdrop(size);
  _isUpsideDown = false;
  _stillThings = backdrop;
  _still->CopyTo(GLuint(frame));
}

// --- Before it is seen

void WorldPainter::GetReady(const Camera& camera) {
  begin(camera);
  glDisable(GL_DEPTH_TEST);
}

void WorldPainter::Practise(Vector2 size, bool slowly) {
  static const SurfaceLook looks[] = {{.grain = 1}, {.stripes = 1}, {.stripes = 1, .crossed = true}, {.water = true}};
  constexpr int kinds = int(std::size(looks)), ways = 2 * kinds;
  if (_practised >= (slowly ? 2 * ways : ways)) return;
  if (!_point) {
    auto mesh = Ptr<Mesh>::Make();
    mesh->Vertices = {{}};
    mesh->SubMeshes = {{0, 0, 0}};
    _point = std::make_unique<Model>(mesh);
  }
  const int way = _practised % ways;
  GLint frame = 0;
  glGetIntegerv(GL_FRAMEBUFFER_BINDING, &frame);
  if (_practised++ >= ways) {
    _stillThings = 0;
    useStill(size);
  }
  _point->Parts[0].Sunny = way < kinds ? 3 : 0;
  glEnable(GL_DEPTH_TEST);
  glDepthFunc(GL_LEQUAL);
  glDisable(GL_BLEND);
  paintThings({{_point.get(), 0, &looks[way % kinds], nullptr, {}}}, {});
  glDisable(GL_CULL_FACE);
  if (way == 0) paintSky(Vector3::Forward(), Vector3::Right(), Vector3::Up(), 0, 1);
  glBindFramebuffer(GL_FRAMEBUFFER, GLuint(frame));
}
