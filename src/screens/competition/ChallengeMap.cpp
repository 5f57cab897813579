/*
 * Shows the challenge mode: a winding way of stages grouped by tours, a row of cards that scrolls
 * sideways, a list of rewards and a ruler of progress. The views share their data through
 * ChallengeScrollViewModel: when it reports new data, the way, the cards and the ruler each redraw
 * themselves. Whether a stage is open depends both on that model and on the tours that the
 * player's trophies have reached. The cards are filled again for other stages as they scroll, so
 * each update must set or reset whatever the previous stage left behind.
 */
#include "screens/competition/ChallengeMap.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Preferences.hpp"
#include "engine/maths/Math.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/RectTransform.hpp"
#include "engine/ui/UiEffect.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/game/Challenge.hpp"
#include "screens/progress/UiPremiumPassPopups.hpp"
#include "screens/rewards/BoxViewModel.hpp"
#include "screens/rewards/OpenBoxPopupViewModel.hpp"
#include "screens/rewards/RewardLook.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/MatchRewards.hpp"
#include "tables/rows/Missions.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SoundManager.hpp"
#include "ui/UiSceneChangeMask.hpp"

COMPONENT(ChallengeMedalButtonView, "Challenge/Stage")
COMPONENT(ChallengeTourTitleView, "Challenge/Tour")
COMPONENT(ChallengeNewView, "Challenge/Way")
COMPONENT(ChallengeScrollViewCell, "Challenge/Card")
COMPONENT(ChallengeScrollView)
COMPONENT(ChallengeRewardInfoViewCell, "Challenge/StageRewards")
COMPONENT(ChallengeRewardInfoView, "Challenge/RewardsPopup")
COMPONENT(ChallengeRulerMark, "Challenge/RulerMark")
COMPONENT(ChallengeView, "Challenge/Challenge")
COMPONENT(ChallengeDepth, "Home/Challenge")

using PinewickGame::ChallengeStage;

static Ptr<ChallengeScrollViewModel> stages() { return TheModels().SafeResolve<ChallengeScrollViewModel>(); }
static Rows<golf::TbChallenge> challengeList() {
  Rows<golf::TbChallenge> rows;
  const auto table = TheTables().TbChallenge();
  if (table) {
    for (const auto& [index, row] : *table) rows.push_back(row);
  }
  // MakeMap() and the rewards popup go by the order of this list, so it is sorted by stage number.
  // Without the table the list is empty.
  std::ranges::sort(rows, {}, [](const auto& row) { return row->IdX; });
  return rows;
}

// --- A stage on the way

void ChallengeMedalButtonView::OnWake() {
  Listen(button->Clicked, [this] {
    if (_isOpen) return TheModels().SafeResolve<ChallengeStagePopupViewModel>()->SetData(_stage);
    if (const auto& notice = UiPremiumPassAlarmDescription::Instance()) notice->Initialize("CHALLENGE_CLEAR_PREV");
  });
}

void ChallengeMedalButtonView::SetData(const ChallengeStage& stage) {
  _stage = stage;
  // Remembered for the click: an open stage shows its popup, a locked one only a notice.
  _isOpen = true;
  index->SetText(std::to_string(stage.Stage));
  medal->Sprite = BestMedal(stage.Mission);
}

void ChallengeMedalButtonView::SetData(std::int32_t lockedStage) {
  // Keeps the number of the stage, by which OnSetMyDatas() looks for the player's data later.
  _stage = {lockedStage};
  _isOpen = false;
  index->SetText(std::to_string(lockedStage));
  medal->Sprite = {"lock"};
}

void ChallengeTourTitleView::SetTour(std::int32_t tour) {
  const auto row = TheTables().TourDatas.Find(tour);
  if (!row) return;
  // A tour whose goal is met exactly counts as reached, as in GetMaxStage().
  IsClear = TheUser().TrophyMax >= row->UnlockTotalTrophy;
  titleImage->Sprite = CommonResourceContainer::Instance()->GetTourImageByIdx(tour);
  tourName->SetParameter("0", tour);
  lockImage->SetActive(!IsClear);
  for (const Ref<UiEffect>& effect : Object().All<UiEffect>(true)) effect->SetEnabled(!IsClear);
}

