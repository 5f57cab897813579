#include "screens/results/UIResultBoard.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/text/Verbatim.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Layout.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "hud/UiCourseInfo.hpp"
#include "hud/UiEmoticonManager.hpp"
#include "hud/UiInGameCourseInfo.hpp"
#include "match/MatchManager.hpp"
#include "match/MatchModes.hpp"
#include "match/PlatformAchievementManager.hpp"
#include "match/Player.hpp"
#include "match/ReplayFullDataManager.hpp"
#include "protocol/ServerBitMaskFlagType.hpp"
#include "protocol/battle/HolePackets.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/common/PlayerProfile.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/game/Tournaments.hpp"
#include "screens/competition/LeaguePopups.hpp"
#include "screens/competition/NearpinChallengePopupViewModel.hpp"
#include "screens/progress/ChestOpenTutorialManager.hpp"
#include "screens/results/UiIngameUserBagInfo.hpp"
#include "screens/results/UiPreviewPopupChecker.hpp"
#include "screens/results/UiResultBoardBase.hpp"
#include "screens/results/UiResultGoHomeButton.hpp"
#include "screens/results/UiTournamentResult.hpp"
#include "screens/rewards/KeyBuyPopupViewModel.hpp"
#include "screens/social/FriendsViewController.hpp"
#include "tables/lookups/MatchRewards.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/SceneParts.hpp"
#include "ui/SoundManager.hpp"

COMPONENT(UIResultBoard)

using PinewickCommon::ZRGameMode;
using Flag = ServerBitMaskFlagType;
using enum UIResultBoard::ResultBoardType;

void UIResultBoard::OnWake() {
  Listen(goHomeButton->Clicked, &UIResultBoard::ShowLeaguePopup);
  leagueUpPopup->SetActive(false);
  Listen(newGameButton->Clicked, [this] {
    CheckStarRewardIsFull([self = Ref(*this)] {
      if (self) self->OnNewGameButtonClick();
    });
  });
  Listen(replayShareButton->Clicked, &UIResultBoard::OnReplayButtonClick);
  Listen(TheMatch().WhenBet, &UIResultBoard::ReceiveBettingPacket);
  Listen(Replies<PinewickGame::TournamentPlayInfoRes>(), [this](const auto& reply) {
    if (reply.Result != PinewickGame::Result::MaintenanceTournament) startNewGame();
  });
  // Called when the player has read that the tournament is closed for now.
  Listen(TheNetwork().WhenReceiveTournamentJoiFail, [this] {
    _exit = Exit::None;
    ShowLeaguePopup();
  });
  Listen(TheNetwork().WhenReceiveBattleResultLoadRes, [this](const Ptr<PinewickGame::BattleResultLoadRes>& answer) {
    PersonalUserData& player = TheUser();
    player.UpdateBattleResultLoad(*answer);
    _receivedUserDataPacket = true;
    PlatformAchievementManager::Instance().ReportAchievement(PlatformAchievementType::EarnTrophy, player.TrophyMax);
  });
  if (const auto& course = UiInGameCourseInfo::Instance()) course->Object().Destroy();
}

void UIResultBoard::OnStart() { StartRoutine(loadResult()); }

Routine UIResultBoard::loadResult() {
  co_await Seconds(0.5f);
  // Also for a player who has left already: the ways out wait for the answer.
  if (_bReward) TheNetwork().RequestBattleResultLoadReq(_tour);
}

// --- What it shows. The order counts: the board shows the run of victories with this one, and the stars that the
// player has with those of the match; the bubble compares with the trophies before it.

