#pragma once

#include <chrono>
#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "engine/Signal.hpp"

class Renderer;
class Speaker;
class Window;
struct Options;

// The window, what is drawn in it, and the beat of the frames.
class Show {
 public:
  // The show is off-screen where there is no display or nobody looks. Then only pictures are drawn, if any are wanted.
  explicit Show(const Options& options);
  ~Show();

  bool IsOffScreen() const;
  // How many times as fast as life the game runs.
  int Pace() const { return _pace; }
  void SetPace(int pace) { _pace = pace; }
  // Runs one frame, in step with the clock. False when the player has closed the window.
  bool NextFrame();
  // Saves a picture of the next frame, if pictures are wanted. They are numbered.
  void Save(const std::string& name);
  void Turn(int width, int height);
  // While the show is still, frames pass and the game hardly moves: time to look at one moment from several sides.
  void HoldStill(bool isStill) { _isStill = isStill; }
  // What is wrong with the screen, if it is drawn; see ScreenFaults.
  std::vector<std::string> Faults();
  void Film(float interval) { _interval = interval; }  // seconds between two pictures; 0 ends the film
  void SaveTo(const std::filesystem::path& file);

 private:
  void saveNewScreens();
  void film();

  void arrangeOnly(const Options& options);

  int _pace;
  std::unique_ptr<Window> _window;
  std::unique_ptr<Renderer> _renderer;
  std::unique_ptr<Speaker> _speaker;  // only where somebody listens
  Subscription _arranging;            // only where nothing is drawn
  std::filesystem::path _pictures;
  int _saved = 0;
  bool _isStill = false;
  float _interval = 0;
  double _lastOfFilm = 0;
  std::string _lastScreen;
  int _framesOfScreen = 0;
  std::chrono::steady_clock::time_point _last = std::chrono::steady_clock::now();
  std::chrono::nanoseconds _lastFrame;  // since the machine was started
};

// Shows one component or template as the layout arranges it. Every text and picture that it lacks is there by name.
void ShowScreen(const Options& options);
