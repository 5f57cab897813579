/*
 * Shows one tour as a card, with its pictures, trophies, prize and lock, and with the buttons that
 * lead to a match or to practice. Initialize may give the same card another tour at any time: it
 * stores the new data, draws the lock and then fills in the rest. Until its first call `_cellData`
 * is null, which is why methods that listeners can reach test it. Listeners made in OnStart
 * refresh parts of the card when user data, replies or the focus change. A tour that has just
 * opened is drawn locked until its animation has played.
 */
#include "screens/home/CourseView.hpp"

#include <algorithm>

#include "downloads/TourPatchModel.hpp"
#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/Stream.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/ButtonRole.hpp"
#include "engine/ui/Carousel.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/game/BattleConnect.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "screens/home/CourseModel.hpp"
#include "screens/home/CourseViewPrizeInfoView.hpp"
#include "screens/rewards/TourRoulettePopupViewModel.hpp"
#include "screens/social/FriendsViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/MatchRewards.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Balance.hpp"
#include "ui/SceneControler.hpp"
#include "ui/UiSceneChangeMask.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(CourseView, "Home/CourseView")

using PinewickCommon::ZRGameMode;

static Ptr<golf::TbMode> modeRow(ZRGameMode mode) { return TheTables().ModeDatas.Find(Number(mode)); }

// --- Start

void CourseView::OnWake() {
  progress->SetActive(false);
  // Asked for at the time of need, so the answer fits the tour that the card shows then. The empty
  // Match covers the time before the first Initialize.
  prizeInfo->WhenAsked = [this] {
    if (!_cellData) return CourseViewPrizeInfoView::Match();
    const golf::TbTour& tour = _cellData->TourData;
    const std::int32_t fee = TbTourEx::GetEntryFee(tour, TheNetwork().GameMode());
    return CourseViewPrizeInfoView::Match{_cellData->GameMode, fee, tour.TourNo};
  };
  listenToButtons();
}

void CourseView::listenToButtons() {
  Listen(playButton->Clicked, &CourseView::OnClickPlayButton);
  Listen(infoButton->Clicked, &CourseView::OnClickInfoButton);
  Listen(rouletteButton->Clicked, &CourseView::OnClickTourRoulette);
  Listen(trainingButton->Clicked, &CourseView::OnClickTrainingButton);
  Listen(chestButton->Clicked, &CourseView::OnClickChestButton);
  Listen(trophyRewaedReceiveButton->Clicked, &CourseView::OnClickTrophyRewardButton);
}

void CourseView::OnStart() {
  // Each change of tour either follows the download of the new one or, for a number of 0 or less,
  // drops what was being followed.
  Listen(_tourNo, [this](std::int32_t tour) { tour > 0 ? followDownload() : _download.Clear(); });
  listenToRewards();
  // One frame later, so that listeners which handle the update at once have run before the card
  // reads the user data.
  Listen(Stream(TheNetwork().WhenUpdateUserData).DelayFrames(1), [this](const auto& answer) {
    setTrophyReward();
    const auto* trophy = answer->TourTrophys.OrEmpty().Find(_tourNo);
    // An answer that has no entry for this tour leaves the trophies as they are shown.
    if (trophy != nullptr && *trophy) RefreshTrophy((*trophy)->Trophy);
  });
  Listen(Replies<PinewickGame::BattleConnectRes>(), [this](const auto& reply) {
    // A refused connection means that no match will start, so the play button has to come back.
    if (!reply.IsOk()) SetDefault();
  });
  // Sets the card back when a search for a match ends without one: the lobby stays loaded meanwhile.
  const auto& scenes = SceneControler::Instance();
  const auto matching = scenes ? scenes->GetScene(SCENE_TYPE::MATCHING) : nullptr;
  if (matching) Listen(matching->WhenOnReadyFinished, &CourseView::SetDefault);
  const auto roulette = TheModels().SafeResolve<TourRoulettePopupViewModel>();
  Listen(roulette->WhenTourRouletteRedDotInfoRes, &CourseView::updateRouletteBadge);
  // A card with no carousel above it has no focus to follow.
  if (const auto carousel = Object().Above<ScrollPositionController>()) {
    Listen(carousel->FocusedIndex(), [this](int) { takeOffer(); });
  }
}

// Puts the offer of a video onto this card, if it is the one in the middle.
void CourseView::takeOffer() {
  const auto carousel = Object().Above<ScrollPositionController>();
  // The carousel counts from 0 and tours from 1, so index 2 means tour 3. This relies on the cards
  // lying in the order of their tour numbers, without gaps.
  const bool isInMiddle = carousel && _cellData && _tourNo == carousel->FocusedIndex() + 1;
  if (isInMiddle && adButtonPos) _cellData->Calls.onFocusing(adButtonPos);
}

