#pragma once

#include <cstdint>

#include "engine/DateTime.hpp"
#include "engine/Enum.hpp"
#include "protocol/norvik/Enums.hpp"

namespace NorvikGame {
enum class WithdrawState : std::int32_t;
}

namespace Norvik {

// What a request to the common server came to.
ENUM(WebErrorCode, std::int32_t, SUCCESS, OTHER_DEVICE_LOGIN_ERROR, NETWORK_ERROR, RECEIPT_VERIFICATION_FAILED,
     RECEIPT_NEED_TO_REFRESH, RECEIPT_UNKNOWN_IN_APP_PRODUCT_ID, NO_NEW_PROCESSED_TRANSACTIONS, TRANSFER_CODE_EXPIRED,
     TRANSFER_CODE_INVALID, TRANSFER_CODE_UNKNOWN_ERROR, TRANSFER_CODE_AUTH_FAILED, TRANSFER_CODE_USER_NOT_EXIST,
     TRANSFER_CODE_SUID_NOT_MATCHED, TRANSFER_CODE_NOT_IN_SERVICE, TRANSFER_CODE_CANCEL,
     TRANSFER_CODE_ALREADY_TRANSFERED, TRANSFER_CDDE_NOT_AVAILABLE_ACCOUNT_CREATED_AFTER_OPEN,
     TRANSFER_CODE_NOT_AVAILABLE_WHEN_CREATE_ACCOUNT, UNKNOWN_ERROR)

// What a sign-in came to, and what the player has to decide.
ENUM(SignInCode, std::int32_t, SUCCESS, NEED_TO_LINK, NEED_TO_SELECT, NEED_TO_LOGOUT, NEED_TO_LOGOUT_CLEAR, FAILED,
     FAILED_AuthExpired, FAILED_CreationFailed, FAILED_NotExist, FAILED_Blocked, FAILED_Blocked_UnauthorizedPrograms,
     FAILED_Blocked_MisusingSystemErrorsAndBugs, FAILED_Blocked_Abusing, FAILED_Blocked_InvalidPurchase,
     FAILED_Blocked_InappropriateBehavior, FAILED_Blocked_InvalidPurchaseUnderMinor, FAILED_Blocked_RefundAbusing,
     FAILED_Withdrawing = 19, FAILED_NotExistWithdrawn, Cancel, FAILED_TooManyAccountCreated = 23,
     FAILED_TRANSFER_CODE_EXPIRED, FAILED_TRANSFER_CODE_INVALID, FAILED_TRANSFER_CODE_UNKNOWN_ERROR,
     FAILED_TRANSFER_CODE_AUTH_FAILED, FAILED_TRANSFER_CODE_NOT_EXIST, FAILED_TRANSFER_CODE_SUID_NOT_MATCHED,
     FAILED_TRANSFER_CODE_NOT_IN_SERVICE, FAILED_TRANSFER_CODE_CANCEL, FAILED_TRANSFER_CODE_ALREADY_TRANSFERED,
     FAILED_TRANSFER_USER_NOT_EXIST, FAILED_TRANSFER_CODE_ORIGIN_ACCOUNT_ALREADY_EXIST, FAILED_UNKNOWN_LOGIN_METHOD)

// The fields that all sign-in answers share; they decide about the outcome.
struct SignInAnswer {
  ::Norvik::Result Result{};
  NorvikGame::WithdrawState WithdrawState{};
  TimeSpan WithdrawRemainTime;
  ::Norvik::BlockType BlockType{};
  TimeSpan BlockRemainTime;
  std::int64_t BlockedSuid = 0;
};

struct SignInOutcome {
  WebErrorCode Error;
  SignInCode Code;
  bool HasAccount = false;  // the answer names the account of this device
  TimeSpan RemainTime;      // until a block ends, or until an account that is being withdrawn is gone
  std::int64_t BlockedSuid = 0;
};

SignInOutcome ReadGuestSignIn(const SignInAnswer& answer);
SignInOutcome ReadPlatformSignIn(const SignInAnswer& answer);

}  // namespace Norvik
