/*
 * Ties the widgets of a running hole together and decides which of them may be seen. OnWake hides
 * what must not show yet, removes what the mode has no use for and connects the buttons, so that
 * boards, map and greetings make way for each other. Later the match and the cameras call the Show
 * methods, most of which pass over missing parts, while OnFrame handles the map and the panel for
 * watching. Whom the player watches is kept in _nowObserving, _choosesWatched and _watchCamera.
 */
#include "hud/UIInGameBase.hpp"

#include <algorithm>

#include "engine/Stream.hpp"
#include "engine/host/Log.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/RectTransform.hpp"
#include "engine/ui/Touches.hpp"
#include "foundation/LocalPlayer.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "hud/HoleInfoAndMiniMap.hpp"
#include "hud/ImageFontManager.hpp"
#include "hud/IngameLeaderBoard.hpp"
#include "hud/ObservingPlayerInfoUIController.hpp"
#include "hud/ObservingPlayerInfoView.hpp"
#include "hud/OverPowerText.hpp"
#include "hud/PracticeResetButtonView.hpp"
#include "hud/SpectatingViews.hpp"
#include "hud/TakenRoom.hpp"
#include "hud/TouchHints.hpp"
#include "hud/UICarryInfo.hpp"
#include "hud/UIHoleIcon.hpp"
#include "hud/UiBallMarks.hpp"
#include "hud/UiEmoticonManager.hpp"
#include "hud/UiHoleDistanceIndicator.hpp"
#include "hud/UiInGameCourseInfo.hpp"
#include "hud/UiInGameHoleRankingView.hpp"
#include "hud/UiIngameBallBasket.hpp"
#include "hud/UiIngameBallPowerIndicator.hpp"
#include "hud/UiIngameOptionPopUp.hpp"
#include "hud/UiMission.hpp"
#include "hud/UiNetworkIcon.hpp"
#include "hud/UiObservingInfo.hpp"
#include "hud/UiResultComboMissionAlarm.hpp"
#include "hud/UiTurnAlarm.hpp"
#include "hud/UiTurnSelectBoard.hpp"
#include "hud/UiViewButton.hpp"
#include "hud/WatchCamera.hpp"
#include "hud/WatchScreenController.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "match/RoundNews.hpp"
#include "match/ShotNews.hpp"
#include "protocol/battle/PacketId.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "shot/UIIngameTimer.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "swing/UIBallSpin.hpp"
#include "swing/boards/BoardRelay.hpp"
#include "swing/boards/UiClubInfo.hpp"
#include "swing/boards/UiClubInventory.hpp"
#include "swing/boards/UiWindInfo.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/BackButton.hpp"
#include "ui/NewsPlace.hpp"
#include "ui/SceneControler.hpp"
#include "ui/UiSceneChangeMask.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"
#include "view3d/UiBallMarkController.hpp"

COMPONENT(UIInGameBase, "InGameBase")

using PinewickCommon::ZRGameMode;
using PinewickRTNetClass::CAMERA_STATE;

static bool isAllAtOnce() { return IsAllAtOnce(TheMatch().GetGameMode()); }

static bool isObserving() {
  const auto view = TheView();
  return view && view->mCameraManager->CurState() == CAMERA_STATE::OBSERVER;
}

template <class T>
static void show(const Ref<T>& part, bool isShown) {
  // Parts can be missing, since modes and replays remove some, so a null is passed over.
  if (part) part->SetActive(isShown);
}

// --- Start