// Whether a tap on one of the card's buttons counts. After each tap all of them rest; a watch that is set back must not
// leave them dead.
bool CourseView::canButtonClick(std::int32_t milliseconds) {
  const double now = Time::SinceStart();
  // A refused tap doesn't lengthen the rest, as the time is stored only for one that counts. With
  // 500 ms, a tap at 10.0 s counts, one at 10.3 s doesn't, and one at 10.5 s does again.
  if (now - _lastClickButton < milliseconds / 1000.0) return false;
  _lastClickButton = now;
  return true;
}

// --- The tour

void CourseView::Initialize(const Ptr<CourseViewCellData>& data) {
  if (!data) return;
  // Clears a trigger that may still be pending from the tour shown before.
  tourStarBoxAnim->ResetTrigger("Appear");
  frientTrophyInfo->SetActive(IsFriends(data->GameMode));
  // The same tour in the same mode is not drawn again, so an animation under way goes on
  // undisturbed. The new `data` isn't stored in that case.
  if (_cellData && _tourNo == data->TourData.TourNo && _cellData->GameMode == data->GameMode) return;
  _cellData = data;
  _gameMode = data->GameMode;
  _isLock = data->IsLock;
  // Others listen to this number, so it changes last, when the remaining fields already belong to
  // the new tour.
  _tourNo = data->TourData.TourNo;
  setTrophyReward();
  // The data may still ask for the animation after somebody has cleared UnlockTour; the tour is
  // then simply drawn as its lock says.
  const bool isJustOpened = data->NeedShowUnlockAni && TheModels().SafeResolve<CourseModel>()->UnlockTour >= 0;
  // Locked for the eye also when just opened, so that the animation has a lock to remove.
  SetLock(_isLock || isJustOpened, data->NeedTrophy.OrEmpty());
  refreshTourData();
  takeOffer();
  if (isJustOpened) {
    const Ref<UiSceneChangeMask>& mask = UiSceneChangeMask::Instance();
    // Under the mask of a scene change the animation would run unseen, so it waits for the first
    // end of a fade. Without an active mask it starts at once.
    if (mask && mask->MaskObject().IsActive()) {
      _later = Stream(mask->WhenFadeOutFinished()).First().Subscribe([this] { PlayUnlockAni(); });
    } else {
      PlayUnlockAni();
    }
  }
}

void CourseView::refreshTourData() {
  RefreshTrophy(_cellData->TourTrophy);
  showTour();
  const bool costs = IsNeedEntryFee(_gameMode);
  prizeBoard->SetActive(costs);
  entryFeeTitle->SetActive(costs);
  freePlayText->SetParameter("0", FormatText("{0:N0}", _cellData->TourData.ScratchMoney), false);
  freePlayText->SetTerm(IsFourBalls(_gameMode) ? "HOME_TOURVIEW_STROKES" : "HOME_TOURVIEW_FREE");
  prizeInfo->SetActive(IsAllAtOnce(_gameMode));
  showPrize();
  followRecord();
  showTrophyRule();
  showLockedThings();
}

void CourseView::showTour() {
  const golf::TbTour& tour = _cellData->TourData;
  const auto balance = TheTables().TbBalance();
  // The tutorial's tour has its own number in the tables but is presented to the player as tour 1.
  const bool isTutorial = balance && tour.TourNo == balance->TUTORIAL_AI_MATCHING_TOUR;
  tourText->SetTerm("HOME_TOURVIEW_TOUR");
  tourText->SetParameter("0", isTutorial ? 1 : tour.TourNo);
  const auto& pictures = CommonResourceContainer::Instance();
  // Without the container the pictures stay as they were; the tour's title is already set by then.
  if (!pictures) return;
  const auto show = [&](Image& image, const Maybe<std::string>& name) {
    image.Sprite = pictures->GetSpriteFromAtlas(CommonAtlasType::Tour, name.OrEmpty());
  };
  show(*courseBgFrame, tour.BgName);
  show(*tourTextFrame, tour.TourFrameName);
  show(*prizeRibbonFrame, tour.RibbonName);
  show(*courseNameImage, tour.TitleImageName);
  show(*courseMainImage, tour.MainImageName);
}

void CourseView::RefreshTrophy(std::int32_t tourTrophy) {
  const std::int32_t most = _cellData ? _cellData->TourData.TrophyMax : 0;
  // The label stops at the maximum: 45 of 60 reads "45/60", and 70 of 60 reads "60/60".
  myTrophyText->SetText(FormatText("{0}/{1}", std::min(tourTrophy, most), most));
  // At least 1 as the divisor, since the maximum is 0 before the card has data. 45 of 60 fills the
  // gauge to 0.75.
  trophyGauge->SetFill(float(tourTrophy) / float(std::max(most, 1)));
  // Read back after filling: green while there is room left, red once the gauge is full.
  trophyGauge->Sprite = {trophyGauge->Fill() < 1 ? "gauge_green" : "gauge_red"};
}

