#pragma once

#include <array>
#include <set>
#include <string>
#include <vector>

#include "engine/Tasks.hpp"
#include "foundation/SingletonMono.hpp"
#include "screens/social/UiMailBoxView.hpp"
#include "ui/RedDots.hpp"

namespace PinewickGame {
struct MailItemReceiveReq;
struct MailItemReceiveRes;
struct MailListRes;
}  // namespace PinewickGame

class UiClanInvitePopup;

// Shows what a mail says and brings. Taking that asks the server.
class UiMailBoxItemInfoPopup : public Component {
 public:
  Ref<Label> title, description;
  Ref<Image> icon;              // shown for a mail that is only a message
  Ref<SceneObject> ItemObject;  // shows what the mail brings
  Ref<Image> itemIcon;
  Ref<Label> itemNumText;
  Ref<Button> rewardButton, receiveButton, closeButton;
  FIELDS(title, icon, description, ItemObject, itemIcon, itemNumText, rewardButton, receiveButton, closeButton)

  void Initialize(const UiMailViewCellData& mail);
  void ClosePopup() { SetActive(false); }

  void OnWake() override;

 private:
  void fly() const;
  PinewickGame::Mail _mail;
};

// Shows the player's mails, his invitations into clans, and the news of the game.
class UiMailBoxPopup : public Component {
 public:
  enum class Tab : std::int8_t { Normal, System, Notice, None = -1 };

  Ref<Label> title;
  std::array<Ref<Button>, 3> tabs;
  Ref<UiBasicRedDot> normalRedDot, systemRedDot;
  Ref<RecyclingList> mailBoxScrollView;
  Template<UiMailBoxView> itemBase;
  Ref<Label> waitMaskObject;  // says that there is no mail
  Ref<UiMailBoxItemInfoPopup> uiMailBoxItemInfoPopup;
  Ref<UiClanInvitePopup> uiClanInvitePopup;
  Ref<Button> closeButton;
  FIELDS(title, tabs, normalRedDot, systemRedDot, mailBoxScrollView, itemBase, waitMaskObject, uiMailBoxItemInfoPopup,
         uiClanInvitePopup, closeButton)

  static void RequestMailList();
  void SelectTab(Tab tab);
  void Open(const UiMailViewCellData& mail);
  void ClosePopup() { SetActive(false); }

  void OnWake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void takeList(const PinewickGame::MailListRes& answer);
  void take(const PinewickGame::MailItemReceiveRes& answer, std::int64_t seq);
  // Opens a chest. True when that leads the player to his bag.
  static bool takeChest(const PinewickGame::MailItemReceiveRes& answer, const PinewickGame::Mail& mail);
  void countDown(std::int32_t seconds);
  void remove(const std::function<bool(const UiMailViewCellData&)>& isGone);
  void showBadges();
  static bool belongsTo(Tab tab, const UiMailViewCellData& mail);

  std::vector<Ptr<UiMailViewCellData>> _mails;  // the server's first, then invitations
  bool _isListed = false;  // whether the list has come; before that nobody knows whether there is any mail
  Tab _currentBoxTab = Tab::None;
  std::set<std::string> _excludeNewIconList;  // mails that the player has seen
  Subscription _seconds;
};

// The button on the home screen that opens the mails, with their number.
class UiMailBoxButton : public SingletonMono<UiMailBoxButton> {
 public:
  UiMailBoxButton() { m_DontDestroy = false; }

  Ref<Button> button;
  Ref<UiBasicRedDot> redDotObject;
  Template<UiMailBoxPopup> uiMailBoxPopupTemplate;
  FIELDS(button, redDotObject, uiMailBoxPopupTemplate)

  void OnClickMailBoxButton();
  void ShowCount(std::int32_t mails);

  void OnWake() override;

 private:
  std::int32_t _mailCount = 0;
  Ref<UiMailBoxPopup> _uiMailBoxPopup;
};
