/*
 * Takes the player out of the results by one of three ways: home, another match or the replays. A
 * button handler first claims its way through take, and the claimed _exit then turns the others
 * down. Home and the next match both leave the room before their routine starts. Both routines
 * then run cover, which puts up the mask and waits for _receivedUserDataPacket before the scene
 * changes.
 */
#include "battle/BattleClient.hpp"
#include "engine/Tasks.hpp"
#include "engine/Time.hpp"
#include "engine/host/Log.hpp"
#include "engine/text/Text.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "foundation/config/GlobalConfig.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/NetworkPopups.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/TournamentEx.hpp"
#include "match/MatchManager.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/game/Result.hpp"
#include "screens/competition/LeaguePopups.hpp"
#include "screens/home/UiMenu_HomeModel.hpp"
#include "screens/matching/SceneMatching.hpp"
#include "screens/results/UIResultBoard.hpp"
#include "screens/social/FriendsGameInviteViewModel.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneControler.hpp"
#include "ui/UiSceneChangeMask.hpp"
#include "ui/ViewModelContainer.hpp"

// The ways out of the results: home, or into the next match.

using PinewickCommon::ZRGameMode;
using SelectDepth = UiMenu_HomeModel::SelectDepth;

static constexpr float LongestWait = 10;  // for the server to say what the match has brought, in seconds

// Chooses a way out. False when the player is on another one already.
bool UIResultBoard::take(Exit way) {
  // Asking again for the way already held succeeds, so startNewGame can claim it after the button
  // did. Handlers that must run only once test _exit themselves.
  if (_exit != Exit::None && _exit != way) return false;
  _exit = way;
  return true;
}

static void leaveRoom() {
  TheMatch().Clear();
  TheMatch().ClearRoomInfo();
  TheMatch().ClearBettingUserList();  // otherwise the next match seems to cost twice as much
  BattleClient::Instance().SetEnabled(false);
}

// Covers the screen for the next scene. Ends when that is done and the player's data have come, or when they stay away.
Routine UIResultBoard::cover(SCENE_TYPE next) {
  if (const auto& picture = UISceneChangeEffectMaker::Instance()) co_await picture->CaptureScreen();
  if (const auto& mask = UiSceneChangeMask::Instance()) {
    co_await mask->ShowSceneChangeDirection(true, next);
  }
  // Counts unscaled time, so the limit also holds while game time is slowed or stopped. There is
  // no wait if the data came while the mask went up.
  for (float waited = 0; !_receivedUserDataPacket && waited < LongestWait; waited += Time::UnscaledDelta()) {
    co_await NextFrame();
  }
}

// --- Home

void UIResultBoard::ShowLeaguePopup() {
  if (_exit != Exit::None || !take(Exit::Home)) return;
  // Must be worked out before leaveForHome, which clears the match that the tour and the mode are
  // read from.
  const bool hasEarned = isMyPlayerGetMoney();
  leaveForHome();
  Log::Info(FormatText("IsMyPlayerGetMoney {0}", hasEarned));
  if (!hasEarned) return changeSceneToHome();
  constexpr float longestWait = 5;  // for the server's answer, in seconds
  // If the popup has not come up by then, the player goes home without it. This starts nothing
  // when goHome is already running.
  Own(After(longestWait, [this] {
    if (!leagueUpPopup->Object().IsActive()) changeSceneToHome();
  }));
  resultWindow->SetActive(false);
  leagueUpPopup->Initialize([self = Ref(*this)] {
    if (self) self->changeSceneToHome();
  });
}

void UIResultBoard::OnGoHomeButtonClick() {
  // take lets a second Home pass, so the routine is the guard here: a press during the league
  // popup still leads home, but one during goHome does nothing.
  if (!take(Exit::Home) || _goHomeRoutine.IsRunning()) return;
  leaveForHome();
  changeSceneToHome();
}

// Whether the match has brought more gold than it cost.
bool UIResultBoard::isMyPlayerGetMoney() const {
  if (!_myResultData) return false;
  const auto tour = TheMatch().TourInfo();
  const std::int64_t fee = tour ? TbTourEx::GetEntryFee(*tour, TheMatch().GetGameMode()) : 0;
  const Result& mine = *_myResultData;
  // The sum is made in 64 bits. A reward of 200 with a fee of 100, 30 scratched up and 50
  // scratched down leaves 80, which counts as earned; getting back just the fee leaves 0, which
  // does not.
  return std::int64_t(mine.RewardGold) + mine.BettingGold + mine.ScratchPlusGold - fee - mine.ScratchMinusGold > 0;
}

// The order matters: the tour is saved while roomInfo is still there, and SetLobbyNextDepth reads
// the invitation before ClearToConnectRoom drops it. Leaving the room comes last.
void UIResultBoard::leaveForHome() const {
  ViewModelContainer& models = TheModels();
  if (TheMatch().roomInfo && IsSaveLastTour(TheMatch().GetGameMode())) {
    models.SafeResolve<UiMenu_HomeModel>()->SaveCurrentTourIdx();
  }
  SetLobbyNextDepth();
  models.SafeResolve<FriendsGameInviteViewModel>()->ClearToConnectRoom();
  leaveRoom();
}

