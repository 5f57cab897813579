/*
 * Fills the result screen from the packet that ends a match, and leads the player out of it.
 * Inititlize() finds the player's own result, books streak and stars, then builds the board and
 * the headline. Meanwhile loadResult() asks the server for what the match brought, and the answer
 * sets receivedUserDataPacket. Both ways out go through cover(), which waits for that flag for a
 * limited time, so that the next scene rather starts with fresh data. isLeaving lets one way out
 * run at a time.
 */
#include "hud/UIResultBoard.hpp"

#include "battle/BattleClient.hpp"
#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "hud/ResultUserView.hpp"
#include "hud/UiFreeForAllResult.hpp"
#include "hud/UiOneOnOneResult.hpp"
#include "match/MatchManager.hpp"
#include "screens/competition/TournamentEx.hpp"
#include "screens/home/UiMenu_HomeModel.hpp"
#include "screens/progress/PlatformAchievementManager.hpp"
#include "screens/social/FriendsGameInviteViewModel.hpp"
#include "startup/SceneControler.hpp"
#include "startup/SceneMatching.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/CountingText.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SoundManager.hpp"
#include "ui/UiSceneChangeMask.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(UIResultBoard)

using PinewickCommon::ZRGameMode;
using SelectDepth = UiMenu_HomeModel::SelectDepth;

static constexpr float LongestWait = 10;  // for what the match has brought, in seconds

static MatchManager& match() { return MatchManager::Instance(); }
static ClientNetworkManager& network() { return ClientNetworkManager::Instance(); }

void UIResultBoard::OnWake() {
  Listen(goHomeButton->Clicked, &UIResultBoard::OnGoHomeButtonClick);
  Listen(newGameButton->Clicked, &UIResultBoard::OnNewGameButtonClick);
  // The answer is stored before TrophyMax is read, so the achievement is reported with the new
  // value. The flag ends the wait in cover().
  Listen(network().WhenReceiveBattleResultLoadRes, [this](const Ptr<PinewickGame::BattleResultLoadRes>& answer) {
    PersonalUserData& player = PersonalUserData::Instance();
    player.UpdateBattleResultLoad(*answer);
    receivedUserDataPacket = true;
    PlatformAchievementManager::Instance().ReportAchievement(PlatformAchievementType::EarnTrophy, player.TrophyMax);
  });
}

void UIResultBoard::OnStart() { StartRoutine(loadResult()); }

Routine UIResultBoard::loadResult() {
  // bReward and _tour are read after this pause, so Inititlize() has half a second to set them. A
  // player who leaves sooner sends no request from here.
  co_await Seconds(0.5f);
  if (bReward && !isLeaving) network().RequestBattleResultLoadReq(_tour);
}

// --- What it shows

void UIResultBoard::Inititlize(const Ptr<PinewickRTNetClass::NtEndGame>& endGame, ResultBoardType type, bool reward) {
  using enum ResultBoardType;
  bReward = reward;
  match().isNearPinModeByClient = type == NearPinEnter;
  // Without a room _tour keeps its value, which is 0 at first.
  if (match().roomInfo) _tour = Number(match().roomInfo->byTourType);
  // Stays null when the player isn't among the results; then nothing is booked and the headline
  // says lost. It points into endGame, so it must not be kept beyond this call.
  const Result* mine = nullptr;
  for (const auto& result : endGame->gameResults.OrEmpty()) {
    if (result && PersonalUserData::Instance().IsMyID(result->UID)) mine = &*result;
  }
  // The other types, such as HoleOutFail, change no streak and ask for no combo missions.
  const bool isDecided = type == WinOnePlayer || type == NearPinResult;
  if (mine != nullptr && isDecided) countWinStreak(*mine);
  if (mine != nullptr && reward) PersonalUserData::Instance().AddTourStar(_tour, mine->TourStarPoint);

  UiResultBoardBase& board = makeBoard();
  board.MakeResultBoard(*endGame, type, match().isNearPinMode());
  prizeText->Count(0, board.CalculatedPrize());
  showButtons(type != NearPinEnter);
  showOutcome(type, mine);
  if (isDecided) network().RequestMissionComboInfoReq();
}

