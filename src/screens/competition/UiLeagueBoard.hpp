#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/RecyclingList.hpp"
#include "protocol/common/Social.hpp"
#include "screens/competition/LeagueRanking.hpp"
#include "screens/competition/OwnRow.hpp"
#include "ui/ServerCountdown.hpp"

class UiClanIconView;
class UiGolfUserProfile;
namespace golf {
struct TbClanLeague;
struct TbLeague;
}  // namespace golf
namespace PinewickGame {
struct GetGlobalRankRes;
}

// A player of a league's ranking with the chest that his rank would win, or the line between those who rise, stay and
// fall.
class UiLeagueRankView : public ListRowOf<UiLeagueCellData> {
 public:
  using RankViewState = UiLeagueCellData::RankViewState;

  Ref<SceneObject> contents;
  Ref<Label> dividerText;
  Ref<Label> rankText, userNameText, goldText;
  Ref<UiGolfUserProfile> uiGolfUserProfile;
  Ref<UiClanIconView> uiClanIconView;
  Ref<Button> chestButton;
  Ref<Image> frame;
  Sprite myProfileFrame{"today"}, otherUserFrame{"card"};
  FIELDS(contents, dividerText, rankText, userNameText, goldText, uiGolfUserProfile, uiClanIconView, chestButton, frame,
         myProfileFrame, otherUserFrame)

  void UpdateItemData(const Ptr<UiLeagueCellData>& cell) override;
  void SetState(RankViewState state);
  void OnWake() override;

 private:
  std::int32_t _chest = 0;
};

// Shows how the player's league helps him.
class UiLeagueBonusView : public Component {
 public:
  Ref<Image> icon;
  Ref<Label> leagueName, bonusText;
  FIELDS(icon, leagueName, bonusText)
  void Initialize(std::int32_t league);
};

// Shows the player's own division.
class UiMyLeagueInfoBoard : public Component {
 public:
  Ref<Label> remainTime;  // the parameters "0", "1" and "2" are days, hours and minutes
  Ref<Image> leagueIcon;
  Ref<Label> leagueName, bonusText;
  std::array<Ref<UiLeagueBonusView>, 4> bonusViews;
  Ref<RecyclingList> leagueInfoScrollView;
  Template<UiLeagueRankView> itemBase;
  FIELDS(remainTime, leagueIcon, leagueName, bonusText, bonusViews, leagueInfoScrollView, itemBase)

  // The time that a season still has, as "2 days 3 hours 10 minutes".
  static std::string TimeText(std::int64_t seconds);

  void OnEnable() override;

 private:
  void makeLeaderBoard(const golf::TbLeague& league);
  OwnRow _ownRow;
};

// A row of the world ranking: a player, or how many are left out between the best and this device's player.
struct UiLeagueGlobalCellData {
  PinewickCommon::GlobalPlayerRank Player;
  std::int32_t positionDistance = 0;  // number of players who are left out; 0 for a player's row
  bool isMyView = false;

  using List = std::vector<Ptr<UiLeagueGlobalCellData>>;
  static List ListOf(const PinewickGame::GetGlobalRankRes& answer);
};

class UiLeagueGlobalRankView : public ListRowOf<UiLeagueGlobalCellData> {
 public:
  Ref<SceneObject> contents;
  Ref<Label> distanceText;
  Ref<Label> rankText, userNameText, trophyText;
  Ref<UiGolfUserProfile> uiGolfUserProfile;
  Ref<UiClanIconView> uiClanIconView;
  Ref<Image> frame;
  Sprite myProfileFrame{"today"}, otherUserFrame{"card"};
  FIELDS(contents, distanceText, rankText, userNameText, trophyText, uiGolfUserProfile, uiClanIconView, frame,
         myProfileFrame, otherUserFrame)

  void UpdateItemData(const Ptr<UiLeagueGlobalCellData>& cell) override;
};

// Shows the players with the most trophies in the world, and those around this device's player.
class UiWorldLeagueInfoBoard : public Component {
 public:
  Ref<RecyclingList> leagueGlobalInfoScrollView;
  Template<UiLeagueGlobalRankView> itemBase;
  FIELDS(leagueGlobalInfoScrollView, itemBase)

  void OnWake() override;
  void OnEnable() override;

 private:
  OwnRow _ownRow;
};

// The emblem of a league: leagues of one kind share a ground, and clubs on it tell them apart.
class UiLeagueIconMaker : public Component {
 public:
  Ref<Image> background;
  std::array<Ref<Image>, 3> clubs;
  FIELDS(background, clubs)

  void Initialize(std::int32_t grade);
  static std::size_t GetClubNum(std::int32_t grade);
};

class UiAllLeagueView : public ListRowOf<golf::TbLeague> {
 public:
  Ref<UiLeagueIconMaker> emblem;
  Ref<Image> frame;
  Ref<Label> leagueName, bonusText;
  Ref<UiGolfUserProfile> uiGolfUserProfile;  // the player himself, shown in his own league
  Ref<SceneObject> lockObject;
  FIELDS(emblem, frame, leagueName, bonusText, uiGolfUserProfile, lockObject)

  void UpdateItemData(const Ptr<golf::TbLeague>& league) override;
};

// Lists all leagues, from the highest down.
class UiAllLeagueInfoBoard : public Component {
 public:
  Ref<RecyclingList> leagues;
  Template<UiAllLeagueView> itemBase;
  FIELDS(leagues, itemBase)

  void OnEnable() override;

 private:
  OwnRow _ownRow;
};

// The window of the leagues. It opens with the ranking of the player's division.
class UiLeagueBoard : public Component {
 public:
  ENUM_MEMBER(LeagueBoardState, std::int32_t, MyLeague, WorldLeague, AllLeagueInfo)

  Ref<Label> title;
  std::array<Ref<Button>, 2> buttons;  // of the player's own league and of the world
  Ref<UiMyLeagueInfoBoard> myLeague;
  Ref<UiWorldLeagueInfoBoard> worldLeague;
  Ref<UiAllLeagueInfoBoard> allLeagueInfo;
  Ref<Button> allLeaguesButton, backButton;  // lead from the player's league to all of them, and back
  Ref<Button> closeButton;
  FIELDS(title, buttons, myLeague, worldLeague, allLeagueInfo, allLeaguesButton, backButton, closeButton)

  void ShowLeagueBoard(bool show) { SetActive(show); }
  void OnClickBoardTypeButton(LeagueBoardState state);

  void OnWake() override;
  void OnEnable() override;
  void OnDisable() override { _season.Stop(); }

 private:
  ServerCountdown _season;
};
