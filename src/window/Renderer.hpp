#pragma once

#include <chrono>
#include <filesystem>
#include <map>
#include <memory>

#include "engine/Signal.hpp"
#include "engine/host/Host.hpp"
#include "engine/shows/Breeze.hpp"
#include "window/Bloom.hpp"
#include "window/Fineness.hpp"
#include "window/KeptScreen.hpp"
#include "window/Photos.hpp"
#include "window/QuadBatch.hpp"
#include "window/ScreenFaults.hpp"
#include "window/ScreenPainter.hpp"
#include "window/Window.hpp"
#include "window/WorldPainter.hpp"

// Draws every frame of the running game: arranges the screens, paints the world and the screens on it, and shows them.
class Renderer {
 public:
  explicit Renderer(Window& window);

  bool DrawsOnlyPictures = false;  // set where nobody looks: only frames that are saved are drawn
  bool IsInHurry = false;          // set when the game needs the time: some frames aren't drawn
  bool MayRest = false;            // set when the world is only there to look nice, and may stand still

  // Saves a picture of the next frame that is drawn.
  void SaveNext(std::filesystem::path file) { _saveAs = std::move(file); }

  // The screens as they were drawn last.
  const Marks& Shown() const { return _shown; }
  // What is wrong with the screens now; see FaultsOf.
  std::vector<std::string> Faults(bool isMatch) { return FaultsOf(_screens.Paint(), isMatch); }
  // The names of the screens that are shown.
  static std::string Screen();

 private:
  void draw();
  void forgetViews();                       // whose textures nobody holds any more
  void paintViews(bool onlyAsked = false);  // otherwise also those that are filmed all the time
  int samples() const;
  bool canWait(const Marks& marks) const;
  void practise();
  // Begins to draw into the window, or into a still picture if there is one.
  void begin(const DrawTarget* still);
  const DrawTarget& inBetween(Vector2 size);
  GLuint takeStill(Vector2 screen);
  // The same without a graphics chip.
  void paintSlowly(const Marks& marks, Vector2 screen);
  Marks::const_iterator changingVeil(const Marks& marks, Vector2 screen);
  void paintWorldSlowly(const Ref<Camera>& eye, Vector2 screen);
  void takeGlow(const DrawTarget& world);
  // Draws the screens, and the world before which they stand.
  void paintAll(const Marks& marks, Vector2 screen, const DrawTarget* still);
  // Makes the pictures ready that the marks show.
  void takePhotos(const Marks& marks, Vector2 screen);
  void paintWorld(const Camera& eye, Vector2 screen, const DrawTarget* still);
  bool isLive();
  bool isAsBefore(const Marks& marks);

  Window& _window;
  Fonts _fonts;
  Breeze _breeze;
  UseHost<Breeze> _blowing{_breeze};
  ScreenPainter _screens{_fonts};
  UseHost<TextMetrics> _metrics{_screens};
  UseHost<PictureShapes> _shapes{_screens};
  QuadBatch _quads{_fonts};
  KeptScreen _kept{_quads};
  Paster _paster;
  std::unique_ptr<DrawTarget> _frame;  // the last frame, kept when there is no graphics chip
  Fineness _fineness;
  bool _isEyeMoving = false;
  Matrix _shownFrom;
  float _veil = 0;  // how strong the mark over the last frame was
  WorldPainter _world;
  std::unique_ptr<Bloom> _bloom;                     // made when something shines for the first time
  std::vector<std::unique_ptr<DrawTarget>> _worlds;  // the picture that was used last comes first
  struct View {
    std::weak_ptr<const Texture> Shown;
    std::unique_ptr<DrawTarget> Target;
  };
  std::map<const Texture*, View> _targets;  // what cameras have drawn
  std::map<const Texture*, GLuint> _views;
  std::map<int, int> _renders;  // how often each camera was asked for a picture, by its object
  Photos _photos;
  // The world, when it is painted with more or fewer pixels than the screen has.
  const Ptr<Texture> _inBetween = Ptr<Texture>::Make();
  bool _hasDrawn = false, _hasPractised = false;
  Marks _shown;
  std::chrono::steady_clock::time_point _drawn;
  Vector2 _shownSize;
  std::filesystem::path _saveAs;
  Subscription _drawing;
};
