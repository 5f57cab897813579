#pragma once

#include <array>
#include <cstdint>

#include "engine/ui/Button.hpp"
#include "engine/ui/Carousel.hpp"
#include "engine/ui/Label.hpp"
#include "hud/HolePreviewTeePosView.hpp"
#include "protocol/common/Nearpin.hpp"
#include "screens/competition/CourseGate.hpp"
#include "screens/competition/NearpinRanking.hpp"
#include "screens/competition/TourConditionsView.hpp"
#include "screens/competition/UiBestPlayers.hpp"
#include "screens/competition/UiTournamentStarRewardBoard.hpp"
#include "ui/ServerCountdown.hpp"

class UiTip;

// A reward for a number of plays.
class UiNearpinChallengeStarRewardCell : public Component {
 public:
  ENUM_MEMBER(ViewState, std::int32_t, Lock, UnLock, Rewarded, None)

  Ref<UiRewardBubble> bubble;
  Ref<Label> stepCount;   // number of plays that it takes
  Ref<Image> gaugeCount;  // fills from the reward before to this one
  FIELDS(bubble, stepCount, gaugeCount)

  using Row = Ptr<golf::TbNearpinChallengeReward>;
  void UpdateItemData(const Row& row, const Row& before);
  void OnReceiveReward(const PinewickGame::NearpinChallengePlayRewardRes& answer);
  static ViewState GetViewState(const golf::TbNearpinChallengeReward& row);

  void OnWake() override;

 private:
  Row _row;
};

// What the days of a strip share.
struct NearpinChallengeRewardDayscrollViewContext {
  Signal<std::int32_t> OnPressedCell;  // with the day's place in the week
};

// A day of the week, and how close the player has come on it. Its item is the day's place in the week, from Monday on.
class NearpinChallengeRewardDayView : public CarouselCell<std::int32_t, NearpinChallengeRewardDayscrollViewContext> {
 public:
  Ref<Button> button;
  Ref<Label> textDay, textRecord;
  float interval = 0.2f;  // distance between days, the same as in the strip
  FIELDS(button, textDay, textRecord, interval)

  static constexpr std::int32_t Days = 7;
  static std::int32_t DayOf(std::int32_t place) { return (place + 1) % Days; }
  static std::int32_t PlaceOf(std::int32_t day) { return (day + Days - 1) % Days; }

  void SetContext(const Ptr<NearpinChallengeRewardDayscrollViewContext>& context) override { _context = context; }
  void UpdateContent(const std::int32_t& place) override;
  void UpdatePosition(float position) override;
  void OnWake() override;

 private:
  Ptr<NearpinChallengeRewardDayscrollViewContext> _context;
};

// The days of the week side by side. The player looks at the one in the middle.
class UiNearpinChallengeRewardDayScrollView : public Carousel<NearpinChallengeRewardDayView> {
 public:
  Ref<ScrollPositionController> scrollPositionController;
  FIELDS_OF(Carousel<NearpinChallengeRewardDayView>, scrollPositionController)

  void OnWake() override;
  void ScrollTo(std::int32_t place);
};

// Tells how close the ball must come, and which chest that brings once a day.
class NearpinChallengeResultRewardBoxElement : public Component {
 public:
  Ref<Label> textMessage;
  Ref<UiRewardBubble> bubble;
  Ref<Image> frame;
  Sprite normalFrame{"card"}, wonFrame{"today"};
  FIELDS(textMessage, bubble, frame, normalFrame, wonFrame)

  void OnWake() override;

  void SetData(std::size_t index, const golf::TbNearpinChallengeReward& row, bool isRewardReceived);
  void SetWon(bool isWon) { frame->Sprite = isWon ? wonFrame : normalFrame; }  // whether the last try has won it
  static std::string RangeText(std::size_t index, const golf::TbNearpinChallengeReward& row);

 private:
  Reward _goods;
};

// The near-pin challenge: the hole of the day in three levels, with what there is to win, and the ways into a try.
class NearpinChallengePopupView : public MonoView<NearpinChallengePopupViewModel> {
 public:
  static constexpr std::size_t Bands = 7;

  std::array<Ref<Button>, 3> levels;
  Ref<UiNearpinChallengeRewardDayScrollView> days;
  Ref<Button> leftButton, rightButton;  // lead to the day before and the next one
  Ref<Label> courseName, textRank;
  Ref<Image> holeImage;  // shows the hole, on courses that have pictures
  Ref<HolePreviewTeePosView> tee;
  Ref<TourConditionsView> conditions;
  std::array<Ref<NearpinChallengeResultRewardBoxElement>, Bands> bands;
  Ref<Button> freePlay, payPlay;
  Ref<Label> freePlayText;  // the parameter "0" is the number of free tries
  Ref<Label> payPlayText;   // the parameters "cur" and "max" are the tickets that are left, and of how many
  Ref<Image> progress;      // progress of a course's download
  std::array<Ref<Button>, 2> shopItems;
  std::array<std::int32_t, 2> shopIdxs{1901, 1902};
  Ref<Button> rankingButton, tipButton, helpButton;
  Ref<NearpinChallengeRankingPopup> rankingPopup;
  Ref<NearpinChallengeSeasonRewardPopup> prizesPopup;
  Ref<NearpinChallengeSeasonRewardBox> seasonPopup;
  Ref<UiBestPlayersPopup> bestPlayersPopup;
  Ref<NearpinChallengeUserInfoPopup> playerPopup;
  Template<UiTip> tip;
  FIELDS(levels, days, leftButton, rightButton, courseName, textRank, holeImage, tee, conditions, bands, freePlay,
         payPlay, freePlayText, payPlayText, progress, shopItems, shopIdxs, rankingButton, tipButton, helpButton,
         rankingPopup, prizesPopup, seasonPopup, bestPlayersPopup, playerPopup, tip)

  void OnAwake() override;
  void OnEnable() override { refresh(); }
  void OnDisable() override;

 private:
  void listenToAnswers();
  void refresh();
  void SelectLevel(std::int32_t level);
  void showDay();
  void UpdatePlayButton();
  void OnClickPlay(bool useBuyCount);
  void OnClickRanking();
  void showBest(const PinewickGame::NearpinChallengeBestPlayersRes& answer);
  void showPending();

  std::int32_t _day = 0;  // the day that the player looks at
  // How far the end of a season has been told: first its best players, then the rewards.
  bool _isShowBestPlayers = false;
  Maybe<PinewickGame::NearpinChallengeRankRewardRes> _seasonReward;
  Ref<UiTip> _tip;
  CourseGate _course;
  TapGuard _taps{0.5};
};

// The Home tab's screen for near pin. It asks for what is new, and leads back when nothing can be played.
class NearpinChallengeMode : public Component {
 public:
  Ref<NearpinChallengePopupView> view;
  std::array<Ref<UiNearpinChallengeStarRewardCell>, 4> starRewardCells;  // rewards for numbers of plays
  FIELDS(view, starRewardCells)

  void OnWake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void show();
  void updatePlayRewardReceived();
  void awaitNewDay(const PinewickGame::NearpinChallengeInfoRes& today);
  void tellClosed();
  Routine leave();

  ServerCountdown _today;
  std::int32_t _endedDay = -1;  // the last day after whose end the server was asked for the next one
};
