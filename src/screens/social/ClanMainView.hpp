#pragma once

#include "engine/shows/Tween.hpp"
#include "engine/ui/InputField.hpp"
#include "screens/competition/UiTournamentMedalDescription.hpp"
#include "screens/home/UiMenu_Base.hpp"
#include "screens/social/ClanJoinView.hpp"
#include "screens/social/ClanMainViewModel.hpp"
#include "screens/social/ClanMembers.hpp"
#include "screens/social/ClanProfilePopupViewModel.hpp"
#include "screens/social/UiClanChatPage.hpp"
#include "screens/social/UiClanLeaguePage.hpp"
#include "ui/RedDots.hpp"

// Lets the owner change what there is to change about the clan; its name stays.
class UiClanInfoChangePopup : public Component {
 public:
  Ref<Label> title;
  Ref<ClanOptionsBoard> options;
  Ref<InputField> welcomeInput;
  Ref<Label> welcomeLength;
  Ref<Button> closeButton, saveButton;
  FIELDS(title, options, welcomeInput, welcomeLength, closeButton, saveButton)

  void OnWake() override;
  void OnEnable() override;

 private:
  void show();
  void save();

  bool _isLoading = false;  // the server has yet to tell what others have changed
};

// Shows any clan to a player who may want to join it.
class ClanProfilePopupView : public MonoView<ClanProfilePopupViewModel> {
 public:
  Ref<UiClanIcon> uiClanIcon;
  Ref<Label> clanName, clanDesc, locationText, leagueNameText, joinType;
  Ref<Label> leagueText;  // the lowest league from which the clan takes players
  Ref<Image> locationImage, clanLeagueIcon, leeagueImage;
  Ref<Label> memberParam;  // the parameters "0" and "1" are the members and the places
  Ref<RecyclingList> scrollRect;
  Template<ClanMemberElementCell> baseCell;
  Ref<Button> closeButton, joinReqbutton, leaveReqbutton;
  FIELDS(uiClanIcon, clanName, clanDesc, locationText, leagueNameText, joinType, leagueText, locationImage,
         clanLeagueIcon, leeagueImage, memberParam, scrollRect, baseCell, closeButton, joinReqbutton, leaveReqbutton)

  void OnAwake() override;

 private:
  void show(const PinewickGame::GetClanInfoRes& info);
  void showButtons(const PinewickCommon::tblClan& clan);
  void join();
  static bool isGoodEnough(const PinewickCommon::tblClan& clan);
};
class ClanProfilePopupViewLink : public ViewLinker<ClanProfilePopupViewModel, ClanProfilePopupView> {};

// The player's clan: its members, their chat and its league. The page opens with the clan's badge and name, which go
// once the server has told of the clan.
class ClanMainPageView : public Component {
 public:
  Ref<UiClanIcon> icon;
  Ref<Button> clanButton;
  Ref<Label> clanName, clanLeagueName;
  Ref<Image> clanLeagueIcon;
  Ref<Label> memberParam;          // the parameters "0" and "1" are the members and the places
  Ref<Label> textLastSeasonPoint;  // the parameter "0" is the points
  Ref<Button> settingButton, requestJoinListButton, btnRankingInfo;
  Ref<UiBasicRedDot> redDot;
  std::vector<Ref<Button>> tabs{3};
  Ref<UiBasicRedDot> chatRedDot;  // counts lines that the player hasn't seen
  Ref<RecyclingList> memberScroll;
  Template<ClanMemberElementCell> baseCell;
  Ref<UiClanChatPage> chatPage;
  Ref<UiClanLeaguePage> leaguePage;
  Ref<UiTournamentMedalDescription> medalDescription;  // explains a member's medal
  Ref<ClanMemberProfileView> memberPopup;
  Ref<ClanJoinRequestPopupView> requestsPopup;
  Ref<ClanContributionRankPopupView> contributionPopup;
  Ref<UiClanInfoChangePopup> settingsPopup;
  Ref<SceneObject> openingEvent;   // covers the page with the badge, the name and the welcome
  Ref<SceneObject> openingGround;  // behind them; closes over its middle before the page is seen
  float titleOpenSpeed = 1;        // seconds for that
  Ref<UiClanIcon> openingIcon;
  Ref<Label> clanNameText, welcomeObject;
  FIELDS(icon, clanButton, clanName, clanLeagueName, clanLeagueIcon, memberParam, textLastSeasonPoint, settingButton,
         requestJoinListButton, btnRankingInfo, redDot, tabs, chatRedDot, memberScroll, baseCell, chatPage, leaguePage,
         medalDescription, memberPopup, requestsPopup, contributionPopup, settingsPopup, openingEvent, openingGround,
         titleOpenSpeed, openingIcon, clanNameText, welcomeObject)

  void OnWake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void show();
  void showTab(std::size_t tab);
  void showTitle();
  void endTitle();
  void closePopups();

  Tween _opening;
};

// The tab of the clan.
class UiMenu_Event : public UiMenu_Base {
 public:
  UiMenu_Event() : UiMenu_Base(MenuType::Event) {}

  Ref<ClanJoinOrCreateView> joinOrCreateView;
  Ref<ClanMainPageView> mainPageView;
  Ref<Label> commingSoon;  // shown when clans are switched off
  Ref<Button> exitButton;
  OptionalRef<Component> cheatRoot;  // the developers' tools, in a program that has them
  FIELDS_OF(UiMenu_Base, joinOrCreateView, mainPageView, commingSoon, exitButton, cheatRoot)

  void OnMenuSelected() override;
  void OnMenuDeselect() override;
  void OnWake() override;

 private:
  void choose();
};
