#pragma once

#include <cstdint>

#include "engine/Callback.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"

// Names, icons and colours for the steps of a tournament.
namespace TournamentSteps {
const char* TermOf(std::uint8_t step, bool isPreSeason);  // empty when there is no such step
const char* IconOf(std::uint8_t step);
// Shows icon and title of a step; the title takes the step's colours.
void ShowTitle(std::uint8_t step, bool isPreSeason, Image& icon, Label& title);

// Joins a grade. In a new pre-season a player with a regular grade is joined without being asked.
void Join(std::uint8_t grade);
void CheckPreSeasonAutoEnter();
}  // namespace TournamentSteps

// Shows where the player stands now: he has joined a tournament, has reached the next step, or hasn't.
class UiTournamentEnterDirection : public Component {
 public:
  ENUM_MEMBER(DirectionType, std::int32_t, TournamentEnter, TournamentStepAdvanced, TournamentStepAdvanceFailed)

  Ref<Image> tournamentIcon, gradeIcon;
  Ref<Label> gradeText;
  Ref<Label> ribbonText;  // name of the step
  Ref<Label> descriptionText;
  Ref<Label> cutLineText, myRankText;  // the parameter "0" is the last rank that advances, and the player's own
  Ref<Button> okButton;
  FIELDS(tournamentIcon, gradeIcon, gradeText, ribbonText, descriptionText, cutLineText, myRankText, okButton)

  // Opens the show. Without a grade it takes that of the player.
  void Initialize(Callback<> onButtonClickCallBack, DirectionType type, std::uint8_t grade = 0);

  // Tells once how the last step has ended for the player.
  static void ShowStepResult(SceneObject& parent);
  static void Show(SceneObject& parent, DirectionType type, std::uint8_t grade, Callback<> then);

  void OnWake() override;

 private:
  void showStep(bool hasAdvanced);
  Callback<> _then;
  bool _isBeforePreSeason = false;  // the player enters the pre-season with his 'OK'
};