void UIInGameBase::OnWake() {
  ShowMainUi(false);
  ShowObserverSpeedCamDesc(false);
  ShowBallDistance(false);
  ShowObservingUi(false);
  turnSelect->SetActive(false);
  Listen(optionButton->Clicked, [this] { optionsPopup->ShowOptionBoard(); });
  // Comes before the greetings are connected further down, which is done only if they are still
  // there.
  removeWhatTheModeLacks();
  // Opening one board closes the others.
  Listen(uiBallSpin->Clicked, [this] {
    // The inventory goes first, then the spin board gets the click. The bag button does the
    // reverse, so the two boards don't lie over each other.
    uiClubInventory->SetActive(false);
    spin->OnSpinButtonClick();
  });
  Listen(bagButton->Clicked, [this] {
    spin->ShowSpinUi(false, false);
    clearForBoard();
    closeGreetings();
  });
  Listen(spin->WhenActiveChange, [this](bool isOpen) {
    // The mark on the button follows the board both ways; the clearing below is for opening only.
    if (uiBallSpin) BoardRelay::Mark(*uiBallSpin, isOpen);
    if (!isOpen) return;
    clearForBoard();
    closeGreetings();
  });
  spin->ShowOn(*uiBallSpin->Object().FindChild("sign")->Get<RawImage>());
  // The first value is skipped, so the state that the timer already has doesn't hide the controls;
  // later stops do. An observer is left out because his controls are handled by ShowForWatching.
  Listen(Stream(uiIngameTimer->WhenTimerStop).SkipFirst(), [this](bool isStopped) {
    if (isStopped && !isObserving()) ShowHidingUi(false);
  });
  Listen(RoundNews::Instance().WhenProcessPacket, [this](PinewickRTNetClass::GOLF_DATA_ID packet) {
    if (packet != PinewickRTNetClass::GOLF_DATA_ID::CMD_PacketCSNtEndGame) return;
    ShowObserverSpeedCamDesc(false);
    closeGreetings();
  });
  holeMap->SetActive(false);
  Listen(holeDistance->Object().GetOrAdd<Button>().Clicked, [this] {
    // Toggles by the map's own flag, whatever its parents are.
    holeMap->SetActive(!holeMap->Object().IsActiveSelf());
    CloseBoards();
    closeGreetings();
  });
  // This child is optional: a map without it has no way to the ranking.
  if (const auto best = holeMap->Object().FindChild("best")) {
    Listen(best->GetOrAdd<Button>().Clicked, [this] {
      holeMap->SetActive(false);
      holeRanking->Show();
    });
  }
  letWatch();
  mWindText->UpdateDecreaseRatio(0);  // also calm air is told
  ballBasket->target = uiBallSpin->Object();
  if (emoticons) {
    if (isAllAtOnce()) {  // the rows of players stand beside the flag
      emoticons->offeredPlace = "bottom left 14 250 372 214 | bottom left 266 8 200 364";
    }
    if (IsFreeForAll(TheMatch().GetGameMode())) {  // eight of them leave no room above the button
      Layout::Place(*emoticons->emoticonMainBg, "bottom right 14 252 184 368 | bottom left 266 84 200 364");
    }
    if (IsOneVsOne(TheMatch().GetGameMode())) {  // greetings appear beside the players' names, and the gauge stays free
      Layout::Place(*emoticons->emoticonMainBg, "bottom left 14 254 200 364 | bottom left 196 84 200 364");
    }
    Listen(emoticons->openButton->Clicked, [this] {
      clearForBoard();
      CloseBoards();
    });
    emoticons->WhereIs = [this](std::int64_t player) {
      // Gives null while the players' rows are hidden, as there is no place beside a name then.
      return leaderBoard->UserViewParent()->IsActive() ? leaderBoard->GetPlayerEmoticonSpawnTr(player) : nullptr;
    };
    Listen(golf::ShotNews::Instance().WhenFlightSeen, [this](const BallTrajectoryData& flight) {
      const auto views = SimulatorManager::Instance();
      const bool isMine = views && views->IsMyPlayerFocusing();
      // Greetings are offered unasked only for the local player's own hole-in against a single
      // rival.
      if (isMine && flight.IsHoleIn() && IsOneVsOne(TheMatch().GetGameMode())) emoticons->OfferEmoticonWindow();
    });
  }
  if (const auto views = SimulatorManager::Instance()) views->uiIngameHoleRankView = holeRanking;
  if (const auto& mask = UiSceneChangeMask::Instance()) {
    Listen(mask->WhenCovers, [this] {
      if (nameTags) nameTags->AllInactive();
    });
    Listen(mask->WhenUncovers, [this] {
      if (holeIcon) holeIcon->ShowData(false);
    });
  }
}

// Takes away the banners of a turn's start: they would cover the board that a quick player opens.
void UIInGameBase::clearForBoard() {
  if (courseInfo) courseInfo->Leave();
  if (turnAlarm) turnAlarm->banner->SetActive(false);
  if (ballBasket) ballBasket->ResetDirection();
}

