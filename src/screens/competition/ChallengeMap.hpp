#pragma once

#include <cstdint>
#include <vector>

#include "engine/shows/Tween.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Carousel.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/RecyclingList.hpp"
#include "screens/competition/ChallengeMedals.hpp"
#include "screens/competition/ChallengeScrollViewModel.hpp"
#include "screens/competition/ChallengeStagePopup.hpp"
#include "screens/competition/ChallengeViewModel.hpp"
#include "screens/competition/InGameChallenge.hpp"
#include "tables/Table.hpp"
#include "ui/ChainAnimatorController.hpp"
#include "ui/UiGolfUserProfile.hpp"
#include "ui/View.hpp"

// --- The way from stage to stage

// A stage on the way: its number with the medal that the player has, or a lock.
class ChallengeMedalButtonView : public Component {
 public:
  Ref<Button> button;
  Ref<Image> medal;
  Ref<Label> index;
  FIELDS(button, medal, index)

  void SetData(const PinewickGame::ChallengeStage& stage);
  void SetData(std::int32_t lockedStage);
  std::int32_t Stage() const { return _stage.Stage; }
  std::int32_t Mission() const { return _isOpen ? _stage.Mission : -1; }

  void OnWake() override;

 private:
  PinewickGame::ChallengeStage _stage;
  bool _isOpen = false;
};

// Stands on the way between the stages, and names the tour that opens the next ones.
class ChallengeTourTitleView : public Component {
 public:
  Ref<Image> titleImage;
  Ref<Label> tourName;
  Ref<SceneObject> lockImage;
  FIELDS(titleImage, tourName, lockImage)

  void SetTour(std::int32_t tour);
  bool IsClear = false;  // whether the tour is open
};

// All stages of the season on one winding way. Each tour that the player's trophies have opened opens some more.
class ChallengeNewView : public Component {
 public:
  Ref<ScrollView> scroll;
  Template<ChallengeMedalButtonView> buttonBase;
  Template<ChallengeTourTitleView> tourTitleView;
  Template<Image> line;
  Ref<UiGolfUserProfile> myProfile;
  Ref<Image> currentObject;  // marks the latest stage until it has its silver medal
  Ref<Label> currentText;
  std::vector<Vector2> buttonPos{
      {104, 46}, {104, -46}, {104, -46}, {104, 46}};  // steps from one place to the next, which are repeated
  float scrollDelay = 0.1f;
  FIELDS(scroll, buttonBase, tourTitleView, line, myProfile, currentObject, currentText, buttonPos, scrollDelay)

  // How many of all stages in the table are open.
  static std::int32_t GetMaxStage();
  // Whether the player has won the way to a stage, and his tours reach so far.
  static bool IsOpen(std::int32_t stage);

  void OnWake() override;
  void OnEnable() override;

 private:
  struct Place {
    Vector2 Where;
    Ref<ChallengeMedalButtonView> Stage;
    Ref<ChallengeTourTitleView> Title;
    Ref<Image> Line;  // joins the place to the one before
    bool IsClear() const { return Stage ? Stage->Mission() >= 0 : Title->IsClear; }
  };
  void MakeMap();
  void add(Place place);
  void OnSetMyDatas();
  void ScrollTo(std::int32_t stage);

  std::vector<Place> _way;
  std::int32_t _latest = 0;  // the last stage that is open
  Subscription _delay;
  Tween _scrolling;
};

// --- The cards of the stages

