#pragma once

#include <array>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "screens/home/NotificationManager.hpp"
#include "ui/InputWidgets.hpp"

// A switch with a text for what it does.
class UiOptionSwitch : public Component {
 public:
  Ref<ToggleSlider> toggle;
  Ref<Label> text;
  FIELDS(toggle, text)
};

// Which reminders the player wants, and whether clans may invite him. The server is told that when he closes it.
class UiPushOptionBoard : public Component {
 public:
  using PushType = NotificationManager::PushType;

  Ref<Label> title;
  Ref<UiOptionSwitch> totalToggle, keyToggle, specialDealToggle, freeRewardToggle, clanInviteToggle;
  Ref<Button> closeButton;
  FIELDS(title, totalToggle, keyToggle, specialDealToggle, freeRewardToggle, clanInviteToggle, closeButton)

  void ShowPopup() { SetActive(true); }
  void ClosePopup();
  void SetPush(PushType kind, bool active);
  void SetAllPush(bool active);

  void OnStart() override;

 private:
  std::array<ToggleSlider*, 4> single() const;
  bool areAllOn() const;
  void checkTotalToggle();

  bool _mayClansInvite = false;
};
