#pragma once

#include <array>
#include <cstdint>

#include "engine/Callback.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "screens/competition/TourConditionsView.hpp"
#include "screens/competition/TournamentRanking.hpp"
#include "screens/competition/UiTournamentRuleDetailBoard.hpp"
#include "screens/competition/UiTourviewPopup.hpp"
#include "ui/BuyButton.hpp"
#include "ui/ServerCountdown.hpp"

class TournamentEx;

// The button that leads to a grade of the tournament. The grade opens with a league that the player has reached once.
class UiTournamentEnterButton : public Component {
 public:
  std::uint8_t gradeType = 1;
  Ref<Button> button;
  Ref<Image> gradeIcon;
  Ref<Label> gradeName;
  Ref<Label> rewardText;  // all the gold that there is to win
  Ref<Label> lockText;    // the parameter "0" is the league
  FIELDS(gradeType, button, gradeIcon, gradeName, rewardText, lockText)

  void Initialize(std::uint8_t grade);
  void CheckActive();
  void OnEnable() override { CheckActive(); }
};

// Shows a grade: its price, how it is played, and what can be won. A player who is in already only sees the prizes.
class UiTournamentEnterPopup : public Component {
 public:
  Ref<Label> title;  // the parameter "0" is the grade
  Ref<Image> leagueIcon;
  Ref<Label> entryFee;         // the parameter "0" is the fee; stands on the button
  Ref<Label> entryFeePerGame;  // the parameter "0" is the fee for a match, "1" that for joining
  Ref<TourConditionsView> conditions;
  Ref<Label> holeDescription, prizeTitle;
  Ref<UiTournamentRewardScrollView> rewards;
  Ref<BuyButton> enterButton;
  Ref<Label> cannotEnter;  // stands in place of the button
  Ref<Button> rulesButton, coursesButton, closeButton;
  FIELDS(title, leagueIcon, entryFee, entryFeePerGame, conditions, holeDescription, prizeTitle, rewards, enterButton,
         cannotEnter, rulesButton, coursesButton, closeButton)

  using Chosen = Callback<std::uint8_t>;
  // Shows a grade. Without a callback there is no way in.
  void Initialize(std::uint8_t grade, Chosen buttonCallBack, bool isPreSeason);
  void ShowEnterButton(bool show);
  void OnClickEnterButton();

  void OnWake() override;
  void OnDisable() override;

 private:
  void showFees(std::uint8_t grade);
  std::uint8_t _grade = 0;
  std::int32_t _fee = 0;
  Chosen _chosen;
  Ref<UiTournamentRuleDetailBoard> _rules;
  Ref<UiTourviewPopup> _courses;
};

// Shown to a player who isn't in the running step: the grades to choose from, or when the next season begins.
class UiTournamentEnter : public Component {
 public:
  Ref<Image> tournamentIcon;
  Ref<Label> remainTimeText;
  Ref<Label> selectText, cannotEnterText;
  std::array<Ref<UiTournamentEnterButton>, 4> grades;
  Ref<UiTournamentEnterPopup> uiTournamentEnterPopup;
  FIELDS(tournamentIcon, remainTimeText, selectText, cannotEnterText, grades, uiTournamentEnterPopup)

  static bool CanJoinPreminary(const TournamentEx& state);
  void SelectTab(std::uint8_t grade);
  // Shows what fits the player's tournament as it is now.
  void SetUp();

  void OnWake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void countDown(std::int64_t seconds);
  ServerCountdown _remaining;
};