// --- The way

std::int32_t ChallengeNewView::GetMaxStage() {
  constexpr std::int32_t firstSpecial = 97;
  const auto tours = TheTables().TourDatas();
  if (!tours) return 0;
  std::vector<std::int32_t> trophies;
  for (const auto& [number, tour] : *tours) {
    // Tours numbered 97 and above don't add stages to the way.
    if (number < firstSpecial) trophies.push_back(tour->UnlockTotalTrophy);
  }
  std::ranges::sort(trophies);
  // Counts the goals that are reached. With goals of 0, 100 and 300 and a maximum of 150, the
  // bound lies behind the second, so 2 tours are open. With 10 stages per tour that makes 20, or
  // 15 if the table has only 15. At least one tour is open, even if no goal is reached.
  const auto open = std::ranges::upper_bound(trophies, TheUser().TrophyMax) - trophies.begin();
  const auto all = std::int32_t(challengeList().size());
  return std::min(all, ChallengeViewModel::StagePerTour * std::max(std::int32_t(open), 1));
}

bool ChallengeNewView::IsOpen(std::int32_t stage) {
  // The lower of the two limits counts: a stage that the trophies allow is still closed until the
  // player has got that far, and the other way round.
  return stage <= std::min(stages()->MaxStageIndex.Get(), GetMaxStage());
}

void ChallengeNewView::OnWake() {
  MakeMap();
  Listen(stages()->WhenSetMyDatas, [this](const auto&) { OnSetMyDatas(); });
  // The data may have come before this view woke, so it is shown once without waiting for the
  // signal.
  OnSetMyDatas();
}

void ChallengeNewView::MakeMap() {
  SceneObject* const content = &scroll->Content->Object();
  std::int32_t index = 0;
  for (const auto& row : challengeList()) {
    // The rows are counted from 0, so with 10 stages per tour a title for tour 1 stands before row
    // 0 and one for tour 2 before row 10.
    if (index % ChallengeViewModel::StagePerTour == 0) {
      ChallengeTourTitleView& title = tourTitleView.Make(content);
      title.SetTour(index / ChallengeViewModel::StagePerTour + 1);
      add({{}, nullptr, title});
    }
    ChallengeMedalButtonView& stage = buttonBase.Make(content);
    stage.SetData(row->IdX);
    add({{}, stage, nullptr});
    ++index;
  }
  constexpr float margin = 60;
  scroll->Content->SetAnchors({0, 0}, {0, 1});
  // The content ends 60 past the middle of the last place, which leaves 28 free beside its half
  // width of 32. This width decides how far the way can be scrolled.
  scroll->Content->SetOffsets({0, 0}, {_way.empty() ? margin : _way.back().Where.x + margin, 0});
}

// Adds a place to the way. Each stands a step further than the one before, and is joined to it.
void ChallengeNewView::add(Place place) {
  constexpr Vector2 first{80, -2};
  constexpr float width = 8;
  // The steps in buttonPos repeat. With 4 of them, the second place uses step 0 and the sixth uses
  // step 0 again, as (5 - 1) % 4 is 0.
  place.Where = _way.empty() ? first : _way.back().Where + buttonPos[(_way.size() - 1) % buttonPos.size()];
  Component& shown = place.Stage ? static_cast<Component&>(*place.Stage) : *place.Title;
  const auto stand = [](Component& component, Vector2 where, Vector2 size) {
    RectTransform& rect = RectTransform::Of(component);
    // Places are measured from the middle of the content's left edge, and Where is the centre: the
    // first one reaches from 48 to 112 across and from -34 to 30 in height.
    rect.SetAnchors({0, 0.5f}, {0, 0.5f});
    rect.SetOffsets(where - size * 0.5f, where + size * 0.5f);
  };
  stand(shown, place.Where, {64, 64});
  if (!_way.empty()) {
    const Vector2 step = place.Where - _way.back().Where;
    place.Line = line.Make(&scroll->Content->Object());
    place.Line->Object().SetIndex(0);  // the line lies behind everything else
    // The line is centred halfway between the two places and as long as their distance, then
    // turned: a step of {30, 40} gives a length of 50 and an angle of about 53 degrees.
    stand(*place.Line, _way.back().Where + step * 0.5f, {step.Magnitude(), width});
    const float angle = Math::Atan2(step.y, step.x) * Math::ToDegrees;
    place.Line->Object().SetLocalRotation(Quaternion::Euler({0, 0, angle}));
  }
  // Comes last, because until here _way.back() has to be the place before this one.
  _way.push_back(std::move(place));
}

