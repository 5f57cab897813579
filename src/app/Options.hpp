#pragma once

#include <filesystem>
#include <string>

// What was asked for on the command line.
struct Options {
  // Throws std::invalid_argument, with how it is meant, for what it doesn't know.
  Options(int count, char** arguments);

  bool Robot = false;              // the game plays by itself
  bool Rival = false;              // for another program that has started this one; see there
  bool Golfers = false;            // the same; see GolferProcess
  bool Typed = false;              // hands do what somebody types
  bool FromStart = false;          // and that from the first scene on
  std::string Server;              // the gate to real servers
  std::string Link;                // with which the game is opened
  std::filesystem::path Pictures;  // a folder for a picture of each new screen and of each shot
  std::string Screen;              // only this component or template, as it is arranged
  std::filesystem::path Picture;   // where to save it, without opening a window
  int Width = 450;
  int Height = 800;
  int Pace = 0;  // times as fast as life, where nobody looks; 0 for as it fits
};
