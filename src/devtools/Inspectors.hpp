#pragma once

#include "engine/Template.hpp"
#include "engine/ui/Dropdown.hpp"
#include "engine/ui/Label.hpp"
#include "match/Player.hpp"

// Shows during a match what the clubs in the player's bag can do. The one in hand comes first.
class ClubTester : public Component {
 public:
  Ref<SceneObject> clubs;  // gets the lines
  Template<Label> line;
  FIELDS(clubs, line)

  void OnStart() override;

 private:
  void show();

  Ptr<Player> _player;
  Player::CLUB_TYPE _clubType{};
};

// Shows the constants that shots are computed with.
class TableDataTester : public Component {
 public:
  Ref<Dropdown> table;
  Ref<SceneObject> values;  // gets the lines
  Template<Label> line;
  FIELDS(table, values, line)

  void OnWake() override;

 private:
  void show(int option);
};