void ChallengeNewView::OnSetMyDatas() {
  const auto map = stages();
  const std::int32_t open = GetMaxStage();
  std::int32_t index = 0;
  bool isWayClear = true;  // whether the stages so far are open: a tour may be open long before the player gets there
  Ref<ChallengeMedalButtonView> latest;
  for (const Place& place : _way) {
    if (place.Stage) {
      const std::int32_t stage = place.Stage->Stage();
      const ChallengeStage* mine = map->MyDatas.Find(stage);
      // The counter stands first so that it moves on for every stage, even for one without data.
      const bool isOpen = index++ < open && mine;
      isOpen ? place.Stage->SetData(*mine) : place.Stage->SetData(stage);
      // The places are in order, so this ends up as the furthest open stage.
      if (isOpen) latest = place.Stage;
    }
    isWayClear = isWayClear && place.IsClear();
    if (place.Line) place.Line->Color = isWayClear ? Color{0.97f, 0.67f, 0.12f, 1} : Color{1, 1, 1, 0.5f};
  }
  myProfile->SetActive(bool(latest));
  currentObject->SetActive(latest && latest->Mission() < 2);
  // With no open stage both markers are hidden, and _latest keeps its value.
  if (!latest) return;
  _latest = latest->Stage();
  const PersonalUserData& user = TheUser();
  // The markers become children of the stage's button, so they scroll along with it.
  currentObject->Object().SetParent(&latest->Object(), false);
  currentText->SetText(std::to_string(_latest));
  myProfile->Object().SetParent(&latest->Object(), false);
  myProfile->SetProfile(user.UID(), user.ProfileUrl.OrEmpty());
}

void ChallengeNewView::OnEnable() {
  constexpr float settled = 0.3f;
  _scrolling.Kill();
  scroll->SetHorizontalPosition(0);
  // Each time the view is enabled, the way starts at its left end and glides to the latest stage
  // after a pause. _latest is read only when the pause is over, so data that arrives meanwhile
  // still counts.
  _delay = After(scrollDelay + settled, [this] { ScrollTo(_latest); });
}

// Brings a stage to the middle.
void ChallengeNewView::ScrollTo(std::int32_t stage) {
  const auto place =
      std::ranges::find_if(_way, [&](const Place& one) { return one.Stage && one.Stage->Stage() == stage; });
  const float hidden = scroll->HiddenSize().x;
  // If the whole way fits into the window, there is nothing to scroll, and the division below
  // would have no meaning.
  if (place == _way.end() || hidden <= 0 || !Object().IsActive()) return;
  // Turns a place into a share of the hidden width. With a window of 400 and 1000 hidden, a stage
  // at 700 gives (700 - 200) / 1000 = 0.5; one at 100 would give -0.1 and is held at 0.
  const float target = Math::Clamp01((place->Where.x - scroll->Window().Size().x / 2) / hidden);
  _scrolling = Tween::Value(scroll->HorizontalPosition(), target, 0.4f,
                            [scroll = scroll](float share) { scroll->SetHorizontalPosition(share); });
}

// --- A card

void ChallengeScrollViewCell::OnWake() {
  Listen(showStageInfoButton->Clicked, [this] { showPage(true); });
  Listen(closeStageInfoButton->Clicked, [this] { showPage(false); });
  Listen(getRewardButton->Clicked, [this] {
    getRewardButton->SetInteractable(false);  // a second tap would ask for the reward again
    ClientNetworkManager::ReqChallengeReward(_cell->TbChallenge->IdX);
  });
  // The answer may belong to another card's stage, so the card goes by its own data when it frees
  // the button.
  Listen(Replies<PinewickGame::ChallengeRewardRes>(), [this](const auto&) { allowReward(); });
  // A cell may have been set before this view woke.
  if (_cell) updateContentsImpl();
}

