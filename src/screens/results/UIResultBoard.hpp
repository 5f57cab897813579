#pragma once

#include <cstdint>

#include "engine/Callback.hpp"
#include "engine/Ptr.hpp"
#include "engine/RoutineSlot.hpp"
#include "engine/SceneObject.hpp"
#include "engine/maths/Vector.hpp"
#include "foundation/SingletonMono.hpp"
#include "match/ResultState.hpp"

namespace PinewickCommon {
struct UserSocialDetail;
}
namespace PinewickRTNetClass {
struct NtEndGame;
struct RsUserBetting;
struct ZRGameResult;
}  // namespace PinewickRTNetClass

class Button;
class IView;
class Label;
class UiCourseInfo;
class UiIngameUserBagInfoButton;
class UiLeagueUpPopup;
class UiPreviewPopupChecker;
class UiResultBoardBase;
class UiResultGoHomeButton;
class UiTournamentResultScrollInResult;

// The screen that shows how a match ended, with the ways out of it: home, or into the next match on the same tour.
//
// The board with the players is that of the mode: `MatchMode::Result` names it, and the template "Result/<name>" is it.
class UIResultBoard : public SingletonMono<UIResultBoard> {
 public:
  using ResultBoardType = ResultState::ResultBoardType;
  using Result = PinewickRTNetClass::ZRGameResult;
  using EndGame = Ptr<PinewickRTNetClass::NtEndGame>;

  Ref<Label> headlineText;
  Ref<UiCourseInfo> uiMatchingCourseInfo;  // the course, and the prize
  Ref<SceneObject> resultWindow;           // holds the board
  Ref<Button> goHomeButton, newGameButton, replayShareButton;
  Ref<UiResultGoHomeButton> uiResultGoHomeButton;
  Ref<UiIngameUserBagInfoButton> uiIngameUserBagInfoButton;  // shows what the others had in the bag
  Ref<UiPreviewPopupChecker> uiPreviewPopupChecker;
  Ref<UiTournamentResultScrollInResult> uiTournamentResultScrollInResult;
  Ref<UiLeagueUpPopup> leagueUpPopup;
  FIELDS(headlineText, uiMatchingCourseInfo, resultWindow, goHomeButton, newGameButton, replayShareButton,
         uiResultGoHomeButton, uiIngameUserBagInfoButton, uiPreviewPopupChecker, uiTournamentResultScrollInResult,
         leagueUpPopup)

  void Inititlize(const EndGame& endGame, ResultBoardType type, Vector3 serverHolePos, bool reward);
  const Ref<UiResultBoardBase>& CurrentResultBoard() const { return _currentResultBoard; }
  Vector3 ServerHolePos() const { return _serverHolePos; }  // from where distances count

  // --- For the boards
  void ShowBackButton(bool show);  // shows or hides all ways out
  void ShowNewGameButton(bool show);
  void SetPrizeText(std::int32_t prize);
  void SetAccumulatePrizeText(std::int32_t prize);  // adds to the prize
  Vector3 GetCourseInfoPosit() const;               // the place of the prize, in the world
  void OnClickKeyBuyButton();
  void OnClickUserBagInfoButton(const Result& result, const PinewickCommon::UserSocialDetail& player);
  void ReceiveBettingPacket(const Ptr<PinewickRTNetClass::RsUserBetting>& packet);
  void StartBettingDirection(std::int64_t uid);
  void SetNearPinCountdonwTimer(std::int32_t remainTimeToStart);

  // --- Ways out (UIResultExits.cpp). The first one that is taken holds.
  void ShowLeaguePopup();  // leads home, but first shows the new place in the league when there was gold
  void OnGoHomeButtonClick();
  void OnNewGameButtonClick();
  // Asks first when the star chest is full and further stars would be lost.
  void CheckStarRewardIsFull(Callback<> yesAction) const;
  void OnReplayButtonClick();  // leads to the shots of this match
  // Lets the player come back to where he had chosen this match.
  static void SetLobbyNextDepth();

  void OnWake() override;
  void OnStart() override;

 private:
  Ref<UiResultBoardBase> makeBoard();
  void showCourse() const;
  void showOutcome(const PinewickRTNetClass::NtEndGame& endGame) const;
  std::string whoWon() const;
  void countWinStreak(bool isTie) const;
  void setTutorial();
  Routine loadResult();

  enum class Exit : std::uint8_t { None, Home, NewGame, Replay };
  bool take(Exit way);
  bool isMyPlayerGetMoney() const;
  void leaveForHome() const;
  void changeSceneToHome();
  void startNewGame();
  Routine cover(SCENE_TYPE next);
  Routine goHome();
  Routine enterNextMatch();

  Ref<UiResultBoardBase> _currentResultBoard;
  ResultBoardType _resultBoardType = ResultBoardType::HoleOutFail;
  Ptr<Result> _myResultData;  // none for a player without a result
  Vector3 _serverHolePos;
  bool _bReward = false;
  bool _receivedUserDataPacket = false;  // whether the server has said what the match has brought
  std::int32_t _tour = 0;
  Exit _exit = Exit::None;
  RoutineHandle _disconnectRoutine;  // leads into the next match
  RoutineHandle _goHomeRoutine;
  Ptr<IView> _keyBuyPopupView;
};