void UIResultBoard::Inititlize(const EndGame& endGame, ResultBoardType type, Vector3 holePos, bool reward) {
  _bReward = reward;
  _resultBoardType = type;
  _serverHolePos = holePos;
  TheMatch().isNearPinModeByClient = type == NearPinEnter;
  FriendsViewController::Instance().AwaitMatch(type == NearPinEnter);
  if (TheMatch().roomInfo) _tour = Number(TheMatch().roomInfo->byTourType);
  const UiResultBoardBase::Results& results = endGame->gameResults;
  if (const Result* mine = UiResultBoardBase::FindMyResult(results)) _myResultData = Ptr<Result>::Make(*mine);
  countWinStreak(UiResultBoardBase::IsTie(results));
  _currentResultBoard = makeBoard();
  uiTournamentResultScrollInResult->Initialize(type);
  if (!_currentResultBoard) return;
  _currentResultBoard->SetAnimation(type, results);
  _currentResultBoard->SetKeyBuyEvent([self = Ref(*this)] {
    if (self) self->OnClickKeyBuyButton();
  });
  if (reward && _myResultData) TheUser().AddTourStar(TourOfRewards(_tour), _myResultData->TourStarPoint);

  ShowBackButton(type != NearPinEnter && TheNetwork().GameMode() != ZRGameMode::NEARPIN_CHALLENGE);
  if (uiTournamentResultScrollInResult->IsNewGameTournamentRound()) {
    ShowNewGameButton(uiTournamentResultScrollInResult->IsNewGameShow());
  }
  _currentResultBoard->MakeResultBoard(*endGame, type, TheMatch().isNearPinMode());
  setTutorial();
  const bool isDecided = type == WinOnePlayer || type == NearPinResult;
  if (isDecided) {
    _currentResultBoard->SetRewardBoard(results);
    if (TheMatch().GetGameMode() == ZRGameMode::TOURNAMENT_FREE_FOR_ALL_BATTLE_MAX_TIME) {
      _currentResultBoard->SetTournamentBoard(results);
    }
  }
  showCourse();
  SetPrizeText(_currentResultBoard->CalculatedPrize());
  showOutcome(*endGame);
  uiPreviewPopupChecker->Initialize(results, reward);
  if (reward) uiResultGoHomeButton->CheckAlarm(reward, TheUser().TrophyMax);
  if (isDecided) TheNetwork().RequestMissionComboInfoReq();
}

void UIResultBoard::countWinStreak(bool isTie) const {
  auto& summary = TheUser().TotalTourResultSummary;
  const bool isDecided = _resultBoardType == WinOnePlayer || _resultBoardType == NearPinResult;
  if (!isDecided || TheMatch().GetGameMode() != ZRGameMode::ONE_VS_ONE) return;
  if (!summary || !_myResultData || isTie) return;
  summary->WinStreak = _myResultData->rank == 1 ? summary->WinStreak + 1 : 0;
}

Ref<UiResultBoardBase> UIResultBoard::makeBoard() {
  const MatchMode::ResultBoard board = ModeOf(TheNetwork().GameMode()).Result;
  const Ref<SceneObject> original = Templates::Find("Result/" + ToText(board));
  if (!original) return nullptr;
  SceneObject& made = Copy(*original, resultWindow.Get());
  made.SetActive(true);
  const Ref<UiResultBoardBase> result = made.Get<UiResultBoardBase>();
  if (result) result->SetCoinPos(uiMatchingCourseInfo->prizeParam->Object());
  if (const auto& emoticons = UiEmoticonManager::Instance()) {
    emoticons->ShowEmoticonButton(false);  // here the player sees emoticons, but sends none
    emoticons->WhereIs = [result](std::int64_t player) { return result ? result->GetEmoticonTr(player) : nullptr; };
  }
  return result;
}

void UIResultBoard::showCourse() const {
  const auto& room = TheMatch().roomInfo;
  const auto hole = TheMatch().HoleInfo();
  uiMatchingCourseInfo->Initialize(SCENE_TYPE::RESULT, TheMatch().GetGameMode(), TheMatch().tourIdx,
                                   room ? room->HoleNo : 0, hole ? hole->Par : 0);
}

// Whether a shot came close enough for a prize. It may have had none: each distance has one a day.
static bool isNearPin(float metres) {
  const auto prizes = NearpinChallengePopupViewModel::RewardsOf(NearpinChallengeRewardType::DayDistance,
                                                                TheUser().NearpinChallengeClientCurrentLevel);
  return std::ranges::any_of(prizes, [&](const auto& one) { return metres * 1000 <= float(one->NearpinRewardEnd); });
}