void ChallengeScrollViewCell::UpdateContent(const Ptr<ChallengeCellData>& cell) {
  _cell = cell;
  // Takes the place of the subscription to the cell that this card showed before.
  _changes = cell->WhenMyDataChanged.Subscribe([this](const auto&) { updateContentsImpl(); });
  updateContentsImpl();
}

void ChallengeScrollViewCell::UpdatePosition(float position) {
  // Converts the position into a distance in cards from the middle, 0.5. With an interval of 0.2,
  // a position of 0.7 is one card to the right.
  _fromMiddle = (position - 0.5f) / interval;
  place();
}

void ChallengeScrollViewCell::place() {
  constexpr float gap = 16;
  // A card 300 wide that is one step from the middle stands at 316. It is moved only if the
  // position differs.
  const Vector3 position{_fromMiddle * (RectTransform::Of(*this).Size().x + gap), 0, 0};
  if (!(Object().LocalPosition() == position)) Object().SetLocalPosition(position);
}

// Lets the player ask for a reward when one waits. After a refusal it still does.
void ChallengeScrollViewCell::allowReward() {
  // Rewarded is behind Mission while a reward waits: with 2 medals and 1 reward taken the button
  // works, with 2 and 2 it doesn't.
  if (_cell) getRewardButton->SetInteractable(_cell->MyData.Rewarded < _cell->MyData.Mission);
}

// Shows what the medals take in words, or the medals.
void ChallengeScrollViewCell::showPage(bool isInfo) {
  pageInfo->SetActive(isInfo);
  pageFront->SetActive(!isInfo);
}

void ChallengeScrollViewCell::updateContentsImpl() {
  using namespace ChallengeStageExtensions;
  const golf::TbChallenge& row = *_cell->TbChallenge;
  const ChallengeStage& mine = _cell->MyData;
  stageText->SetParameter("0", row.IdX);
  holeInfoText->SetText(_cell->StageHoleInfoText);
  const SpriteAtlas& pictures = stages()->ChallengeAtlas;
  const std::int32_t course = ChallengeViewModel::CourseOf(row);
  courseImage->Sprite = pictures.Find(FormatText("{0}mainImage", course));
  bgImage->Sprite = pictures.Find(FormatText("{0}courseBg", course));
  missionTitle->SetTerm(ChallengeMission::TitleOf(row));
  ShowMedals(medals, row, mine);
  const auto all = ChallengeMission::Of(row, mine);
  for (std::size_t i = 0; i < medals.size(); ++i) {
    // With 2 rewards taken, the first two medals are checked.
    medals[i]->iconView->SetCheck(mine.Rewarded > std::int32_t(i));
    missionTexts[i]->SetText(all[i].Text.DescText);
  }
  // A card that showed the words for its former stage turns back to the medals.
  showPage(false);
  // Once the missions are clear, one of these two shows: the first when the rewards are all taken,
  // the second while one is left.
  completeObject->SetActive(IsMissionClear(mine) && IsGetAllReward(mine));
  allClearObject->SetActive(IsMissionClear(mine) && !IsGetAllReward(mine));
  const bool isOpen = stages()->MaxStageIndex >= row.IdX;
  getRewardButton->SetActive(isOpen && !IsGetAllReward(mine));
  allowReward();
  playRootView->SetStage(mine);
  // Picks the mission to play next: 0 medals give the first and 1 the second, while 3 are held at
  // the last, as there is no fourth.
  const auto medal = std::size_t(std::clamp(mine.Mission, 0, 2));
  const std::int32_t missions[] = {row.MissionIdX1, row.MissionIdX2, row.MissionIdX3};
  const auto mission = TheTables().GetMissionDatas(missions[medal]);
  shotCounter->Show(ChallengeRules::MakeShotCount(mission ? mission->MissionType : 0, row, medal), 1);
  showLock();
  // Read after showLock() has settled the lock. SetStage() above may show the play button, so
  // hiding it has to come last.
  if (lockObject->IsActiveSelf()) playRootView->SetActive(false);
}

