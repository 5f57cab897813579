/*
 * Checks what happens when the player returns after a while: nothing, a fresh load of the player's
 * data, or a restart, depending on the time away.
 */
#include <gtest/gtest.h>

#include "gameclient/ApplicationRefreshChecker.hpp"
#include "protocol/game/Result.hpp"
#include "support/Lobby.hpp"

TEST(ApplicationRefreshChecker, BringsTheGameUpToDateAfterAPause) {
  Lobby lobby;
  ApplicationRefreshChecker& checker = lobby.stage.Make<ApplicationRefreshChecker>();
  const struct {
    float Away;
    bool LoadsPlayer;
    bool Restarts;
  } cases[] = {{599, false, false}, {601, true, false}, {3601, false, true}};
  for (const auto& one : cases) {
    checker.OnPause(true);
    lobby.stage.Seconds(one.Away);
    checker.OnPause(false);
    lobby.stage.Frames();
    EXPECT_EQ(lobby.IsAsked(), one.LoadsPlayer);
    // Ends the open request so that the next case does not find it still waiting.
    if (lobby.IsAsked()) lobby.Refuse(PinewickGame::Result::SystemBusy);
    EXPECT_EQ(!lobby.host.Calls.empty(), one.Restarts);
  }
}

TEST(ApplicationRefreshChecker, CountsTheTimeInWhichTheMachineSlept) {
  Lobby lobby;
  lobby.stage.Make<ApplicationRefreshChecker>();
  // No pause is announced here, so the checker must notice the gap by itself.
  lobby.stage.runtime.Sleep(TimeSpan::FromSeconds(601));
  lobby.stage.Frames();
  EXPECT_TRUE(lobby.IsAsked());
}
