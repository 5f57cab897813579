#pragma once

#include <vector>

#include "engine/Tasks.hpp"
#include "engine/ui/Image.hpp"

// Dots that take each other's colours in turn, while the player waits.
class UILoadingCircle : public Component {
 public:
  std::vector<Color> colorList;
  std::vector<Ref<Image>> circles;
  FIELDS(colorList, circles)

  void OnStart() override;

 private:
  void turn();

  std::size_t _first = 0;
  Subscription _turning;
};