void UIInGameBase::CloseBoards() {
  uiClubInventory->SetActive(false);
  spin->ShowSpinUi(false, false);
}

void UIInGameBase::closeGreetings() {
  if (emoticons) emoticons->ShowEmoticonWindow(false);
}

bool UIInGameBase::CloseMap() {
  // Read before the map is hidden, so the answer tells whether this call closed anything. Without
  // a map it is false.
  const bool wasOpen = holeMap && holeMap->IsActive();
  show(holeMap, false);
  return wasOpen;
}

bool UIInGameBase::IsBoardOpen() const {
  // The map doesn't count as a board here. UiDragAlarm asks this too and starts its wait again
  // while a board is open.
  return (spin && spin->IsBallSpinBoardOn()) || (uiClubInventory && uiClubInventory->IsActive()) ||
         (emoticons && emoticons->IsEmoticonWindowOn());
}

void UIInGameBase::letWatch() {
  watchScreen->SetActive(false);
  watchText->SetActive(false);
  NewsPlace::StandAbove(watchScreen->Object());
  const auto view = TheView();
  if (!view) return;
  watchScreen->leaderBoardViewTargetCallBack = [this, view](std::int64_t player) {
    // Once the watch camera exists, a choice on the panel turns that camera; before that it
    // changes whom the simulator's view follows.
    if (_watchCamera) return film(TheMatch().GetPlayerByUID(player));
    if (view) view->SetWatchPlayer(player, true);
  };
  Listen(view->WhenSetWatchPlayer, &UIInGameBase::followWatched);
  Listen(view->WhenWatchPlayerUidChanged, [this](std::int64_t uid) {
    const Ptr<Player> player = TheMatch().GetPlayerByUID(uid);
    // The panel shows others only, so the local player and unknown uids leave it as it is.
    if (!player || LocalPlayer::Instance().Is(uid)) return;
    watchScreen->userView->SetUserData(*player);
    watchScreen->WatchPlayer(uid);
  });
}

void UIInGameBase::followWatched(std::int64_t uid) {
  // Back at himself, the player gets working controls again. With another player the observing
  // display comes and the distance and view button go. A uid of 0 does neither and only reaches
  // the inventory.
  if (LocalPlayer::Instance().Is(uid)) {
    ShowObservingUi(false);
    CantUseInObserveButton(true);
  } else if (uid != 0) {
    ShowObservingUi(true);
    ShowBallDistance(false);
    ShowViewButton(false);
  }
  SetInventoryTarget(uid);
}

// A player who is done with the hole reads that he watches the others.
static void tellWhatComes(ObservingPlayerIntoTextView& text, bool isDone) {
  text.SetActive(isDone);
  if (isDone) text.SetText(GameText("INGAME_WATCHING"));
}

// Null, a lost connection and a finished hole all count as not playing.
static bool isPlaying(const Ptr<Player>& player) { return player && player->mConnected && !player->HoleOut(); }

// Shows the panel to choose whom to watch as long as there is somebody to see.
void UIInGameBase::OnFrame() {
  // The words for who looks on go when the last of the others is done.
  if (std::ranges::none_of(TheMatch().Players(), isPlaying)) {
    show(watchText, false);
    ShowObserverSpeedCamDesc(false);
  }
  // The next touch anywhere else closes the map.
  if (holeMap && Touches::WentDown() && !Touches::Holds(*holeDistance->Object().Get<Button>())) {
    const auto best = holeMap->Object().FindChild("best");
    // A touch on the ranking button keeps the map active, so that the button can still receive its
    // click.
    holeMap->SetActive(best && Touches::Holds(*best->Get<Button>()));
  }
  if (!watchScreen) return;
  const bool isFilmed = isAllAtOnce() && filmsOthers();
  // Two ways lead to the panel: the watch camera where all play at once, or a choice among at
  // least two players after holing out.
  const bool isChoice = isFilmed || (_choosesWatched && TheMatch().ObservableUserNum() > 1);
  if (_watchCamera) _watchCamera->Film(isFilmed);
  // Nothing to change, so the words and the panel aren't set again each frame.
  if (watchScreen->Object().IsActiveSelf() == isChoice) return;
  // The news card would cover the panel, and on wide screens the panel the word for the player's score.
  const auto& words = ImageFontManager::Instance();
  // Returns without changing anything, so the panel is tried again next frame and appears once the
  // place is free.
  if (isChoice && (NewsPlace::IsTaken() || (words && words->ShowsWord()))) return;
  watchScreen->SetActive(isChoice);
  if (isAllAtOnce() && watchText) tellWhatComes(*watchText, isChoice);
}