void UIResultBoard::countWinStreak(const Result& mine) {
  auto& summary = PersonalUserData::Instance().TotalTourResultSummary;
  if (!summary || match().GetGameMode() != ZRGameMode::ONE_VS_ONE) return;
  // A streak of 4 becomes 5 with rank 1; with any other rank it falls to 0.
  summary->WinStreak = mine.rank == 1 ? summary->WinStreak + 1 : 0;
}

UiResultBoardBase& UIResultBoard::makeBoard() {
  const ZRGameMode mode = network().GameMode();
  SceneObject* const parent = resultWindow.Get();
  UiResultBoardBase* board = nullptr;
  // STANDALONE shares the board for two. Whatever fits neither test gets the free-for-all board,
  // so there is a board for every mode.
  if (IsOneVsOne(mode) || mode == ZRGameMode::STANDALONE) {
    board = &oneOnOneTemplate.Make(parent);
  } else if (IsFourBalls(mode)) {
    board = &oneToFourTemplate.Make(parent);
  } else {
    board = &freeForAllTemplate.Make(parent);
  }
  board->SetActive(true);
  return *board;
}

// A match goes on near the pin by itself.
void UIResultBoard::showButtons(bool show) {
  goHomeButton->SetActive(show);
  // Among friends only the way home is offered.
  newGameButton->SetActive(show && !IsFriends(network().GameMode()));
}

void UIResultBoard::showOutcome(ResultBoardType type, const Result* mine) {
  using enum ResultBoardType;
  const auto play = [](const char* sound) {
    if (const auto& sounds = SoundManager::Instance()) sounds->PlayEffectSound(sound);
  };
  if (type == NearPinEnter) {
    headlineText->SetText(tblStringEx::GetText("GAME_RESULT_NEAR_PIN"));
    return play("ENTER_NEARPIN");
  }
  // Rank 2 still wins in a free-for-all, but loses in other modes. A rank of 0 is no win in
  // either.
  const int lastWinner = IsFreeForAll(match().GetGameMode()) ? 2 : 1;
  const bool isWon = mine != nullptr && mine->rank >= 1 && mine->rank <= lastWinner;
  headlineText->SetText(tblStringEx::GetText(isWon ? "GAME_RESULT_WON" : "GAME_RESULT_LOST"));
  // The headline is set by now, so a result that isn't decided, or lacks the player, is shown
  // without a sound.
  if (mine == nullptr || (type != WinOnePlayer && type != NearPinResult)) return;
  if (!isWon) return play("LOSE");
  play(match().isNearPinMode() ? "NEARPIN_WIN" : "WIN");
  play("CLAPPING_03");
}

// --- Ways out

static void leaveRoom() {
  // Whoever needs the mode or the room of the match has to read it before this.
  match().Clear();
  match().ClearRoomInfo();
  BattleClient::Instance().SetEnabled(false);
}

void UIResultBoard::OnGoHomeButtonClick() {
  // The flag is raised in the same step that tests it, so a second tap, or one on the other
  // button, does nothing.
  if (std::exchange(isLeaving, true)) return;
  ViewModelContainer& models = ViewModelContainer::Instance();
  if (match().roomInfo && IsSaveLastTour(match().GetGameMode())) {
    models.SafeResolve<UiMenu_HomeModel>()->SaveCurrentTourIdx();
  }
  // Goes before ClearToConnectRoom(), as it looks at toConnectRoom to see whether an invitation
  // waits.
  SetLobbyNextDepth();
  models.SafeResolve<FriendsGameInviteViewModel>()->ClearToConnectRoom();
  leaveRoom();
  StartRoutine(goHome());
}