// Shows the trophies by finishing place, where there are any to win.
void CourseView::showTrophyRule() {
  const bool isTutorial = _gameMode == ZRGameMode::TUTORIAL_FREE_FOR_ALL_BATTLE_MAX_TIME;
  // The tutorial borrows the rule of the real mode, and below that of tour 1. The row is taken
  // from the borrowed mode too, so its player count fits the key of the reward.
  const ZRGameMode mode = isTutorial ? ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME : _gameMode;
  const Ptr<golf::TbMode> row = modeRow(mode);
  const auto reward =
      row ? TheTables().ThrophyRewardDatas.Find(mode, isTutorial ? 1 : _cellData->TourData.TourNo, row->UserMax)
          : nullptr;
  trophyInfoText->SetActive(reward && !IsFriends(_gameMode));
  if (!reward) return;
  const auto players = std::size_t(std::max(row->UserMax, 1));
  std::string term = "HOME_TOURVIEW_ONEONONE_TROPHY";
  // Places count from 0. By default there are two, the winner and the loser.
  std::vector<std::size_t> places{0, 1};
  if (IsFourBalls(mode)) {
    term = "HOME_TOURVIEW_FOURBATTLE_TROPHY";
    places = {0, 1, 2, 3};
  } else if (IsAllAtOnce(mode)) {
    term = "HOME_TOURVIEW_FREEFORALL_TROPHY";
    // Only the first and the last place are named: with 8 players these are 0 and 7.
    places = {0, players - 1};
  }
  // The places rise, so if the last one is within the list, the others are as well.
  if (reward->Throphys.size() <= places.back()) return;
  trophyInfoText->SetTerm(_isLock ? term : term + "_UNLOCK");
  for (std::size_t i = 0; i < places.size(); ++i) {
    trophyInfoText->SetParameter(std::to_string(i), reward->Throphys[places[i]], false);
  }
  // Texts with two places take the number of players as parameter 2. In the text for four that
  // parameter is already the third place.
  if (places.size() == 2) trophyInfoText->SetParameter("2", std::int32_t(players), false);
  trophyInfoText->Localize();
}

// Shows the fees, in red when the player can't pay them. A tap still tells what is missing.
void CourseView::showFees() {
  const PersonalUserData& user = TheUser();
  const auto show = [](Label& label, std::int32_t amount, std::int64_t owned) {
    label.SetParameter("0", (owned < amount ? "<color=#ff0000>" : "") + tblStringEx::ToKMB(amount));
  };
  if (_gameMode == ZRGameMode::PRACTICE) {
    const std::int32_t price = TbTourEx::GetPracticeUnlockFee(_cellData->TourData, _gameMode);
    // Practice is paid for in gems, a match in gold. Too few gems matter only while the tour is
    // locked, as an open one isn't bought again.
    trainingButton->Object().GetOrAdd<ButtonRole>().IsOff = _isLock && user.Gem < price;
    return show(*practiceUnlockFeeParam, price, user.Gem);
  }
  show(*entryFeeParam, TbTourEx::GetEntryFee(_cellData->TourData, _gameMode), user.Gold);
}

void CourseView::showPrize() {
  const Ptr<golf::TbMode> row = modeRow(_gameMode);
  if (!row) return;
  std::int32_t players = row->UserMax;
  bool isInvited = false;
  if (IsFriends(_gameMode)) {
    const auto friends = TheModels().SafeResolve<FriendsViewModel>();
    const auto chosen = std::int32_t(friends->CheckedPlayers().size());
    // One more for the player who invites: 2 chosen friends make 3 players, but never more than
    // the mode allows.
    if (chosen > 0) players = std::min(chosen + 1, players);
    isInvited = chosen == 0;
  }
  // Only the player who has invited the others knows how many they will be.
  const bool isAtMost = isInvited && row->UserMin < row->UserMax;
  prizeTitle->SetText(GameText(isAtMost ? "HOME_TOURVIEW_PRIZE_AT_MOST" : "HOME_TOURVIEW_PRIZE"));
  const std::int32_t fee = TbTourEx::GetEntryFee(_cellData->TourData, _gameMode);
  prizeParam->SetParameter("0", tblStringEx::ToKMB(Get1stReward(fee, _gameMode, players)));
}

void CourseView::showDriver() {
  const float power = _cellData->DriverPower;
  const std::int32_t needed = _cellData->TourData.RecommendedDistance;
  // Reaching the distance exactly is enough: 230 for a needed 230 is green, 229.5 is red. A locked
  // card uses other shades of both colours.
  const std::string color = power >= float(needed) ? (_isLock ? "<color=#1e4e02>" : "<color=green>")
                                                   : (_isLock ? "<color=#500207>" : "<color=red>");
  const auto format = PersonalUserData::GetClubFittingOptionTypeDecimalPoint(1);
  reommendDriverText->SetText(
      FormatText(GameText("CLUB_RECOMMENDED_INFO_TEXT"), needed, color + FormatText(format, power)));
}

