#pragma once

#include "engine/ui/Button.hpp"
#include "ui/RedDots.hpp"

class UiLobbyOptionButton;
class UiMailBoxButton;

// The menu with the ways to the settings, to the mail, and to the first lesson once more.
class UiMenuTabObject : public Component {
 public:
  Ref<UiLobbyOptionButton> options;
  Ref<UiMailBoxButton> mail;
  Ref<Button> lessonButton;
  FIELDS(options, mail, lessonButton)

  UiBasicRedDot& OptionRedDotObject() const;
  UiBasicRedDot& MailRedDotObject() const;
  void OffTab() { SetActive(false); }

  void OnWake() override;
};

// The button on the first screen that opens that menu, with the news of settings and mail.
class UiMenuTab : public Component {
 public:
  Ref<Button> button;
  Ref<UiBasicRedDot> basicRedDot;
  Ref<UiMenuTabObject> tabObject;
  FIELDS(button, basicRedDot, tabObject)

  void OnClickTab();

  void OnStart() override;
  void OnFrame() override;
  void OnDisable() override {
    if (tabObject) tabObject->OffTab();
  }

 private:
  int _optionRedDotNum = 0, _mailRedDotNum = 0;
};
