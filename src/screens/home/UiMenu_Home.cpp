/*
 * Moves the player between the screens of the Home tab: the start, the choice of a mode, and the
 * screen that belongs to the mode. EnterModeDepth stores the mode in the network manager and then
 * calls SelectOrder, which changes the screen at once or in a routine and has it filled on the way
 * if it is empty. The current depth is set early in a change, and signals of the model tell others
 * when the change begins and ends. Each time the tab is enabled, the model's next depth decides
 * where the player lands.
 */
#include "screens/home/UiMenu_Home.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/ui/Layout.hpp"
#include "foundation/EncryptedPrefEx.hpp"
#include "foundation/GolfClientLogger.hpp"
#include "foundation/PlayerPrefEx.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/StormleaUtil.hpp"
#include "match/MatchManager.hpp"
#include "protocol/ServerBitMaskFlagType.hpp"
#include "screens/home/CourseManager.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/home/UiHomeMenuSelector.hpp"
#include "screens/progress/ChestOpenTutorialManager.hpp"
#include "screens/social/FriendsBattleListViewModel.hpp"
#include "screens/social/FriendsTourManagerViewModel.hpp"
#include "screens/social/FriendsViewController.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/PopupManager.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(UiMenu_Home, "Home/Play")
HOME_TAB(UiMenu_Home, Home)

using PinewickCommon::ZRGameMode;
using SelectDepth = UiMenu_Home::SelectDepth;
using Flag = ServerBitMaskFlagType;

namespace {

// A change with its show takes about 0.65 seconds: 0.3 for the old screen to go, 0.05 between them
// and 0.3 for the new one to come.
constexpr float ShowTime = 0.3f, Pause = 0.05f;
// A screen at this size can't be seen but is still active, until showOnly switches it off.
constexpr float Vanished = 0.001f;

Ptr<golf::TbMode> modeRow(ZRGameMode mode) { return TheTables().ModeDatas.Find(Number(mode)); }

void scale(SceneObject& screen, float size) { screen.SetLocalScale(Vector3::One() * size); }

// The screen to which the back button leads.
SelectDepth before(SelectDepth depth) {
  // Start, ModeSelect and FriendsCourseSelect are not in this list, so they lead to the first
  // screen.
  const bool isInMode = depth == SelectDepth::CourseSelect || depth == SelectDepth::Challenge ||
                        depth == SelectDepth::Tournament || depth == SelectDepth::NearPinChallenge;
  return isInMode ? SelectDepth::ModeSelect : SelectDepth::Start;
}

// Whether the first full chest that a player gets waits on its tour's card.
bool hasFirstChest() {
  const PersonalUserData& user = TheUser();
  // True from the time one of the two result flags is set until the chest tutorial is cleared.
  return !user.HasBitMaskFlag(Flag::TUTORIAL_CHESTOPEN_CLEAR) &&
         (user.HasBitMaskFlag(Flag::TUTORIAL_RESULT_FOCUSING) || user.HasBitMaskFlag(Flag::NORMAL_RESULT_FOCUSING));
}

ZRGameMode lastTimedMode() {
  const PersonalUserData& user = TheUser();
  if (!user.HasBitMaskFlag(Flag::TUTORIAL_CHESTOPEN_CLEAR) && user.HasBitMaskFlag(Flag::TUTORIAL_RESULT_FOCUSING)) {
    return ZRGameMode::TUTORIAL_FREE_FOR_ALL_BATTLE_MAX_TIME;
  }
  const ZRGameMode last = TheNetwork().GameMode();
  // Only these two modes are kept. After a match in ONE_VS_ONE, for example, the answer is
  // FREE_FOR_ALL_BATTLE_MAX_TIME.
  const bool isKept = last == ZRGameMode::NEARPIN_CHALLENGE || last == ZRGameMode::CLASSIC_ONE_HOLE_PLAY;
  return isKept ? last : ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME;
}

}  // namespace

void UiMenu_Home::OnWake() {
  _model = TheModels().SafeResolve<UiMenu_HomeModel>();
  Listen(playButton->Clicked, &UiMenu_Home::OnClickPlayButton);
  Listen(backButton->Clicked, &UiMenu_Home::OnClickBackButton);
  // OnClickBackButton only raises this signal, so whoever else raises it on the model takes the
  // player back in the same way.
  Listen(_model->WhenDoClickBackButton, &UiMenu_Home::goBack);
  Listen(TheUser().WhenUpdateUserData, &UiMenu_Home::refresh);
  Listen(StormleaUtil::WhenRestartIOSApp, [this] { _changeRoutine.Stop(); });
  Listen(TheMatch().WhenInvalidRoomPopupConfirmed, [this] {
    const auto& menu = UiHomeMenuSelector::Instance();
    if (friendCourseSelectObject->IsActive() && menu) menu->OnMenuItemSelected(MenuType::Home);
  });
}

