#pragma once

#include <cstdint>

#include "foundation/SingletonEventTrigger.hpp"
#include "protocol/BattleEnums.hpp"
#include "swing/boards/BoardRelay.hpp"
#include "swing/boards/SpinPad.hpp"

class BallPortrait;
class Button;
class Image;
class Player;
class RawImage;
class SpinScale;
class UiBallSelectBoard;
class UiBallStatus;

// The board on which a player chooses the spin of the next full swing, with a mark on a round pad. Around it stand the
// choice of the ball and what that ball can do. The other players see all of it move.
class UIBallSpin : public SingletonEventTrigger<UIBallSpin> {
 public:
  using CLUB_TYPE = PinewickRTNetClass::CLUB_TYPE;

  Ref<Image> pad;
  Ref<Image> allowed;         // where the mark may go
  Ref<Image> touchPointIcon;  // the mark
  Ref<SpinScale> topScale, sideScale;
  Ref<Image> clubIcon;
  Ref<Button> swapBallButton;
  Ref<SceneObject> confirmText, changeBallText;  // captions of that button
  Ref<Button> closeButton;
  Ref<UiBallSelectBoard> uiBallSelectBoard;
  Ref<UiBallStatus> uiBallStatus;
  OptionalRef<SceneObject> hint;        // tells what the pad is for, while no ball is chosen
  OptionalRef<SceneObject> limitsHint;  // in place of the hint, where club and ball allow hardly any spin
  OptionalRef<SceneObject> practiceNotice;
  OptionalRef<SceneObject> freeObject;  // in practice, while balls may be changed for nothing
  int ballSpinDragThreshold = 1;
  float rotateMax = 90;  // how far the ball's picture turns to either side, in degrees
  FIELDS_OF(SingletonEventTrigger<UIBallSpin>, pad, allowed, touchPointIcon, topScale, sideScale, clubIcon,
            swapBallButton, confirmText, changeBallText, closeButton, uiBallSelectBoard, uiBallStatus, hint, limitsHint,
            practiceNotice, freeObject, ballSpinDragThreshold, rotateMax)

  // --- Open or closed
  void ShowSpinUi(bool show, bool activeBallSelect);
  void OnSpinButtonClick() { ShowSpinUi(!IsBallSpinBoardOn(), false); }
  bool IsBallSpinBoardOn() const { return Object().IsActive(); }
  // Shows the ball and the mark of its spin on this button too, where they are seen while the board is closed.
  void ShowOn(RawImage& button);
  Signal<bool> WhenActiveChange;
  Signal<bool> NowSpinDraging;

  // --- The spin
  void ResetSpinUi(bool sendUpdate) { setSpin({}, sendUpdate); }
  Property<Vector3> WhenSpinChanged{SpinPad::Neutral};  // as drags carry it

  // --- Whose board it is
  void SetTarget(std::int64_t uid);
  void BallSelectSetTarget(const Player& player);
  // After a player was heard to do something on the boards.
  void OnReceivePacket(const Player& player);
  void OnReceiveChangeBallPacket(const Player& player);
  void OnReceiveEquipBallPacket(const Player& player);

  // A ball that was chosen while its board was closed shows on the course when the camera moves on: every camera state
  // calls this as it begins.
  void DequeueSimulatorBallChangeEvent();
  void WhenBagIdxChanged();

  void OnWake() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;

 private:
  BallPortrait& portrait();
  void listen();
  void showClub(CLUB_TYPE type);
  void showBall(std::int32_t chosen);
  void putOnCourse(std::int32_t chosen);
  Vector2 onPad(Vector2 screen) const;
  void touch(const PointerEvent& event);
  void showLimits();
  void setSpin(Vector2 point, bool send);
  void sendSpin() const;
  void swapBall();
  void showSwapButton();
  void showHints();
  void showPractice();

  SpinPad _spin;
  Vector2 _mark;
  CLUB_TYPE _shownClub = CLUB_TYPE::TYPE_COUNT;
  bool _canSpinBall = false;  // the press began on the pad
  bool _opensBallSelect = false;
  TapBeside _tapBeside;
  int _originDragThreshold = 0;
  Ref<BallPortrait> _ball;  // turns with the spin
  Ref<Image> _smallMark;
  Maybe<std::int32_t> _nextBall;  // for the course, when the next camera state begins
};
