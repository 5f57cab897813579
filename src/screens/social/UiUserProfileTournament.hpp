#pragma once

#include "engine/Component.hpp"
#include "engine/ui/Sprite.hpp"
#include "protocol/common/Tournaments.hpp"

// The medals that a player has won in tournaments.
class UiUserProfileTournament : public Component {
 public:
  struct MedalModel {
    Sprite medalIcon;
    PinewickCommon::TournamentHistory history;
  };
};
