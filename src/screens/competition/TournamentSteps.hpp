#pragma once

#include <cstdint>

#include "engine/Callback.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"

// How the steps of a tournament are called.
namespace TournamentSteps {
const char* TermOf(std::uint8_t step, bool isPreSeason);  // empty for no step
const char* IconOf(std::uint8_t step);
// Both at once; the title takes the colours of the step.
void ShowTitle(std::uint8_t step, bool isPreSeason, Image& icon, Label& title);

// Joins a grade. For a new pre-season a player with a regular grade is joined by itself.
void Join(std::uint8_t grade);
void CheckPreSeasonAutoEnter();
}  // namespace TournamentSteps

// Celebrates that the player is in: in a tournament, in the next step, or not.
class UiTournamentEnterDirection : public Component {
 public:
  ENUM_MEMBER(DirectionType, std::int32_t, TournamentEnter, TournamentStepAdvanced, TournamentStepAdvanceFailed)

  Ref<Image> tournamentIcon, gradeIcon;
  Ref<Label> gradeText;
  Ref<Label> ribbonText;  // the step
  Ref<Label> descriptionText;
  Ref<Label> cutLineText, myRankText;  // "0"
  Ref<Button> okButton;
  FIELDS(tournamentIcon, gradeIcon, gradeText, ribbonText, descriptionText, cutLineText, myRankText, okButton)

  // Without a grade it is the one that the player has.
  void Initialize(Callback<> onButtonClickCallBack, DirectionType type, std::uint8_t grade = 0);

  // Tells once how the last step has ended for the player, and goes on. False when there is nothing new to tell.
  static bool ShowStepResult(SceneObject& parent, Callback<> then = {});
  static void Show(SceneObject& parent, DirectionType type, std::uint8_t grade, Callback<> then);

  void OnWake() override;

 private:
  void showStep(bool hasAdvanced);
  Callback<> _then;
};