void UiMenu_Home::OnStart() {
  TheNetwork().SendAchievementInfoReq();
  TheNetwork().RequestMailList();
  TheNetwork().RequestNoticeInfo();
  PersonalUserData& user = TheUser();
  if (!user.HasBitMaskFlag(Flag::TUTORIAL_SINGLE_CLEAR)) user.AddBitMaskFlag(Flag::TUTORIAL_SINGLE_CLEAR);
  PlayerPrefEx::DeletePersonalKey("TourOpenAlarmKey");
}

void UiMenu_Home::refresh() {
  directionAnimator->SetEnabled(true);
  // Other screens need nothing here, because change makes the course views itself when it leads to
  // them.
  if (_currentSelectDepth == SelectDepth::CourseSelect) makeCourseViews();
}

// --- The screens

Ref<SceneObject> UiMenu_Home::screenOf(SelectDepth depth) const {
  switch (depth) {
    case SelectDepth::Start:
      return startParent;
    case SelectDepth::ModeSelect:
      return gameModeParent;
    case SelectDepth::CourseSelect:
      return courseSelectParent;
    case SelectDepth::Challenge:
      return challengeParent;
    case SelectDepth::Tournament:
      return tournamentParent;
    case SelectDepth::FriendsCourseSelect:
      return friendCourseSelectObject;
    case SelectDepth::NearPinChallenge:
      return nearpinChallengeParent;
    default:
      return nullptr;
  }
}

void UiMenu_Home::SelectOrder(SelectDepth depth, bool changeWithoutDirection) {
  // An order that comes during a show is dropped, not kept for later. MoveDirectByModelNextDepth
  // stops the routine first for this reason.
  if (_changeRoutine.IsRunning()) return;
  if (depth == SelectDepth::Start) checkHomeLoaded();
  // Raised before the screen is looked up, so listeners also hear of a depth without one, such as
  // OneVsOne, for which nothing more happens here.
  _model->WhenSelectOrder.Raise(depth);
  if (!screenOf(depth)) return;
  // A change at once also works while the tab is inactive; one with a show is dropped then.
  if (changeWithoutDirection) {
    changeAtOnce(depth);
  } else if (IsActive()) {
    _changeRoutine.Start(*this, change(depth));
  }
}

// Lets the old screen go, fills the new one and lets it come. The new depth is noted before the
// first wait, so if the routine is stopped midway, the next change starts from the screen that was
// on its way.
Routine UiMenu_Home::change(SelectDepth depth) {
  SceneObject &old = *screenOf(_currentSelectDepth), &next = *screenOf(depth);
  // If the animator has states, the first screen comes and goes by its triggers and is not scaled
  // by a tween.
  const bool leavesWithShow = _currentSelectDepth == SelectDepth::Start && hasStartShow();
  const bool comesWithShow = depth == SelectDepth::Start && hasStartShow();
  createRealTime(depth);
  scale(old, 1);
  // An order for the current screen makes both references the same object. It must keep its full
  // size here, or there would be nothing left to shrink.
  if (&next != &old) scale(next, comesWithShow ? 1 : Vanished);
  if (leavesWithShow) {
    directionAnimator->SetTrigger("Disappear");
  } else {
    _scaling = ScaleTo(old, Vector3::One() * Vanished, ShowTime).SetEase(Ease::InOutQuad);
  }
  backButton->SetActive(false);
  _currentSelectDepth = depth;
  co_await Seconds(ShowTime);
  co_await Seconds(Pause);
  // Without the user's data the views are left out. The current depth is CourseSelect by now, so
  // refresh makes them on the next update of that data.
  if (depth == SelectDepth::CourseSelect && TheUser().ReceivedUserDataLoadRes) {
    makeCourseViews();
    co_await NextFrame();
  }
  showOnly(next);
  if (comesWithShow) {
    directionAnimator->SetTrigger("Appear");
    checkHomeLoaded();
  } else {
    _scaling = ScaleTo(next, Vector3::One(), ShowTime).SetEase(Ease::InOutQuad);
  }
  co_await Seconds(ShowTime);
  // Sets the exact size, whatever the tween has reached by now.
  scale(next, 1);
  backButton->SetActive(depth != SelectDepth::Start);
  _model->WhenChangedDepth.Raise(depth);
  tellRules();
  _changeRoutine.Stop();  // whoever hears that the change has ended may begin the next one
  WhenChangeRoutineEnd.Raise(depth);
}

