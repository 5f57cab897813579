/*
 * Builds the buttons of the game modes, locks those whose tour the player hasn't reached, and
 * tells him of modes that have newly opened. Locks belong to families of modes: TourOf gives the
 * tour that opens a family, and buttons, lock texts and news all rely on IsUnlocked. OnWake makes
 * the buttons. OnStart looks for open families whose flag isn't yet set in the user's data and
 * queues a popup for them, which sets each flag as it takes up the mode.
 */
#include "screens/home/UiGameModeParent.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Layout.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "screens/home/HomeNews.hpp"
#include "screens/home/UIHomeBase.hpp"
#include "screens/home/UiMenu_Home.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Balance.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/SoundManager.hpp"

COMPONENT(UiModeOpenPopup, "Home/ModeOpenPopup")
COMPONENT(UiEventModeLockMask)
COMPONENT(UiGameModeButton, "Home/GameModeButton")
COMPONENT(UiGameModeParent, "Home/ModeSelect")

using PinewickCommon::ZRGameMode;
using Flag = ServerBitMaskFlagType;

static Ptr<golf::TbMode> rowOf(ZRGameMode mode) { return TheTables().ModeDatas.Find(Number(mode)); }

// --- What is open

std::int32_t UiGameModeParent::TourOf(Flag family) {
  const auto balance = TheTables().TbBalance();
  // Without the balance table the answer is 0, the same as for a family that has no tour of its
  // own, so such modes count as open from tour 0 on.
  if (!balance) return 0;
  switch (family) {
    case Flag::RUSHMODE:
      return balance->MODE_BRISANE_OPEN_TOUR_INDEX;
    case Flag::FRIEND:
      return balance->MODE_FRIEND_BATTLE_OPEN_TOUR_INDEX;
    case Flag::TOURNAMENT:
      return balance->MODE_TOURNAMENT_OPEN_TOUR_INDEX;
    case Flag::CHLLENGE:
      return balance->MODE_CHALLENGE_OPEN_TOUR_INDEX;
    default:
      return 0;
  }
}

// Reaching the tour is enough: a family that opens on tour 3 is locked at 2 and open at 3.
bool UiGameModeParent::IsUnlocked(Flag family) { return TheUser().GetMaxUnLockTour() >= TourOf(family); }

// --- The buttons

// Whether the tables open this mode. They can close the matches of four.
static bool isOffered(const golf::TbMode& mode) {
  const auto index = ZRGameMode(mode.ModeIdX);
  // Only these two modes obey ModeLock, which closes them at 0; the others are offered whatever
  // their row says.
  const bool hasLock = index == ZRGameMode::FREE_FOR_ALL_BATTLE_MAX_TIME || index == ZRGameMode::CLASSIC_ONE_HOLE_PLAY;
  return !hasLock || mode.ModeLock >= 1;
}

void UiGameModeParent::OnWake() {
  int count = 0;
  for (const auto& [mode, family] : modes) {
    const Ptr<golf::TbMode> row = rowOf(mode);
    if (!row || !isOffered(*row)) continue;
    UiGameModeButton& button = buttonTemplate.Make(buttons.Get());
    // The count rises only for modes that get a button, so one that is left out leaves no gap: if
    // the second is closed, the third takes cell 2.
    Layout::Place(button.Object(), FormatText("cell {0} 2 134 | cell {0} 4 118 | cell {0} 2 94", ++count));
    button.Initialize(*row, family);
    // Some modes have more to tell on their button, in a template of their own.
    if (const Ref<SceneObject> more = Templates::Find("Home/Mode/" + EnumName(mode))) Copy(*more, &button.Object());
  }
}

void UiGameModeButton::Initialize(const golf::TbMode& mode, Flag family) {
  modeImage->Sprite = {mode.ModeImage.OrEmpty()};
  const bool isForFriends = IsFriends(ZRGameMode(mode.ModeIdX));  // the player then chooses among the modes for friends
  modeName->SetTerm(isForFriends ? "HOME_MODE_FRIENDS" : mode.ModeName.OrEmpty());
  modeRules->SetTerm("MODE_RULES_" + EnumName(ZRGameMode(mode.ModeIdX)));
  lock->eventModeType = family;
  // Copies the two values that a click needs, so the button doesn't depend on the row after this
  // call.
  Listen(button->Clicked, [isForFriends, index = mode.ModeIdX] {
    const auto& home = UiMenu_Home::Instance();
    if (home) isForFriends ? home->OnClickFriendsBattle() : home->OnClickGameModeButton(index);
  });
  // If OnEnable ran while the button was being made, the family wasn't set yet. Both are run again
  // now that the lock knows it.
  OnEnable();
  lock->OnEnable();
}