// Shows whether the stage is locked. One that the last match has opened loses its lock before the player's eyes,
// whatever the server says meanwhile.
void ChallengeScrollViewCell::showLock() {
  const std::int32_t stage = _cell->TbChallenge->IdX;
  // While this stage is being unlocked, new data must not restart or cut short what the player
  // sees.
  if (_unlocked == stage) return;
  // Asks for a newly opened stage only if it is open, so one that is still closed isn't taken from
  // the model too early.
  const bool isOpen = ChallengeNewView::IsOpen(stage), isNew = isOpen && stages()->TakeNewlyOpened(stage);
  _unlocked = isNew ? stage : 0;
  // From here on the card may show another stage than before, so a pending unlock is ended and the
  // chain put back.
  _unlocking.End();
  chainAnimatorController->PutBack();
  lockObject->SetActive(isNew || !isOpen);
  if (isNew) unlock();
}

// Takes the lock away once the player can see it: the change from the match still covers the screen.
void ChallengeScrollViewCell::unlock() {
  constexpr float seen = 1;
  _unlocking = After(seen, [this] {
    const auto& mask = UiSceneChangeMask::Instance();
    // Tries again after another second until the card is active and the mask has gone.
    if (!Object().IsActive() || (mask && mask->MaskObject().IsActive())) return unlock();
    chainAnimatorController->PlayRemove();
    _unlocking = After(chainAnimatorController->RemoveAniPlayTime(), [this] {
      lockObject->SetActive(false);
      // Lets showLock() handle this stage again. SetStage() then brings back what
      // updateContentsImpl() hid behind the lock.
      _unlocked = 0;
      playRootView->SetStage(_cell->MyData);
    });
  });
}

// --- All cards

void ChallengeScrollView::OnWake() {
  constexpr float turn = 0.2f;
  Listen(scrollPositionController->PositionChanged, [this](float position) { UpdatePosition(position); });
  Listen(scrollPositionController->DragBegun, [](const auto&) { SoundManager::Play(SoundKeys::MENUSLIDE_01); });
  Listen(stages()->WhenScrollTo, [this](int index) { scrollPositionController->ScrollTo(index, turn); });
  Listen(stages()->WhenSetMyDatas, [this](const auto&) { UpdateData(); });
  if (!stages()->CellDatas.empty()) UpdateData();
}

void ChallengeScrollView::UpdateData() {
  // The controller learns the number of cards before it is asked to scroll to one of them.
  scrollPositionController->SetCount(int(stages()->CellDatas.size()));
  UpdateContents(stages()->CellDatas);
  stages()->ScrollTo(stages()->IndexOf(stages()->MaxStageIndex));
}

// --- All rewards

// The name of a reward. Gold and gems have none, as their pictures tell enough.
static std::string nameOf(const Reward& reward) {
  // The chest table is searched only for boxes. A box that isn't found there falls through and
  // shows its amount, like gold.
  const auto chest = reward.Type == REWARD_TYPE::BOX ? TheTables().ChestDatas.Find(reward.Index) : nullptr;
  if (chest) return OpenBoxPopupViewModel::GetChestGradeText(chest->ChestGrade);
  const bool hasName = reward.Type == REWARD_TYPE::CLUB || reward.Type == REWARD_TYPE::BALL;
  return hasName ? FormatText("{0} x {1}", tblStringEx::GetItemName(reward.Type, reward.Index), reward.Amount)
                 : FormatText("{0:n0}", reward.Amount);
}

void ChallengeRewardInfoViewCell::UpdateItemData(const Ptr<golf::TbChallenge>& row) {
  roundText->SetParameter("0", row->IdX);
  // An empty stage stands in for the player's data, so the list shows the rewards as they are for
  // everybody, unchecked.
  const auto missions = ChallengeMission::Of(*row, {});
  for (std::size_t i = 0; i < rewards.size(); ++i) {
    rewards[i]->SetData(missions[i].Goods);
    rewards[i]->countText->SetText(nameOf(missions[i].Goods));
    rewards[i]->SetCheck(false);
  }
}