class ChallengeScrollViewCell : public CarouselCell<Ptr<ChallengeCellData>, int> {
 public:
  Ref<Image> bgImage, courseImage;  // show the course on which the hole is
  Ref<Label> stageText, holeInfoText;
  Ref<Button> showStageInfoButton, closeStageInfoButton;
  Ref<SceneObject> pageFront, pageInfo;
  Ref<Label> missionTitle;  // on the front page, as the medals are
  ChallengeMedalViews medals;
  std::array<Ref<Label>, 3> missionTexts;  // on the other one
  Ref<SceneObject> lockObject, completeObject;
  Ref<ChainAnimatorController> chainAnimatorController;  // takes the lock away
  Ref<Label> allClearObject;                             // says that no medal is left, but rewards are
  Ref<Button> getRewardButton;
  Ref<ChallengePlayRootView> playRootView;
  Ref<InGameChallengeShotCounterView> shotCounter;  // shows as many shots as the next medal allows
  float interval = 0.25f;                           // distance between cards, the same as in the carousel
  FIELDS(bgImage, courseImage, stageText, holeInfoText, showStageInfoButton, closeStageInfoButton, pageFront, pageInfo,
         missionTitle, medals, missionTexts, lockObject, completeObject, chainAnimatorController, allClearObject,
         getRewardButton, playRootView, shotCounter, interval)

  void UpdateContent(const Ptr<ChallengeCellData>& cell) override;
  void UpdatePosition(float position) override;
  void OnWake() override;
  void OnLateFrame() override { place(); }  // turning the screen puts all cards into the middle

 private:
  void place();
  void allowReward();
  void showPage(bool isInfo);
  void updateContentsImpl();
  void showLock();
  void unlock();

  float _fromMiddle = 0;  // distance from the middle, in cards
  Ptr<ChallengeCellData> _cell;
  Subscription _changes, _unlocking;
  std::int32_t _unlocked = 0;  // the stage whose lock is falling off
};

class ChallengeScrollView : public Carousel<ChallengeScrollViewCell> {
 public:
  Ref<ScrollPositionController> scrollPositionController;
  FIELDS_OF(Carousel<ChallengeScrollViewCell>, scrollPositionController)

  void OnWake() override;

 private:
  void UpdateData();
};

// A row of the list that tells what each stage brings.
class ChallengeRewardInfoViewCell : public ListRowOf<golf::TbChallenge> {
 public:
  Ref<Label> roundText;
  std::array<Ref<ChallengeRewardIconView>, 3> rewards;
  FIELDS(roundText, rewards)

  void UpdateItemData(const Ptr<golf::TbChallenge>& row) override;
};

class ChallengeRewardInfoView : public Component {
 public:
  Ref<Label> title;
  Ref<RecyclingList> list;
  Template<ChallengeRewardInfoViewCell> itemBase;
  Ref<Button> closeButton;
  FIELDS(title, list, itemBase, closeButton)

  void OnWake() override;
};

// --- The screen

// A number on the ruler below the progress.
class ChallengeRulerMark : public Component {
 public:
  Ref<Image> tick;
  Ref<Label> number;
  FIELDS(tick, number)
};

class ChallengeView : public MonoView<ChallengeViewModel> {
 public:
  Ref<Label> timerText;
  Ref<Button> rewardButton;
  Ref<ChallengeNewView> way;
  Ref<Image> progressBar;
  Template<ChallengeRulerMark> rulerUnitBaseObject;
  std::int32_t rulerUnit = 5;  // stages from one mark to the next
  Ref<Button> cursor;          // shows where the player is; a tap leads to his stage
  Ref<ChallengeScrollView> cards;
  Ref<ChallengeRewardInfoView> rewardsPopup;
  FIELDS(timerText, rewardButton, way, progressBar, rulerUnitBaseObject, rulerUnit, cursor, cards, rewardsPopup)

  void OnAwake() override;

 private:
  // Tells the rules once a season, to a player who hasn't played in it.
  void OnChallengeModeRootVisible() const;
  void makeRuler();
  void showProgress();
};

// The Home tab's screen for the challenge. It asks the server for the player's stages whenever he comes here.
class ChallengeDepth : public Component {
 public:
  Ref<ChallengeView> view;
  FIELDS(view)

  void OnEnable() override;
  void OnDisable() override;
};
