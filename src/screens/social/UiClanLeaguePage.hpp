#pragma once

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/RecyclingList.hpp"
#include "protocol/game/Clans.hpp"
#include "tables/TablesFwd.hpp"
#include "ui/ServerCountdown.hpp"
#include "ui/UiClanIcon.hpp"

// Shows the name and crest of a clan's league; hides them for an unknown one.
void ShowClanLeague(std::int32_t league, Label& name, Image& crest);

// A clan in a ranking, or the line above which clans rise or below which they fall.
struct ClanLeagueViewData {
  enum class State : std::uint8_t { Clan, Promotion, Demotion };

  State state = State::Clan;
  PinewickCommon::ClanRank clanRank;
  std::int32_t previousRank = -1;  // last rank of the player's clan; -1 where it isn't told

  using List = std::vector<Ptr<ClanLeagueViewData>>;
  // Makes the rows. There are lines behind the last rank that rises and the last that stays; 0 for no line.
  static List ListOf(const std::vector<PinewickCommon::ClanRank>& clans, std::int32_t lastRising,
                     std::int32_t lastStaying);
  static int PlaceOfMine(const List& list);  // place of the player's clan; 0 when it isn't in the list
};

class UiClanLeagueView : public ListRowOf<ClanLeagueViewData> {
 public:
  Ref<Image> frame;  // the player's clan has another one
  Ref<SceneObject> clanFrame;
  Ref<Label> dividerText;
  Ref<Label> rank, movement, clanName, point, members;
  Ref<UiClanIcon> clanIcon;
  Ref<Image> nationIcon;
  Ref<Image> leagueLabel;  // has the colour of the clan's league
  Ref<Button> button;
  FIELDS(frame, clanFrame, dividerText, rank, movement, clanName, point, members, clanIcon, nationIcon, leagueLabel,
         button)

  void UpdateItemData(const Ptr<ClanLeagueViewData>& data) override;
  void OnWake() override;

 private:
  std::int64_t _clan = 0;
};

// Shows what a league gives the members of a clan.
class UiClanRewardView : public Component {
 public:
  Ref<Label> memberPlus, trophies, chestGems, clubBags;
  bool showsMissing = false;  // as "-", for a list in which they stand in columns; otherwise they are hidden
  FIELDS(memberPlus, trophies, chestGems, clubBags, showsMissing)

  void Initialize(std::int32_t league);
};

// A row of the list of leagues, with what a league gives.
class UiClanLeagueInfoView : public ListRowOf<golf::TbClanLeague> {
 public:
  Ref<Image> frame, leagueIcon, lockIcon;
  Ref<Label> leagueName;
  Ref<UiClanRewardView> uiClanRewardView;
  std::vector<Color> leagueTypeColor{{0.54f, 0.31f, 0.13f, 1}, {0.28f, 0.36f, 0.45f, 1}, {0.55f, 0.38f, 0, 1}};
  FIELDS(frame, leagueIcon, lockIcon, leagueName, uiClanRewardView, leagueTypeColor)

  void UpdateItemData(const Ptr<golf::TbClanLeague>& league) override;
};

// Lists all leagues, the highest first.
class UiClanLeagueRewardPopup : public Component {
 public:
  Ref<Label> title;
  Ref<RecyclingList> leagues;
  Template<UiClanLeagueInfoView> itemBase;
  Ref<Button> closeButton;
  FIELDS(title, leagues, itemBase, closeButton)

  void OnWake() override;
  void OnEnable() override;
};

// Shows how the player's clan stands in its league, and how long the season lasts.
class UiClanLeaguePage : public Component {
 public:
  Ref<Label> leagueName, timerText;
  Ref<Image> leagueIcon;
  Ref<UiClanRewardView> uiClanRewardView;
  Ref<RecyclingList> uiClanLeagueScrollView;
  Template<UiClanLeagueView> itemBase;
  Ref<Label> noClansText;
  Ref<Label> restTimerText;  // shown between two seasons
  Ref<Button> infoButton;
  Ref<UiClanLeagueRewardPopup> uiClanLeagueRewardPopup;
  FIELDS(leagueName, timerText, leagueIcon, uiClanRewardView, uiClanLeagueScrollView, itemBase, noClansText,
         restTimerText, infoButton, uiClanLeagueRewardPopup)

  void SendPacket();

  void OnWake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void take(const PinewickGame::ClanRanksRes& answer);
  void showLeague() const;
  void showTime(std::int64_t seconds) const;
  void showClans(const PinewickGame::ClanRanksRes& answer) const;

  bool _isRunning = false;  // whether a season runs; otherwise the next one is awaited
  ServerCountdown _season;
};

// An arrow on the button of the clan's tab, when the clan's rank has changed since the player last saw it.
class UiClanLeagueArrow : public Component {
 public:
  Ref<Label> arrow;
  FIELDS(arrow)

  void Initialize(std::int32_t now, std::int32_t before);  // hides the arrow when both are equal
};

// Shows into which league a season has led the clan.
class UiClanLeaguePromotionBoard : public Component {
 public:
  Ref<Label> leagueName, changeText;
  Ref<Image> leagueIcon;
  Ref<UiClanLeagueArrow> uiClanLeagueArrow;
  Ref<UiClanRewardView> uiClanRewardView;
  FIELDS(leagueName, changeText, leagueIcon, uiClanLeagueArrow, uiClanRewardView)

  void Initialize(std::int32_t before, std::int32_t now);  // both are leagues
};

// Tells once how a season of the clan league has ended: first its ranking, then what follows from that. The reward
// comes when the board is closed.
class UiClanLeagueChangeBoard : public Component {
 public:
  Ref<SceneObject> ranking;
  Ref<Label> leagueName;
  Ref<Image> leagueIcon;
  Ref<RecyclingList> uiClanLeagueScrollView;
  Template<UiClanLeagueView> itemBase;
  Ref<Button> okButton;
  Ref<UiClanLeaguePromotionBoard> promotionBoard;
  Ref<Button> closeButton;
  FIELDS(ranking, leagueName, leagueIcon, uiClanLeagueScrollView, itemBase, okButton, promotionBoard, closeButton)

  void Initialize(const PinewickGame::ClanLeagueChangeRes& answer);
  void OnClickOkButton();
  void ClosePopup();

  void OnWake() override;

 private:
  Maybe<PinewickCommon::RewardItem> _reward;
  Maybe<PinewickCommon::ChestItem> _chest;
};

// Watches over the clan from the home screen: new chat lines, its rank, and the end of a season.
class UiClanMenu : public Component {
 public:
  Template<UiClanLeagueChangeBoard> uiClanLeagueChangeBoardTemplate;
  Template<UiClanLeagueArrow> arrowTemplate;
  FIELDS(uiClanLeagueChangeBoardTemplate, arrowTemplate)

  // The key under which the rank that the player saw last is kept, here or on the league's page.
  static std::string GetRankKey();

  void OnStart() override;  // the bar with the tabs only wakes after this component

 private:
  void listenToServer();
  void takeRank(const PinewickGame::ClanRankCheckRes& answer);
  void showBadge() const;
  void whenTabIsOpened();

  bool _isSeasonChanged = false;
  bool _hasNewChat = false;  // whether there are new lines since the tab was open
  Ref<UiClanLeagueChangeBoard> _uiClanLeagueChangeBoard;
  Ref<UiClanLeagueArrow> _uiClanLeagueArrow;
};