// Does the change without waiting, makes no course views and tells no rules. The old screen is
// scaled before the new one, so when both are the same object it ends at full size.
void UiMenu_Home::changeAtOnce(SelectDepth depth) {
  SceneObject &old = *screenOf(_currentSelectDepth), &next = *screenOf(depth);
  createRealTime(depth);
  _currentSelectDepth = depth;
  scale(old, Vanished);
  scale(next, 1);
  showOnly(next);
  backButton->SetActive(depth != SelectDepth::Start);
  _model->WhenChangedDepth.Raise(depth);
  WhenChangeRoutineEnd.Raise(depth);
}

// Hides all screens but this one, also after a change that was cut short. A screen that is shown already wakes anew.
void UiMenu_Home::showOnly(SceneObject& shown) {
  for (const auto& screen : {startParent, gameModeParent, courseSelectParent, challengeParent, tournamentParent,
                             friendCourseSelectObject, nearpinChallengeParent}) {
    screen->SetActive(false);
  }
  shown.SetActive(true);
}

void UiMenu_Home::CreateRealTimeTemplate(SelectDepth depth) {
  const Ref<SceneObject> screen = screenOf(depth);
  // The screen is on while its contents are made and then gets its former state back. The depth
  // must be one for which screenOf has a screen.
  const bool wasActive = screen->IsActiveSelf();
  screen->SetActive(true);
  createRealTime(depth);
  screen->SetActive(wasActive);
}

// Makes a screen when it is first needed. A screen without a template says that it can't be played yet.
void UiMenu_Home::createRealTime(SelectDepth depth) {
  SceneObject& screen = *screenOf(depth);
  // A screen that has children already, or was filled here before, is left alone. So this can be
  // called ahead of every change without making the contents twice.
  if (screen.ChildCount() > 0 || _realTimeObjects.contains(depth)) return;
  const Ref<SceneObject> original = Templates::Find("Home/" + EnumName(depth));
  SceneObject& contents = original ? Copy(*original, &screen) : Template<UiMenu_Closed>().Make(&screen).Object();
  _realTimeObjects[depth] = contents;
  if (depth == SelectDepth::CourseSelect) _courseManager = contents.First<CourseManager>(true);
}

void UiMenu_Home::makeCourseViews() {
  const Ptr<golf::TbMode> mode = modeRow(TheNetwork().GameMode());
  // The manager is found when createRealTime fills the course screen; until then, or for a mode
  // without a row in the tables, nothing is made.
  if (_courseManager && mode) _courseManager->MakeCourseViews(TheNetwork().GameMode(), mode);
}

// --- The modes

std::string UiMenu_Home::GetModeDescriptionText(ZRGameMode mode) {
  const Ptr<golf::TbMode> row = modeRow(mode);
  // A mode without a row gives the name of its enum value; a row without a name gives an empty
  // text.
  return row ? row->ModeName.OrEmpty() : EnumName(mode);
}

void UiMenu_Home::EnterModeDepth(ZRGameMode mode) {
  // NONE leads to the first screen and leaves the stored mode as it was.
  if (mode == ZRGameMode::NONE) return SelectOrder(SelectDepth::Start, false);
  // A mode that the tables don't know changes neither the stored mode nor the screen.
  if (!modeRow(mode)) {
    return PopupManager::Instance()->ShowConfirmPopUp("UNDER CONSTRUCTION", "UNDER CONSTRUCTION\n" + EnumName(mode));
  }
  // Must come before SelectOrder, because makeCourseViews and tellRules read the mode from the
  // network manager and not from an argument.
  TheNetwork().gameMode = mode;
  switch (mode) {
    case ZRGameMode::NEARPIN_CHALLENGE:
      return SelectOrder(SelectDepth::NearPinChallenge, false);
    case ZRGameMode::CHALLENGE:
      return SelectOrder(SelectDepth::Challenge, false);
    case ZRGameMode::TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME:
      return SelectOrder(SelectDepth::Tournament, false);
    default:
      return SelectOrder(SelectDepth::CourseSelect, false);
  }
}

