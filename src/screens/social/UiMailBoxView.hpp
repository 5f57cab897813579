#pragma once

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/RecyclingList.hpp"
#include "protocol/common/Clans.hpp"
#include "protocol/game/MailRecords.hpp"
#include "ui/UiClanIcon.hpp"

class UiMailBoxPopup;

// A mail in the list: one from the server, or one that the client makes for an invitation into a clan.
struct UiMailViewCellData {
  PinewickGame::Mail mailData;  // its remaining seconds are counted down here
  Maybe<PinewickCommon::ClanInvite> clanInvite;
  Ref<UiMailBoxPopup> uiMailBoxPopup;
  bool showNewIcon = false;

  // Title and text of the mail, in the player's language or its own words. Both are empty when one can't be made.
  std::string Title() const;
  std::string Body() const;

 private:
  std::string textWithOther(bool isTitle) const;
};

class UiMailBoxView : public ListRowOf<UiMailViewCellData> {
 public:
  Ref<Image> icon;
  Ref<UiClanIcon> uiClanIcon;
  Ref<Label> itemNum, title, remainTime;
  Ref<Button> getButton, chestInfoButton;
  Ref<SceneObject> redDotIcon;
  FIELDS(icon, uiClanIcon, itemNum, title, remainTime, getButton, chestInfoButton, redDotIcon)

  void UpdateItemData(const Ptr<UiMailViewCellData>& data) override;
  void ShowRemainingTime();

  void OnWake() override;

 private:
  void OnClickGetButton();
  Ptr<UiMailViewCellData> _currentCellData;
};
