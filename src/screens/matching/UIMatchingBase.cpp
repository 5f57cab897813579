/*
 * Drives the matching screen from the start of a search to its end. ActiveCanvas() resets the
 * screen, picks a board for the game mode and starts clock and music. Signals from the match
 * manager then hide the cancel button, change the message or call MatchingComplete(), which stops
 * the search, reveals the opponents through the board and takes the entry fee. A cancel goes the
 * other way: once it is confirmed or needs no answer, the match is cleared and a routine leads
 * home. The board made by makeBoard() is shared by all these steps and has to exist before the
 * match completes.
 */
#include "screens/matching/UIMatchingBase.hpp"

#include <algorithm>

#include "battle/BattleClient.hpp"
#include "battle/PacketProxy.hpp"
#include "engine/host/Application.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Localization.hpp"
#include "engine/text/ParseText.hpp"
#include "engine/text/Text.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/OptionData.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "hud/HoleInfoAndMiniMap.hpp"
#include "hud/UiCourseInfo.hpp"
#include "hud/UiMatchingWidgets.hpp"
#include "hud/UiSlotMachine.hpp"
#include "match/MatchManager.hpp"
#include "match/MatchModes.hpp"
#include "protocol/ServerBitMaskFlagType.hpp"
#include "round/SceneGame.hpp"
#include "screens/home/SceneHome.hpp"
#include "screens/home/UiMenu_HomeModel.hpp"
#include "screens/matching/UiMatchingBoards.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SoundManager.hpp"
#include "ui/SoundPlayers.hpp"
#include "ui/UiUserResources.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(UIMatchingBase, "Matching")

namespace {

// Pads both parts to two digits: 75 seconds give "01:15".
std::string clockText(std::int32_t seconds) { return FormatText("{0:D2}:{1:D2}", seconds / 60, seconds % 60); }

}  // namespace

float UIMatchingBase::GetGameEnterDelayTime() { return TheMatch().GetGameEnterDelayTime(); }

void UIMatchingBase::OnStart() {
  Listen(TheMatch().onReceiveJoinRoom, &UIMatchingBase::JoinRoom);
  Listen(TheMatch().joinSceneRoutine, &UIMatchingBase::MatchingComplete);
  Listen(TheMatch().onChangeMatchingMessage, &UIMatchingBase::SetMatchLog);
  // An invalid room ends like a cancel: confirming its popup runs the same handler as the button.
  Listen(TheMatch().WhenInvalidRoomPopupConfirmed, &UIMatchingBase::OnClickCancelButton);
  Listen(cancelButton->Clicked, &UIMatchingBase::OnClickCancelButton);
}

// --- The search

void UIMatchingBase::ActiveCanvas(bool active) {
  mMatchingCanvas->SetEnabled(active);
  holeInfoAndMiniMap->SetActive(active);
  cancelButton->SetActive(active);
  // Hiding has to end the clock and the music too, since neither stops by itself when the canvas
  // is disabled.
  if (!active) {
    stopTimer();
    return matchingBgm->StopMatchingStartSound();
  }
  courseInfoAnimator->Restart();
  initialize();
  // The near-pin challenge shows neither clock nor expected time and plays no search music.
  // Stopping also clears what an earlier search in another mode may have left on the screen.
  if (IsNearPinChallenge(TheNetwork().GameMode())) return stopTimer();
  startTimer();
  matchingBgm->PlayMatchingStartSound();
}

void UIMatchingBase::initialize() {
  if (const auto& sounds = SoundManager::Instance()) sounds->StopBgmAll();
  TheMatch().isNearPinModeByClient = false;
  oneOnOneMatchGoldEffect->SetActive(false);
  uiMatchingEightModeGoldEfect->SetActive(false);
  makeBoard().StartSlotMachine();
  // Cleared directly because SetMatchLog() does nothing in the near-pin challenge, where the text
  // of an earlier search would otherwise remain.
  matchingLogText->SetText("");
  SetMatchLog(IsFriends(TheNetwork().GameMode()) ? "MATCHING_WAIT_FRIENDS" : "MATCHING_SEARCHING_PLAYERS", "");
  const std::int32_t tour = TheUser().modeInfo.selectedTourNo;
  uiCourseInfo->Initialize(SCENE_TYPE::MATCHING, TheNetwork().GameMode(), tour, 0, 0);
  uiCourseInfo->SetPrizeText(0, false);
  if (IsSaveLastTour(TheNetwork().GameMode())) {
    TheModels().SafeResolve<UiMenu_HomeModel>()->SaveCurrentTourIdx(tour);
  }
}

