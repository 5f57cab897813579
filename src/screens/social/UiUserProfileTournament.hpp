#pragma once

#include <vector>

#include "engine/Template.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Sprite.hpp"
#include "protocol/common/Tournaments.hpp"
#include "screens/social/UiUserProfileTotal.hpp"

namespace PinewickCommon {
struct PlayerProfile;
}
class UiProfileTournamentView;
class UiTournamentMedalDescription;
class UiUserProfileMedal;

// A tournament that a player has played: its name, the grade by its icon, and how far he came.
class UiProfileTournamentTextView : public UiProfileTextView {
 public:
  Ref<Image> gradeIcon;
  FIELDS_OF(UiProfileTextView, gradeIcon)

  void Initialize(const PinewickCommon::TournamentHistory& history);
};

// Shows the medals that a player has won in tournaments, and every tournament that he has played.
class UiUserProfileTournament : public Component {
 public:
  Ref<SceneObject> medals;
  Template<UiUserProfileMedal> medalTemplate;
  Ref<UiTournamentMedalDescription> medalDescription;  // explains the medal that was tapped
  Template<UiProfileTournamentView> gradeTemplate;
  Ref<SceneObject> histories;
  Template<UiProfileTournamentTextView> historyTemplate;
  Ref<Label> emptyText;
  std::int32_t reserveIconNum = 20;  // places for medals to come, besides those that fill the last row
  FIELDS(medals, medalTemplate, medalDescription, gradeTemplate, histories, historyTemplate, emptyText, reserveIconNum)

  void Initialize(const PinewickCommon::PlayerProfile& profile);

  void OnDisable() override;

 private:
  void showMedals(const PinewickCommon::PlayerProfile& profile);

  std::vector<Ref<UiProfileTournamentView>> _grades;  // from the lowest grade up
  std::vector<Ref<UiProfileTournamentTextView>> _rows;
  std::vector<Ref<UiUserProfileMedal>> _medals;
};

class UiUserProfileMedal : public Component {
 public:
  Ref<Image> medalIcon;
  Ref<Button> button;
  FIELDS(medalIcon, button)

  PinewickCommon::TournamentHistory History;
};
