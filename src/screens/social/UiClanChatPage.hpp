/*
 * Puts the clan chat on screen: a page bound to ClanChatViewModel with a notice, a list and an
 * input field, and the row view that shows one line of the chat. A row is handed its line through
 * UpdateItemData, so the same row can show different lines over time and has to replace what the
 * line before left behind.
 */
#pragma once

#include "engine/ui/InputField.hpp"
#include "engine/ui/RecyclingList.hpp"
#include "screens/social/ClanChatViewModel.hpp"
#include "ui/TapGuard.hpp"
#include "ui/UiGolfUserProfile.hpp"
#include "ui/View.hpp"

// A line of the chat: something that a member wrote, or that has happened in the clan.
class UiClanChatView : public ListRowOf<PinewickCommon::ClanChatSummary> {
 public:
  Ref<Image> bg;
  Ref<UiGolfUserProfile> profile;
  Ref<Label> memberName, memberGrade, agoDescription, message;
  FIELDS(bg, profile, memberName, memberGrade, agoDescription, message)

  void OnWake() override;
  void UpdateItemData(const Ptr<PinewickCommon::ClanChatSummary>& line) override;
  static std::string TextOf(const PinewickCommon::ClanChatSummary& line);

 private:
  void showAge();
  Ptr<PinewickCommon::ClanChatSummary> _line;
};

class UiClanChatPage : public MonoView<ClanChatViewModel> {
 public:
  Ref<Label> clanNoticeText;
  Ref<RecyclingList> clanChatScrollView;
  Template<UiClanChatView> itemBase;
  Ref<InputField> inputField;
  Ref<Button> refreshButton, sendButton;
  FIELDS(clanNoticeText, clanChatScrollView, itemBase, inputField, refreshButton, sendButton)

  void OnAwake() override;
  void OnEnable() override;
  // Resetting on the way out also drops what was counted while the page was open.
  void OnDisable() override { Model->ResetChatRedDotCount(); }

 private:
  void showLines();
  void showNotice();
  void send();
  TapGuard _sending{2};
  Subscription _refreshing;
};