std::string CourseView::GetShortedMoney(std::int64_t value) {
  // Whole-number division drops the rest and never rounds up: 1,999,999 becomes 1 million, 999,999
  // becomes 999 thousand, and 999 stays as it is.
  if (value > 999'999) return std::to_string(value / 1'000'000) + GameText("HOME_ENTRY_FEE_UNIT_MILLION");
  if (value < 1000) return std::to_string(value);
  return std::to_string(value / 1000) + GameText("HOME_ENTRY_FEE_UNIT_KILO");
}

std::int32_t CourseView::Get1stReward(std::int32_t entryFee, ZRGameMode, std::int32_t userCount) {
  return FirstPrize(entryFee, userCount);
}

// --- Locked or open

void CourseView::SetLock(bool isLocked, const std::string& needTrophy) {
  lockIcon->SetActive(isLocked);
  animatorController->PutBack();  // it may just be taken off the tour that the card had before
  if (isLocked) lockDescriptionText->SetParameter("0", needTrophy);
  showPlayButton(!isLocked);
  const float light = isLocked ? 0.5f : 1;
  // Alpha stays at 1, so the pictures of a locked tour get darker but not transparent.
  for (const Ref<Image>& image : fadedObj->All<Image>(true)) image->Color = {light, light, light, 1};
}

// Shows or hides what depends on whether the tour is open.
void CourseView::showLockedThings() {
  showDriver();
  rouletteButton->SetInteractable(!_isLock);
  updateRouletteBadge();
  if (adButtonPos) adButtonPos->SetActive(!_isLock && _gameMode != ZRGameMode::PRACTICE);
}

// Shows the button that leads into a match. In practice there is no match: its button leads to the holes, or opens them
// for gems.
void CourseView::showPlayButton(bool show) {
  const bool isPractice = _gameMode == ZRGameMode::PRACTICE;
  // A locked practice tour is for sale only at a price of 1 or more. At 0 it can't be bought, and
  // its button shows only if `show` asks for it.
  const bool canBeBought =
      isPractice && _isLock && _cellData && TbTourEx::GetPracticeUnlockFee(_cellData->TourData, _gameMode) >= 1;
  // While the progress display is up, the play button stays away whatever `show` says.
  playButton->SetActive(show && !isPractice && !progress->Object().IsActiveSelf());
  trainingButton->SetActive(isPractice && (show || canBeBought));
  trainingText->SetActive(!canBeBought);
  practiceUnlockFeeParam->SetActive(canBeBought);
  freePlayText->SetActive(!IsNeedEntryFee(_gameMode) && !canBeBought);
  lockDescriptionText->SetActive(_isLock);
  if (isPractice && _cellData) showFees();
}

void CourseView::SetDefault() {
  if (!_tourPatchModel) return;
  // The button stays hidden if the patch model's SentTourNo is this very tour. The icon is asked
  // instead of `_isLock`, so a tour that still waits for its unlock animation doesn't get its
  // button early.
  showPlayButton(_tourPatchModel->SentTourNo != _tourNo && !lockIcon->IsActiveSelf());
}

void CourseView::PlayUnlockAni() {
  const auto courses = TheModels().SafeResolve<CourseModel>();
  animatorController->PlayRemove();
  courses->WhenUnlockAni.Raise(true);
  const float time = animatorController->RemoveAniPlayTime();
  // The number is copied as the animation starts, to be compared with the card's tour at its end.
  _later = After(time, [this, courses, tour = _tourNo.Get()] {
    if (_tourNo == tour) {  // a swipe may have given the card another tour meanwhile
      // Set before SetLock, which decides by this field about the lock's description and the
      // practice price.
      _isLock = false;
      SetLock(false, "");
    }
    // Outside the check on purpose: whoever heard the beginning must hear the end, even if the
    // card now shows another tour.
    courses->WhenUnlockAni.Raise(false);
  });
}

// --- Other buttons

void CourseView::OnClickInfoButton() {
  // Also works on a locked tour. The callback leads to CourseManager::ShowTourInfoPopup.
  if (_cellData) _cellData->Calls.onClickTourInfoClick(_tourNo);
}

void CourseView::OnClickTourRoulette() {
  if (!_isLock) TheModels().SafeResolve<TourRoulettePopupViewModel>()->Show(_tourNo);
}

// The badge belongs to the tour on the card, so it is set when the card is filled and again when
// the roulette's answer arrives.
void CourseView::updateRouletteBadge() { tourRouletteRedDot->SetActive(TheUser().IsTourRouletteRedDot(_tourNo)); }
