#pragma once

#include <cstdint>

#include "engine/Maybe.hpp"
#include "engine/Ptr.hpp"
#include "engine/Template.hpp"
#include "engine/maths/Vector.hpp"
#include "foundation/SingletonMono.hpp"

namespace PinewickRTNetClass {
struct NtEndGame;
struct RsUserBetting;
struct ZRGameResult;
}  // namespace PinewickRTNetClass

class Button;
class CountingText;
class Label;
class UiFreeForAllResult;
class UiOneOnOneResult;
class UiOneToFourResult;
class UiResultBoardBase;

// The screen that shows how a match ended, with the ways out of it: home, or into the next match on the same tour.
class UIResultBoard : public SingletonMono<UIResultBoard> {
 public:
  ENUM_MEMBER(ResultBoardType, std::int32_t, WinOnePlayer, HoleOutFail, NearPinEnter, NearPinResult, ResultError)

  Ref<Label> headlineText;
  Ref<CountingText> prizeText;
  Ref<SceneObject> resultWindow;  // holds the board
  Ref<Button> goHomeButton, newGameButton;
  Template<UiOneOnOneResult> oneOnOneTemplate;
  Template<UiOneToFourResult> oneToFourTemplate;
  Template<UiFreeForAllResult> freeForAllTemplate;
  FIELDS(headlineText, prizeText, resultWindow, goHomeButton, newGameButton, oneOnOneTemplate, oneToFourTemplate,
         freeForAllTemplate)

  void Inititlize(const Ptr<PinewickRTNetClass::NtEndGame>& endGame, ResultBoardType type, bool reward);
  void ReceiveBettingPacket(const Ptr<PinewickRTNetClass::RsUserBetting>&) {}

  // --- Ways out. The first one that is taken holds.
  void OnGoHomeButtonClick();
  void OnNewGameButtonClick();
  // The player comes back to where he had chosen this match.
  static void SetLobbyNextDepth();

  void OnWake() override;
  void OnStart() override;

 private:
  using Result = PinewickRTNetClass::ZRGameResult;
  UiResultBoardBase& makeBoard();
  void showButtons(bool show);
  void showOutcome(ResultBoardType type, const Result* mine);
  static void countWinStreak(const Result& mine);
  Routine loadResult();
  Routine cover();
  Routine goHome();
  Routine startNewGame();

  bool bReward = false;
  bool receivedUserDataPacket = false;  // what the match has brought is known
  bool isLeaving = false;
  std::int32_t _tour = 0;
};
