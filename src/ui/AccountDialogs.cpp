/*
 * Fills the dialogs in which a player answers a question, picks one of two accounts or confirms a
 * message. The account dialogs unpack the bytes, hand names and callbacks to offer() and fill the
 * cards. A tap then sets _chosen, the confirm button asks again through yesNoPopup, and its yes
 * runs the chosen callback in complete(). Index 0 is the current account and 1 the other one in
 * checkIcon, _choices and _names alike, so their order has to stay the same.
 */
#include "ui/AccountDialogs.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "engine/text/Verbatim.hpp"
#include "protocol/norvik/SignIn.hpp"
#include "sdk/TextManager.hpp"
#include "ui/Popups.hpp"

using Norvik::TextManager;
using NorvikGame::PlayerSummaries;
using NorvikGame::PlayerSummary;
using StringTag = TextManager::StringTag;

COMPONENT(CommonModuleYesNoPopup, "CommonModuleYesNoPopup")
COMPONENT(StormleaSelectInfo)
COMPONENT(StormleaSelectInfoLogout)
COMPONENT(StormleaSelectDialog, "StormleaSelectDialog")
COMPONENT(UiCommonModuleLinkDialog, "UiCommonModuleLinkDialog")
COMPONENT(UiCommonModuleLogoutDialog, "UiCommonModuleLogoutDialog")

void CommonModuleYesNoPopup::Initialize(const std::string& title, const std::string& message, Callback<> no,
                                        Callback<> yes) {
  titleText->SetText(title);
  messageText->SetText(message);
  // The close button shares this callback with no, so closing the window counts as a refusal.
  const Callback<> refuse = Closing(std::move(no));
  Listen(noButton->Clicked, refuse);
  Listen(closeButton->Clicked, refuse);
  Listen(yesButton->Clicked, Closing(std::move(yes)));
}

void StormleaSelectInfo::Initialize(const PlayerSummary& player) {
  trophy->SetText(ToText(player.Trophy, "n0"));
  gold->SetText(ToText(player.Gold, "n0"));
  gem->SetText(ToText(player.Gem, "n0"));
  nickName->SetText("(" + Verbatim(player.Nickname.OrEmpty()) + ")");
}

// --- The choice between two accounts

void AccountChoiceDialog::OnWake() {
  question->SetText(TextManager::GetGameText("ACCOUNT_CHOICE", StringTag::AccountLink3));
  // Nothing is chosen yet, so confirming has to wait for the first tap on an account.
  confirmButton->SetInteractable(false);
  for (const Ref<SceneObject>& icon : checkIcon) icon->SetActive(false);
  yesNoPopup->SetActive(false);
  Listen(currentButton->Clicked, [this] { OnClickButton(0); });
  Listen(otherButton->Clicked, [this] { OnClickButton(1); });
  Listen(confirmButton->Clicked, [this] { OnClickConfirmButton(); });
}

void AccountChoiceDialog::offer(const PlayerSummaries& accounts, Callback<> current, Callback<> other) {
  _choices = {std::move(current), std::move(other)};
  _names = {accounts.Current.OrEmpty().Nickname.OrEmpty(), accounts.Other.OrEmpty().Nickname.OrEmpty()};
}

void AccountChoiceDialog::OnClickButton(int index) {
  if (index != 0 && index != 1) return;
  _chosen = index;
  // A tap on the other account gives index 1: icon 1 goes on, icon 0 goes off, and complete() will
  // later run _choices[1]. The player can change his mind until he confirms.
  for (int i : {0, 1}) checkIcon[std::size_t(i)]->SetActive(i == index);
  confirmButton->SetInteractable(true);
}

void AccountChoiceDialog::OnClickConfirmButton() {
  if (_chosen < 0) return;
  yesNoPopup->SetActive(true);
  const std::string question = TextManager::GetGameText("ACCOUNT_RINK_POP_UP", StringTag::AccountLinkMsg);
  // No has no callback, so the choice and its check mark stay and the player can pick again.
  yesNoPopup->Initialize(
      TextManager::GetGameText("COMMON_NOTICE_POPUP_TITLE", StringTag::AccountLink3),
      FormatText(question, Verbatim(_names[std::size_t(_chosen)])), {}, [self = Ref(*this)] { self->complete(); },
      true);
}

// Needs a choice: -1 as a size_t would lie far outside the array. OnClickConfirmButton checks that
// before it opens the popup that leads here.
void AccountChoiceDialog::complete() { Closing(_choices[std::size_t(_chosen)])(); }

void StormleaSelectDialog::Initialize(ByteView bytes, const Callback<>& current, const Callback<>& other) {
  const PlayerSummaries accounts = PlayerSummaries::FromBytes(bytes).OrEmpty();
  offer(accounts, current, other);
  if (accounts.Current) currentData->Initialize(*accounts.Current);
  if (accounts.Other) prefData->Initialize(*accounts.Other);
}

void UiCommonModuleLinkDialog::Initialize(ByteView bytes, const Callback<>& current, const Callback<>& other,
                                          const std::string& localAccount, const std::string& authAccount) {
  PlayerSummaries accounts = PlayerSummaries::FromBytes(bytes).OrEmpty();
  // Has to be read before the next line, which fills Other in.
  const bool isGuest = !accounts.Other;
  if (isGuest) accounts.Other = PlayerSummary{"Guest"};
  offer(accounts, current, other);
  if (accounts.Current) currentData->Initialize(*accounts.Current);
  currentData->type->SetText(localAccount);
  prefData->Initialize(*accounts.Other);
  prefData->type->SetText(isGuest ? "Guest" : authAccount);
}

void UiCommonModuleLogoutDialog::Initialize(const std::string& text, const Callback<>& confirm) {
  description->SetText(text);
  Listen(confirmButton->Clicked, Closing(confirm));
}