// Makes the board of the mode. The board of the last search stays if it was for the same mode.
UiMatchingBoardBase& UIMatchingBase::makeBoard() {
  if (_currentMatchingBoard && _mode == TheNetwork().GameMode()) return *_currentMatchingBoard;
  if (_currentMatchingBoard) _currentMatchingBoard->Object().Destroy();
  // Remembered for the check at the top, which compares it with the mode of the next search.
  _mode = TheNetwork().GameMode();
  switch (ModeOf(_mode).Matching) {
    case MatchMode::MatchingBoard::OneOnOne:
      _currentMatchingBoard = oneOnOneMatchingBoard.Make(boardParent.Get());
      break;
    case MatchMode::MatchingBoard::OneToThree:
      _currentMatchingBoard = oneToThreeMatchingBoard.Make(boardParent.Get());
      break;
    case MatchMode::MatchingBoard::FreeForAll:
      _currentMatchingBoard = freeForAllMatchingBoard.Make(boardParent.Get());
      break;
    case MatchMode::MatchingBoard::NearPin:
      _currentMatchingBoard = nearPinChallengeMatchingBoard.Make(boardParent.Get());
      break;
  }
  return *_currentMatchingBoard;
}

void UIMatchingBase::SetMatchLog(const std::string& text, const std::string& subText) {
  if (IsNearPinChallenge(TheNetwork().GameMode())) return;
  // A text without a translation is shown as it stands, so callers may pass either a key or
  // finished words. A blank `subText` adds nothing.
  matchingLogText->SetText(Host<Localization>().Translation(text).ValueOr(text) +
                           (Trim(subText).empty() ? "" : subText));
}

void UIMatchingBase::startTimer() {
  const std::int32_t expected = TheMatch().MatchingExpectTimeSecond;
  // An expected time of 0 or less means there is nothing to promise, so the line is hidden.
  matchingExpectTimeText->SetActive(expected > 0);
  matchingExpectTimeText->SetText(FormatText(GameText("MATCHING_WAITING_TIME_DESC"), clockText(expected)));
  timerText->SetActive(true);
  // Kept in a slot because countSeconds() has no end of its own; stopTimer() needs the slot to
  // stop it.
  _matchingTimerRoutine.Start(*this, countSeconds());
}

Routine UIMatchingBase::countSeconds() {
  for (std::int32_t seconds = 0;; ++seconds) {
    timerText->SetText("(" + clockText(seconds) + ")");
    co_await Seconds(1);
  }
}

void UIMatchingBase::stopTimer() {
  _matchingTimerRoutine.Stop();
  timerText->SetActive(false);
  matchingExpectTimeText->SetActive(false);
}

// --- The match is made

void UIMatchingBase::MatchingComplete() {
  cancelButton->SetActive(false);
  stopTimer();
  matchingBgm->StopMatchingStartSound();
  SetMatchLog("MATCHING_SEARCHING_SUCCESS", "");
  // Relies on the board from initialize(), so the screen must have been activated before.
  const std::int32_t prize = _currentMatchingBoard->GetPrize();
  if (prize != 0) uiCourseInfo->SetPrizeText(prize, true);
  // Brings the opponents' places to rest. showGold(), started below, waits for that.
  _currentMatchingBoard->StopSlotMachine();
  // Near-pin matches end here: no sound, no vibration, no fee and no flying gold.
  if (TheMatch().isNearPinMode()) return;

  if (!IsNearPinChallenge(TheNetwork().GameMode())) matchingBgm->PlayMatchingCompleteSound();
  if (OptionData::GetBoolValue(OptionData::OptionKey::Vibration)) Host<Application>().Vibrate();
  // Takes the fee from the gold that is shown. A player who comes back into a match has the right sum from the server,
  // and the first match is free.
  const auto tour = TheMatch().TourInfo();
  const bool isFree = TheMatch().processReconnect || !tour || IsTutorial(TheNetwork().GameMode());
  const std::int32_t fee = isFree ? 0 : TbTourEx::GetEntryFee(*tour, TheMatch().GetGameMode());
  // Changes the user data that the gold counters follow. A fee of 100 passes -100, a free match
  // passes 0.
  TheUser().UpdateGold(-fee);
  // Also started for a free match: the effects for the opponents' gold still run, while the loss
  // from the player's own purse is left out.
  StartRoutine(showGold(fee > 0));
}

