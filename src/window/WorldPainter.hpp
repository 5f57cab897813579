#pragma once

#include <chrono>
#include <functional>
#include <future>
#include <map>
#include <memory>
#include <vector>

#include "engine/physics/MeshRenderer.hpp"
#include "engine/ui/Camera.hpp"
#include "window/FarGround.hpp"
#include "window/Gl.hpp"
#include "window/Looks.hpp"
#include "window/Matrix.hpp"
#include "window/ShadedCells.hpp"
#include "window/Spray.hpp"
#include "window/WorldShaders.hpp"

// The look of a surface; content/resources/Look/surfaces.txt tells what the members mean.
struct SurfaceLook {
  ::Color color{0.8f, 0.8f, 0.8f, 1};
  ::Color second{0, 0, 0, 0};
  float stripes = 0;
  bool crossed = false;
  float grain = 0;
  bool water = false;
  bool sways = false;
  bool flutters = false;
  float sheer = 0;
  float growsFrom = 0;
  bool opens = false;
  bool casts = false;
  bool IsGround() const { return grain > 0 && !casts && !water && growsFrom <= 0; }
  FIELDS(color, second, stripes, crossed, grain, water, sways, flutters, sheer, growsFrom, opens, casts)
};

// Draws what a camera sees: the sky, meshes under one sun, trails and particles.
class WorldPainter {
 public:
  WorldPainter();
  ~WorldPainter();

  // The camera that draws the screen, if there is a world to be seen.
  static Ref<Camera> Eye();

  // Into what is drawn into now, which is that large.
  void Paint(const Camera& camera, Vector2 size);
  // Only what stands right before the camera, on nothing.
  void PaintAlone(const Camera& camera, Vector2 size);
  // The same without a graphics chip: what stands still isn't painted again for every frame. `hide` keeps the rest from
  // being drawn where nobody will see it.
  void PaintSlowly(const Camera& camera, Vector2 size, const std::function<void()>& hide);
  // How far away it is what the camera sees, in sixty-fourths of a metre: red counts 256 of them, green one.
  void PaintDepths(const Camera& camera, Vector2 size);
  // Such a picture of the ground below the water, for a screen of this size. Without one nobody sees through it.
  void LookIntoWater(GLuint depths, Vector2 size) { _bed = depths, _bedSize = size; }
  // Sky and hills, for screens that stand before nothing. `slowly` as above.
  void PaintSky(Vector2 size, bool slowly);
  // Gets everything ready for a camera whose picture is hidden as yet.
  void GetReady(const Camera& camera);
  // Paints something for the first time, in each call something else, until nothing is left.
  void Practise(Vector2 size, bool slowly);

 private:
  struct Model;
  struct Thing;
  struct View {
    Vector3 Eye;
    Matrix ToClip;
    float Pixels;  // of one metre at the distance 1
    unsigned Mask = ~0U;
    bool UsesAllLights = false;
    float BedScale = 1;  // how many of its points lie in a pixel
  };
  // How something is painted where no shadow falls, and where one may. Built when there is something of it.
  struct Surface {
    const char* Source;
    const char* More = "";
    mutable std::unique_ptr<Shader> InSun, InShade;
    const Shader& In(bool shade) const;
  };

  Model* modelOf(const Ptr<const Mesh>& mesh);
  bool canUpload() const;
  void forgetUnused();
  std::vector<Thing> collect(const Camera& camera);
  const Surface& surfaceOf(const SurfaceLook& look) const;
  std::vector<Thing> begin(const Camera& camera);
  void finish(const std::vector<Thing>& things, const Camera& camera, Vector2 size);
  void paintLines(const std::vector<Thing>& things, const Camera& camera, Vector2 size);
  void paintAlone(const Camera& camera, Vector2 size);
  void paintStill(const std::vector<Thing>& things, const Camera& camera, Vector2 size);
  View viewOf(const Camera& camera, Vector2 size) const;
  void paintThings(const std::vector<Thing>& things, const View& view);
  void paint(const std::vector<Thing>& things, const Surface& surface, bool inShade, const View& view) const;
  bool useStill(Vector2 size);
  void paintShades(const std::vector<Thing>& things, const Matrix& toClip);
  void paintTrails(const Camera& camera, const Matrix& toClip);
  void paintParticles(const Camera& camera, const Matrix& toClip, float pixels);
  void paintSky(const std::vector<Thing>& things, const Camera& camera, Vector2 size) const;
  void paintSky(Vector3 forward, Vector3 right, Vector3 up, int firstRow, int endRow) const;
  void paintHills(float halfWidth) const;
  void paintBackdrop(Vector2 size);
  void castShadows(const std::vector<Thing>& things);
  bool thinGround(const std::vector<Thing>& things);
  void layGround(const std::vector<Thing>& things, const Camera& camera);

  Looks<SurfaceLook> _looks{"Look/surfaces"};
  Sprays _sprays;
  Surface _ground{WorldShaders::PlainSurface}, _lawn{WorldShaders::MownSurface},
      _crossedLawn{WorldShaders::CrossedSurface}, _water{WorldShaders::WaterSurface, WorldShaders::DeepWater},
      _clearWater{WorldShaders::WaterSurface, WorldShaders::ClearWater};
  Shader _sky, _plain, _points;
  std::unique_ptr<Shader> _depths;
  GLuint _bed = 0;
  Vector2 _bedSize;
  std::map<const Mesh*, std::unique_ptr<Model>> _models;
  GLuint _noise = 0, _clouds = 0, _strip = 0, _stripLayout = 0;
  // What stands still casts its shadow once, into a picture as the sun sees it.
  GLuint _shadow = 0, _shadowFrame = 0;
  Matrix _toShadow;
  std::size_t _shadowOf = 0;
  ShadedCells _shaded;
  // The ground as it is drawn for an eye that is about there.
  FarGround _farGround;
  std::future<FarGround> _thinning;
  Vector3 _groundFrom;
  float _groundPixels = 1000;  // of one metre at the distance 1
  // The ground and the sky as a camera sees them that stands still.
  std::unique_ptr<DrawTarget> _still;
  bool _isUpsideDown = false;  // while they are painted for a window; see DrawTarget
  Matrix _stillFrom;
  std::size_t _stillThings = 0;   // how many are painted, and 1; 0 for an old picture
  std::unique_ptr<Model> _point;  // for practice
  int _practised = 0;
  int _frame = 0;
  std::size_t _uploaded = 0;                         // bytes of meshes in this frame
  std::chrono::steady_clock::duration _uploading{};  // and how long that took
};