// The club is told where the player aims, and makes way there for words and boards. Nobody aims while cards are drawn.
void UIInGameBase::updateClubinfoPos() {
  if (!clubInfoUi || !clubInfoUi->IsActive()) return;
  SceneObject& panel = clubInfoUi->Object();
  const bool areCardsDrawn = turnSelect && turnSelect->IsActive();
  // Made with the panel itself, then the two boards are added to what it has to avoid.
  TakenRoom room(&panel);
  room.Take(spin->Object());
  room.Take(uiClubInventory->Object());
  // UpdateFr stands first so that it runs on each call that gets here, also while the panel ends
  // up unseen.
  const bool isSeen = clubInfoUi->UpdateFr() && !areCardsDrawn && !room.Touches(RectTransform::Of(panel));
  // Only the alpha changes. An inactive panel would be stopped by the check at the top and
  // couldn't return from here.
  for (const Ref<Graphic>& part : panel.All<Graphic>()) part->SetAlpha(isSeen ? 1 : 0);
}

// Where all play at once, who is done with the hole sees those who aren't, one at a time.
bool UIInGameBase::filmsOthers() {
  const MatchManager& match = TheMatch();
  const Ptr<Player> me = match.MyPlayerData();
  const auto view = TheView();
  const bool looksOn = view && view->mCameraManager->CurState() == CAMERA_STATE::OBSERVER_SPEED;
  // All of this must hold: the local player has holed out, his camera is in OBSERVER_SPEED, and
  // the match isn't decided by nearness to the pin.
  if (!me || !me->HoleOut() || !looksOn || match.isNearPinMode()) return false;
  const auto plays = [&me](const Ptr<Player>& one) { return one != me && isPlaying(one); };
  // Stays with the same player as long as he plays and only renews his shot count. When he
  // finishes or leaves, the search below picks the first one in the match's order who still plays.
  if (_watchCamera && plays(_watchCamera->Watched)) {
    watchScreen->userView->SetShotCount(_watchCamera->Watched->ShotCount());
    return true;
  }
  const auto players = match.Players();
  const auto next = std::ranges::find_if(players, plays);
  if (next == players.end()) return false;
  // Made on first need and used again for later players. It has to exist before film, which writes
  // to it.
  if (!_watchCamera) _watchCamera = SceneObject::Create("_watchCamera").Add<WatchCamera>();
  film(*next);
  watchScreen->WatchPlayer((*next)->UserUID);
  watchScreen->SetObservingTexture(_watchCamera->Picture());
  return true;
}

void UIInGameBase::film(const Ptr<Player>& player) {
  // Null is allowed: the camera then has nobody, and filmsOthers looks for the next player.
  _watchCamera->Watched = player;
  if (player) watchScreen->userView->SetUserData(*player);
}

void UIInGameBase::OnDestroyed() {
  // The camera was created as an object of its own and not below this one, so it has to be
  // destroyed by hand.
  if (_watchCamera) _watchCamera->Object().Destroy();
}

void UIInGameBase::removeWhatTheModeLacks() {
  const ZRGameMode mode = TheMatch().GetGameMode();
  const bool isAlone =
      mode == ZRGameMode::NEARPIN_CHALLENGE || mode == ZRGameMode::CHALLENGE || mode == ZRGameMode::PRACTICE;
  const bool isReplay = SceneControler::IsIn(SCENE_TYPE::REPLAY);  // the player only looks on
  // Who is alone has nobody to greet but may reset, and with others it is the reverse. A replay
  // loses greetings, reset and options alike.
  if (isAlone || isReplay) emoticons->Object().Destroy();
  if (!isAlone || isReplay) resetButton->Object().Destroy();
  if (isReplay) optionButton->Object().Destroy();
}

void UIInGameBase::OnStart() {
  ballMarks->Initialize();
  if (uiClubInventory) uiClubInventory->SetActive(false);
}

