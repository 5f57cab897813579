#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/Enum.hpp"
#include "engine/RoutineSlot.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Toggle.hpp"
#include "screens/home/AccountButtons.hpp"
#include "screens/home/UiPushOptionBoard.hpp"
#include "ui/RedDots.hpp"

class UiLanguageChangeBoard;
class UiNationChangeBoard;
class UiOptionNickNameInputBoard;

// Tells how much of his money the player has paid for, as the law in Japan demands.
class UiJapenCurrencyInfoPopup : public Component {
 public:
  Ref<Label> title, freeGold, paidGold, freeGem, paidGem;
  Ref<Button> closeButton;
  FIELDS(title, freeGold, paidGold, freeGem, paidGem, closeButton)

  void ShowPopup() { SetActive(!Object().IsActiveSelf()); }
  void OnWake() override;
  void OnEnable() override;
};

// Lets the names of everybody who made the game go up the screen.
class UiCreditBoard : public Component {
 public:
  Ref<Label> textObject;
  float moveSpeed = 60;  // in units a second
  FIELDS(textObject, moveSpeed)

  void ShowPopup() { SetActive(!Object().IsActiveSelf()); }
  void OnEnable() override;

 private:
  Routine scroll();
  RoutineSlot _scrolling;
};

// Chooses the frames per second. The player is asked first when he wants more than the battery likes.
class UiFpsOption : public Component {
 public:
  Ref<Label> caption;
  Ref<ToggleGroup> group;
  std::array<Ref<Toggle>, 3> fpsButtons;  // in the order of OptionData::FpsOption
  FIELDS(caption, group, fpsButtons)

  void OnClickFpsButton(int level);
  void OnWake() override;
  void OnEnable() override { mark(); }

 private:
  void mark();
};

// Chooses how finely the course is drawn: all pixels, three quarters along each side, half. A change holds from the
// next start on, which comes at once.
class UiOptionGraphicButton : public Component {
 public:
  Ref<Label> caption;
  Ref<ToggleGroup> group;
  std::array<Ref<Toggle>, 3> buttons;
  FIELDS(caption, group, buttons)

  void OnClick(int grade);
  void OnWake() override;
  void OnEnable() override { mark(); }

 private:
  void mark();
};

// Opens and closes the list of settings that are seldom needed.
class UiOptionListButton : public Component {
 public:
  ENUM_MEMBER(ButtonState, std::int32_t, Close, Open)

  Ref<Button> button;
  Ref<Label> buttonIcon;
  std::string openSign{"▲"}, closeSign{"▼"};
  Ref<SceneObject> optionListBoard;
  FIELDS(button, buttonIcon, openSign, closeSign, optionListBoard)

  void SetButtonState(ButtonState state);
  void OnClickOptionListButton();
  void OnWake() override;
  void OnEnable() override { SetButtonState(ButtonState::Close); }

 private:
  ButtonState _currentButtonState = ButtonState::Close;
};

// Shows the accounts of other services with which the player can sign in.
class UiLoginLinkBoard : public Component {
 public:
  Ref<Label> title, description;
  Ref<UiOptionPlatformLoginButton> platform;
  Ref<UiOptionFacebookButton> facebook;
  Ref<UiOptionAppleLoginButton> apple;
  Ref<Button> closeButton;
  FIELDS(title, description, platform, facebook, apple, closeButton)

  void OnWake() override;
};

// The board with all settings. Settings that need room of their own have a board each, which opens above this one.
class UiOptionBoard : public Component {
 public:
  Ref<Label> title;
  Ref<UiOptionSwitch> bgmSlider, soundEfxSlider, vibrationSlider;
  Ref<UiFpsOption> fps;
  Ref<UiOptionGraphicButton> graphics;
  Ref<Button> nicknameButton, languageButton, nationButton, pushButton;
  Ref<Label> languageText;  // says which one the game speaks
  Ref<Button> linkButton;
  Ref<Label> userUid;
  Ref<UiOptionListButton> listButton;  // opens the list with the buttons below
  Ref<Button> noticeButton, helpButton, mailButton, communityButton, couponButton, termsButton, privacyButton,
      creditsButton, currencyButton, deleteAccountButton;
  std::string communityUrl;  // the page where players meet; without an address there is no button
  Ref<Button> closeButton;
  Template<UiOptionNickNameInputBoard> nickNameBoard;
  Template<UiLanguageChangeBoard> languageBoard;
  Template<UiNationChangeBoard> nationBoard;
  Template<UiPushOptionBoard> pushBoard;
  Template<UiLoginLinkBoard> linkBoard;
  Template<UiCreditBoard> creditBoard;
  Template<UiJapenCurrencyInfoPopup> currencyPopup;
  FIELDS(title, bgmSlider, soundEfxSlider, vibrationSlider, fps, graphics, nicknameButton, languageButton, nationButton,
         pushButton, languageText, linkButton, userUid, listButton, noticeButton, helpButton, mailButton,
         communityButton, couponButton, termsButton, privacyButton, creditsButton, currencyButton, communityUrl,
         deleteAccountButton, closeButton, nickNameBoard, languageBoard, nationBoard, pushBoard, linkBoard, creditBoard,
         currencyPopup)

  void ShowOptionButton() { SetActive(!Object().IsActiveSelf()); }

  void OnEnable() override;
  void OnStart() override;
  void OnPause(bool paused) override;

 private:
  // Lets a button open a board. The board is made the first time, and then only shown.
  template <class Board>
  void opens(const Ref<Button>& button, const Template<Board>& board);
  void bindSwitches();
  void bindHelp();
  void deleteAccount();
};

// Opens the settings, from the first screen.
class UiLobbyOptionButton : public Component {
 public:
  Ref<Button> button;
  Template<UiOptionBoard> uiOptionBoardTemplate;
  FIELDS(button, uiOptionBoardTemplate)

  void OnClickOptionButton();
  void OnWake() override;

 private:
  Ref<UiOptionBoard> _uiOptionBoard;
};

// A badge for a player who may still change his name for nothing.
class UiOptionButtonRedDot : public Component {
 public:
  Ref<UiBasicRedDot> redDot;
  FIELDS(redDot)
  void OnWake() override;

 private:
  void update();
};
