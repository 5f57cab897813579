#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <utility>

#include "engine/maths/Vector.hpp"
#include "window/Gl.hpp"

struct SDL_Window;
struct SDL_KeyboardEvent;
union SDL_Event;
class InputField;

// What the player looks at and touches. Without a display it is off-screen: everything is drawn all the same, and only
// pictures of it can be seen. There is one at a time.
class Window {
 public:
  // Sizes are in pixels. Throws when there are no graphics at all.
  Window(int width, int height, bool offScreen);
  ~Window();
  Window(const Window&) = delete;

  // Whether this machine has a display.
  static bool HasDisplay();
  // Puts a text where other programs can paste it from. False when the system has no place for it.
  static bool CopyText(const std::string& text);
  bool IsOffScreen() const { return bool(_target); }
  bool IsClosed() const { return _closed; }
  bool IsMinimised() const;
  // Whether the player has turned to something else.
  bool IsPaused() const { return _paused; }

  // Hands over what has happened since the last frame: touches, keys, writing, a new size, a pause.
  void TakeEvents();

  // Gives the window another shape, as if the player had turned the device.
  void Turn(int width, int height);

  // Whether the system has lost what was drawn last. The answer is true once.
  bool IsStale() { return std::exchange(_isStale, false); }

  // A frame is drawn between these two.
  void Begin();
  void Show();
  // Saves the frame as a PNG. Only works before Show.
  void Save(const std::filesystem::path& file) const;

 private:
  void take(const SDL_Event& event);
  void takeWindowEvent(int event);
  void takeWheel(float steps);
  void takeKey(const SDL_KeyboardEvent& event);
  static void paste(InputField& field);
  void pause(bool paused);
  void measure();
  void describeDevice() const;
  Vector2 pointOf(float x, float y) const;

  SDL_Window* _window = nullptr;
  void* _context = nullptr;
  std::unique_ptr<DrawTarget> _target;  // what is drawn into off-screen
  int _width = 0, _height = 0;          // in pixels
  bool _closed = false;
  bool _paused = false;
  bool _isStale = false;
};
