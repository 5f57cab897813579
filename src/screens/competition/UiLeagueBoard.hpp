#pragma once

#include "engine/Component.hpp"

// The ranking of the player's league.
class UiLeagueBoard : public Component {
 public:
  void ShowLeagueBoard(bool show) { SetActive(show); }
};
