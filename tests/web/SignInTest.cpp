/*
 * Runs one table of server answers through both sign-in readers, the one for guests and the one
 * for platforms. Each outcome is flattened into a short string, so a single row shows the code,
 * the kind of error, the account mark and the remaining hours for both readers.
 */
#include <gtest/gtest.h>

#include "protocol/norvik/SignIn.hpp"
#include "web/SignIn.hpp"

using namespace Norvik;
using NorvikGame::WithdrawState;

TEST(SignIn, IsReadForGuestsAndPlatforms) {
  const TimeSpan day{TimeSpan::TicksPerDay}, hour{TimeSpan::TicksPerHour};
  struct {
    Result Given;
    WithdrawState Withdraw;
    BlockType Block;
    // What each of the two sign-ins reports: its code, then "+" when the answer names an account, then the hours that
    // remain.
    const char *Guest, *Platform;
  } const cases[] = {
      {Result::OK, {}, {}, "SUCCESS+", "SUCCESS+"},
      {Result::OK, WithdrawState::Withdrawing, {}, "FAILED_Withdrawing+24", "FAILED_Withdrawing+24"},
      {Result::OK, WithdrawState::Withdrawn, {}, "FAILED_NotExistWithdrawn+", "FAILED_NotExistWithdrawn+"},
      {Result::AuthenticationNeedToLink, {}, {}, "!FAILED", "NEED_TO_LINK+"},
      {Result::AuthenticationNeedToSelect, {}, {}, "!FAILED", "NEED_TO_SELECT+"},
      {Result::AuthenticationNeedToLogout, {}, {}, "!FAILED", "NEED_TO_LOGOUT+"},
      {Result::AuthenticationNeedToLogoutAndClear, {}, {}, "!FAILED", "NEED_TO_LOGOUT_CLEAR+"},
      {Result::UserCreationFailed, {}, {}, "FAILED_CreationFailed", "!FAILED"},
      {Result::UserNotExist, {}, {}, "FAILED_NotExist", "FAILED_NotExist"},
      {Result::AuthenticationExpired, {}, {}, "?FAILED_AuthExpired", "?FAILED_AuthExpired"},
      {Result::UserBlocked, {}, BlockType::Abusing, "FAILED_Blocked_Abusing1", "FAILED_Blocked_Abusing1"},
      {Result::UserBlocked, {}, BlockType::None, "FAILED_Blocked1", "FAILED_Blocked1"},
      {Result::SystemBusy, {}, {}, "!FAILED", "!FAILED"},
  };
  // The value of Error picks the mark by its position: 0 gives nothing, 1 gives "?" and 2 gives
  // "!". A new kind of error needs an entry here, or the index runs past the array. A remaining
  // time of zero adds no digits.
  const auto text = [](const SignInOutcome& outcome) {
    const char* const errors[] = {"", "?", "!"};
    return errors[int(outcome.Error)] + EnumName(outcome.Code) + (outcome.HasAccount ? "+" : "") +
           (outcome.RemainTime.Ticks != 0 ? std::to_string(int(outcome.RemainTime.TotalHours())) : "");
  };
  for (const auto& one : cases) {
    // The two times differ so that a row tells which one was taken: a withdrawal ends in 24, a
    // block in 1.
    const SignInAnswer answer{one.Given, one.Withdraw, day, one.Block, hour, 5};
    EXPECT_EQ(text(ReadGuestSignIn(answer)), one.Guest);
    EXPECT_EQ(text(ReadPlatformSignIn(answer)), one.Platform);
    EXPECT_EQ(ReadGuestSignIn(answer).BlockedSuid, one.Given == Result::UserBlocked ? 5 : 0);
  }
}
