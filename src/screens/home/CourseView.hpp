#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/ui/Button.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Slider.hpp"
#include "screens/home/CourseViewCellData.hpp"
#include "screens/rewards/Swelling.hpp"
#include "ui/ChainAnimatorController.hpp"

class CourseViewPrizeInfoView;
class TourPatchModel;
namespace PinewickGame {
struct GetItemTrophyChestRes;
struct ShopProductBuyRes;
}  // namespace PinewickGame

// The card of a tour: what it costs and gives, how far the player has come there, its star chest, and Play, which is
// the road into a match.
class CourseView : public Component {
 public:
  using ZRGameMode = PinewickCommon::ZRGameMode;

  // The tour. Parameters of the labels are "0", "1"…
  Ref<Image> courseBgFrame, tourTextFrame, prizeRibbonFrame;  // each tour has pictures of its own
  Ref<Label> tourText;
  Ref<Image> courseNameImage, courseMainImage;
  Ref<Label> trophyInfoText;          // who wins and loses how many trophies
  Ref<SceneObject> frientTrophyInfo;  // stands in place of that text among friends
  Ref<Label> myTrophyText;
  Ref<Image> trophyGauge;  // green, and red when it is full
  Ref<Label> reommendDriverText;
  // What the tour costs and gives.
  Ref<SceneObject> entryFeeTitle;
  Ref<Label> entryFeeParam;
  Ref<SceneObject> prizeBoard;
  Ref<Label> prizeTitle;
  Ref<Label> prizeParam;
  Ref<Label> freePlayText;
  Ref<CourseViewPrizeInfoView> prizeInfo;  // for modes with more than one prize
  // On the way into a match.
  Ref<Button> playButton;
  Ref<Slider> progress;  // of a download: the first half is for loading, the second one for unpacking
  Ref<Button> infoButton, rouletteButton;
  Ref<SceneObject> tourRouletteRedDot;
  OptionalRef<SceneObject> adButtonPos;
  // Locked.
  Ref<SceneObject> lockIcon;
  Ref<Label> lockDescriptionText;
  Ref<SceneObject> fadedObj;  // its images are grey while the tour is locked
  Ref<ChainAnimatorController> animatorController;
  // Practice has no match to play, and is opened once for gems.
  Ref<Button> trainingButton;
  Ref<Label> trainingText, practiceUnlockFeeParam;  // one of the two is shown
  // The star chest.
  Ref<SceneObject> chestWidget;
  Ref<SceneObject> chestStand;  // swells with the chest on it while it can be opened
  Ref<Image> chest;
  Ref<Image> chestProgress;
  Ref<Label> chestProgressText;
  Ref<Button> chestButton;
  Ref<SceneObject> fullObject;
  Ref<Label> stackText;  // how many full chests wait
  Ref<Animator> tourStarBoxAnim;
  bool useNewRewardSystem = true;  // whether the player can look into the star chest, or else into the tour's old one
  // The reward for reaching all trophies of the tour.
  Ref<Image> trophyRewardIcon;
  Ref<Button> trophyRewaedReceiveButton;
  Ref<Image> trophyRewaedReceiveButtonIcon;  // the same picture
  FIELDS(courseBgFrame, tourTextFrame, prizeRibbonFrame, tourText, courseNameImage, courseMainImage, trophyInfoText,
         frientTrophyInfo, myTrophyText, trophyGauge, reommendDriverText, entryFeeTitle, entryFeeParam, prizeBoard,
         prizeTitle, prizeParam, freePlayText, playButton, progress, infoButton, rouletteButton, tourRouletteRedDot,
         adButtonPos, lockIcon, lockDescriptionText, fadedObj, animatorController, trainingButton, trainingText,
         practiceUnlockFeeParam, chestWidget, chestStand, chest, chestProgress, chestProgressText, chestButton,
         fullObject, stackText, tourStarBoxAnim, useNewRewardSystem, trophyRewardIcon, trophyRewaedReceiveButton,
         trophyRewaedReceiveButtonIcon, prizeInfo)

  const Ptr<CourseViewCellData>& CellData() const { return _cellData; }

  // Shows a tour. Nothing changes on a card that shows this tour already in the same mode.
  void Initialize(const Ptr<CourseViewCellData>& data);
  void RefreshTrophy(std::int32_t tourTrophy);
  void SetLock(bool isLock, const std::string& needTrophy);
  void PlayUnlockAni();
  // Shows the card as it is while nothing is going on.
  void SetDefault();

  // An amount of gold as the card shows it: "1M", "12K".
  static std::string GetShortedMoney(std::int64_t value);
  // What the winner of a match gets.
  static std::int32_t Get1stReward(std::int32_t entryFee, ZRGameMode mode, std::int32_t userCount);
  // Whether the tour's courses come with the program, and are never downloaded.
  static bool IsResourcesTour(std::int32_t tour);

  // --- Buttons
  void OnClickPlayButton();
  void OnClickInfoButton();
  void OnClickTourRoulette();
  void OnClickTrainingButton();
  void OnClickChestButton();
  void OnClickTrophyRewardButton();

  void OnWake() override;
  void OnEnable() override { SetDefault(); }
  void OnStart() override;
  void OnDisable() override { _tourNo = -1; }

 private:
  // CourseView.cpp
  void listenToButtons();
  void refreshTourData();
  void takeOffer();
  void showTour();
  void showTrophyRule();
  void showFees();
  void showPrize();
  void showDriver();
  void showLockedThings();
  void showPlayButton(bool show);
  void updateRouletteBadge();
  bool canButtonClick(std::int32_t milliseconds);

  // CourseViewPlay.cpp
  void followDownload();
  bool isDownloading() const;
  void whenCoursesAreThere(const Ptr<CourseViewCellData>& asked);
  void checkChestIsFull(Callback<> then);
  void startMatch();

  // CourseViewRewards.cpp
  void listenToRewards();
  void followRecord();
  void updateStarChestInfo(std::int32_t stars);
  void updateChestSprite(std::int32_t index);
  void showTutorialStep(std::int32_t stacks);
  void showChestInfoPopup() const;
  void whenBoxOpenEnd();
  void setTrophyReward();
  void whenTrophyRewardCame(const PinewickGame::GetItemTrophyChestRes& answer);
  void whenPracticeBought(const PinewickGame::ShopProductBuyRes& answer);

  Ptr<CourseViewCellData> _cellData;
  Property<std::int32_t> _tourNo;
  ZRGameMode _gameMode = ZRGameMode::NONE;
  bool _isLock = false;
  Ptr<TourPatchModel> _tourPatchModel;
  Swelling _fullChest;
  double _lastClickButton = -1000;  // when any of the card's buttons was tapped last
  Subscriptions _download, _record;
  Subscription _later;
};
