#pragma once

#include <cstdint>

#include "engine/Maybe.hpp"
#include "engine/ui/Label.hpp"

class Player;

// How far a player's ball is from the cup, while it moves. The player's own distance shows once the ball has moved from
// where it lay behind the tee.
class LeaderBoardUserDistanceView : public Component {
 public:
  Ref<Label> distanceText;
  FIELDS(distanceText)

  // Nothing where the nearest to the pin wins: there the row itself shows it.
  virtual void Initialize(const Ptr<Player>& player, bool isMine);
  void Stop();

 protected:
  void follow(const Ptr<Player>& player, bool isMine);

 private:
  Maybe<Vector3> ball() const;
  void update();

  Ptr<Player> _player;
  bool _isMine = false;
  float _shown = 0;  // the distance, squared; 0 for none yet
  Subscription _update;
};

// In practice the distance shows in every mode, near the pin too.
class PracticeUserDistanceView : public LeaderBoardUserDistanceView {
 public:
  void Initialize(const Ptr<Player>& player, bool isMine) override { follow(player, isMine); }
};
