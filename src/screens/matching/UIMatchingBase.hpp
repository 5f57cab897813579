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
  Ref<TweenAnimation> courseInfoAnimator;  // unrolls when a search begins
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
  Ref<HoleInfoAndMiniMap> holeInfoAndMiniMap;  // filled as soon as there is a room
  FIELDS(mMatchingCanvas, uiCourseInfo, courseInfoAnimator, matchingLogText, matchingExpectTimeText, timerText,
         boardParent, oneOnOneMatchingBoard, oneToThreeMatchingBoard, freeForAllMatchingBoard,
         nearPinChallengeMatchingBoard, oneOnOneMatchGoldEffect, uiMatchingEightModeGoldEfect, cancelButton,
         matchingBgm, holeInfoAndMiniMap)

  void ActiveCanvas(bool active);
  // Shows a text, or that of a key, with `subText` behind it.
  void SetMatchLog(const std::string& text, const std::string& subText);
  // The match has its room: from now on nobody can leave.
  void JoinRoom() { cancelButton->SetActive(false); }
  void MatchingComplete();
  void OnClickCancelButton();
  // Leads home, when the player has left the search.
  void OnCancelConfirm();

  // How long the players are shown before the hole is loaded.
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

  Ref<UiMatchingBoardBase> _currentMatchingBoard;
  PinewickCommon::ZRGameMode _mode{};  // the mode that the board is for
  RoutineSlot _matchingTimerRoutine;
};
