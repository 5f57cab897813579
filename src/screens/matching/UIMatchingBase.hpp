#pragma once

#include <cstdint>
#include <string>

#include "engine/RoutineSlot.hpp"
#include "engine/Template.hpp"
#include "engine/shows/TweenAnimation.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/CommonEnums.hpp"
#include "ui/SceneBases.hpp"

class HoleInfoAndMiniMap;
class UiCourseInfo;
class UiFreeForAllMatchingBoard;
class UiMatchingBoardBase;
class UiMatchingCancelButton;
class UiMatchingEightModeGoldEfect;
class UiMatchingSoundPlayer;
class UiNearPinChallengeMatchingBoard;
class UiOneOnOneMatchingBoard;
class UiOneToThreeMatchingBoard;

// Shown while players are sought for a match: who plays already, how long it takes, what can be won. When the match is
// made it shows everybody for a moment, while the hole is loaded.
class UIMatchingBase : public UISceneBase {
 public:
  Ref<Canvas> mMatchingCanvas;
  Ref<UiCourseInfo> uiCourseInfo;
  Ref<TweenAnimation> courseInfoAnimator;  // it unrolls when a search begins
  Ref<Label> matchingLogText, matchingExpectTimeText, timerText;
  Ref<SceneObject> boardParent;
  Template<UiOneOnOneMatchingBoard> oneOnOneMatchingBoard;
  Template<UiOneToThreeMatchingBoard> oneToThreeMatchingBoard;
  Template<UiFreeForAllMatchingBoard> freeForAllMatchingBoard;
  Template<UiNearPinChallengeMatchingBoard> nearPinChallengeMatchingBoard;
  Ref<SceneObject> oneOnOneMatchGoldEffect;
  Ref<UiMatchingEightModeGoldEfect> uiMatchingEightModeGoldEfect;
  Ref<Button> cancelButton;
  Ref<UiMatchingSoundPlayer> matchingBgm;
  Ref<HoleInfoAndMiniMap> holeInfoAndMiniMap;  // as soon as there is a room
  FIELDS(mMatchingCanvas, uiCourseInfo, courseInfoAnimator, matchingLogText, matchingExpectTimeText, timerText,
         boardParent, oneOnOneMatchingBoard, oneToThreeMatchingBoard, freeForAllMatchingBoard,
         nearPinChallengeMatchingBoard, oneOnOneMatchGoldEffect, uiMatchingEightModeGoldEfect, cancelButton,
         matchingBgm, holeInfoAndMiniMap)

  void ActiveCanvas(bool active);
  // A text or its key, and what follows it.
  void SetMatchLog(const std::string& text, const std::string& subText);
  // From now on nobody can leave.
  void JoinRoom() { cancelButton->SetActive(false); }
  void MatchingComplete();
  void OnClickCancelButton();
  // The server has let the player go.
  void OnCancelConfirm();

  // How long everybody is looked at before the hole is loaded.
  static float GetGameEnterDelayTime();

  void OnStart() override;

 private:
  void initialize();
  UiMatchingBoardBase& makeBoard();
  void startTimer();
  void stopTimer();
  Routine countSeconds();
  Routine showGold(bool isPaid);
  Routine goHome();

  Ref<UiMatchingBoardBase> currentMatchingBoard;
  PinewickCommon::ZRGameMode mode{};  // of the board
  RoutineSlot matchingTimerRoutine;
};
