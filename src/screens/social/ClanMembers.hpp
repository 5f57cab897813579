#pragma once

#include <array>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/RecyclingList.hpp"
#include "protocol/common/Clans.hpp"
#include "tables/TablesFwd.hpp"
#include "ui/UiClanIcon.hpp"
#include "ui/UiGolfUserProfile.hpp"

// A member of a clan in a list, with his place in it.
struct ClanMemberElementCellData {
  PinewickCommon::CompatibleClanMember Data;
  std::int32_t Rank = 0;
  std::int32_t ClanPoint = -1;  // points of all members, for lists that show each one's share; -1 for others

  static std::vector<Ptr<ClanMemberElementCellData>> ListOf(
      const Maybe<std::vector<Maybe<PinewickCommon::CompatibleClanMember>>>& members, std::int32_t clanPoint = -1);
};

class ClanMemberElementCell : public ListRowOf<ClanMemberElementCellData> {
 public:
  Ref<Button> button;
  Ref<UiGolfUserProfile> profile;
  Ref<Label> rank, memberName, memberText, point, contributionPercentText;
  Ref<Image> medalImge, online, offline;
  Ref<Button> medalButton;  // tells of the member's last tournament
  Ref<SceneObject> isMe;
  Ref<Button> chestButton;  // shows what the rank wins in the clan league
  Ref<UiClanIconView> uiClanIconView;
  // Colours for a member's position in the clan, from a plain member up.
  std::array<Color, 4> gradeColors{
      Color{0.3f, 0.36f, 0.42f, 1}, {0.1f, 0.46f, 0.2f, 1}, {0.1f, 0.38f, 0.72f, 1}, {0.66f, 0.3f, 0, 1}};
  FIELDS(button, profile, rank, memberName, memberText, point, contributionPercentText, medalImge, online, offline,
         medalButton, isMe, chestButton, uiClanIconView, gradeColors)

  void UpdateItemData(const Ptr<ClanMemberElementCellData>& member) override;
  void OnWake() override;

 private:
  void checkOnline();
  void showChest();

  Ptr<ClanMemberElementCellData> _member;
  Ptr<golf::TbChest> _chest;
};

// Shows a member, and what the player can do about him: promote, demote or remove him, or leave the clan himself.
class ClanMemberProfileView : public Component {
 public:
  using Member = PinewickCommon::CompatibleClanMember;

  Ref<UiGolfUserProfile> profile;
  Ref<Label> memberName, memberGrade, pointText, lastConnect;
  Ref<Label> pointRateParam;  // the parameter "0" is the member's share of the clan's points
  Ref<Image> onLineObj, offLineObj;
  Ref<Button> prevButton, nextButton;  // lead to the members before and behind him in the list
  Ref<Button> profileButton, upButton, downButton, kickButton, leaveButton, closeButton;
  FIELDS(profile, memberName, memberGrade, pointText, pointRateParam, lastConnect, onLineObj, offLineObj, prevButton,
         nextButton, profileButton, upButton, downButton, kickButton, leaveButton, closeButton)

  void Show(const Member& member);
  static std::string ClanMemberGradeToTerm(std::int32_t grade);

  void OnWake() override;

 private:
  void showButtons();
  void ask(const std::string& question, Callback<> yes);
  Callback<> closing(Callback<> then);
  void showOther(int step);
  bool isAbsentOwner() const;

  Member _member;
};

// A row for a player who asks to join. A request lives for a day.
class ClanJoinRequestElementCell : public ListRowOf<PinewickCommon::CompatibleClanRequireJoin> {
 public:
  Ref<Button> button;  // opens the popup for the answer
  Ref<UiGolfUserProfile> profile;
  Ref<Label> memberName, restTime;
  FIELDS(button, profile, memberName, restTime)

  void UpdateItemData(const Ptr<PinewickCommon::CompatibleClanRequireJoin>& request) override;
  void OnWake() override;

 private:
  Ptr<PinewickCommon::CompatibleClanRequireJoin> _request;
};

// Lets a player who has asked into the clan, or declines.
class ClanJoinYesNoPopupView : public Component {
 public:
  Ref<UiGolfUserProfile> profile;
  Ref<Label> nameText;
  Ref<Button> acceptButton, declineButton, closeButton;
  FIELDS(profile, nameText, acceptButton, declineButton, closeButton)

  void SetData(const PinewickCommon::CompatibleClanRequireJoin& request);
  void OnWake() override;

 private:
  void answer(bool isAccept);
  std::int64_t _player = 0;
};

class ClanJoinRequestPopupView : public Component {
 public:
  Ref<Label> title, emptyObject;
  Ref<RecyclingList> scrollRect;
  Template<ClanJoinRequestElementCell> baseElement;
  Ref<ClanJoinYesNoPopupView> messageBoxPopup;
  Ref<Button> closeButton;
  FIELDS(title, emptyObject, scrollRect, baseElement, messageBoxPopup, closeButton)

  void OnWake() override;

 private:
  void show();
};

// Lists what each member did for the last season.
class ClanContributionRankPopupView : public Component {
 public:
  Ref<Label> title;
  Ref<RecyclingList> memberScroll;
  Template<ClanMemberElementCell> baseCell;
  Ref<Button> closeButton;
  FIELDS(title, memberScroll, baseCell, closeButton)

  void OnWake() override;
};
