#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/RecyclingList.hpp"
#include "protocol/common/Tournaments.hpp"

class UiClanIconView;
class UiGolfUserProfile;

// A row of a step's ranking: a player, or a text between two groups of players.
struct TournamentRankRow {
  using PlayerRank = PinewickCommon::TournamentPlayerRank;

  Maybe<PlayerRank> Rank;
  Maybe<PlayerRank> Above;  // the player one rank higher in the same group
  std::string Text;
  std::int32_t Season = 0;
  bool IsPreSeason = false;

  using List = std::vector<Ptr<TournamentRankRow>>;
  // Makes the rows: first the players who advance as it stands, then those who don't, then those who have played too
  // few holes. In the final there is one group.
  static List ListOf(const Maybe<std::vector<Maybe<PlayerRank>>>& ranks, std::int32_t season, bool isPreSeason);
  static int OwnIndex(const List& list);  // 0 when the player isn't in the list

  // Says why the player stands behind the one above although both were equal at first. Empty when nothing differs, or
  // they weren't equal.
  std::string TieText() const;
  bool IsRealTie() const { return Rank && Above && Rank->Rank == Above->Rank; }
};

class UiTournamentRoundUserView : public ListRowOf<TournamentRankRow> {
 public:
  Ref<SceneObject> root;
  Ref<Label> description;  // the text of a row without a player
  Ref<Label> rankText, nameText, holesText, shotsText;
  Ref<UiGolfUserProfile> uiGolfUserProfile;
  Ref<UiClanIconView> uiClanIconView;
  Ref<Button> button;
  Ref<Button> tieButton;  // opens and closes the bubble, as the bubble itself does
  Ref<Label> tieSign;     // has one sign for equal players, and another where something has decided between them
  Ref<Button> tieBubble;
  Ref<Label> tieText;
  Ref<Image> frame;
  Sprite myFrame{"today"}, otherFrame{"card"};
  FIELDS(root, description, rankText, nameText, holesText, shotsText, uiGolfUserProfile, uiClanIconView, button,
         tieButton, tieSign, tieBubble, tieText, frame, myFrame, otherFrame)

  void UpdateItemData(const Ptr<TournamentRankRow>& row) override;
  void OnWake() override;

 private:
  Ptr<TournamentRankRow> _row;
};

// A hole and the player's result there, against par.
class UiGridColumn : public Component {
 public:
  Ref<Label> hole, result;
  Ref<Image> frame;
  Sprite normalSprite{"soft"}, selectedSprite{"today"};
  FIELDS(hole, result, frame, normalSprite, selectedSprite)

  void Show(const std::string& top, const std::string& bottom, bool selected);
};

// The scores of a step: up to nine holes in a row, with their sum.
class UiTournamentGrid : public Component {
 public:
  static constexpr std::size_t Holes = 18;

  std::array<Ref<UiGridColumn>, Holes> columns;
  Ref<UiGridColumn> frontSum, backSum;
  FIELDS(columns, frontSum, backSum)

  static constexpr std::ptrdiff_t HolesOfMatch = 3;

  // Shows the scores, and marks the holes of a match from an index on; an index below 0 marks none.
  void InitShotList(const std::vector<std::int32_t>& scores, std::int32_t maxHoleCount,
                    std::ptrdiff_t firstOfMatch = -1);

 private:
  void place(std::int32_t holes);
};

// The prize for a rank.
struct TournamentRewardData;
class UiTournamentRewardView : public ListRowOf<TournamentRewardData> {
 public:
  Ref<Label> rankText, totalCards, rareCards, epicCards, goldText, clanPoint;
  Ref<Image> chestIcon, ball1, ball2;
  Ref<Label> ball1Count, ball2Count;
  FIELDS(rankText, totalCards, rareCards, epicCards, goldText, clanPoint, chestIcon, ball1, ball2, ball1Count,
         ball2Count)

  void UpdateItemData(const Ptr<TournamentRewardData>& reward) override;
};

// The prizes of a grade, by rank.
class UiTournamentRewardScrollView : public Component {
 public:
  Ref<RecyclingList> list;
  Template<UiTournamentRewardView> itemBase;
  FIELDS(list, itemBase)

  void Initialize(std::uint8_t grade, bool isPreSeason);
};