// The headline for a player who hasn't won: who has, or which place is his.
std::string UIResultBoard::whoWon() const {
  const ZRGameMode mode = TheMatch().GetGameMode();
  const bool isFar =
      mode == ZRGameMode::NEARPIN_CHALLENGE && _myResultData && !isNearPin(_myResultData->NearpinDistance);
  if (isFar || mode == ZRGameMode::CHALLENGE) return GameText("GAME_RESULT_MISSED");
  const bool isDecided = _resultBoardType == WinOnePlayer || _resultBoardType == NearPinResult;
  const std::int32_t place = _myResultData ? _myResultData->rank : 0;
  if (!isDecided || place < 2 || mode == ZRGameMode::NEARPIN_CHALLENGE) {
    return GameText("GAME_RESULT_LOST");
  }
  const Ptr<Player> rival = IsOneVsOne(mode) ? TheMatch().FirstOtherPlayer() : nullptr;
  return rival ? FormatText(GameText("GAME_RESULT_OTHER_WON"), Verbatim(rival->Name()))
               : FormatText(GameText("GAME_RESULT_PLACE"), place);
}

void UIResultBoard::showOutcome(const PinewickRTNetClass::NtEndGame& endGame) const {
  const auto tell = [this](const char* key) { headlineText->SetText(GameText(key)); };
  if (_resultBoardType == NearPinEnter) {
    tell("GAME_RESULT_TIE");  // the board below says how the match goes on
    return SoundManager::Play("ENTER_NEARPIN");
  }
  const ZRGameMode mode = TheMatch().GetGameMode();
  bool isWon = _myResultData && (_myResultData->rank == 1 || (_myResultData->rank == 2 && IsFreeForAll(mode)));
  if (mode == ZRGameMode::NEARPIN_CHALLENGE) {
    if (!_myResultData || !_myResultData->NearpinChallengeResult) return headlineText->SetText(whoWon());
    const auto& prize = *_myResultData->NearpinChallengeResult;
    isWon = prize.ChestItem && prize.RewardId > 0;
  }
  if (mode == ZRGameMode::CHALLENGE && _myResultData) {  // a player who is alone is always first: his missions decide
    isWon = std::ranges::any_of(_myResultData->arrInGameMissionResult.OrEmpty(),
                                [](const auto& mission) { return mission && mission->bSuccess; });
  }
  const bool isSecond = _myResultData && _myResultData->rank == 2;
  // In this mode everybody plays alone.
  const bool hasBeaten = isWon && !isSecond && mode != ZRGameMode::NEARPIN_CHALLENGE;
  // Also the contest near the pin can be tied: both may have let their time pass.
  const bool isTie = UiResultBoardBase::IsTie(endGame.gameResults);
  hasBeaten ? tell(isTie ? "GAME_RESULT_TIE" : "GAME_RESULT_WON") : headlineText->SetText(whoWon());
  if (!_myResultData || (_resultBoardType != WinOnePlayer && _resultBoardType != NearPinResult)) return;
  if (!isWon && mode == ZRGameMode::CHALLENGE) return;  // the board of this mode plays a sound of its own
  if (!isWon) return SoundManager::Play("LOSE");
  const bool isNearPin = mode == ZRGameMode::NEARPIN_CHALLENGE || TheMatch().isNearPinMode();
  SoundManager::Play(isNearPin ? "NEARPIN_WIN" : "WIN");
  if (mode != ZRGameMode::NEARPIN_CHALLENGE) SoundManager::Play("CLAPPING_03");
}

// Shows or hides the ways out. There are none while a match goes on near the pin, which it does by itself.
void UIResultBoard::ShowBackButton(bool show) {
  goHomeButton->SetActive(show);
  ShowNewGameButton(show);
  replayShareButton->SetActive(show && !IsFriends(TheNetwork().GameMode()) &&
                               ReplayFullDataManager::Instance().CanReplay());
}

