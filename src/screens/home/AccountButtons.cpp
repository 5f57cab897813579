/*
 * Connects the account buttons to the sign-in library and takes their labels and visibility from
 * its login state. Links start in LinkAccount, which shows the loading mask, lets the dialog
 * controller ask the player, and reports the result when the login calls back. The achievement
 * button also links first if nobody is signed in to the game service.
 */
#include "screens/home/AccountButtons.hpp"

#include <memory>

#include "engine/ComponentKind.hpp"
#include "engine/host/Log.hpp"
#include "engine/text/Text.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/StormleaUtil.hpp"
#include "sdk/GameServices.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Chests.hpp"
#include "ui/PopupManager.hpp"
#include "ui/StormleaDialogController.hpp"
#include "ui/UiSceneChangeMask.hpp"
#include "web/SignIn.hpp"

COMPONENT(UiOptionPlatformLoginButton)
COMPONENT(UiOptionFacebookButton)
COMPONENT(UiOptionAppleLoginButton)
COMPONENT(UiPlatformAchievementButton)
COMPONENT(UiFacebookLinkRewardIcon)

using Norvik::Account;
using AccountType = Account::NorvikAccountType;

static void showMask(bool show) {
  if (const auto& mask = UiStartLoadingMask::Instance()) mask->Show(show);
}

void LinkAccount(AccountType type) {
  // The mask stays up through the dialogs and comes down in the login callback, whether the login
  // succeeded or not.
  showMask(true);
  // A player who refuses is signed in again as before. That is a success, but no link.
  const auto isRefused = std::make_shared<bool>(false);
  // Both callbacks share isRefused: this one writes it and the login callback reads it, possibly
  // after LinkAccount has returned. Each answer overwrites the last, and a NO in a Select dialog
  // isn't a refusal.
  const Account::OpenSelectDialog ask = [isRefused, open = StormleaDialogController::Opener()](
                                            Account::DialogType dialog, Norvik::AccountType local, const auto& mine,
                                            const auto& other, const auto& accounts, const auto& answer) {
    open(dialog, local, mine, other, accounts, [=](Account::SelectButton button, const std::string& input) {
      *isRefused = dialog != Account::DialogType::Select && button == Account::SelectButton::NO;
      // The flag has to be set before the answer is passed on, since the answer may lead to the
      // login callback that reads it.
      answer(button, input);
    });
  };
  Account::LoginAccount(
      type, ask, [type, isRefused](bool result, Norvik::SignInCode code, TimeSpan blocked, std::int64_t player) {
        if (type == AccountType::Facebook) {
          Log::Info(FormatText("Facebook Login Result : {0}, {1}, {2}, {3}", result, code, blocked, player));
        }
        showMask(false);
        // A refusal is reported as Cancel, even where result is true.
        StormleaUtil::ShowAccountLinkResult(result, *isRefused ? Norvik::SignInCode::Cancel : code, type);
      });
}

// --- Sign-in

void UiOptionPlatformLoginButton::OnWake() {
  const bool isLinked = PersonalUserData::IsLinkedPlatform(AccountType::GooglePlayGameService);
  loginButton->SetInteractable(!isLinked);
  buttonLoc->SetTerm(isLinked ? "OPTION_LOGIN_PLATFORM_ANDROID_CONNECTED" : "OPTION_LOGIN_PLATFORM_ANDROID");
  Listen(loginButton->Clicked, [] {
    // The state is read again, because the label and the button were set once at wake and a link
    // may have come since.
    if (!PersonalUserData::IsLinkedPlatform(AccountType::GooglePlayGameService)) {
      LinkAccount(AccountType::GooglePlayGameService);
    }
  });
}

void UiOptionFacebookButton::OnWake() { Listen(button->Clicked, &UiOptionFacebookButton::OnFacebookLoginButtonClick); }

void UiOptionFacebookButton::refresh() {
  buttonLoc->SetTerm(Account::IsLoggedInFacebook() ? "OPTION_LOGIN_FACEBOOK_CONNECTED" : "OPTION_LOGIN_FACEBOOK");
}

void UiOptionFacebookButton::OnFacebookLoginButtonClick() {
  // The same button links and logs out. Only a logout can refresh the label at once, as a link
  // ends later in a callback.
  if (!Account::IsLoggedInFacebook()) return LinkAccount(AccountType::Facebook);
  Account::LogoutFacebook();
  refresh();
}

void UiOptionAppleLoginButton::OnWake() {
  Listen(button->Clicked, &UiOptionAppleLoginButton::OnAppleIdLoginButtonClick);
}

void UiOptionAppleLoginButton::OnEnable() {
  buttonText->SetText(Account::IsLoggedInAppleId() ? "Connected" : "Sign in with Apple");
}

void UiOptionAppleLoginButton::OnAppleIdLoginButtonClick() {
  // A device without support gets a notice; a player who is already signed in gets nothing from
  // the click.
  if (!Account::IsSupportedAppleId()) {
    PopupManager::Instance()->ShowConfirmPopUpTranslated("COMMON_NOTICE_POPUP_TITLE", "APPLE_LOGIN_IMPOSSIBLE");
  } else if (!Account::IsLoggedInAppleId()) {
    LinkAccount(AccountType::AppleId);
  }
}

// --- Achievements and the reward

void UiPlatformAchievementButton::OnWake() { Listen(button->Clicked, &UiPlatformAchievementButton::OnClickButton); }

void UiPlatformAchievementButton::SetCurrentProfileUID(std::int64_t uid) {
  // Shows only on the player's own profile, and only while he is signed in through Google Play.
  SetActive(TheUser().IsMyID(uid) && Account::IsLoggedInGameService() &&
            Account::GameServiceAccountType == AccountType::GooglePlayGameService);
}

void UiPlatformAchievementButton::OnClickButton() {
  if (!Account::IsLoggedInGameService()) return LinkAccount(AccountType::GooglePlayGameService);
  Norvik::GameServiceAchievements::ShowAchievementsUI();
}

void UiFacebookLinkRewardIcon::OnWake() {
  constexpr std::int32_t linkReward = 2;
  const auto row = TheTables().TbFreeReward.Find(linkReward);
  const bool isTaken = Account::IsLoggedInFacebook() || TheUser().HasFacebookLinkReward();
  // Without a row in the table the icon is hidden and its text stays untouched. A Facebook login
  // hides it even if the reward wasn't taken.
  SetActive(row && !isTaken);
  if (row) rewardText->SetText(FormatText("X{0}", row->RewardValueTour01));
}
