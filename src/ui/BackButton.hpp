#pragma once

#include "engine/Callback.hpp"
#include "engine/Event.hpp"
#include "engine/ui/Button.hpp"
#include "ui/SoundKeys.hpp"

// Gives a screen the device's back key for as long as it is the last one that was opened.
class BackButtonHandler : public Component {
 public:
  using BackButtonCallEvent = Event<>;

  BackButtonCallEvent backBattonEventByInspector;
  Callback<> backBattonEventByScript;
  bool isPopup = false;  // plays the sounds of a popup
  SoundKeys openSoundKey = SoundKeys::END;
  SoundKeys closeSoundKey = SoundKeys::END;
  bool checkOtherUserTurn = false;  // not while another player's shot is watched
  FIELDS(isPopup, openSoundKey, closeSoundKey, checkOtherUserTurn)

  void RegisterBackButtonEvent(Callback<> action) { backBattonEventByScript = std::move(action); }
  void ExecuteBackCallBackManually();

  void OnEnable() override;
  void OnDisable() override;

 private:
  Callback<> _listener;  // set while this screen has the key
};

// Closes the window in front by its ✕. Takes the back key too when no screen does: leads to the Home tab, asks whether
// to quit, or opens the options of a match.
class AndroidLastBackButton : public Component {
 public:
  void OnWake() override;
  void OnEnable() override;
  void OnDisable() override { _frames.End(); }

 private:
  void check();
  Subscription _frames;
};

// Turns the back key into a click on a view's close button.
class BackButtonExcuter {
 public:
  explicit BackButtonExcuter(Ref<Button> closeButton = nullptr);

  void OnBackButtonClicked() { whenBackButtonClicked.Raise(); }
  // Ends together with other subscriptions.
  void AddTo(Subscriptions& container);
  void Dispose() { _closeBtnDisposable.End(); }

  Signal<> whenBackButtonClicked;

 private:
  Subscription _closeBtnDisposable;
};
