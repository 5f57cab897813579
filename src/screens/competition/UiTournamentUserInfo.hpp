#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/common/Tournaments.hpp"

class UiClanIconView;
class UiGolfUserProfile;
class UiTournamentGrid;

// Shows what a player has scored in a tournament, step by step.
class UiTournamentUserInfo : public Component {
 public:
  using Results = Maybe<std::vector<Maybe<PinewickCommon::TournamentRoundResult>>>;

  Ref<UiGolfUserProfile> uiGolfUserProfile;
  Ref<Label> nameText;
  Ref<UiClanIconView> uiClanIconView;
  std::array<Ref<Button>, 4> tabs;  // the pre-season, then the three steps
  Ref<UiTournamentGrid> grid;
  Ref<Button> closeButton;
  FIELDS(uiGolfUserProfile, nameText, uiClanIconView, tabs, grid, closeButton)

  // Opens the scores at a step; later ones can't be chosen.
  void Initialize(const Results& results, const PinewickCommon::UserSocialDetail& player, std::uint8_t step,
                  bool isPreSeason);
  void OnClickButton(std::size_t step);

  // The scores of each tab. Of the preliminary only the player's last round counts, wherever it stands in the results.
  using Scores = std::array<std::vector<std::int32_t>, 4>;
  static Scores ScoresOf(const Results& results);

  void OnWake() override;

 private:
  Scores _scores;
  std::size_t _last = 0;
};
