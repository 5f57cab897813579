#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/RecyclingList.hpp"
#include "protocol/game/Nearpin.hpp"
#include "screens/competition/NearpinChallengePopupViewModel.hpp"
#include "screens/competition/OwnRow.hpp"
#include "ui/View.hpp"

class UiClanIconView;
class UiGolfUserProfile;

// A row of a level's ranking: a player, or the number of players who are left out between two rows.
struct UiNearpinChallengeCellData {
  // What has decided between two players with the same total.
  ENUM_MEMBER(RankEqualState, std::int32_t, Normal, Equal_HoleInOne_Count, Equal_Score_Sum,
              Equal_HoleInOne_Count_Play_Time)

  PinewickCommon::UserSocialDetail userSocialDetail;
  PinewickCommon::NearpinChallengeRankSummary Record;
  RankEqualState state = RankEqualState::Normal;  // what decided against the player before
  bool isTied = false;                            // whether the player before or behind has the same total
  std::string tieText;
  std::int32_t gemCount = 0;  // gems that the rank would win
  std::string percent;        // the player's place in percent, when that decides about the reward
  bool isMyView = false;
  std::int32_t gap = 0;  // number of players who are left out; 0 for a player's row

  using List = std::vector<Ptr<UiNearpinChallengeCellData>>;
  static List ListOf(const PinewickGame::NearpinChallengeRanksRes& answer, std::int32_t level);
};

class UiNearpinChallengeRankView : public ListRowOf<UiNearpinChallengeCellData> {
 public:
  Ref<SceneObject> objectRankGroup;
  Ref<Label> rankPlaceText;  // stands in its place without a badge
  Ref<Label> rankText, percentText, userNameText, scoreText, gemText;
  Ref<UiGolfUserProfile> uiGolfUserProfile;
  Ref<UiClanIconView> uiClanIconView;
  Ref<Button> button, objectEqualButton;
  Ref<Button> objectEqualBallon;  // tells what has decided between two players with the same total
  Ref<Label> ballonText;
  Ref<Image> backGround;
  Sprite myProfileFrame{"today"}, otherUserFrame{"card"};
  FIELDS(objectRankGroup, rankPlaceText, rankText, percentText, userNameText, scoreText, gemText, uiGolfUserProfile,
         uiClanIconView, button, objectEqualButton, objectEqualBallon, ballonText, backGround, myProfileFrame,
         otherUserFrame)

  void UpdateItemData(const Ptr<UiNearpinChallengeCellData>& cell) override;
  void OnWake() override;

 private:
  Ptr<UiNearpinChallengeCellData> _cell;
};

// Shows the ranking of the season in a level.
class NearpinChallengeRankingPopup : public Component {
 public:
  Ref<Label> title;  // name of the level
  Ref<RecyclingList> list;
  Template<UiNearpinChallengeRankView> itemBase;
  Ref<Button> buttonBestPlayer, rewardsButton, closeButton;
  FIELDS(title, list, itemBase, buttonBestPlayer, rewardsButton, closeButton)

  void SetDataScrollView(const PinewickGame::NearpinChallengeRanksRes& answer);
  void OnWake() override;
  void OnEnable() override;

 private:
  OwnRow _ownRow;
};

// Shows what a player has reached on each day of the week. Of each group of days the best one counts.
class NearpinChallengeUserInfoPopup : public Component {
 public:
  static constexpr std::size_t Days = 7;
  struct Day {
    float Distance = 0;      // metres from the pin
    bool IsThere = false;    // false for a day to come
    bool IsBest = false;     // the best day of its group
    bool IsWaiting = false;  // today, and not played yet
  };
  static std::array<Day, Days> WeekOf(const PinewickGame::NearpinChallengePlayerRecordRes& answer);

  Ref<UiGolfUserProfile> uiGolfUserProfile;
  Ref<UiClanIconView> uiClanIconView;
  Ref<Label> userNameText, texttotalScore;
  std::array<Ref<Label>, Days> textDays;  // from Monday on
  Ref<Button> closeButton;
  FIELDS(uiGolfUserProfile, uiClanIconView, userNameText, texttotalScore, textDays, closeButton)

  void SetData(const PinewickGame::NearpinChallengePlayerRecordRes& answer);
  void OnWake() override;
};

// Shows what the ranks of the season bring, level by level.
class NearpinChallengeSeasonRewardPopup : public Component {
 public:
  Ref<Label> title;
  std::array<Ref<Label>, 3> levels;
  Ref<Button> closeButton;
  FIELDS(title, levels, closeButton)

  static std::string TextOf(std::int32_t level);
  void OnWake() override;
  void OnEnable() override;
};

// Shows what the last season has brought, one level after the other.
class NearpinChallengeSeasonRewardBox : public Component {
 public:
  Ref<Label> title, rank, gems;
  Ref<Button> nextButton;
  FIELDS(title, rank, gems, nextButton)

  void SetData(const PinewickGame::NearpinChallengeRankRewardRes& answer);
  void OnNextButton();
  Callback<> WhenClosed;

  void OnWake() override { Listen(nextButton->Clicked, &NearpinChallengeSeasonRewardBox::OnNextButton); }

 private:
  std::vector<PinewickGame::NearpinRankReward> _rewards;  // rewards that are still to be shown
  TapGuard _taps{0.5};
};