// Shows or hides the way into another match. Without it, as after the first match of all, the way home is the only one.
void UIResultBoard::ShowNewGameButton(bool show) {
  const bool isThere = show && !IsFriends(TheNetwork().GameMode()) && !IsTutorial(TheNetwork().GameMode());
  newGameButton->SetActive(isThere);
  Layout::Place(goHomeButton->Object(), isThere ? "bottom -146 24 168 72 | bottom right 306 14 168 68"
                                                : "bottom 0 24 280 72 | bottom right 14 14 280 68");
}

// Points the player to the way home, where his full chest waits.
static Routine leadHome(Ref<UIResultBoard> board) {
  co_await Seconds(3);
  const auto& mask = ChestOpenTutorialManager::Instance();
  if (!board || !ChestOpenTutorialManager::nowPlayingtutorial) co_return mask->EndChestTutorial();
  const auto leave = [board] {
    ChestOpenTutorialManager::Instance()->EndChestTutorial();
    if (board) board->ShowLeaguePopup();
  };
  // The button only looks alive: the mask takes the touch.
  board->goHomeButton->SetInteractable(true);
  mask->SetStep(board->goHomeButton->Object(), leave, "TUTORIAL_MASK_EXIT");
}

// Makes the player go home to open his first full star chest. Until he goes, nothing else can be touched.
void UIResultBoard::setTutorial() {
  PersonalUserData& player = TheUser();
  const auto& tutorial = ChestOpenTutorialManager::Instance();
  const ZRGameMode mode = TheMatch().GetGameMode();
  const bool hasSeenIt =
      player.HasBitMaskFlag(Flag::TUTORIAL_RESULT_FOCUSING) || player.HasBitMaskFlag(Flag::NORMAL_RESULT_FOCUSING);
  if (!tutorial || hasSeenIt || IsTournament(mode) || mode == ZRGameMode::NEARPIN_CHALLENGE ||
      _resultBoardType == NearPinEnter || !player.CanOpenTourChest(TheMatch().tourIdx)) {
    return;
  }
  ShowNewGameButton(false);
  replayShareButton->SetActive(false);
  goHomeButton->SetInteractable(false);
  tutorial->ShowTouchBlockMask(true);
  player.AddBitMaskFlag(_tour == Number(PinewickCommon::ZRTourType::TUTORIAL) ? Flag::TUTORIAL_RESULT_FOCUSING
                                                                              : Flag::NORMAL_RESULT_FOCUSING);
  // The routine belongs to the mask: when this screen is gone, it must still free the next one.
  tutorial->StartRoutine(leadHome(*this));
}

// --- For the boards

void UIResultBoard::SetPrizeText(std::int32_t prize) { uiMatchingCourseInfo->SetPrizeText(prize, false); }

void UIResultBoard::SetAccumulatePrizeText(std::int32_t prize) { uiMatchingCourseInfo->SetAccumulatePrizeText(prize); }

Vector3 UIResultBoard::GetCourseInfoPosit() const { return uiMatchingCourseInfo->GetPrizeTextPos(); }

void UIResultBoard::OnClickUserBagInfoButton(const Result& result, const PinewickCommon::UserSocialDetail& player) {
  uiIngameUserBagInfoButton->OnClickUserBagInfoButton(result, player);
}

void UIResultBoard::OnClickKeyBuyButton() {
  if (!_keyBuyPopupView) _keyBuyPopupView = SceneParts::Make("KeyBuyPopupView", *Object().Parent());
  TheModels().SafeResolve<KeyBuyPopupViewModel>()->SetVisible(true);
}

void UIResultBoard::ReceiveBettingPacket(const Ptr<PinewickRTNetClass::RsUserBetting>& packet) {
  if (_currentResultBoard && _resultBoardType == NearPinEnter) _currentResultBoard->ReceiveBettingPacket(packet);
}
void UIResultBoard::StartBettingDirection(std::int64_t uid) {
  if (_currentResultBoard) _currentResultBoard->StartBettingDirection(uid);
}
void UIResultBoard::SetNearPinCountdonwTimer(std::int32_t remainTimeToStart) {
  if (_currentResultBoard) _currentResultBoard->SetNearPinCountdonwTimer(remainTimeToStart);
}
