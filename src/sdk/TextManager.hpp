#pragma once

#include <string>
#include <string_view>

#include "engine/Bytes.hpp"
#include "engine/Enum.hpp"
#include "engine/Maybe.hpp"

namespace Norvik {

// The texts of the account, terms and shop dialogs, in the language that they are shown in.
class TextManager {
 public:
  // Each tag is the place of one text in the file of a language.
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

  // Loads the texts of a language; an empty one keeps the current. Without a file they are a resource with the name of
  // the language, or else in English or Korean. Throws when there are none, or when they are damaged.
  static void Initialize(std::string language = "", const Maybe<Bytes>& file = {});

  // "Unknown Text" for a tag without a text.
  static std::string GetString(StringTag tag);
  // A text of the game itself, or the one of the tag as long as the game's texts aren't there.
  static std::string GetGameText(std::string_view key, StringTag otherwise);

  // The name of the language, such as "English"; at first that of the device.
  static std::string GetLanguageSetting();
  static void SetLanguageSetting(const std::string& language);
};

}  // namespace Norvik