void UiGameModeButton::OnEnable() {
  const bool isUnlocked = UiGameModeParent::IsUnlocked(lock->eventModeType);
  button->SetInteractable(isUnlocked);
  // The opposite of the lock's text, which is shown only while locked, so the player sees either
  // the rules or the tour that opens the mode.
  modeRules->SetActive(isUnlocked);
}

void UiEventModeLockMask::OnEnable() {
  const bool isLocked = !UiGameModeParent::IsUnlocked(eventModeType);
  localizeText->SetActive(isLocked);
  if (!isLocked) return;
  localizeText->SetTerm("HOME_MODE_OPENS_ON_TOUR");
  localizeText->SetParameter("0", UiGameModeParent::TourOf(eventModeType));
}

// --- The news

void UiGameModeParent::OnStart() {
  struct News {
    Flag Family;
    ZRGameMode Mode;
  };
  // One mode stands for each family, so the player hears of a family once and not of every mode in
  // it.
  static constexpr News all[] = {
      {Flag::RUSHMODE, ZRGameMode::FREE_FOR_ALL_BATTLE},
      {Flag::FRIEND, ZRGameMode::FRIEND_ONE_VS_ONE},
      {Flag::TOURNAMENT, ZRGameMode::TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME},
      {Flag::CHLLENGE, ZRGameMode::CHALLENGE},
  };
  std::vector<ZRGameMode> newModes;
  for (const auto& [family, mode] : all) {
    // The flag means that the player has been told already; it is set in AddModeInfoPopup.
    if (IsUnlocked(family) && !TheUser().HasBitMaskFlag(family)) newModes.push_back(mode);
  }
  if (newModes.empty()) return;
  // On the way here an offer may have come.
  _news = HomeNews::Instance().Follow(HomeNews::Kind::NewMode, [this, newModes] {
    // Made only when its turn among the news comes. The list is captured by copy, as OnStart has
    // long returned by then.
    UiModeOpenPopup& popup = Template<UiModeOpenPopup>().Make(UIHomeBase::AboveTabs(*this));
    for (const ZRGameMode mode : newModes) popup.AddModeInfoPopup(mode);
    popup.ActiveModeOpenPopup();
  });
}

void UiModeOpenPopup::OnWake() { Listen(okButton->Clicked, &UiModeOpenPopup::OnClickOkButton); }

void UiModeOpenPopup::AddModeInfoPopup(ZRGameMode mode) {
  if (const Ptr<golf::TbMode> row = rowOf(mode)) _showingModes.push_back(row);
  // Turns the mode back into the family that OnStart checked. A family left out here would get no
  // flag and be announced at every start. The flag is set even if the mode has no row to show.
  Flag flag = Flag::NONE;
  if (mode == ZRGameMode::CHALLENGE) flag = Flag::CHLLENGE;
  if (mode == ZRGameMode::FREE_FOR_ALL_BATTLE) flag = Flag::RUSHMODE;
  if (mode == ZRGameMode::TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME) flag = Flag::TOURNAMENT;
  if (IsFriends(mode)) flag = Flag::FRIEND;
  if (flag != Flag::NONE) TheUser().AddBitMaskFlag(flag);
}

void UiModeOpenPopup::ActiveModeOpenPopup() {
  // Empty if none of the modes had a row; the popup then closes without showing anything.
  if (_showingModes.empty()) return OffOpenPopup();
  SetActive(true);
  showNext();
}

void UiModeOpenPopup::OffOpenPopup() {
  SetActive(false);
  _showingModes.clear();
}

void UiModeOpenPopup::showNext() {
  if (_currentIndex >= _showingModes.size()) return OffOpenPopup();
  // Steps on as it reads, so each call shows the following mode, and the call after the last one
  // closes the popup.
  const golf::TbMode& mode = *_showingModes[_currentIndex++];
  SoundManager::Play(SoundKeys::NEW_MODE_OPEN_POPUP);
  animator->Play(animator->CurrentState());
  modeImage->Sprite = {mode.ModeImage.OrEmpty()};
  modeDescription->SetTerm(mode.OpenDescription.OrEmpty());
  rushModeNameObject->SetActive(ZRGameMode(mode.ModeIdX) == ZRGameMode::FREE_FOR_ALL_BATTLE);
  modeOpenParticle->SetActive(false);
  // Off now and on again a frame later, so that the particles start afresh for each mode instead
  // of running on from the one before.
  _restart = AfterFrames(1, [this] { modeOpenParticle->SetActive(true); });
}
