#pragma once

#include <chrono>
#include <functional>
#include <future>
#include <map>
#include <memory>
#include <vector>

#include "engine/physics/MeshCollider.hpp"
#include "engine/physics/MeshRenderer.hpp"
#include "engine/ui/Camera.hpp"
#include "window/FarGround.hpp"
#include "window/Gl.hpp"
#include "window/Looks.hpp"
#include "window/PlainPainter.hpp"
#include "window/SkyPainter.hpp"
#include "window/Spray.hpp"
#include "window/SunShadows.hpp"
#include "window/WorldModel.hpp"
#include "window/WorldShaders.hpp"
#include "window/WorldView.hpp"

class Noise;

// Draws what a camera sees: the sky, meshes under one sun, trails and particles.
class WorldPainter {
 public:
  WorldPainter();
  ~WorldPainter();

  // The camera that draws the screen, if there is a world to be seen.
  static Ref<Camera> Eye();

  // Paints the world into the target that is in use, which has this size.
  void Paint(const Camera& camera, Vector2 size);
  // Paints only the things right before the camera, on nothing.
  void PaintAlone(const Camera& camera, Vector2 size);
  // Whether this camera has stood still for a while. Must be asked once in every frame.
  bool IsAtRest(const Camera& camera, Vector2 screen);
  // Paints the world without a graphics chip: things that stand still aren't painted again for every frame. `hide`
  // keeps the others from being drawn where nobody will see them.
  void PaintSlowly(const Camera& camera, Vector2 size, const std::function<void()>& hide);
  bool AreTreesCalm = false;  // trees stand still with the camera, when painting them takes too long
  // Lets the bed shine through where the water is shallow, from now on. The camera sees only the bed. Its distance goes
  // into the picture in sixty-fourths of a metre: red counts 256 of them, green one. Unless the picture is new, it is
  // only drawn when there is something else to see.
  void LookIntoWater(const Camera& camera, const DrawTarget& depths, bool isNew);
  void LookOnWater() { _bed = 0; }
  // Paints sky and hills, for screens that stand before no world. `slowly` is for drawing without a graphics chip.
  void PaintSky(Vector2 size, bool slowly);
  // Gets everything ready for a camera whose picture is still hidden.
  void GetReady(const Camera& camera, Vector2 size);
  // Paints something for the first time, another thing in each call. False when nothing is left.
  bool Practise();

 private:
  using Things = std::vector<WorldThing>;
  // The shaders for a kind of surface: for where no shadow falls, and for where one may. Each is built when needed.
  struct Surface {
    const char* Source;
    const char* More = "";
    bool HasManyCorners = false;
    mutable std::unique_ptr<Shader> InSun, InShade;
    const Shader& In(bool shade) const;
  };
  struct Lamp {
    Vector3 Light, Way;  // its colour, and the way to the lamp
  };
  // The triangles of a surface, worked out on another thread.
  struct Laid {
    Ptr<const Mesh> Of;
    std::size_t SortedFor;
    WorldModel::Order Order;
  };

  explicit WorldPainter(const Noise& noise);
  WorldModel* modelOf(const Ptr<const Mesh>& mesh);
  bool canUpload() const;
  void forgetUnused();
  Things collect(const Camera& camera);
  const Surface& surfaceOf(const SurfaceLook& look) const;
  Things begin(const Camera& camera, Vector2 size);
  void finish(const Things& things, const Camera& camera, Vector2 size);
  void paintLines(const Things& things, const Camera& camera, Vector2 size);
  void paintAlone(const Camera& camera, Vector2 size);
  void paintStill(const Things& things, const WorldView& view, Vector2 size);
  void paintThings(const Things& things, const WorldView& view);
  void paintThrough(const Things& things, const WorldView& view, const Lamp& lamp) const;
  void paint(const Things& things, const Surface& surface, bool inShade, const WorldView& view, const Lamp& lamp) const;
  void paintSky(const Things& things, const WorldView& view) const;
  bool useStill(Vector2 size);
  void paintShades(const Things& things, const WorldView& view);
  void paintTrails(const Camera& camera, const Matrix& toClip);
  void paintParticles(const Camera& camera, const Matrix& toClip);
  bool thinGround(const Things& things);
  void layGround(const Things& things, const Camera& camera);
  void takeLaid();

  Looks<SurfaceLook> _looks{"Look/surfaces"};
  Sprays _sprays;
  Surface _ground{WorldShaders::PlainSurface}, _tree{WorldShaders::PlainSurface, "", true},
      _lawn{WorldShaders::MownSurface}, _crossedLawn{WorldShaders::CrossedSurface},
      _water{WorldShaders::WaterSurface, WorldShaders::DeepWater},
      _clearWater{WorldShaders::WaterSurface, WorldShaders::ClearWater};
  std::unique_ptr<Shader> _depths;
  GLuint _bed = 0;
  float _bedHeight = 0;
  Matrix _bedFrom;
  std::size_t _bedThings = 0;
  PlainPainter _plain;
  SkyPainter _sky;
  SunShadows _shadows{_plain};
  std::map<const Mesh*, std::unique_ptr<WorldModel>> _models;
  GLuint _waves, _grass;
  // The ground as it is drawn for an eye near this place.
  Ptr<const FarGround> _farGround = Ptr<const FarGround>::Make();
  std::future<Ptr<const FarGround>> _thinning;
  std::future<std::vector<Laid>> _laying;
  Vector3 _groundFrom;
  float _groundPixels = 1000;  // pixels of one metre at the distance 1, when the ground was chosen
  float _pixels = 1000;        // the same for the picture that is being painted
  // A kept picture of the ground and the sky, for a camera that stands still.
  std::unique_ptr<DrawTarget> _still;
  Matrix _stillFrom;
  int _framesAtRest = 0;
  std::size_t _stillThings = 0;  // one more than the number of things that are painted in it; 0 for an old picture
  float _stillHaze = 1;          // metres to where the haze hides nearly everything in it
  std::unique_ptr<WorldModel> _point;  // only there to be drawn for the first time; see Practise
  int _practised = 0;
  int _frame = 0;
  std::size_t _uploaded = 0;                         // bytes of meshes that went to the chip in this frame
  std::chrono::steady_clock::duration _uploading{};  // how long that took
};