void ChallengeRewardInfoView::OnWake() {
  Listen(closeButton->Clicked, [this] { SetActive(false); });
  list->Show(itemBase, challengeList());
}

// --- The screen

void ChallengeView::OnAwake() {
  ShowWithModel(Object());
  Listen(rewardButton->Clicked, [this] { rewardsPopup->SetActive(true); });
  Listen(Model->WhenCloseTimerChanged, [this](std::int64_t left) {
    timerText->SetText(left < 1 ? GameText("TOURNAMENT_SOON")
                                : FormatText(GameText("CHALLENGE_END_TIMER"), BoxViewModel::TimeToString(left, 2)));
  });
  makeRuler();
  // Goes to the last stage with data: 5 entries give index 4, none gives 0 instead of -1.
  Listen(cursor->Clicked, [] { stages()->ScrollTo(std::max(int(stages()->MyDatas.size()) - 1, 0)); });
  Listen(stages()->WhenSetMyDatas, [this](const auto&) { showProgress(); });
  showProgress();
  // Leaving the screen closes the rewards popup, so it isn't still open at the next visit.
  Listen(Model->VisibleProperty(),
         [this](bool isVisible) { isVisible ? OnChallengeModeRootVisible() : rewardsPopup->SetActive(false); });
}

// Makes the ruler, with a mark for every few stages, and one for the last.
void ChallengeView::makeRuler() {
  const auto all = std::int32_t(challengeList().size());
  // With a unit of 10 and 25 stages the marks are 10, 20 and 25, the last one without a tick. The
  // loop needs its break, as min() would give 25 again and again; with no stages it doesn't start.
  for (std::int32_t stage = std::min(rulerUnit, all); stage > 0; stage = std::min(stage + rulerUnit, all)) {
    ChallengeRulerMark& mark = rulerUnitBaseObject.Make(&progressBar->Object());
    RectTransform& rect = RectTransform::Of(mark);
    const float place = float(stage) / float(all);
    // The anchor is a share of the bar, 10 / 25 = 0.4, so the marks keep their places at any
    // width.
    rect.SetAnchors({place, 0}, {place, 0});
    rect.SetOffsets({-20, -22}, {20, 0});
    mark.number->SetText(std::to_string(stage));
    mark.tick->SetActive(stage < all);
    if (stage == all) break;
  }
}

void ChallengeView::showProgress() {
  const std::size_t open = stages()->MyDatas.size(), all = stages()->CellDatas.size();
  // The same share fills the bar and places the cursor, which therefore stands at the end of the
  // filled part: 12 of 48 stages give 0.25.
  const float share = all == 0 ? 0 : float(open) / float(all);
  progressBar->SetFill(share);
  RectTransform& rect = RectTransform::Of(*cursor);
  rect.SetAnchors({share, 0}, {share, 0});
  rect.SetOffsets({-27, -6}, {27, 48});
}

void ChallengeView::OnChallengeModeRootVisible() const {
  constexpr const char* key = "ChallengeSeason";
  const PinewickGame::Challenge& season = Model->Challenge.OrEmpty();
  const std::int32_t running = season.Current.OrEmpty().Season;
  Preferences& kept = Host<Preferences>();
  // The rules are shown once per season on a device: not if the player's last season is the
  // running one, nor if the number kept here says they were shown already.
  if (running == season.PlayerLastSeason || kept.GetInt(key) == running) return;
  kept.SetInt(key, running);
  PopupManager::Instance()->ShowConfirmPopUp(GameText("MODE_NAME_CHALLENGE"),
                                             FormatText(GameText("CHALLENGE_ROUND_RULES"), challengeList().size()));
}

// The mode is entered and left with this object, so each Enter() gets its Leave() when the object
// is disabled.
void ChallengeDepth::OnEnable() { TheModels().SafeResolve<ChallengeViewModel>()->Enter(); }
void ChallengeDepth::OnDisable() { TheModels().SafeResolve<ChallengeViewModel>()->Leave(); }
