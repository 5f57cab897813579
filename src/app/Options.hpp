#pragma once

#include <filesystem>
#include <string>

// What was asked for on the command line.
struct Options {
  // Throws std::invalid_argument for an option that there isn't, and says which there are.
  Options(int count, char** arguments);

  static const char* const Usage;

  bool Robot = false;              // the game plays by itself
  bool Rival = false;              // this program is the rival of another one that has started it; see Rival
  bool Golfers = false;            // this program thinks for the golfers of another one; see GolferProcess
  bool Typed = false;              // the hands do what somebody types
  bool FromStart = false;          // the typed orders begin at the first scene, not at home
  std::string Server;              // address of the gate to real servers
  std::string Link;                // the link with which the game is opened
  std::filesystem::path Pictures;  // a folder for a picture of each new screen and of each shot
  std::string Screen;              // shows only this component or template, as the layout arranges it
  std::filesystem::path Picture;   // where to save a picture of that screen, without opening a window
  int Width = 450;
  int Height = 800;
  int Pace = 0;  // times as fast as life, where nobody looks; 0 lets the game choose
};
