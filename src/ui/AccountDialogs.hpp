#pragma once

#include <array>
#include <string>

#include "engine/Operations.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "sdk/Dialog.hpp"

namespace NorvikGame {
struct PlayerSummaries;
struct PlayerSummary;
}  // namespace NorvikGame

class YesNoPopup;

// A question that the game's own popups can't ask yet.
class CommonModuleYesNoPopup : public Norvik::Dialog {
 public:
  Ref<Label> titleText;
  Ref<Label> messageText;
  Ref<Button> noButton;
  Ref<Button> yesButton;
  Ref<Button> closeButton;
  FIELDS(titleText, messageText, noButton, yesButton, closeButton)

  void Initialize(const std::string& title, const std::string& message, Callback<> no, Callback<> yes);
};

// A card with the name, trophies and gold of an account, for a player who has to choose between two.
class StormleaSelectInfo : public Component {
 public:
  Ref<Label> nickName;
  Ref<Image> trophyIcon;
  Ref<Label> trophy;
  Ref<Image> goldIcon;
  Ref<Label> gold;
  Ref<Image> gemIcon;
  Ref<Label> gem;
  FIELDS(nickName, trophyIcon, trophy, goldIcon, gold, gemIcon, gem)

  void Initialize(const NorvikGame::PlayerSummary& player);
};

// The same card with the platform that the account belongs to.
class StormleaSelectInfoLogout : public StormleaSelectInfo {
 public:
  Ref<Label> type;
  FIELDS_OF(StormleaSelectInfo, type)
};

// Lets the player choose between the account of this device and another one, and asks whether he is sure.
class AccountChoiceDialog : public Norvik::Dialog {
 public:
  Ref<Label> question;
  std::array<Ref<SceneObject>, 2> checkIcon;  // of this device's account, of the other one
  Ref<Button> currentButton;
  Ref<Button> otherButton;
  Ref<Button> confirmButton;
  Ref<YesNoPopup> yesNoPopup;
  FIELDS(question, checkIcon, currentButton, otherButton, confirmButton, yesNoPopup)

  void OnClickButton(int index);
  void OnClickConfirmButton();
  OPERATIONS(OnClickButton, OnClickConfirmButton)

  void OnWake() override;

 protected:
  // Keeps both callbacks even when nothing is known of the accounts: somebody waits for the answer.
  void offer(const NorvikGame::PlayerSummaries& accounts, Callback<> current, Callback<> other);

 private:
  void complete();

  std::array<Callback<>, 2> _choices;
  std::array<std::string, 2> _names;
  int _chosen = -1;
};

class StormleaSelectDialog : public AccountChoiceDialog {
 public:
  Ref<StormleaSelectInfo> currentData;
  Ref<StormleaSelectInfo> prefData;
  FIELDS_OF(AccountChoiceDialog, currentData, prefData)

  void Initialize(ByteView accounts, const Callback<>& current, const Callback<>& other);
};

// Offers the accounts with the names that they have on their platforms.
class UiCommonModuleLinkDialog : public AccountChoiceDialog {
 public:
  Ref<StormleaSelectInfoLogout> currentData;
  Ref<StormleaSelectInfoLogout> prefData;
  FIELDS_OF(AccountChoiceDialog, currentData, prefData)

  void Initialize(ByteView accounts, const Callback<>& current, const Callback<>& other,
                  const std::string& localAccount, const std::string& authAccount);
};

class UiCommonModuleLogoutDialog : public Norvik::Dialog {
 public:
  Ref<Label> description;
  Ref<Button> confirmButton;
  FIELDS(description, confirmButton)

  void Initialize(const std::string& text, const Callback<>& confirm);
};
