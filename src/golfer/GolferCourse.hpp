#pragma once

#include <filesystem>
#include <string>

#include "engine/Bytes.hpp"
#include "engine/Ref.hpp"
#include "peers/GolferTurn.hpp"

namespace golf {
class Simulator;
}

// The holes of a content folder, without a game around them: for a runtime in which only golfers play.
class GolferCourse {
 public:
  explicit GolferCourse(std::filesystem::path content);

  // The scene of a hole, such as C01H02.
  void Open(const std::string& scene);
  static void Load(const std::string& scene);  // only a scene that is defined

  // Throws Missing for a hole that there isn't.
  GolferStroke Play(const GolferTurn& turn);

 private:
  Bytes read(const std::string& scene) const;

  std::filesystem::path _content;
  std::string _scene;
  int _tee = 0;
  Ref<golf::Simulator> _view;
};
