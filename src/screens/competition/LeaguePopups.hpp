#pragma once

#include <cstdint>
#include <vector>

#include "engine/Callback.hpp"
#include "engine/RoutineSlot.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/RecyclingList.hpp"
#include "protocol/game/LeagueRecords.hpp"
#include "screens/competition/OwnRow.hpp"
#include "screens/competition/UiLeagueBoard.hpp"

namespace PinewickGame {
struct GetLeagueRankResultRes;
}

// Shows the player's old league turn into his new one.
class UiPromotionBoard : public Component {
 public:
  ENUM_MEMBER(State, std::int32_t, Remaining, Promotion, Demotion, End)

  Ref<Image> background;  // has the colour of what has happened
  Ref<UiLeagueIconMaker> beforeIcon, afterIcon;
  Ref<Label> promotionText, leagueName, bonusText;
  Ref<SceneObject> promotionParticle;  // plays around a higher league
  Ref<Label> touchText;                // appears once the player may go on
  Ref<Button> touchButton;
  FIELDS(background, beforeIcon, afterIcon, promotionText, leagueName, bonusText, promotionParticle, touchText,
         touchButton)

  static State GetState(std::int32_t previous, std::int32_t current);
  void Initialize(std::int32_t previous, std::int32_t current, Callback<> touchCallBack);

  void OnWake() override;

 private:
  void setLeague(std::int32_t league);
  Routine change(std::int32_t next, bool isHigher);

  RoutineSlot _change;
  bool _isComplete = false;
  Callback<> _touched;
};

// Tells once how a season of the league has ended: the final ranking, then the change of league.
class UiLeagueUpDownPopup : public Component {
 public:
  Ref<SceneObject> uiLeaderBoard;
  Ref<Image> prefLeagueIcon;
  Ref<Label> prefLeagueText;
  Ref<RecyclingList> leaderboardScrollView;
  Template<UiLeagueRankView> itemBase;
  Ref<Button> okButton;
  Ref<UiPromotionBoard> uiPromotionBoard;
  FIELDS(uiLeaderBoard, prefLeagueIcon, prefLeagueText, leaderboardScrollView, itemBase, okButton, uiPromotionBoard)

  void Initialize(Callback<> onClickOkCallBack);
  void OnClickOkButtonClick();

  void OnWake() override { Listen(okButton->Clicked, &UiLeagueUpDownPopup::OnClickOkButtonClick); }

 private:
  void makeScrollData(const PinewickGame::LeagueSeasonChange& change, std::int32_t season);
  Callback<> _ok;
  OwnRow _ownRow;
};

// Tells over the results of a match that the player has risen in his division. His row flies into its new place.
class UiLeagueUpPopup : public Component {
 public:
  Ref<Label> title, leagueName, remainTime;
  Ref<Image> leagueIcon;
  Ref<RecyclingList> ranks;
  Template<UiLeagueRankView> rankView;
  Ref<Button> okButton;
  FIELDS(title, leagueName, remainTime, leagueIcon, ranks, rankView, okButton)

  // Asks what the match has changed. `goOn` is called once, whatever comes of that: at once when there is nothing to
  // show, or else when the player has seen it.
  void Initialize(Callback<> goOn);

  void OnWake() override { Listen(okButton->Clicked, &UiLeagueUpPopup::goOn); }

 private:
  void whenLeagueRankResultReceived(const PinewickGame::GetLeagueRankResultRes& answer);
  void setBasicInfo(std::int32_t grade, std::int64_t remainSeconds);
  void startDirection(int own);
  void goOn();

  Callback<> _goOn;
  Subscription _answer;
};

// Shows whether the player has moved in his division since he looked at its ranking last.
class UiLeagueArrow : public Component {
 public:
  Ref<Label> icon;
  FIELDS(icon)

  void OnWake() override;

 private:
  void setState();
};
