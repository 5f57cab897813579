#pragma once

#include <string>

#include "engine/shows/Tween.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/common/Tournaments.hpp"

// Tells for what a player was given a medal.
class UiTournamentMedalDescription : public Component {
 public:
  Ref<Label> text;
  FIELDS(text)

  void Initialize(const PinewickCommon::TournamentHistory& history);
  // The season, and how far he came.
  static std::string TextOf(const PinewickCommon::TournamentHistory& history);

  void OnDisable() override { _growth.Kill(); }

 private:
  Tween _growth;
};