void UIInGameBase::WhenStartGame() { show(uiLoadingBoard, false); }

void UIInGameBase::ReceiveSetUpShot() {
  ShowOptionButton(true);
  show(holeMap, false);
  // Clears the touch of the last turn, so that the aim hint can appear once more.
  if (uiAimAlarm) uiAimAlarm->EnterNextTurn();
  if (uiViewButton) uiViewButton->SetViewButtonLayout(CAMERA_STATE::AIM_SECOND);
}

void UIInGameBase::SetTutorialLayout() {
  mainUiMask->SetActive(false);
  show(courseInfo, false);
  show(uiLoadingBoard, false);
}

// --- Groups

void UIInGameBase::ShowMainUi(bool isShown) {
  mainUiMask->SetEnabled(isShown);
  // The map is closed along with the rest but doesn't open again when the rest returns.
  if (!isShown) show(holeMap, false);
}

void UIInGameBase::showAll(const Objects& objects, bool isShown) {
  for (const Ref<SceneObject>& object : objects) show(object, isShown);
}

// While another player is watched, the controls for one's own shot are hidden.
void UIInGameBase::ShowHidingUi(bool isShown) {
  if (!isShown) {  // first, since whatever closes brings back the buttons that made way for it
    CloseBoards();
    const auto view = TheView();
    // Drops a gesture that has begun, unless the ball is being rendered.
    if (view && !view->mBallRenderer->IsRender()) view->ClearGesture();
  }
  showAll(hidingUIList, isShown);
  ShowSelectBagButton(isShown);
  if (!isObserving()) return;
  if (holeIcon) holeIcon->ShowData(false);
  // For an observer this has the last word: even when isShown is true, the shot controls are
  // hidden again.
  ShowForWatching();
}

// Hides what only helps with a shot. The players' order stays where all play at once.
void UIInGameBase::ShowForWatching() {
  ShowBallSpinUi(false);
  ShowClubInfoUI(false);
  ShowSelectBagButton(false);
  ShowWindInfo(false);
  if (uiCarryInfo) uiCarryInfo->Toggle(UICarryInfo::SET_STATE::CLOSE);
  if (leaderBoard) leaderBoard->ShowLeaderBoard(isAllAtOnce());
}

// Where all play at once the order of the players stays, whoever's ball flies.
void UIInGameBase::ShowBallFlyUI(bool isShown) {
  if (!isShown) ShowOptionButton(true);  // the stroke is made: nothing is in its way any more
  const bool keepsBoard = isAllAtOnce() || IsPractice(TheMatch().GetGameMode());
  for (const Ref<SceneObject>& object : ballFlyHidingList) {
    // Finds the board by comparing addresses. A board that is kept is skipped for hiding and
    // showing alike, so it stays in whatever state it had.
    const bool isBoard = object && leaderBoard && object.Get() == &leaderBoard->Object();
    if (!isBoard || !keepsBoard) show(object, isShown);
  }
}

void UIInGameBase::AddObjectToPuttingHideList(SceneObject& object) {
  const Ref<SceneObject> added = object;
  // Registering the same object twice leaves one entry.
  if (std::ranges::count(puttingDragHidingList, added) == 0) puttingDragHidingList.push_back(added);
}

// --- Single widgets

void UIInGameBase::ShowBallSpinUi(bool isShown) {
  show(uiBallSpin, isShown);
  // Without its button the spin board has no place either, so an open one is closed.
  if (!isShown && spin) spin->ShowSpinUi(false, false);
}
void UIInGameBase::ShowClubInfoUI(bool isShown) { show(clubInfoUi, isShown); }
void UIInGameBase::ShowSelectBagButton(bool isShown) {
  if (uiClubInventory) uiClubInventory->ShowSelectBagButton(isShown);
}
void UIInGameBase::ShowWindInfo(bool isShown) { show(mWindText, isShown); }
void UIInGameBase::ShowViewButton(bool isShown) { show(uiViewButton, isShown); }
void UIInGameBase::ShowBallDistance(bool isShown) {
  // The end position is set first, so that the indicator doesn't appear with that of the last
  // shot.
  if (isShown) SetEndPosition();
  show(uiBallDistIndicator, isShown);
}
void UIInGameBase::ShowOptionButton(bool isShown) { show(optionButton, isShown); }
void UIInGameBase::ShowObserverSpeedCamDesc(bool isShown) { show(observerSpeedCamDesc, isShown); }
void UIInGameBase::ShowNetworkIcon(bool isShown) { show(mNetworkIcon, isShown); }
void UIInGameBase::ShowEmoticonButton(bool isShown) {
  if (emoticons) emoticons->ShowEmoticonButton(isShown);
}

