#pragma once

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "foundation/SingletonMono.hpp"

class ToggleSlider;
class UIPrizeView;

// Asks whether the player really gives the match up, and says what that costs.
class GiveUpPopup : public Component {
 public:
  Ref<Label> title, description;
  Ref<UIPrizeView> prize;                     // what the match could still bring
  Ref<SceneObject> coinObject, trophyObject;  // what giving up costs
  Ref<Label> coinText, trophyText;
  Ref<Button> giveUpButton, noButton;
  Ref<Label> buttonLocal;  // of the first one
  FIELDS(title, description, prize, coinObject, trophyObject, coinText, trophyText, giveUpButton, noButton, buttonLocal)

  void OnEnable() override;

 private:
  void showStakes() const;
};

// The way out of a match. The match goes on until the server has let the player go; if it stays silent for too long,
// he can go on playing.
class UiIngameOptionPopUp : public SingletonMono<UiIngameOptionPopUp> {
 public:
  static constexpr float userDataWaitMaxTime = 20;  // seconds

  Ref<GiveUpPopup> giveUpPopup;
  FIELDS(giveUpPopup)

  // Opens or closes it.
  void ShowOptionPopup();
  bool IsOpen() const { return giveUpPopup->Object().IsActiveSelf(); }
  bool CanOpen() const { return _canOpen; }
  void OnClickYesButton();
  // Sets what a "yes" does: to the question that is open, or to the next one.
  void YesButtonCallBack(Callback<> action) { _okAction = std::move(action); }
  // The game is over: there is nothing to give up any more.
  void CloseAndSetCantOpen();

  void OnWake() override;

 private:
  static Routine giveUp(Callback<> whenDone);
  static void lowerTrophies();

  bool _canOpen = true;
  Callback<> _okAction;
  RoutineHandle _surrenderRoutine;
};

// The options that a player has during a match, and the way out.
class UiIngameOptionBoard : public Component {
 public:
  Ref<ToggleSlider> bgmSlider, soundEfxSlider, vibrationSlider;
  Ref<Button> giveUpButton, closeButton;
  Ref<Label> buttonLocal;
  FIELDS(bgmSlider, soundEfxSlider, vibrationSlider, giveUpButton, closeButton, buttonLocal)

  // Closes the question of the way out if that is open, or else opens or closes the board.
  void ShowOptionBoard();

  void OnWake() override;
};

// Puts the button of the options where the mode has room for it.
class UIInGameOptionButtonPositioner : public Component {
 public:
  Ref<Button> button;
  Ref<SceneObject> _1Vs1, freeForAll;
  FIELDS(button, _1Vs1, freeForAll)

  void OnWake() override;
};
