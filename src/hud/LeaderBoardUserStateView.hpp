#pragma once

#include <cstdint>
#include <vector>

#include "engine/ui/Image.hpp"

class Player;

// How far a player is with the shot, on four lamps: aims, swings, the ball flies, waits.
class LeaderBoardUserStateView : public Component {
 public:
  std::vector<Ref<Image>> imageList{4};
  FIELDS(imageList)

  void Follow(const Player& player);
  void UpdateState(std::int32_t state);  // of the player's camera

 private:
  Ref<Image> _lastChangedImage;
};