void UIResultBoard::changeSceneToHome() {
  if (!_goHomeRoutine.IsRunning()) _goHomeRoutine = StartRoutine(goHome());
}

Routine UIResultBoard::goHome() {
  if (!_receivedUserDataPacket) TheNetwork().RequestUserDataLoad();
  co_await cover(SCENE_TYPE::HOME);
  TheNetwork().MoveHomeScene();
}

// The first test that fits wins, so the special kinds stand before the general ones: a mode that
// is both free for all and max time gets FreeForAllMaxTime.
static SelectDepth depthOf(ZRGameMode mode) {
  if (IsTournament(mode)) return SelectDepth::Tournament;
  if (IsFriends(mode)) return SelectDepth::Start;
  if (mode == ZRGameMode::NEARPIN_CHALLENGE) return SelectDepth::NearPinChallenge;
  if (IsMaxTime(mode)) return SelectDepth::FreeForAllMaxTime;
  if (IsFreeForAll(mode)) return SelectDepth::FreeForAll;
  return mode == ZRGameMode::PRACTICE ? SelectDepth::Practice : SelectDepth::Start;
}

void UIResultBoard::SetLobbyNextDepth() {
  ViewModelContainer& models = TheModels();
  const auto& invitation = models.SafeResolve<FriendsGameInviteViewModel>()->toConnectRoom;
  if (invitation && invitation->RoomId != 0) return;  // the invitation decides where the player goes
  const MatchManager::Room& room = TheMatch().lastRoomInfo;
  models.SafeResolve<UiMenu_HomeModel>()->SetNextDepth(room ? depthOf(room->byGameMode) : SelectDepth::Start);
}

// --- What was played

void UIResultBoard::OnReplayButtonClick() {
  if (_exit != Exit::None || !take(Exit::Replay)) return;
  BattleClient::Instance().SetEnabled(false);
  SceneControler::Instance()->SetNextScene(SCENE_TYPE::REPLAY_SELECT, "ReplaySelect", SCENE_TYPE::EMPTY, true, true);
}

// --- The next match

void UIResultBoard::CheckStarRewardIsFull(Callback<> yesAction) const {
  const auto& config = GlobalConfig::Instance();
  // Without a config, or when stars accumulate, nothing counts as lost and the action runs at
  // once.
  const bool isLost = config && !config->IsAccumulateStar && TheUser().CanOpenTourChest(_tour);
  if (!isLost) return yesAction();
  PopupManager::Instance()->ShowYesNoPopUp(GameText("COMMON_NOTICE_POPUP_TITLE"), GameText("STAR_FULL_NOTICE"), {},
                                           std::move(yesAction));
}

void UIResultBoard::OnNewGameButtonClick() {
  if (_exit != Exit::None || !take(Exit::NewGame)) return;
  const ZRGameMode mode = TheMatch().GetGameMode();
  leaveRoom();
  if (!TheNetwork().IsEnoughEntreeFee(TheMatch().tourIdx)) {
    // Gives the claim back, so that the player can still choose another way out.
    _exit = Exit::None;
    return NetworkPopups::Tell("COMMON_NOTICE_POPUP_TITLE", "NOT_ENOUGH_ENTRY_FEE_RESULT");
  }
  // The server must say first which hole of the tournament comes next.
  const auto& tournament = TheUser().tournamentData;
  // In the tournament case no routine starts here. The claim on NewGame stays, and a later
  // startNewGame passes take with it.
  if (mode != ZRGameMode::TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME || !tournament) return startNewGame();
  ClientNetworkManager::RequestTournamentPlayInfo(tournament->IsPreSeason());
}

void UIResultBoard::startNewGame() {
  if (take(Exit::NewGame) && !_disconnectRoutine.IsRunning()) _disconnectRoutine = StartRoutine(enterNextMatch());
}

Routine UIResultBoard::enterNextMatch() {
  if (!_receivedUserDataPacket) TheNetwork().RequestUserDataLoad();
  co_await cover(SCENE_TYPE::MATCHING);
  const auto& scenes = SceneControler::Instance();
  const auto matching = scenes ? scenes->GetScene<SceneMatching>(SCENE_TYPE::MATCHING) : nullptr;
  if (matching) matching->SetResultnewGameEnter();
  co_await NextFrame();
  constexpr std::int32_t tutorialTour = Number(PinewickCommon::ZRTourType::TUTORIAL);
  const ZRGameMode mode = TheNetwork().GameMode();
  const bool isTogether = IsAllAtOnce(mode);
  // Modes in which all play at once do not use the tutorial tour, so it is replaced by tour 1;
  // other modes keep it.
  const std::int32_t tour = isTogether && TheMatch().tourIdx == tutorialTour ? 1 : TheMatch().tourIdx;
  TheUser().modeInfo.selectedTourNo = tour;
  if (!TheNetwork().RequestBattleServerConnect(tour)) TheNetwork().MoveHomeScene();
}
