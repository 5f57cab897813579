/*
 * Translates the fields of a sign-in answer into a pair of codes, one for the request and one for
 * the player, without keeping any state. Each public reader first handles the results peculiar to
 * its kind of identity and leaves the rest to a common one, which looks further into the
 * withdrawal state or the type of block. A refusal that the server explains usually still counts
 * as a successful request.
 */
#include "web/SignIn.hpp"

#include "protocol/norvik/SignIn.hpp"

using NorvikGame::WithdrawState;

namespace Norvik {
namespace {

// Even a result of OK can end as a failure here, when the account is being withdrawn or is gone.
// HasAccount is true in each case, but a remaining time is given only while the withdrawal runs.
SignInOutcome signedIn(const SignInAnswer& answer) {
  switch (answer.WithdrawState) {
    case WithdrawState::Withdrawing:
      return {WebErrorCode::SUCCESS, SignInCode::FAILED_Withdrawing, true, answer.WithdrawRemainTime};
    case WithdrawState::Withdrawn:
      return {WebErrorCode::SUCCESS, SignInCode::FAILED_NotExistWithdrawn, true};
    default:
      return {WebErrorCode::SUCCESS, SignInCode::SUCCESS, true};
  }
}

SignInCode reasonOf(BlockType type) {
  switch (type) {
    case BlockType::UnauthorizedProgram:
      return SignInCode::FAILED_Blocked_UnauthorizedPrograms;
    case BlockType::MisusingBug:
      return SignInCode::FAILED_Blocked_MisusingSystemErrorsAndBugs;
    case BlockType::Abusing:
      return SignInCode::FAILED_Blocked_Abusing;
    case BlockType::InvalidPurchase:
      return SignInCode::FAILED_Blocked_InvalidPurchase;
    case BlockType::BadManner:
      return SignInCode::FAILED_Blocked_InappropriateBehavior;
    case BlockType::InvalidPurchaseUnderMinor:
      return SignInCode::FAILED_Blocked_InvalidPurchaseUnderMinor;
    default:
      return SignInCode::FAILED_Blocked;
  }
}

// Reads the results that mean the same for every kind of identity.
SignInOutcome readCommon(const SignInAnswer& answer) {
  switch (answer.Result) {
    case Result::OK:
      return signedIn(answer);
    case Result::UserBlocked:
      // RemainTime is that of the block here, not of a withdrawal, and BlockedSuid tells the
      // account although HasAccount is false.
      return {WebErrorCode::SUCCESS, reasonOf(answer.BlockType), false, answer.BlockRemainTime, answer.BlockedSuid};
    case Result::AuthenticationExpired:
      return {WebErrorCode::OTHER_DEVICE_LOGIN_ERROR, SignInCode::FAILED_AuthExpired};
    case Result::UserNotExist:
      return {WebErrorCode::SUCCESS, SignInCode::FAILED_NotExist};
    // Results without a case count as a network error, such as AuthenticationNeedToLink in a
    // guest's answer.
    default:
      return {WebErrorCode::NETWORK_ERROR, SignInCode::FAILED};
  }
}

}  // namespace

SignInOutcome ReadGuestSignIn(const SignInAnswer& answer) {
  if (answer.Result == Result::UserCreationFailed) return {WebErrorCode::SUCCESS, SignInCode::FAILED_CreationFailed};
  return readCommon(answer);
}

// The four results handled here ask the player for a decision. They return before the withdrawal
// state is looked at.
SignInOutcome ReadPlatformSignIn(const SignInAnswer& answer) {
  switch (answer.Result) {
    case Result::AuthenticationNeedToLink:
      return {WebErrorCode::SUCCESS, SignInCode::NEED_TO_LINK, true};
    case Result::AuthenticationNeedToSelect:
      return {WebErrorCode::SUCCESS, SignInCode::NEED_TO_SELECT, true};
    case Result::AuthenticationNeedToLogout:
      return {WebErrorCode::SUCCESS, SignInCode::NEED_TO_LOGOUT, true};
    case Result::AuthenticationNeedToLogoutAndClear:
      return {WebErrorCode::SUCCESS, SignInCode::NEED_TO_LOGOUT_CLEAR, true};
    default:
      return readCommon(answer);
  }
}

}  // namespace Norvik