void UiMenu_Home::MoveDirectByModelNextDepth() {
  // An invitation that was accepted during a match leads to a tour of its own, and a player who has just invited
  // friends goes on with them.
  if (TheModels().SafeResolve<FriendsTourManagerViewModel>()->Visible()) {
    _model->SetNextDepth(SelectDepth::Start);
  } else if (hasFirstChest() && _model->NextDepth() != SelectDepth::Friends) {
    // This depth goes through lastTimedMode below, which picks the tutorial's mode if
    // TUTORIAL_RESULT_FOCUSING is set and the chest tutorial isn't cleared.
    _model->SetNextDepth(SelectDepth::FreeForAllMaxTime);
  }
  // SelectOrder would ignore the order while a change runs, and a tween left alive would go on
  // scaling a screen whose size the new change has set.
  _changeRoutine.Stop();
  _scaling.Kill();
  switch (const SelectDepth next = _model->NextDepth()) {
    case SelectDepth::Start:
      return SelectOrder(next, true);
    case SelectDepth::OneVsOne:
      return EnterModeDepth(ZRGameMode::ONE_VS_ONE);
    case SelectDepth::FourBattle:
      return EnterModeDepth(ZRGameMode::FOUR_BATTLE);
    case SelectDepth::FreeForAll:
      return EnterModeDepth(ZRGameMode::FREE_FOR_ALL_BATTLE);
    case SelectDepth::FreeForAllMaxTime:
      return EnterModeDepth(lastTimedMode());
    case SelectDepth::Practice:
      return EnterModeDepth(ZRGameMode::PRACTICE);
    case SelectDepth::NearPinChallenge:
      return EnterModeDepth(ZRGameMode::NEARPIN_CHALLENGE);
    case SelectDepth::Challenge:
      return EnterModeDepth(ZRGameMode::CHALLENGE);
    case SelectDepth::Friends:
      return EnterModeDepth(FriendsViewController::ModeToPlay());
    default:
      // ModeSelect, CourseSelect, Tournament and FriendsCourseSelect end here: they are screens
      // themselves, and the stored mode stays as it is.
      return SelectOrder(next, false);
  }
}

// Tells the rules of a mode the first time. Two modes have such rules.
void UiMenu_Home::tellRules() const {
  // Both returns leave the key unwritten, so the rules are still told at a later change.
  if (ChestOpenTutorialManager::nowPlayingtutorial) return;  // the tutorial has the screen for itself
  if (Layout::IsPopupOpen()) return;                         // an offer has come on the way; the next time then
  struct Rule {
    const char* Key;
    ZRGameMode Mode;
    std::string Text;
  };
  static const Rule rules[] = {
      {"oneOnOneRuleConfirmKey", ZRGameMode::ONE_VS_ONE, "MODE_DESCRIPTION_1VS1_POPUP"},
      {"brisaneRuleConfirmKey", ZRGameMode::FREE_FOR_ALL_BATTLE, "MODE_DESCRIPTION_BRISANE_POPUP"},
  };
  for (const Rule& rule : rules) {
    if (TheNetwork().GameMode() != rule.Mode || PlayerPrefEx::HasPersonalKey(rule.Key)) continue;
    // That the key exists is what counts; the 0 stored under it is not read here.
    PlayerPrefEx::SetPersonalInt(rule.Key, 0);
    // For ONE_VS_ONE the title is the text MODE_DESCRIPTION_1VS1_POPUP_TITLE, and the body the one
    // that ends in _DESC.
    PopupManager::Instance()->ShowConfirmPopUp(GameText(rule.Text + "_TITLE"), GameText(rule.Text + "_DESC"));
  }
}

// --- What the player does

void UiMenu_Home::OnClickGameModeButton(std::int32_t mode) {
  // OnClickFriendsBattle asks the same guard, so a tap on one of these buttons counts for the
  // other, too.
  if (_modeTaps.Accept()) EnterModeDepth(ZRGameMode(mode));
}

void UiMenu_Home::OnClickFriendsBattle() {
  if (!_modeTaps.Accept()) return;
  TheModels().SafeResolve<FriendsBattleModeSelectViewModel>()->SetVisible(true);
}

void UiMenu_Home::OnClickBackButton() { _model->WhenDoClickBackButton.Raise(); }

void UiMenu_Home::goBack() {
  if (_currentSelectDepth != SelectDepth::Start) SelectOrder(before(_currentSelectDepth), false);
}

void UiMenu_Home::OnClickCancelButton() {
  // The mode of the search is still stored, so entering it again finds its screen:
  // NEARPIN_CHALLENGE leads to NearPinChallenge, ONE_VS_ONE to CourseSelect. For a tournament the
  // screen stays as it is.
  if (!IsTournament(TheNetwork().GameMode())) EnterModeDepth(TheNetwork().GameMode());
}

// Reports once for each player and device that he has come home.
void UiMenu_Home::checkHomeLoaded() const {
  constexpr const char* key = "HomeLoaded";
  // A missing key reads as "0", so the first call reports and stores "1", and later ones end here.
  // SelectOrder and change can therefore both call this for the same visit.
  if (EncryptedPrefEx::GetPersonalString(key, "0") != "0") return;
  PinewickLog::GolfClientLogger::LogKeyValueCount(key);
  EncryptedPrefEx::SetPersonalString(key, "1");
}