void UIInGameBase::ShowObservingUi(bool isShown) {
  if (!observingUi) return Log::Error("ShowObservingUi observingUi is null");
  observingUi->ShowObservingUi(isShown);
  // Remembered for controls that register later; see RegisterNotReactionInObservingUi.
  _nowObserving = isShown;
  // Who is done with the hole chooses whom he watches.
  const MatchManager& match = TheMatch();
  const Ptr<Player> me = match.MyPlayerData();
  const bool isDone = isShown && me && me->HoleOut() && IsUseObservingUi(TheMatch().GetGameMode());
  // OnFrame reads this and decides about the panel. It falls back to false as soon as observing
  // ends.
  _choosesWatched = isDone;
  if (watchText) tellWhatComes(*watchText, isDone);
}

// --- Controls that don't react

void UIInGameBase::RegisterNotReactionInObservingUi(UINotReactionInObserving& element) {
  _notReactionInObserving.push_back(element);
  // A control that registers while somebody is already watched would otherwise go on reacting.
  if (_nowObserving) element.ReactionOnOff(false);
}

// True lets the controls react and false stops them, whatever the name suggests. Entries that are
// null are passed over.
void UIInGameBase::CantUseInObserveButton(bool use) {
  for (const Ref<UINotReactionInObserving>& element : _notReactionInObserving) {
    if (element) element->ReactionOnOff(use);
  }
}

// --- What they tell

void UIInGameBase::SetClubInfoUi(CLUB_TYPE type) {
  if (clubInfoUi) clubInfoUi->Initialize(type);
  if (uiViewButton) uiViewButton->Initialize(type);
  // Set last, when the club panel and the view button already have the new type.
  WhenClubTypeChanged = type;
}
void UIInGameBase::SetEndPosition() {
  if (uiBallDistIndicator) uiBallDistIndicator->SetEndPosition();
}
void UIInGameBase::SetInventoryTarget(std::int64_t player) {
  if (!uiClubInventory) return;
  uiClubInventory->SetTarget(player);
  // The inventory can be open while its target changes, and then the greetings must not lie over
  // it.
  if (uiClubInventory->IsActive()) closeGreetings();
}
void UIInGameBase::UpdateWindText(float power, float resistance) {
  if (mWindText) mWindText->UpdateWindText(power, resistance);
}
void UIInGameBase::UpdateDecreaseRatio(int ballResistance) {
  if (mWindText) mWindText->UpdateDecreaseRatio(ballResistance);
}
void UIInGameBase::UpdateBallPower(int value, int level) {
  if (uiIngameBallPowerIndicator) uiIngameBallPowerIndicator->UpdateBallPower(value, level);
}

Ref<Button> UIInGameBase::InstantiatePracticeRuleIntroduce() {
  // The caller gets null where no template is set. Otherwise each call makes a new copy under this
  // object.
  if (!practiceRuleIntroduceOriginTemplate) return nullptr;
  const Ref<Button> rules = practiceRuleIntroduceOriginTemplate.Make(&Object());
  Listen(rules->Clicked, [rules] { rules->SetActive(false); });
  // The back button acts like a tap on the rules, and the check covers the case that they are gone
  // by then.
  rules->Object().Add<BackButtonHandler>().RegisterBackButtonEvent([rules] {
    if (rules) rules->OnTap();
  });
  return rules;
}

void UIInGameBase::OnGoHomeButtonClick() { TheNetwork().MoveHomeScene(); }

void UIInGameBase::OnNewGameButtonClick() {
  // Without a tour the marks stop moving, but no new game is requested.
  const auto tour = TheMatch().TourInfo();
  if (ballMarks) ballMarks->StopAllBallMove();
  if (tour) TheNetwork().RequestBattleServerConnect(tour->TourNo);
}
