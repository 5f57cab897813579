/*
 * Counts the locked profile picture slots before and after the league grade rises from 1 to 2.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "gameclient/LeagueModel.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "screens/social/UiProfileImageChangeBoard.hpp"
#include "support/Lobby.hpp"

// The board stays in the lobby, where a season can end meanwhile.
TEST(ProfilePictures, OfANewLeagueCanBeChosenTheNextTimeTheyAreShown) {
  Lobby lobby;
  std::int32_t& league = TheUser().leagueModel.LGrade.MaxGrade;
  league = 1;
  UiProfileImageChangeBoard& board = lobby.stage.Make<UiProfileImageChangeBoard>();
  const auto locked = [&] {
    return std::ranges::count_if(board.Object().All<UiProfileSlot>(), [](const auto& slot) {
      return slot->lockIcon->IsActive() && !slot->button->IsInteractable();
    });
  };
  const auto before = locked();
  league = 2;
  // The board is hidden and shown again before the second count, because the locks only have to be
  // right at the next showing.
  board.SetActive(false);
  board.SetActive(true);
  EXPECT_LT(locked(), before);
}
