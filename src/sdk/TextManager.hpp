#pragma once

#include <string>

#include "engine/Enum.hpp"

namespace Norvik {

// The texts of the account, terms and shop dialogs, in the language that they are shown in.
class TextManager {
 public:
  // Each is the place of one text in the file of a language.
  ENUM_MEMBER(StringTag, std::int32_t, Cancel, Okay, DownloadAssetTitle, DownloadAssetMessage, EULATtitle, EULA1Title,
              EULA2Title, EULA3Title, EULAAgreeAll, EULAAgree, DoNotShowToday, AccountLinkMsg, AccountLink1,
              AccountLink2, AppUpdateTitle, NotNow, GoToUpdate, Yes, No, CompleteDownloadFiles, CheckDownloadFiles,
              ErrorDownloadFiles, Purchasing, Purchased, FailedToPurchase, Cancelled, VerificationFailed, NameTag,
              DescTag, PriceTag, NetworkError, NetworkErrorMessage, Quit, QuitConfirm, AccountLinkMsg2, AccountLink3,
              AccountLink4, AccountCannotLogin, AccountLogoutMsg, AccountLogout1, AccountLogoutMsg2, EULADetail,
              AccountLoginIOSSetting, EmailContent1, ServerMaintenance, MaintenanceNetworkError,
              MaintenanceNetworkErrorMessage, ServerMaintenanceTitle, Close, OBBFileError, OBBFileErrorMessage,
              OBBFileDownloadMessage, AppPermissionsTitle1, AppPermissionsInfo1, AppPermissionsTitle2,
              AppPermissionsInfo2, LoginErrorMessage2, LoginErrorTitle, LoginErrorMessage1,
              RESTRICT_IlligalProgramUsage, RESTRICT_GameAbuse, RESTRICT_ExploitingGameBugsAndError,
              RESTRICT_RudeOrOffensiveBehavior, RESTRICT_InvalidPurchases, RESTRICT_InvalidSignUp,
              RESTRICT_InappropriateBehavior, RESTRICT_PermanentBan, RESTRICT_Day, RESTRICT_Hour, RESTRICT_Minute,
              RESTRICT_LoginRestricted, RESTRICT_ID, RESTRICT_Reason, RESTRICT_Period, RESTRICT_Inquiry,
              RESTRICT_GameWillClose, LoginErrorMessage3, LoginErrorMessage4, LoginErrorTitle4, DeleteAccountTilte,
              DeleteAccountMessage, FailedToDeleteAccount, FailedToRestoreAccount, RestoreAccount, LoginErrorMessage5,
              RestartWithNewAccount, ATTMainTitle, ATTMainMessage, ATTAdsTitle, ATTAdsMessage, ATTMainMessage2,
              ATTAdsMessage2, Max)

  // "Unknown Text" for a tag without one.
  static std::string GetString(StringTag tag);

  // A name such as "English"; at first the device's language.
  static std::string GetLanguageSetting();
  static void SetLanguageSetting(std::string language);
};

}  // namespace Norvik