void UIResultBoard::OnNewGameButtonClick() {
  if (std::exchange(isLeaving, true)) return;
  const ZRGameMode mode = match().GetGameMode();
  leaveRoom();
  if (!network().IsEnoughEntreeFee(match().tourIdx)) {
    // The player stays on this screen, so both buttons have to react again.
    isLeaving = false;
    return PopupManager::Instance()->ShowConfirmPopUp(tblStringEx::GetText("COMMON_NOTICE_POPUP_TITLE"),
                                                      tblStringEx::GetText("NOT_ENOUGH_ENTRY_FEE_RESULT"));
  }
  // The server must know first which hole of the tournament comes next.
  const auto& tournament = PersonalUserData::Instance().tournamentData;
  if (mode == ZRGameMode::TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME && tournament) {
    network().RequestTournamentPlayInfo(tournament->IsPreSeason());
  }
  StartRoutine(startNewGame());
}

// Ends when the screen is covered and the player's data have come, or when they stay away.
Routine UIResultBoard::cover() {
  // The picture is taken before the mask runs over the screen. Either step is left out when its
  // object doesn't exist.
  if (const auto& picture = UISceneChangeEffectMaker::Instance()) co_await picture->CaptureScreen();
  if (const auto& mask = UiSceneChangeMask::Instance()) {
    co_await mask->ShowSceneChangeDirection(true, SCENE_TYPE::GAME);
  }
  // Starts to count once the mask is done, and ends at once if the data are there. Unscaled time
  // lets the limit run out even when the game's time is slowed or halted.
  for (float waited = 0; !receivedUserDataPacket && waited < LongestWait; waited += Time::UnscaledDelta()) {
    co_await NextFrame();
  }
}

Routine UIResultBoard::goHome() {
  // Without a reward loadResult() asks for nothing, and its answer may also be late, so the data
  // are requested here.
  if (!receivedUserDataPacket) network().RequestUserDataLoad();
  co_await cover();
  network().MoveHomeScene();
}

Routine UIResultBoard::startNewGame() {
  if (!receivedUserDataPacket) network().RequestUserDataLoad();
  co_await cover();
  const auto& scenes = SceneControler::Instance();
  const auto matching = scenes ? scenes->GetScene<SceneMatching>(SCENE_TYPE::MATCHING) : nullptr;
  // The matching scene is told before the connection is requested below. If it isn't there, the
  // request goes out all the same.
  if (matching) matching->SetResultnewGameEnter();
  co_await NextFrame();
  constexpr std::int32_t tutorialTour = Number(PinewickCommon::ZRTourType::TUTORIAL);
  const ZRGameMode mode = network().GameMode();
  const bool isTogether = IsFreeForAll(mode) || IsMaxTime(mode);
  // Many players can't go on together on the tutorial tour: in a free-for-all it turns into tour
  // 1, while a duel keeps it, and other tours stay as they are.
  const std::int32_t tour = isTogether && match().tourIdx == tutorialTour ? 1 : match().tourIdx;
  // If the request can't be made, the player goes home instead of staying behind the mask.
  if (!network().RequestBattleServerConnect(tour)) network().MoveHomeScene();
}

static SelectDepth depthOf(ZRGameMode mode) {
  // The first test that fits decides. A mode that is both a tournament and a free-for-all
  // therefore leads to the tournament, and one with a time limit is caught before the plain
  // free-for-all.
  if (IsTournament(mode)) return SelectDepth::Tournament;
  if (IsFriends(mode)) return SelectDepth::Start;
  if (mode == ZRGameMode::NEARPIN_CHALLENGE) return SelectDepth::NearPinChallenge;
  if (IsMaxTime(mode)) return SelectDepth::FreeForAllMaxTime;
  if (IsFreeForAll(mode)) return SelectDepth::FreeForAll;
  return mode == ZRGameMode::PRACTICE ? SelectDepth::Practice : SelectDepth::Start;
}

void UIResultBoard::SetLobbyNextDepth() {
  ViewModelContainer& models = ViewModelContainer::Instance();
  const auto& invitation = models.SafeResolve<FriendsGameInviteViewModel>()->toConnectRoom;
  if (invitation && invitation->RoomId != 0) return;  // it decides
  const MatchManager::Room& room = MatchManager::Instance().lastRoomInfo;
  // With no last room there is nothing to return to, so the menu opens at its start.
  models.SafeResolve<UiMenu_HomeModel>()->SetNextDepth(room ? depthOf(room->byGameMode) : SelectDepth::Start);
}
