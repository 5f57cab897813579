#pragma once

#include <cstdint>

#include "engine/Enum.hpp"

namespace Norvik {

// 0 is success, everything else a failure.
ENUM(Result, std::int32_t, OK, Reserved1 = -1, UnknownError = -2, NotImplemented = -3, ProtocolDeprecated = -4,
     MaintenanceNow = -5, EncryptionLevelError = -10, ProtocolFormatError = -11, DecryptionFailed = -12,
     DeserializationFailed = -13, UnknownProtocol = -14, UserNotExist = -15, AuthenticationExpired = -16,
     ServerNotFound = -17, SystemBusy = -18, Reserved99 = -99, AuthenticationFailed = -1000,
     AuthenticationNeedToLink = -1001, AuthenticationNeedToSelect = -1002, AuthenticationNeedToLogout = -1003,
     AuthenticationNeedToLogoutAndClear = -1004, UserCreationFailed = -1005, UserBlocked = -1010,
     PlayerCreationFailed = -1100, NicknameChangeFailed = -1110, NicknameChangeInsufficientCash = -1111,
     NicknameNotChanged = -1112, NicknameDuplicated = -1113, SteamAuthFailed = -1300, SteamUnknownResponse = -1301,
     SteamVacBanned = -1302, SteamPublisherBanned = -1303, SteamTransactionOrderIdNotCreated = -1304,
     SteamTransactionMissingProductId = -1305, SteamTransactionWrongOrderId = -1306, SteamAuthInvalidTicket101 = -1307,
     SteamAuthTicketForOtherApp102 = -1308, InvalidShopProduct = -1400, ValidatingReceiptFailed = -2000,
     ValidatingReceiptUsed = -2001, ValidatingReceiptNeedToRefresh = -2002, ConsumeReceiptProductIdNotExists = -2003,
     CouponNotExisted = -3000, CouponExpired = -3001, CouponNotAvailable = -3002, CouponMaxUsed = -3003,
     CouponUserUsed = -3004)

ENUM(Language, std::int32_t, Unknown, Afrikaans, Arabic, Basque, Belarusian, Bulgarian, Catalan, Chinese, Czech, Danish,
     Dutch, English, Estonian, Faroese, Finnish, French, German, Greek, Hebrew, Icelandic, Indonesian, Italian,
     Japanese, Korean, Latvian, Lithuanian, Norwegian, Polish, Portuguese, Romanian, Russian, SerboCroatian, Slovak,
     Slovenian, Spanish, Swedish, Thai, Turkish, Ukrainian, Vietnamese, ChineseSimplified, ChineseTraditional,
     Hungarian)

ENUM(AccountType, std::int8_t, All = -1, None, AppleGameCenter, GooglePlay, Facebook, Steam, AppleId, GameCenterTeam,
     Deprecated = 10, DeprecatedAppleGameCenter, DeprecatedGooglePlay, DeprecatedFacebook, DeprecatedSteam,
     DeprecatedAppleId, DeprecatedGameCenterTeam, End)

ENUM(BannerType, std::int32_t, None, Normal, Urgent)

ENUM(BlockType, std::int32_t, None, UnauthorizedProgram, MisusingBug, Abusing, InvalidPurchase, BadManner,
     InvalidPurchaseUnderMinor, End)

ENUM(LinkOption, std::int32_t, None, Local, Auth, Link)

ENUM(MarketType, std::int32_t, None, AppleStore, GooglePlay, Steam, OneStore, SamsungStore, End)

ENUM(OsType, std::int32_t, None, iOS, Android, OSX, Windows, Linux, End)

}  // namespace Norvik