// Lets gold fly from the players' places, once they can be seen.
Routine UIMatchingBase::showGold(bool isPaid) {
  // One opponent whose slot machine has begun to stop is enough to go on.
  co_await While([this] {
    return std::ranges::any_of(_currentMatchingBoard->Opponents(), [](const Ref<UiSlotMachineController>& place) {
      return place->slotMachine->state() == UiSlotMachine::State::StopStart;
    });
  });
  const auto purse = Object().Get<UiUserResources>();
  if (isPaid && purse) purse->StartGoldLostDirection();
  const auto played = TheMatch().GetGameMode();
  // Two-player modes have a fixed effect. The effect for modes in which all play at once has to be
  // given the number of players and the opponents' places, from which the gold starts. Other modes
  // show none.
  if (IsOneVsOne(played) || played == PinewickCommon::ZRGameMode::STANDALONE) {
    oneOnOneMatchGoldEffect->SetActive(true);
  } else if (!IsNearPinChallenge(played) && IsAllAtOnce(played)) {
    uiMatchingEightModeGoldEfect->SetActive(true);
    uiMatchingEightModeGoldEfect->Initialize(TheMatch().PlayingUserNum(), _currentMatchingBoard->Opponents());
  }
}

// --- The player doesn't want to wait any longer

void UIMatchingBase::OnClickCancelButton() {
  // Hidden before the request goes out, so that a second click can't send another one.
  cancelButton->SetActive(false);
  const bool isUnsent = BattleClient::Instance().CancelMatch();
  // A request that wasn't sent will get no answer, so the search is left at once. Otherwise
  // SceneMatching::ProcessPacket() calls OnCancelConfirm() when the server agrees.
  if (isUnsent) OnCancelConfirm();
}

void UIMatchingBase::OnCancelConfirm() {
  // The battle connection is switched off before the match data is cleared, so that this happens
  // with the connection already down.
  BattleClient::Instance().SetEnabled(false);
  if (const auto game = SceneGame::Instance()) game->DestroySimulatorManager();
  TheMatch().Clear();
  TheMatch().ClearPrefGamePacketQueue();
  if (const auto& hub = golf::PacketProxy::Instance()) hub->Clear();
  StartRoutine(goHome());
}

Routine UIMatchingBase::goHome() {
  SceneControler& scenes = *SceneControler::Instance();
  co_await scenes.DeleteReserve();
  // The flag and the next depth are set before GotoHome(), so that they are in place when home
  // takes over.
  if (const auto home = scenes.GetScene<SceneHome>(SCENE_TYPE::HOME)) home->SetCancelButtonFlag();
  // The player goes back to where he had asked for the match, on the home screen below this one.
  if (Scenes::IsLoaded(SceneControler::SceneNames(SCENE_TYPE::MATCHING))) {
    TheModels().SafeResolve<UiMenu_HomeModel>()->SetNextDepth(
        UiMenu_HomeModel::SelectDepth(ModeOf(TheNetwork().GameMode()).HomeAfterCancel));
  }
  PersonalUserData& me = TheUser();
  // Leaving the search sets this flag for a player who lacks it, whatever the mode was.
  if (!me.HasBitMaskFlag(ServerBitMaskFlagType::TUTORIAL_SINGLE_CLEAR)) {
    me.AddBitMaskFlag(ServerBitMaskFlagType::TUTORIAL_SINGLE_CLEAR);
  }
  GotoHome();
}
