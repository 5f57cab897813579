#pragma once

#include "engine/shows/Tween.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Touches.hpp"
#include "protocol/common/Tournaments.hpp"

// Tells for what a player was given a medal.
class UiTournamentMedalDescription : public Component {
 public:
  Ref<Label> text;
  FIELDS(text)

  // Opens the text beside the medal that was tapped. The next touch closes it.
  void Initialize(const PinewickCommon::TournamentHistory& history, SceneObject& medal);

  void OnFrame() override {
    if (Touches::IsPressed()) SetActive(false);
  }
  void OnDisable() override { _growth.Kill(); }

 private:
  Tween _growth;
};
